import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { type Milestone, rewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { BaseActivityData } from '../base/BaseActivityData';
import { GARDEN, type GardenRow, LANDS, type LandLevel } from './rows';
import { harvestCount, harvestsOf, isReceived, levelAt, levelsOf, openRewards } from './rules';

/**
 * Event with five plots that are watered until they can be harvested. `records` contains their levels and claimed levels (`Levels`),
 * `recordList` the claimed numbers of harvests.
 */
export class ActivityPlantRewardData extends BaseActivityData {
  static readonly Land_Block_Count = LANDS.length;

  override activityType = GARDEN;

  static getBaseConfig = (): GardenRow | undefined => GameModules.Config.Activity50BaseConfig;

  getTaskConfig() {
    return records(GameModules.Config.Activity50TaskConfig?.[this.id]);
  }

  getLandBlockConfigByType(land: number): LandLevel[] {
    return levelsOf(GameModules.Config, this.id, land);
  }

  getLandBlockLv(land: number): number {
    return levelAt(this.records, land);
  }

  /** Whether a field can reach this level. */
  checkLandBlockLv(land: number, level: number): boolean {
    return this.getLandBlockConfigByType(land).some((row) => row.level === level);
  }

  checkLandBlockReceived(land: number, level: number): boolean {
    return isReceived(this.records, land, level);
  }

  openRewards(land: number): Stack[] {
    return openRewards(this.getLandBlockConfigByType(land), this.records, land);
  }

  getHarvestLandBlockCount(): number {
    return harvestCount(GameModules.Config, this.id, this.records);
  }

  /** Rewards for harvests. */
  get harvests(): Milestone[] {
    const harvested = this.getHarvestLandBlockCount();
    return harvestsOf(GameModules.Config, this.id).map(({ count, reward }) => ({
      score: count,
      rewards: [reward],
      state: rewardState(harvested >= count, this.recordList.includes(count)),
    }));
  }

  /** Whether the player can pay for watering and a plot can still grow. */
  get canWater(): boolean {
    return this.checkWateringCost() && LANDS.some((land) => this.checkLandBlockLv(land, this.getLandBlockLv(land) + 1));
  }

  /** Whether the player can pay for watering. With `showTip`, tells him what is missing. */
  checkWateringCost(showTip = false): boolean {
    const { id = 0, count = 1 } = ActivityPlantRewardData.getBaseConfig()?.cost ?? {};
    return id > 0 && GameModules.ItemModel.checkItemEnough(id, count, showTip);
  }
}
BaseActivityData.Type(GARDEN)(ActivityPlantRewardData);
