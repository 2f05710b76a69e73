import { StringUtils } from '../../core/text/StringUtils';
import { BitmapLabel, type DisplayObject, Label, Tween } from '../../engine';

const POP = 250;
const ROLL = 500;

/** Shares as percents, everything else whole. */
const textOf = (value: number): string =>
  value > 0 && value < 1 ? `${Math.round((Math.round(value * 1e4) / 1e4) * 1e4) / 100}%` : String(Math.round(value));

/** Lets a number run to another one, with a little jump when it grows. Where it was running to before counts no more. */
function roll(label: DisplayObject & { num: number }, target: number, done?: () => void): void {
  stop(label);
  if (label.num === target) return;
  if (target > label.num) Tween.get(label).to({ scaleX: 1.5, scaleY: 1.5 }, POP).to({ scaleX: 1, scaleY: 1 }, POP);
  Tween.get(label)
    .to({ num: target }, ROLL)
    .call(() => done?.());
}

function stop(label: DisplayObject): void {
  Tween.removeTweens(label);
  label.scaleX = label.scaleY = 1;
}

/** A number in a picture font. */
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

/** A number in a sentence, such as "{0}/100". */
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

  /** The sentence changes at once, also when the number stays as it is. */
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
