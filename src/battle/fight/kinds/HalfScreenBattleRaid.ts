import { GameMap } from '../../map/GameMap';
import { BattleLayerName } from '../../show/BattleView';
import { BattleRaid } from '../BattleRaid';

/** Duration in ms of the map's zoom animation. */
const MAP_TIME = Math.floor((28 * 1000) / 30);

/** Fight in front of the map, which zooms out for it. */
export class HalfScreenBattleRaid extends BattleRaid {
  protected override POS_MY = { 1: { x: 200, y: 595 }, 10700: { x: 200, y: 595 }, 10100: { x: 90, y: 594 } };
  protected override POS_ENEMY = { 1: { x: 647, y: 595 }, 10700: { x: 520, y: 595 }, 10100: { x: 757, y: 594 } };

  /** Use one layer, so that attacking pets can also be drawn in front. */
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

  /** Zooms the background out for the fight, or back in. */
  protected moveGround(isAway: boolean): void {
    if (isAway) GameMap.playScreenTapAnim();
    else GameMap.playBackScreenTapAnim();
  }
}

/** A fight in a dungeon, where other players continue to act. */
export class DungeonBattleRaid extends HalfScreenBattleRaid {}
