/*
 * Offers one button per face and hands the chosen number to the callback given at opening.
 */
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { FACES } from './rules';

export interface MonopolySpecialDiceView extends MonopolySpecialDiceViewSkin {}
/** Lets the player choose the face of a die. */
export class MonopolySpecialDiceView extends BaseEuiView {
  private chosen: ((face: number) => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // Children beyond the number of faces get no click handler. The first button has index 0 and
    // reports face 1.
    for (const [i, button] of this.faceGr.children.slice(0, FACES).entries())
      this._AddClick(button, () => {
        // Closes first, because the callback may open a window of its own.
        this.CloseSelf();
        this.chosen?.(i + 1);
      });
  }

  protected override OnOpen(chosen?: (face: number) => void): void {
    this.chosen = chosen;
  }
}
