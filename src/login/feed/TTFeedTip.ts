import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface TTFeedTip extends TTFeedTipSkin {}
/** Tells a player who comes from a feed card what is waiting for him. A tap closes it. */
export class TTFeedTip extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this, this.CloseSelf);
  }

  protected override OnOpen(text = ''): void {
    this.tipLabel.text = text;
  }
}
