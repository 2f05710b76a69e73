/*
 * Shows a list of texts in a titled window that the confirm button closes.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface AntiAddictionUI extends AntiAddictionUISkin {}
/** The rules for minors. */
export class AntiAddictionUI extends BaseEuiView {
  resList: string[] = [];

  protected override initUI(): void {
    this.name = 'AntiAddictionUI';
    // The rows are taken from the array at this moment; with the initial empty array there are
    // none.
    this.list.updateData(this.resList);
    this._AddClick(this.confirmBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(30030085); // 防沉迷提示
    this.commonWin.notClickMask = true;
  }
}
