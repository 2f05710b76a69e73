import { GameModules } from '../../../core/modules/GameModules';
import type { DisplayObject } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import {
  BattleWindow,
  IslandAtkQueuePanel,
  IslandBattleQueuePanel,
  IslandDefQueuePanel,
} from '../battle/IslandBattleMainWin';
import { IslandBattleQueueCell } from '../battle/IslandBattleQueueCell';
import { QueueCell } from '../battle/QueueCell';
import type { Siege } from '../battle/queues';
import { IslandConst } from '../IslandConst';
import type { BuildingDetail, IslandPerson } from '../messages';
import type { War } from '../war/War';
import { OWN_CAMP } from './people';
import { guideMap, reopenQueue, TARGET } from './tour';

/** A player at a building of the tutorial. */
class GuideQueueCell extends QueueCell {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override monsterHead = (): number => IslandConst.MonsterHead.headId;
  protected override isFollower = (): boolean => false;
  /** Does nothing, because the opponent does not exist on the server. */
  override onPalyerHeadClick(): void {}
}
export class IslandGuideAtkQueueCell extends GuideQueueCell {}
export class IslandGuideDefQueueCell extends GuideQueueCell {}

const siegeOf = (detail: BuildingDetail): Siege => ({
  detail,
  // The map keeps completed marches until the next one starts.
  marching: Object.values(guideMap()?.movePlayers ?? {}).filter(
    ({ moveInfo }) => moveInfo && moveInfo.arriveTime > GameServer.serverTimeMilli,
  ),
  fullOf: ({ maxTroops }: IslandPerson) => maxTroops,
  monsterHp: IslandConst.GuideMonsterHp,
});

export class IslandGuideAtkQueuePanel extends IslandAtkQueuePanel {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override readonly cell = 'IslandGuideAtkQueueCell';
  protected override siege = siegeOf;

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 7: (this.list.getElementAt(0) as IslandGuideAtkQueueCell | undefined)?.atkBtn };
  }
}

export class IslandGuideDefQueuePanel extends IslandDefQueuePanel {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override readonly cell = 'IslandGuideDefQueueCell';
  protected override siege = siegeOf;
  /** Does nothing, because the tutorial has no altars. */
  override onBuffChanged(): void {}
}

export class IslandGuideBattleQueueCell extends IslandBattleQueueCell {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override readonly showTime = IslandConst.GuideFightShowTime;
}

export class IslandGuideBattleQueuePanel extends IslandBattleQueuePanel {
  protected override readonly war: War = GameModules.IslandGuideModel;
  protected override readonly redrawTime = 1000;
  /** Fights last whole seconds and are checked once a second, so a longer time would delay the removal by another second. */
  protected override readonly resultTime = 300;
  protected override makeCell = (): IslandBattleQueueCell => new IslandGuideBattleQueueCell();
}

/** The battle window of the tutorial. */
export class IslandGuideBattleMainWin extends BattleWindow {
  protected readonly war = GameModules.IslandGuideModel;
  protected readonly queues = [IslandGuideAtkQueuePanel, IslandGuideDefQueuePanel, IslandGuideBattleQueuePanel];
  protected nameOf = (building: number): string => this.war.getBuildNameByUId(building);
  /** Fights of the real war, which can go on in automatic mode, do not count. */
  protected showsFights = (): boolean => this.war.isInBattle();

  override GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 8: this.commonWin.closeBtn };
  }

  /** The opponent starts his march when the player can see the map. */
  protected override OnClose(): void {
    if (this.building === TARGET && this.war.getBuildDataByUId(TARGET)?.camp === OWN_CAMP) this.war.triggerRobotMove();
    reopenQueue();
  }
}
