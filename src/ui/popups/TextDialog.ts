import { GameModules } from '../../core/modules/GameModules';
import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import type { Stack } from '../rows';
import { GameUtil } from '../values/GameUtil';

/** What a dialog asks for. */
export interface TextRequest {
  title: Wording;
  /** What stands in the field at first, and what stands there while it is empty. */
  text?: string;
  prompt?: string;
  /** The tip when nothing was written; without one an empty text is as good as any. */
  empty?: number;
  /** The most characters, and the tip for more. */
  longest?: number;
  tooLong?: number;
  /** Several lines. */
  multiline?: boolean;
  cost?: Stack;
  /** What else must hold; it says itself what is missing. */
  check?(): boolean;
  /** Where the text will be seen. */
  scene?: 'user_info' | 'public_chat';
  /** Takes the text, and closes the dialog when it is done with it. */
  done(text: string, close: () => void): void;
}

export interface TextDialog extends TextDialogSkin {}

/** Asks the player for a text: a name, a notice, a wish. Each kind says what it needs. */
export abstract class TextDialog<Args extends unknown[] = unknown[]> extends BaseEuiView {
  private request!: TextRequest;
  private isChecking = false;

  protected abstract ask(...args: Args): TextRequest;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.confirm);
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
    // Lines begin at the top.
    if (multiline) Object.assign(this.input.textDisplay, { verticalCenter: Number.NaN, top: 18 });
    Util.setIncludeInLayoutVisible(this.costItem, !!cost);
    if (cost) this.costItem.setPropData(cost);
  }

  private confirm(): void {
    const { empty, longest = 0, tooLong, check, cost, scene = 'user_info', done } = this.request;
    const { text } = this.input;
    if (this.isChecking || check?.() === false) return;
    if (cost && !GameModules.ItemModel?.checkItemEnough(cost.id, cost.count)) return;
    if (empty && !text.trim()) GameModules.UserTips.showTipsByLangId(empty);
    else if (longest && text.length > longest) {
      if (tooLong) GameModules.UserTips.showTipsByLangId(tooLong);
    } else {
      this.isChecking = true;
      const passed = (): void => done(text, () => this.CloseSelf());
      void GameUtil.secCheck(text, scene, passed).finally(() => {
        this.isChecking = false;
      });
    }
  }
}
