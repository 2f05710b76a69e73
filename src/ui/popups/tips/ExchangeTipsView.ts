/*
 * Shows the two sides of a finished exchange and runs a callback once the notice closes. OnOpen
 * stores the callback and fills both lists through the shared `show` helper. The button merely
 * closes the window; the callback hangs on OnClose, so the button needs no call of its own.
 */
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { List, Scroller } from '../../../engine';
import type { Stack } from '../../rows';

export interface ExchangeTipsView extends ExchangeTipsViewSkin {}

/** Tells the player that the items on the left were exchanged for those on the right. */
export class ExchangeTipsView extends BaseEuiView {
  private callback: (() => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnConfirm, this.CloseSelf);
  }

  protected override OnOpen(
    description = '',
    left: readonly Stack[] = [],
    right: readonly Stack[] = [],
    callback: (() => void) | null = null,
  ): void {
    this.commonWin.Title = text(30030086); // 提示
    this.labDesc.textFlow = TextFlowUtils.generateTextFlow(description);
    this.callback = callback;
    show(this.listLeftItem, this.scrollerLeft, left);
    show(this.listRightItem, this.scrollerRight, right);
  }

  /** Call the callback however the notice is closed. */
  protected override OnClose(): void {
    this.callback?.();
  }
}

function show(list: List, scroller: Scroller, items: readonly Stack[]): void {
  list.updateData(items);
  // Two or more items get the same 220 px, however many there are; a single item or an empty list
  // gets 120.
  scroller.width = items.length > 1 ? 220 : 120;
}
