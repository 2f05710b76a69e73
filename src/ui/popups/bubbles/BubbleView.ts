import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject, Group, Rect } from '../../../engine';
import { placeBeside } from './placeBeside';

/** A small panel beside the control that it explains. A tap anywhere else closes it. */
export class BubbleView extends BaseEuiView {
  declare maskRect: Rect;
  declare panel: Group;

  protected override initUI(): void {
    this.popAniTarget = this.panel;
    this._AddClick(this.maskRect, this.CloseSelf);
  }

  /** Puts the panel beside a control, once its content is known. */
  protected placeAt(node: DisplayObject | null | undefined, below = false): void {
    this.validateNow();
    placeBeside(node, this.panel, below);
  }
}
