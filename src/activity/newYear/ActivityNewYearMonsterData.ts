import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { isOpen } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { BEAST, type BeastRow, Raid, type RaidRow, WOUNDS } from './rows';
import { beastAt } from './rules';

/** Event boss that is driven away with firecrackers. `score` is its level, `record` the player's total damage. */
export class ActivityNewYearMonsterData extends BaseActivityData {
  override activityType = BEAST;
  /** Unshown rewards for driven-away bosses. */
  private unseen: RewardInfo[] = [];

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    dispatch(MessageDef.NEWYEAR_MONSTER_DATA_UPDATE);
  }

  /** If the window is open, wait for the firecracker animation. */
  protected override showRewards(rewards: RewardInfo): void {
    this.unseen.push(rewards);
    if (!isOpen('NewYearDriveAwayPanel')) this.showWon();
  }

  showWon(): void {
    for (const rewards of this.unseen.splice(0)) super.showRewards(rewards);
  }

  override getConfig(): RaidRow | undefined {
    return GameModules.Config.Activity44Config?.[this.id];
  }

  getCurMonsterConfig(): BeastRow | undefined {
    return beastAt(GameModules.Config, this.id, this.score);
  }

  getRankConfig() {
    return GameModules.Config.Activity44RankConfig?.[this.id];
  }

  /** Damage to the current boss. */
  getAtkDamage(): number {
    return this.getRecordsCount(WOUNDS);
  }

  /** Requests the ranking, which arrives as a push. */
  sendRankInfo(): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, Raid.Ranking, 0, null);
  }
}
BaseActivityData.Type(BEAST)(ActivityNewYearMonsterData);
