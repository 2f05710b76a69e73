import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, type Point, Tween } from '../../../engine';
import type { PowerCell } from './PowerCell';

export interface PowerTipItem extends PowerTipItemSkin {}

/** Shows a change of combat power: the difference pops up and the total rolls to its new value. */
export class PowerTipItem extends Component {
  private _curPower = 0;
  private _endCallback: (() => void) | null = null;

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(MessageDef.ANY_VIEW_OPEN, this.giveWay, this);
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
  }

  /** Leaves when a window opens, because the message belongs to what the player saw before. */
  private giveWay(type: WindowClass): void {
    if (type.LAYER_LEVEL === LayerManager.UI_Popup) this.removeFromParent();
  }

  setEndCallback(callback: () => void): void {
    this._endCallback = callback;
  }

  setData(power: number, change: number, delay = 0, presetName: string | null = null): void {
    this.powerCell.setValue(power - change);
    this.describe(power, change, presetName);
    this.playAnim(delay);
  }

  /**
   * Covers the combat power on the main screen, which already has its new value, and puts the rolling number in its place. Elsewhere, what
   * lies below the message stays visible.
   */
  cover(below: PowerCell | undefined): void {
    const { powerCell, coverRect } = this;
    powerCell.horizontalCenter = powerCell.verticalCenter = 0;
    // The first message has no layout yet, and the layout of its parents skips the hidden number.
    powerCell.validateNow();
    LayerManager.UI_Tips.validateNow();
    const middleOf = ({ powerLabel: label }: PowerCell): Point =>
      label.localToGlobal(label.width / 2, label.height / 2);
    const [to, from] = [below && middleOf(below), middleOf(powerCell)];
    coverRect.visible = !!to && Math.abs(to.y - from.y) < coverRect.height / 2;
    if (!to || !coverRect.visible) return;
    powerCell.horizontalCenter = to.x - from.x;
    powerCell.verticalCenter = to.y - from.y;
  }

  private describe(power: number, change: number, presetName: string | null): void {
    this.changeLabel.text = change < 0 ? `-${-change}` : `+${change}`;
    this.changeLabel.textColor = change < 0 ? 0xff9c8a : 0x8fe08a;
    this.groupPresetName.visible = !!presetName;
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
    const { changeLabel, powerCell } = this;
    changeLabel.visible = powerCell.visible = false;
    this.alpha = 1;
    changeLabel.y = 14;
    Tween.get(changeLabel, { override: true }).wait(delay).set({ visible: true }).to({ y: -30 }, 200);
    Tween.get(this, { override: true })
      .wait(delay + 150)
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
