import { Util } from '../../core/util/Util';
import { Button, ColorMatrixFilter, type DisplayObject, type Image, type Label } from '../../engine';

/** A button with an effect around it. */
export class EffectBtn extends Button {
  declare sp: DisplayObject | undefined;

  showEffect(shown: boolean): void {
    if (this.sp) this.sp.visible = shown;
  }
}

const AUTO = { text: 30020135, autoStroke: 4210752, auto: 3733029, label: 10564661 };
const MANUAL = { text: 30020136, autoStroke: 16777215, auto: 11487772, label: 10966562 };
const GREY = [0.3, 0.6, 0.1, 0, 0, 0.3, 0.6, 0.1, 0, 0, 0.3, 0.6, 0.1, 0, 0, 0, 0, 0, 1, 0];

/** Switches something that goes on by itself. */
export class LongAutoBtn extends Button {
  declare autoLabel: Label;
  declare bg: Image;

  setAutoStatus(on: boolean): void {
    const look = on ? AUTO : MANUAL;
    this.autoLabel.text = Util.ConvertLanguageToText(look.text);
    this.autoLabel.strokeColor = look.autoStroke;
    this.autoLabel.textColor = look.auto;
    if (this.labelDisplay) this.labelDisplay.strokeColor = look.label;
    this.bg.filters = on ? [new ColorMatrixFilter(GREY)] : [];
  }
}
