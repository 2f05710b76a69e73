/*
 * Holds the state of the box event and derives from it what the views display. Ordinary updates
 * only replace the data; a reward push also announces the change and then presents the rewards, in
 * the box tab or in the general reward window. Keys, marks and the box level are not stored but
 * counted from `records` at each call. The shop lists join the configured offers with the player's
 * purchase counts.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { PushId, PushOf } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { rewardList } from '../../ui/popups/rewards/rewardList';
import { type PackRow, packRows } from '../../ui/shop/packs';
import { windowOf } from '../../ui/windows';
import { type ActivityNews, type ActivityRecord, BaseActivityData } from '../base/BaseActivityData';
import { boxState, mixedPage, type ScoreBox } from '../base/milestones';
import type { BoxDrawMainWin } from './BoxDrawMainWin';
import type { BoxExtra } from './messages';
import { BOXES, type BoxesRow, type ExchangeRow, exchangesOf, Found, levelWith, MARKS_A_LEVEL } from './rules';

const NOTHING: BoxExtra = { index: 0, list: [] };

/**
 * Boxes that are upgraded while the player searches for their keys. `record` counts the slots he can still open, `records` contains what he has
 * found in the others (`Found`).
 */
export class ActivityBoxDrawData extends BaseActivityData {
  static readonly Level_Count = MARKS_A_LEVEL;
  override activityType = BOXES;
  override extra: BoxExtra = NOTHING;

  override updateActvityData(record: ActivityRecord, message: ActivityNews | null): void {
    super.updateActvityData(record, message);
    // Laid over the defaults, so that `index` and `list` exist even if the record brings no extra
    // data.
    this.extra = { ...NOTHING, ...record.extra };
  }

  /** If the box tab is open, it plays the animation; otherwise shows the rewards directly. */
  updateActivityDataWithBoxReward({ data, rewardInfo }: PushOf<typeof PushId.boxDrawReward>): void {
    // Must come first: the listeners of both events and the tab's animation read the new state
    // from this object.
    this.updateActvityData(data, null);
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${BOXES}`);
    dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE}${this.id}`);
    const type = windowOf('BoxDrawMainWin');
    // If the window class, the open window or its box tab is missing, the rewards go to the
    // general window below, so they are shown either way.
    const window =
      type && GameModules.ViewManager.isShow(type) && GameModules.ViewManager.getView<BoxDrawMainWin>(type);
    const tab = window ? window.boxTab : undefined;
    // The index is passed as the level of the opened box, which `getBoxLevel` can no longer tell
    // once the box is closed.
    if (tab) tab.updateActAnim(this.extra.index, rewardList(rewardInfo, false));
    else GetRewardView.Open(rewardInfo, null, false);
  }

  override getConfig(): BoxesRow | undefined {
    return GameModules.Config.Activity49Config?.[this.id];
  }

  // ---- the box on the board

  isInOpenBoxStatus(): boolean {
    return this.record > 0;
  }

  /**
   * Counts contents, not slots: two slots with a key and one with a mark give 2 for `Found.Key`
   * and 1 for `Found.Mark`.
   */
  private count(what: Found): number {
    return Object.values(this.records).filter((one) => one === what).length;
  }

  getKeyCount(): number {
    return this.count(Found.Key);
  }

  getUpCount(): number {
    return this.count(Found.Mark);
  }

  getBoxLevel(): number {
    // Level 0 means that no box is on the board, even if marks are still recorded.
    return this.isInOpenBoxStatus() ? levelWith(this.getUpCount()) : 0;
  }

  // ---- rewards for draws

  getRewardBoxState = (score: number): number => boxState(this, score);

  getBoxReward(): (ScoreBox & Pick<ScoreBox['config'], 'rewards'>)[] {
    return mixedPage(this.id, this.getRewardBoxState).map((box) => ({ ...box, rewards: box.config.rewards }));
  }

  // ---- packs

  private rowsOf(keys: readonly number[] = []): PackRow[] {
    const offers = GameModules.Config.ActivityShopConfig?.[this.id];
    // Keeps the order of the configured keys. Keys without an offer are dropped, and a missing
    // list gives no rows.
    return packRows(
      keys.flatMap((key) => offers?.[key] ?? []),
      (shopId) => this.getBuyRecordCount(shopId),
      this.id,
    );
  }

  get packs(): PackRow[] {
    return this.rowsOf(this.getConfig()?.giftIds);
  }

  get goods(): PackRow[] {
    return this.rowsOf(this.getConfig()?.shopIds);
  }

  get exchanges(): ExchangeRow[] {
    return exchangesOf(GameModules.Config, this.id);
  }
}
// The push is handled by the data and not by a view, so rewards are presented even while the tab
// is closed.
BaseActivityData.Type<ActivityBoxDrawData>(BOXES, {
  boxDrawReward: (data, message) => data.updateActivityDataWithBoxReward(message),
})(ActivityBoxDrawData);
