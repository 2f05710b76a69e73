import { GameModules } from '../../core/modules/GameModules';
import type { Wording } from '../../core/text/words';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import type { Stack } from '../rows';
import { GameUtil } from '../values/GameUtil';

/** Settings of a text dialog. */
export interface TextRequest {
  title: Wording;
  /** Initial text, and placeholder for an empty field. */
  text?: string;
  prompt?: string;
  /** Text id of the message for an empty text. Without it, empty texts are accepted. */
  empty?: number;
  /** Maximum length in UTF-16 units, as servers count it, and text id of the message for longer texts. */
  longest?: number;
  tooLong?: number;
  /** Allows several lines. */
  multiline?: boolean;
  cost?: Stack;
  /** Further condition. It must tell the player itself why it returns false. */
  check?(): boolean;
  /** Where the text will appear, for the text filter. */
  scene?: 'user_info' | 'public_chat';
  /** Receives the text. Call `close` when it was accepted. */
  done(text: string, close: () => void): void;
}

const [FITS, TOO_LONG] = [0x489c5c, 0xde4242];

export interface TextDialog extends TextDialogSkin {}

/** Base of dialogs in which the player enters a text, such as a name, a notice or a wish. */
export abstract class TextDialog<Args extends unknown[] = unknown[]> extends BaseEuiView {
  private request!: TextRequest;
  private isChecking = false;

  protected abstract ask(...args: Args): TextRequest;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.confirm);
    this._AddChange(this.input, this.countCharacters);
  }

  protected override OnOpen(...args: Args): void {
    this.OnResume(...args);
  }

  protected override OnResume(...args: Args): void {
    this.request = this.ask(...args);
    const { title, text = '', prompt = '', multiline = false, cost } = this.request;
    this.commonWin.Title = BaseView.parseName(title);
    this.currentState = multiline ? 'lines' : 'line';
    this.input.prompt = prompt;
    this.input.text = text;
    // Several lines begin at the top and scroll.
    if (multiline) Object.assign(this.input.textDisplay, { verticalCenter: Number.NaN, top: 18, bottom: 18 });
    Util.setIncludeInLayoutVisible(this.costItem, !!cost);
    if (cost) this.costItem.setPropData(cost);
    this.countCharacters();
  }

  private countCharacters(): void {
    const { longest = 0 } = this.request;
    const { length } = this.input.text;
    Util.setIncludeInLayoutVisible(this.countLab, longest > 0);
    this.countLab.text = `(${length}/${longest})`;
    this.countLab.textColor = length > longest ? TOO_LONG : FITS;
  }

  private confirm(): void {
    const { empty, longest = 0, tooLong, check, cost, scene = 'user_info', done } = this.request;
    const text = this.input.text.trim();
    if (this.isChecking || check?.() === false) return;
    if (cost && !GameModules.ItemModel?.checkItemEnough(cost.id, cost.count)) return;
    if (empty && !text) tip(empty);
    else if (longest && text.length > longest) {
      if (tooLong) tip(tooLong);
    } else {
      this.isChecking = true;
      const passed = (): void => done(text, () => this.CloseSelf());
      void GameUtil.secCheck(text, scene, passed).finally(() => {
        this.isChecking = false;
      });
    }
  }
}
