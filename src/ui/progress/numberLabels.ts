import { StringUtils } from '../../core/text/StringUtils';
import { BitmapLabel, type DisplayObject, Label, Tween } from '../../engine';

const POP = 250;
const ROLL = 500;

/** Formats values between 0 and 1 as percent, others as whole numbers. */
const textOf = (value: number): string =>
  value > 0 && value < 1 ? `${Math.round((Math.round(value * 1e4) / 1e4) * 1e4) / 100}%` : String(Math.round(value));

/** Animates a number to a new value, with a small bounce when it grows. Replaces a running animation. */
function roll(label: DisplayObject & { num: number }, target: number, done?: () => void): void {
  stop(label);
  if (label.num === target) return;
  if (target > label.num) Tween.get(label).to({ scaleX: 1.5, scaleY: 1.5 }, POP).to({ scaleX: 1, scaleY: 1 }, POP);
  // Steps such as 0.64 on the way to 20 would be shown as "64%".
  const isWhole = Number.isInteger(label.num) && Number.isInteger(target);
  const round = () => {
    if (isWhole) label.num = Math.round(label.num);
  };
  Tween.get(label, { onChange: round })
    .to({ num: target }, ROLL)
    .call(() => done?.());
}

function stop(label: DisplayObject): void {
  Tween.removeTweens(label);
  label.scaleX = label.scaleY = 1;
}

/** Animated number in a bitmap font. */
export class AutoIncrementLabel extends BitmapLabel {
  private _num = 0;

  get num(): number {
    return this._num;
  }

  set num(value: number) {
    this._num = value;
    this.text = textOf(value);
  }

  playNumAni(target: number, done?: () => void): void {
    roll(this, target, done);
  }

  stopNumAni(): void {
    stop(this);
  }
}

/** Animated number inside a text such as "{0}/100". */
export class AutoIncrementNormalLabel extends Label {
  private _num = 0;
  private _custom = '';

  get num(): number {
    return this._num;
  }

  set num(value: number) {
    this._num = value;
    this.text = this._custom ? StringUtils.Format(this._custom, textOf(value)) : textOf(value);
  }

  /** Sets the text with the placeholder and updates the label immediately. */
  set custom(value: string) {
    this._custom = value;
    this.num = this._num;
  }

  playNumAni(target: number): void {
    roll(this, target);
  }

  stopNumAni(): void {
    stop(this);
  }
}
