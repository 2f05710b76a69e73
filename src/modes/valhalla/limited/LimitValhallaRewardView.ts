/*
 * Shows a batch of drawn rewards as cells and hands them to `playResults`. The function it returns
 * is kept in `hurry` until the closing callback clears it. Opening and resuming run the same
 * `play` method, so one window can serve repeated draws, and `times` remembers which price and
 * which draw belong to the repeat button.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { playResults } from '../../../ui/popups/rewards/playResults';
import { skipOrClose } from '../../../ui/popups/rewards/skipOrClose';
import type { Stack } from '../../../ui/rows';
import { hasImpact } from '../heroes/cells';
import { ValhallaSummonCell } from '../summon/ValhallaSummonCell';
import { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
import { showBoats } from './LimitValhallaView';
import { LIMITED, Times } from './rules';

export interface LimitValhallaRewardView extends LimitValhallaRewardViewSkin {}
/** Drawn heroes, with a button to draw the same number again. */
export class LimitValhallaRewardView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private times = Times.Once;
  /**
   * Set only while a batch is being played. The click handlers receive it through a getter,
   * because its value changes long after `initUI`.
   */
  private hurry: (() => void) | undefined;

  protected override initUI(): void {
    const close = skipOrClose(
      () => this.hurry,
      () => this.CloseSelf(),
    );
    this._AddClick(this.bg, close);
    this._AddClick(this.closeBtn, close);
    this._AddClick(
      this.againBtn,
      skipOrClose(
        () => this.hurry,
        () => ActivityLimitValhallaData.getActivityData()?.drawClick(this.times),
      ),
    );
  }

  protected override OnOpen(results: readonly Stack[] = [], isSingle = true): void {
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${LIMITED}`, this.showPrice);
    this.play(results, isSingle);
  }

  protected override OnResume(results: readonly Stack[], isSingle = true): void {
    this.play(results, isSingle);
  }

  private play(results: readonly Stack[], isSingle: boolean): void {
    // The old batch must be ended before its cells are removed below.
    this.hurry?.();
    this.times = isSingle ? Times.Once : Times.Many;
    this.againBtn.label = isSingle ? say('再放一只') : say('再放十只');
    this.showPrice();
    this.itemGroup.removeChildren();
    for (const data of results) {
      const cell = this.itemGroup.addChild(Object.assign(new ValhallaSummonCell(), { data }));
      this._AddClick(cell, () => cell.tell());
    }
    // Lays out the new cells at once, so that they have their places when `playResults` starts.
    this.validateNow();
    // Cells were added in the order of `results`, so a cell's index also finds its reward.
    const rare = (_cell: unknown, i: number): boolean => hasImpact(results[i].id);
    this.hurry = playResults(this.itemGroup, { rare }, () => {
      this.hurry = undefined;
    });
  }

  private showPrice(): void {
    const data = ActivityLimitValhallaData.getActivityData();
    if (data) showBoats(this.costItem, data, this.times);
  }
}
