import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { type RewardEntry, type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { windowOf } from '../../ui/windows';
import { BaseActivityData } from '../base/BaseActivityData';
import type { KingTreasuryPanel } from './KingTreasuryPanel';
import { TREASURY, type TreasuryRow, tiersOf } from './rules';

export type Won = RewardEntry & { isSpec: boolean };

/** Event with three doors that hide rewards. `record` counts the opened doors, `records` the wins of each rare extra reward. */
export class ActivityKingTreasuryData extends BaseActivityData {
  override activityType = TREASURY;

  /** Number of opened doors. */
  get curValue(): number {
    return this.record;
  }

  /** Number of wins of each rare extra reward. */
  get extraValue(): Readonly<Record<number, number>> {
    return this.records;
  }

  override getConfig(): TreasuryRow | undefined {
    return GameModules.Config.Activity16Config?.[this.id];
  }

  getSpecMap(): Readonly<Record<number, Stack>> {
    const row = this.getConfig();
    const special = row ? tiersOf(row).filter(({ spec }) => spec) : [];
    return Object.fromEntries(special.flatMap(({ reward }) => reward.map((one) => [one.id, one])));
  }

  /** Special rewards first. If the window is open, they come out of the opened door. */
  protected override showRewards(rewards: RewardInfo): void {
    const special = this.getSpecMap();
    const won = rewardList(rewards, false)
      .map((one): Won => ({ ...one, isSpec: special[one.id]?.count === one.count }))
      .sort((a, b) => Number(b.isSpec) - Number(a.isSpec));
    const type = windowOf('KingTreasuryPanel');
    const { ViewManager: views } = GameModules;
    const panel = type && views.isShow(type) ? views.getView<KingTreasuryPanel>(type) : undefined;
    if (panel) panel.getRewardUpdate(won);
    else GetRewardView.OpenWithItemIconDatas(won);
  }
}
BaseActivityData.Type(TREASURY)(ActivityKingTreasuryData);
