/*
 * Keeps a whole number that the player changes by typing, by single or tenfold steps, or by
 * jumping to a limit. Buttons and changed limits go through change, which updates the text and
 * calls the listeners; typing goes through onTyped, which leaves unfinished text alone. The owner
 * sets its listener first and then the data, because setting the data already reports a number.
 * Leaving the stage drops the listeners, so they must be set again at each opening.
 */
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Event } from '../../engine';

export interface NumInputData {
  initNum: number;
  /**
   * Defaults: minimum 0, maximum 99 and step 1. The ten buttons are hidden unless asked for, while
   * those for minimum and maximum are shown unless hidden.
   */
  minNum?: number;
  maxNum?: number;
  step?: number;
  isDark?: boolean;
  isHideMaxMinBtn?: boolean;
  isHideTenBtn?: boolean;
}

type Listener = (() => void) | null;

/** Repeat interval in ms while a button is held. */
const HOLD = 150;

export interface NumInput extends NumInputSkin {}

/** Number input with a minimum and maximum, by typing or buttons. */
export class NumInput extends ItemRenderer<NumInputData> {
  private _nowNum = 0;
  private _minNum = 0;
  private _maxNum = 99;
  private _step = 1;
  private minusListener: Listener = null;
  private plusListener: Listener = null;
  private minListener: Listener = null;
  private maxListener: Listener = null;
  private changeListener: Listener = null;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Digits only, at most nine, so the text is a whole number up to 999999999 or empty.
    this.input.restrict = '0-9';
    this.input.maxChars = 9;
    // A short tap calls back once, a hold repeatedly. Since the callback returns nothing, the
    // repetition goes on until the finger lifts.
    this.minusBtn.addLongTouchEvent(() => this.move(-1), HOLD);
    this.plusBtn.addLongTouchEvent(() => this.move(1), HOLD);
    // Some buttons may be absent from a skin, hence the optional parameter.
    const onTap = (button: DisplayObject | undefined, act: () => void) => button?.addClickEvent(act);
    onTap(this.minBtn, () => this.change(this.snap(this._minNum), this.minListener));
    onTap(this.maxBtn, () => this.change(this.snap(this._maxNum), this.maxListener));
    // Ten steps, so 50 with a step of 5. Unlike a single step, a jump past the limit stops at the
    // limit.
    onTap(this.minusTenBtn, () =>
      this.change(Math.max(this._minNum, this._nowNum - 10 * this._step), this.minusListener),
    );
    onTap(this.plusTenBtn, () =>
      this.change(Math.min(this._maxNum, this._nowNum + 10 * this._step), this.plusListener),
    );
    this.input.addEventListener(Event.CHANGE, this.onTyped, this);
    this.input.addEventListener(Event.FOCUS_OUT, this.show, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    data.isHideTenBtn ??= true;
    // A redrawn window does not replace what the player is typing.
    const isTyping = this.input.focused && data.initNum === this._nowNum;
    // isTyping has to be worked out before this line, after which the comparison would always
    // hold.
    this._nowNum = data.initNum;
    // Minimum first, maximum second, so the maximum wins if they conflict: a start of 0 with
    // minimum 1 and maximum 0 becomes 1, then 0. Owners rely on 0 to mean that nothing is
    // possible.
    this.minNum = data.minNum;
    this.maxNum = data.maxNum;
    this._step = data.step || 1;
    // change leaves the text alone if the field has the focus and the number is equal, so a new
    // number from the data has to be written here.
    if (!isTyping) this.show();
    this.currentState = data.isDark ? 'dark' : 'light';
    for (const button of [this.minBtn, this.maxBtn]) Util.setIncludeInLayoutVisible(button, !data.isHideMaxMinBtn);
    for (const button of [this.minusTenBtn, this.plusTenBtn])
      Util.setIncludeInLayoutVisible(button, !data.isHideTenBtn);
  }

  get nowNum(): number {
    return this._nowNum;
  }

  /** Sets the value and limits it to the allowed range. */
  set nowNum(value: number) {
    this.change(value);
  }

  set minNum(value: number | undefined) {
    this._minNum = value || 0;
    this.change(Math.max(this._nowNum, this._minNum));
  }

  get maxNum(): number {
    return this._maxNum;
  }

  set maxNum(value: number | undefined) {
    // A maximum of 0 is kept; only a missing one becomes 99.
    this._maxNum = value ?? 99;
    this.change(Math.min(this._nowNum, this._maxNum));
  }

  setMinusBtnClickEvent(listener: Listener): void {
    this.minusListener = listener;
  }

  setPlusBtnClickEvent(listener: Listener): void {
    this.plusListener = listener;
  }

  setMinBtnClickEvent(listener: Listener): void {
    this.minListener = listener;
  }

  setMaxBtnClickEvent(listener: Listener): void {
    this.maxListener = listener;
  }

  setNumChangeEvent(listener: Listener): void {
    this.changeListener = listener;
  }

  override onExit(): void {
    super.onExit();
    this.minusListener = this.plusListener = this.minListener = this.maxListener = this.changeListener = null;
  }

  private show(): void {
    this.input.text = String(this._nowNum);
  }

  /**
   * The listener of the button runs before the general one. Both run even if the number is
   * unchanged, which lets an owner redraw a price after setting the same limit again.
   */
  private change(value: number, listener: Listener = null): void {
    // A changed limit does not replace what the player is typing.
    if (!this.input.focused || value !== this._nowNum) {
      this._nowNum = value;
      this.show();
    }
    listener?.();
    this.changeListener?.();
  }

  private move(direction: 1 | -1): void {
    const next = this._nowNum + direction * this._step;
    // A step that would cross a limit is dropped: at 9 with step 4 and maximum 10, plus does
    // nothing.
    if (next < this._minNum || next > this._maxNum) return;
    this.change(next, direction > 0 ? this.plusListener : this.minusListener);
  }

  /** Rounds down to a multiple of the step, counted from the minimum. */
  private snap(value: number): number {
    // With minimum 1 and step 5, 99 becomes 99 - 98 % 5 = 96, which is 19 steps above the minimum.
    return value > this._minNum ? value - ((value - this._minNum) % this._step) : value;
  }

  /** While typing, the value may be too small ("5" before "500"), so correct it only at the end. */
  private onTyped(): void {
    if (!this.stage) return;
    const typed = Number(this.input.text) || 0;
    // The number is valid at any moment, even if the text is not: with minimum 10, a typed 5
    // counts as 10 while the field still reads 5. Losing the focus then writes the 10.
    this._nowNum = this.snap(Math.max(this._minNum, Math.min(this._maxNum, typed)));
    // Text above the maximum is replaced at once, since further digits could only make it larger.
    if (!this.input.focused || typed > this._maxNum) this.show();
    this.changeListener?.();
  }
}
