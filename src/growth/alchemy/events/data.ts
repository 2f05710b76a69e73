import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../../../activity/base/BaseActivityData';
import { boxState } from '../../../activity/base/milestones';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import { type Recipe, triesFor } from '../rules';
import {
  CHESTS,
  type ChestBase,
  type ChestGoods,
  type EventTables,
  FESTIVAL,
  type FestivalBase,
  type FestivalRecipe,
} from './rows';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'growth/alchemy/events': EventTables;
  }
}

/** Event for pills of the highest quality. `buyRecords` counts the pills, `records` the additional items. */
export class ActivityAlchemyData extends BaseActivityData {
  override activityType = FESTIVAL;

  getRecipes(): FestivalRecipe[] {
    return records(GameModules.Config.Activity34RewardConfig?.[this.id]);
  }

  getBaseConfig(): FestivalBase | undefined {
    return GameModules.Config.Activity34BaseConfig?.[this.id];
  }

  getPillCap(pill: number): number {
    return GameModules.Config.Activity34Config?.[this.id]?.[pill]?.count ?? 0;
  }

  checkPillLimit(pill: number): boolean {
    return this.getPillCap(pill) <= this.getBuyRecordCount(pill);
  }
}
BaseActivityData.Type(FESTIVAL)(ActivityAlchemyData);

/** Event in which alchemy gives embers that open chests. `score` counts the opened chests, `recordList` contains the claimed rewards. */
export class ActivityNewAlchemyData extends BaseActivityData {
  override activityType = CHESTS;
  /** Shows the contents of opened chests. */
  opened: ((rewards: RewardInfo) => void) | undefined;
  private hasOpened = false;

  /**
   * A score reward may be claimed while chests are being opened. Only chests change the score, and some servers send it before their
   * contents.
   */
  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    this.hasOpened = !!this.opened && (this.hasOpened || (record.score ?? 0) !== this.score);
    super.updateActvityData(record, message);
  }

  getBaseConfig(): ChestBase | undefined {
    return GameModules.Config.Activity37BaseConfig?.[this.id];
  }

  getRewardConfig(): Recipe | undefined {
    return GameModules.Config.Activity37RewardConfig?.[this.id];
  }

  getShowConfig(): ChestGoods[] {
    return records(GameModules.Config.Activity37ShowConfig?.[this.getBaseConfig()?.showRate ?? 0]);
  }

  getRewardBoxState = (score: number): number => boxState(this, score);

  getScoreShowDataList() {
    return GameModules.ActivityModel.getScoreShowDataList(this.id, this.getRewardBoxState);
  }

  protected override showRewards(rewards: RewardInfo): void {
    const { opened } = this;
    if (!opened || !this.hasOpened) {
      super.showRewards(rewards);
      return;
    }
    this.opened = undefined;
    this.hasOpened = false;
    opened(rewards);
  }

  /** Whether the herbs are sufficient for an attempt. */
  static checkShowRedPoint(): boolean {
    const recipe = ActivityNewAlchemyData.getActivityData()?.getRewardConfig();
    return !!recipe && triesFor(recipe, (id) => GameModules.ItemModel.GetItemCount(id)) > 0;
  }
}
BaseActivityData.Type(CHESTS)(ActivityNewAlchemyData);
