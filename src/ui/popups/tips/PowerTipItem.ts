import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import type { BaseEuiView, WindowClass } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, Tween } from '../../../engine';

/** Height in px by which the difference rises above the total on the main screen, and the duration in ms. */
const [RISE, RISES] = [22, 200];
/** Time in ms until the total starts to roll. */
export const ROLLS_AFTER = 150;

export interface PowerTipItem extends PowerTipItemSkin {}

/** Shows a change of combat power: the difference pops up and the total rolls to its new value. */
export class PowerTipItem extends Component {
  private _curPower = 0;
  private _endCallback: (() => void) | null = null;
  /** The question above which the message stands. */
  question: BaseEuiView | undefined;

  /** Whether only the difference is visible, because the main screen shows the total. */
  get isShort(): boolean {
    return !this.ribbon.visible;
  }

  set isShort(short: boolean) {
    this.ribbon.visible = !short;
    (short ? this : this.row).addChild(this.changeLabel);
  }

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, this.giveWay, this);
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    this.question = undefined;
  }

  /**
   * Leaves when a window or the next question opens, because the message belongs to what the player saw before. The event arrives late: the
   * message may stand above this question.
   */
  private giveWay(type: WindowClass): void {
    const isNext =
      type.LAYER_LEVEL === LayerManager.UI_Main_Up && GameModules.ViewManager.getView(type) !== this.question;
    if (isNext || type.LAYER_LEVEL === LayerManager.UI_Popup) this.removeFromParent();
  }

  setEndCallback(callback: () => void): void {
    this._endCallback = callback;
  }

  setData(power: number, change: number, delay = 0, presetName: string | null = null): void {
    this.powerCell.setValue(power - change);
    this.describe(power, change, presetName);
    this.playAnim(delay);
  }

  private describe(power: number, change: number, presetName: string | null): void {
    this.changeLabel.text = change < 0 ? `-${-change}` : `+${change}`;
    this.changeLabel.textColor = change < 0 ? 0xff9c8a : 0x8fe08a;
    Util.setIncludeInLayoutVisible(this.groupPresetName, !!presetName);
    this.labPresetName.text = presetName ?? '';
    this._curPower = power;
  }

  /** Shows a further change in the running animation. `change` is the sum of all changes. */
  goOn(power: number, change: number, presetName: string | null): void {
    this.describe(power, change, presetName);
    // Otherwise, the total is not visible yet, and will roll to the new value.
    if (this.powerCell.visible) this.roll();
  }

  private roll(): void {
    Tween.removeTweens(this);
    this.alpha = 1;
    this.powerCell.playAnim(this._curPower, () => this.fade());
  }

  playAnim(delay = 0): void {
    const { changeLabel, powerCell, ribbon } = this;
    changeLabel.visible = powerCell.visible = false;
    this.alpha = 1;
    changeLabel.y = RISE;
    const appears = Tween.get(changeLabel, { override: true }).wait(delay).set({ visible: true });
    if (this.isShort) appears.to({ y: 0 }, RISES);
    Tween.get(ribbon, { override: true }).set({ alpha: 0 }).wait(delay).to({ alpha: 1 }, ROLLS_AFTER);
    Tween.get(this, { override: true })
      .wait(delay + ROLLS_AFTER)
      .call(() => {
        powerCell.visible = true;
        this.roll();
      });
  }

  private fade(): void {
    Tween.get(this)
      .to({ alpha: 0 }, 400)
      .call(() => {
        const done = this._endCallback;
        this._endCallback = null;
        this.removeFromParent();
        done?.();
      });
  }
}
