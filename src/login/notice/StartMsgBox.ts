/*
 * Shows one text with a confirm button and reports the choice in two ways: through an optional
 * callback and through an event.
 */
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface StartMsgBox extends StartMsgBoxSkin {}
/** The dialog for messages and questions during the login. */
export class StartMsgBox extends BaseEuiView {
  static readonly EVENT_CLOSE_DLG = 'EVENT_CLOSE_DLG';
  callback: (() => void) | null = null;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => this.answer(true));
    this._AddClick(this.closeBtn, () => this.answer(false));
  }

  show(text: string, ask: boolean, acceptLabel = say('确定'), callback: (() => void) | null = null): void {
    this.currentState = ask ? 'ask' : 'ok';
    this.label.text = text;
    this.confirmBtn.label = acceptLabel;
    // Assigned on each call, so a callback from an earlier message cannot run again.
    this.callback = callback;
  }

  /**
   * The callback runs only on confirmation, the event follows either answer and carries it.
   */
  private answer(confirmed: boolean): void {
    this.CloseSelf();
    if (confirmed) this.callback?.();
    this.dispatchEventWith(StartMsgBox.EVENT_CLOSE_DLG, false, confirmed);
  }
}

export class GameMsgBox extends StartMsgBox {}
