/*
 * Each button closes the menu and then runs its own callback from the opening call. The third
 * callback runs in the close handler, whichever button was used.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';

const TITLE = 30032726; // 提示

type Then = (() => void) | undefined;

export interface SynthTowerPauseView extends SynthTowerPauseViewSkin {}
/** Pause menu of a run: end it now or continue later. */
export class SynthTowerPauseView extends BaseEuiView {
  private settle: Then;
  private exit: Then;
  private closed: Then;

  protected override initUI(): void {
    this._AddClick(this.btnSettle, () => this.end(this.settle));
    this._AddClick(this.btnExit, () => this.end(this.exit));
  }

  protected override OnOpen(settle?: Then, exit?: Then, closed?: Then): void {
    this.commonWin.Title = text(TITLE);
    // Overwrites all three, even with undefined, so no callback survives from an earlier opening.
    Object.assign(this, { settle, exit, closed });
  }

  private end(then: Then): void {
    this.CloseSelf();
    then?.();
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
