import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Button } from '../../engine';

export interface EffectBtn extends EffectBtnSkin {}
/** Button with an optional effect around it. */
export class EffectBtn extends Button {
  showEffect(shown: boolean): void {
    this.sp.visible = shown;
  }
}

const AUTO = { text: 30020135, autoStroke: 4210752, auto: 3733029, label: 10564661 }; // 自动中
const MANUAL = { text: 30020136, autoStroke: 16777215, auto: 11487772, label: 10966562 }; // 自动

export interface LongAutoBtn extends LongAutoBtnSkin {}
/** Button for an action that can also repeat automatically. `setAutoStatus` shows whether it does. */
export class LongAutoBtn extends Button {
  setAutoStatus(on: boolean): void {
    const look = on ? AUTO : MANUAL;
    this.autoLabel.text = text(look.text);
    this.autoLabel.strokeColor = look.autoStroke;
    this.autoLabel.textColor = look.auto;
    this.labelDisplay!.strokeColor = look.label;
    UIUtils.setGray(this.bg, on);
  }
}
