import { GameMap } from '../../map/GameMap';
import { BattleLayerName } from '../../show/BattleView';
import { BattleRaid } from '../BattleRaid';

/** As long as the map takes to step back. */
const MAP_TIME = Math.floor((28 * 1000) / 30);

/** A fight before the map, which steps back for it. */
export class HalfScreenBattleRaid extends BattleRaid {
  protected override POS_MY = { 1: { x: 200, y: 595 }, 10700: { x: 200, y: 595 }, 10100: { x: 90, y: 594 } };
  protected override POS_ENEMY = { 1: { x: 647, y: 595 }, 10700: { x: 520, y: 595 }, 10100: { x: 757, y: 594 } };

  /** All in one layer, so that pets too come before the others for their blows. */
  protected override layerOf(): BattleLayerName {
    return BattleLayerName.entityLayer;
  }

  override OnEnter(): void {
    super.OnEnter();
    this.moveGround(true);
    this.m_StartTime = MAP_TIME;
  }

  override OnExit(): void {
    super.OnExit();
    this.moveGround(false);
  }

  /** What lies behind the fight steps back for it, and comes again. */
  protected moveGround(isAway: boolean): void {
    if (isAway) GameMap.playScreenTapAnim();
    else GameMap.playBackScreenTapAnim();
  }
}

/** A fight in a dungeon, which goes on around it. */
export class DungeonBattleRaid extends HalfScreenBattleRaid {}
