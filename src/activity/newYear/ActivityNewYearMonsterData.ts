import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import { isOpen } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { BEAST, type BeastRow, Raid, type RaidRow, WOUNDS } from './rows';
import { beastAt } from './rules';

/** A beast that fears noise. The score is its level, the record what the player has done to all of them. */
export class ActivityNewYearMonsterData extends BaseActivityData {
  override activityType = BEAST;
  /** For beasts that are gone, but not yet to be seen. */
  private unseen: RewardInfo[] = [];

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    dispatch(MessageDef.NEWYEAR_MONSTER_DATA_UPDATE);
  }

  /** While the player looks on, the firecrackers come first. */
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

  /** What the beast has suffered so far. */
  getAtkDamage(): number {
    return this.getRecordsCount(WOUNDS);
  }

  /** The ranking comes as news. Nobody waits for it. */
  sendRankInfo(): void {
    GameModules.ActivityModel.sendActivityOperate(this.id, Raid.Ranking, 0, null);
  }
}
BaseActivityData.Type(BEAST)(ActivityNewYearMonsterData);
