import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject, Group, Rect } from '../../../engine';
import { placeBeside } from './placeBeside';

/** Base of small panels next to the control that they explain. A tap elsewhere closes them. */
export class BubbleView extends BaseEuiView {
  declare maskRect: Rect;
  declare panel: Group;

  protected override initUI(): void {
    this.popAniTarget = this.panel;
    this._AddClick(this.maskRect, this.CloseSelf);
  }

  /** Places the panel next to a control. Call it after filling in the content. */
  protected placeAt(node: DisplayObject | null | undefined, below = false): void {
    this.validateNow();
    this.atEachSize(() => placeBeside(node, this.panel, below));
  }
}
