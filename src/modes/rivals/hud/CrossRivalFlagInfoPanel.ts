/*
 * Shows an explanatory panel beside a given control and closes it with a click on the background.
 */
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import { placeBeside } from '../../../ui/popups/bubbles/placeBeside';

export interface CrossRivalFlagInfoPanel extends CrossRivalFlagInfoPanelSkin {}
/** Explains the advantages of flags. */
export class CrossRivalFlagInfoPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bgImage, this.CloseSelf);
  }

  protected override OnOpen(target?: DisplayObject | null, below = true): void {
    // Lays the panel out at once, so that its size is known before it is placed.
    this.validateNow();
    this.atEachSize(() => placeBeside(target, this.panelGroup, below));
  }
}
