/*
 * Lets the player type a password for one task of a day and send it. The keyboard only reports key
 * codes; the window turns them into its array of digits and redraws the cells after each key.
 * Confirming checks the length and the digits, asks again if the password was already used, and
 * then sends it.
 */
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Component, type DisplayObject, type TouchEvent } from '../../engine';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivitySecretTreasureData } from './ActivitySecretTreasureData';
import { NUM_LENGTH, PASSWORDS, Step } from './rows';
import { isPassword } from './rules';

const TOO_SHORT = 30032771; // 口令要有五个数字
const WRITTEN = 30032772; // 今天已经写过这个口令了，还要再写一次吗？
const MUTED = 'SecretTreasureSomePassword';
/** Codes of the last two keys. */
const [DELETE, CLOSE] = [-1, -2];

export interface SecretTreasureNumberKeyboard extends SecretTreasureNumberKeyboardSkin {}
/** On-screen keyboard that reports each key. */
export class SecretTreasureNumberKeyboard extends Component {
  private callBack: (key: number) => void = () => {};

  setCallBack(callBack: (key: number) => void): void {
    this.callBack = callBack;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The position of a button in `keyGr` decides its code, so the skin must keep this order:
    // child 0 reports 7, child 4 reports 5, child 9 deletes and child 10 closes.
    const keys = [...SecretTreasureInputPassword.KEYBOARD_NUMBER, DELETE, CLOSE];
    for (const [i, button] of this.keyGr.children.entries())
      button.addClickEvent(() => {
        UIUtils.commonButtonClickTween(button, 1);
        this.callBack(keys[i]);
      });
  }
}

export interface SecretTreasureInputPassword extends SecretTreasureInputPasswordSkin {}
/** Input of a password, digit by digit. */
export class SecretTreasureInputPassword extends eventWindow<ActivitySecretTreasureData>({
  type: PASSWORDS,
  guard: Guard.Known,
}) {
  /**
   * There is no 0, because a password uses the digits 1 to 9 and a cell shows 0 as blank.
   */
  static readonly KEYBOARD_NUMBER = [7, 8, 9, 4, 5, 6, 1, 2, 3];
  private day = 0;
  private task = 0;
  private digits: number[] = [];
  /** Remembers whether the keyboard was open. */
  private static isKeyboardOpen = false;

  protected override initUI(): void {
    this.keyboard.setCallBack((key) => this.press(key));
    this._AddClick(this.digitGr, () => this.showKeyboard(true));
    // Tap next to the keys.
    this._AddClick(this.keyboardGroup, ({ target }: TouchEvent) => {
      // Taps on the keys also reach the group, so they are told apart by their target; otherwise
      // each key would close the keyboard.
      if (!this.keyboard.keyGr.children.includes(target as DisplayObject)) this.showKeyboard(false);
    });
    this._AddClick(this.okBtn, this.confirm);
  }

  protected override OnOpen(day = 0, task = 0): void {
    this.day = day;
    this.task = task;
    // Digits left from an earlier opening must not end up in the password of another task.
    this.digits = [];
    super.OnOpen();
    this.showKeyboard(SecretTreasureInputPassword.isKeyboardOpen);
  }

  protected draw(): void {
    if (!this.day || !this.task) return;
    // The number of cells is fixed. After typing 5 and 2, the first two cells show them and the
    // others get `undefined`, which stays blank.
    this.digitList.updateData(Array.from({ length: NUM_LENGTH }, (_, i) => ({ num: this.digits[i] })));
  }

  private showKeyboard(isOpen: boolean): void {
    SecretTreasureInputPassword.isKeyboardOpen = this.keyboardGroup.visible = isOpen;
  }

  private press(key: number): void {
    if (key === CLOSE) this.showKeyboard(false);
    else if (key === DELETE) this.digits.pop();
    else if (this.digits.length < NUM_LENGTH) this.digits.push(key);
    this.refresh();
  }

  private confirm(): void {
    const { activity, day, task, digits } = this;
    if (!activity || !day || !task) return;
    if (digits.length < NUM_LENGTH) {
      tip(TOO_SHORT);
      return;
    }
    // The digits 5, 2, 1, 1, 3 become the number 52113.
    const password = Number(digits.join(''));
    if (!isPassword(password)) return;
    const send = (): void => {
      // The window closes only in the callback of the operation. After a refusal it stays open
      // with its digits, so the player can try again.
      this.operate(Step.Enter, task, password, () => this.CloseSelf());
    };
    if (activity.checkSomePassword(password))
      UserWarn.ins().showCheckBox(MUTED, text(WRITTEN), { func: send, thisObj: this }, null, 'checkBox');
    else send();
  }
}
