/*
 * Shows the rewards of a brew or of opened chests in a window that waits its turn in the shared
 * reward queue. `show` turns a reward into entries, and `showEntries` queues them together with an
 * `Outcome`. `OnOpen` later receives that outcome, fills in the counts and the reason for
 * stopping, and offers more chests if `again` is set. The outcome and the experience entry stay in
 * fields because `OnClose` needs them for the icon that flies to the level bar.
 */
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { type RewardEntry, type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { isOpen } from '../../ui/windows';
import type { AlchemyLevelBar } from './parts';
import { EXPERIENCE, Stop } from './rules';

const SUCCEEDED = 30032424; // 成丹 {0}
const FAILED = 30032425; // 失败 {0}
/**
 * A stop value without an entry here, such as 0, gives undefined, and `OnOpen` then hides the
 * label.
 */
const WHY: Record<number, number> = { [Stop.Limit]: 30032435, [Stop.Wish]: 30032414, [Stop.Materials]: 30032436 }; // 这种丹药已足够服用 / 已炼出心愿品质的丹药 / 药材已经用尽
/**
 * `STACK` caps the `stack` of the flight: 4 experience give 4, 250 give 10.
 */
const [STACK, SIZE] = [10, 60];

/** Additional results besides the goods. */
export interface Outcome {
  success?: number;
  fail?: number;
  stop?: number;
  /** Level bar to which the experience flies. */
  bar?: AlchemyLevelBar;
  /** Called after the window was closed. */
  done?: () => void;
  /** Prices of one and of several further chests, and the function that opens them. */
  again?: { costs: readonly Stack[]; open: (isMany: boolean) => void };
}

export interface AlchemyGetRewardView extends AlchemyGetRewardViewSkin {}
/** Shows the result of alchemy. Queued with other reward windows. */
export class AlchemyGetRewardView extends GetRewardView {
  protected override readonly _maxAniCount = 15;
  private outcome: Outcome = {};
  private learnt: RewardEntry | undefined;

  static show(reward: RewardInfo | null | undefined, outcome: Outcome = {}): void {
    // Nothing is queued in these cases, so `outcome.done` does not run either. Callers must not
    // depend on it for work that has to happen.
    if (!reward || isOpen('PowerSavingModePanel')) return;
    GetRewardView.exchangeFashion(reward, null);
    // For chests, show each content separately.
    AlchemyGetRewardView.showEntries(rewardList(reward, !outcome.again), outcome);
    GetRewardView.OpenFashionGetView(reward.fashion);
  }

  static showEntries(entries: readonly RewardEntry[], outcome: Outcome): void {
    if (entries.length)
      GetRewardView.enqueue([outcome.done ?? null, entries, true, false, outcome], AlchemyGetRewardView);
  }

  protected override OnOpen(
    entries: readonly RewardEntry[],
    flyToBag?: boolean,
    autoClose?: boolean,
    outcome: Outcome = {},
  ): void {
    super.OnOpen(entries, flyToBag, autoClose);
    this.outcome = outcome;
    // Keeps the entry object itself, since `OnClose` finds its renderer by identity and not by id.
    this.learnt = entries.find(({ id }) => id === EXPERIENCE);
    const { success = 0, fail = 0, stop = 0 } = outcome;
    const show = Util.setIncludeInLayoutVisible;
    this.successLab.textFlow = parseMarkup(text(SUCCEEDED, success));
    show(this.successLab, success > 0);
    this.failLab.textFlow = parseMarkup(text(FAILED, fail));
    show(this.failLab, fail > 0);
    show(this.countGr, success + fail > 0);
    this.limitLab.textFlow = parseMarkup(WHY[stop] ? text(WHY[stop]) : '');
    show(this.limitLab, !!WHY[stop]);
    this.showAgain(outcome.again);
  }

  private showAgain(again: Outcome['again']): void {
    const { drawGr, oneDrawCost, tenDrawCost, oneDrawBtn, tenDrawBtn } = this;
    Util.setIncludeInLayoutVisible(drawGr, !!again);
    this.titleLab.text = again ? say('宝匣开启') : say('丹成');
    if (!again) return;
    // Index 0 is the single chest and index 1 the larger purchase, so `costs` needs two stacks in
    // this order. A missing one would throw at the destructuring.
    for (const [i, item] of [oneDrawCost, tenDrawCost].entries()) {
      const { id, count } = again.costs[i];
      item.data = { costType: CostType.Prop, costId: id, costCount: count, isShowBg: true };
    }
    for (const [i, button] of [oneDrawBtn, tenDrawBtn].entries())
      this.AddClick(button, () => {
        this.CloseSelf();
        again.open(i === 1);
      });
  }

  protected override OnClose(): void {
    const { bar } = this.outcome;
    const { learnt, itemList } = this;
    // Without a renderer that holds the entry, the flight starts from the whole list.
    const icon = (itemList.children as ItemRenderer[]).find(({ data }) => data === learnt) ?? itemList;
    // The window may close long after the brew, when the bar's own panel is gone. `stage` is null
    // for an object no longer displayed, and the flight is then skipped.
    if (bar?.stage && learnt)
      FlyIconAnimHelper.onePosToOtherPos(icon, bar.lvProgBar, {
        iconName: ResDataPath.GetImgByID(learnt.id),
        num: learnt.count,
        stack: Math.min(STACK, learnt.count),
        width: SIZE,
        height: SIZE,
      });
    super.OnClose();
  }
}
