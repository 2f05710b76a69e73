/*
 * Keeps the state of the herb event and turns config rows into packs and score rewards for its
 * windows. A pack's points grow with the player's alchemy level through the bonus. When an update
 * brings new points, they are remembered first, then shown at the head of the reward popup, and
 * fly to the total once it closes. The red dot is worked out from the same packs and rewards that
 * the windows show.
 */
import { records } from '../../core/config/rows';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { hasFreePack, type PackRow, packRows } from '../../ui/shop/packs';
import { BaseActivityData } from '../base';
import type { ActivityNews, ActivityRecord } from '../base/BaseActivityData';
import { BoxState, boxState, evenPage, type ScoreBox } from '../base/milestones';
import { bonusAt, FRAGRANCE, HERBS, type HerbPack, pointsOf } from './rules';

const ICONS = 8;

/** Event for alchemists. `score` holds the points, `recordList` the claimed rewards. */
export class ActivityGrassTasteData extends BaseActivityData {
  override activityType = HERBS;
  private justWon = 0;

  override updateActvityData(record: ActivityRecord, message: (ActivityNews & { addScore?: number }) | null): void {
    // Stored before the base class handles the update, so that showRewards finds the points of
    // this message. A message without points sets it back to 0, which keeps old points from being
    // shown again.
    this.justWon = message?.addScore ?? 0;
    super.updateActvityData(record, message);
  }

  /** Shows the points of a pack first. They fly to the total when the window closes. */
  protected override showRewards(rewards: RewardInfo): void {
    const { justWon } = this;
    if (!justWon) {
      super.showRewards(rewards);
      return;
    }
    const goods = rewardList(rewards);
    const points = { id: FRAGRANCE, count: justWon };
    // The callback gets the goods without the points, because the two fly to different places.
    GetRewardView.OpenWithItemIconDatas([points, ...goods], () => flyHome(goods, justWon), false, false);
  }

  // ---- points

  getRecord(): number {
    return this.record;
  }

  getRewardBoxState(score: number): BoxState {
    return boxState(this, score);
  }

  getBoxReward(): ScoreBox[] {
    return evenPage(this.id, (score) => this.getRewardBoxState(score));
  }

  /** In 1/10000. */
  get bonus(): number {
    // Without an alchemy model the level counts as 0.
    return bonusAt(GameModules.Config, GameModules.AlchemyModel?.getLv() ?? 0);
  }

  // ---- packs

  /** Packs with their content, points first. */
  get packs(): PackRow[] {
    const own: HerbPack[] = records(GameModules.Config.Activity35RewardConfig?.[this.id]);
    const { bonus } = this;
    return packRows(own, (shopId) => this.getBuyRecordCount(shopId), this.id).map((row) => {
      // The content is looked up in the event's own rows by shopId. A pack without a match gets no
      // goods and 0 extra points.
      const { reward = [], extraRewards = 0 } = own.find(({ shopId }) => shopId === row.shopId) ?? {};
      const count = pointsOf(extraRewards, bonus);
      // An entry for points is added only if there are some, so no icon with a count of 0 appears.
      return { ...row, rewards: [...(count ? [{ id: FRAGRANCE, count }] : []), ...reward] };
    });
  }

  /** Something is free, or a reward waits. */
  hasRed(): boolean {
    // A function, so the rewards are examined only if time is left and no pack is free.
    const waits = (): boolean => this.getBoxReward().some(({ state }) => state === BoxState.Waiting);
    return this.getActivityTimeRemaining() > 0 && (hasFreePack(this.packs) || waits());
  }
}
BaseActivityData.Type(HERBS)(ActivityGrassTasteData);

/** Animates rewards into the bag, and points to the total if it is visible. */
function flyHome(goods: readonly Stack[], points: number): void {
  const root = FlyIconAnimHelper.getStartNodeParent();
  const from = { x: root.width / 2, y: root.height / 2 };
  FlyIconAnimHelper.flyToBagAnim(goods, from);
  const Main = registry.get('GrassTasteMainView');
  const main = Main && GameModules.ViewManager.getView(Main);
  const request = { iconName: ResDataPath.GetImgByID(FRAGRANCE), num: points, stack: ICONS };
  // The goods fly in any case; the points need the main window's point group as their target and
  // are skipped without it.
  if (main) FlyIconAnimHelper.onePosToOtherPos(from, main.pointGroup, request);
}
