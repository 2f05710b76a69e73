/*
 * Shows the state of one special effect on a button and activates it on a click. Init binds the
 * effect and listens for its update message, and each message makes UpdateUI read the state anew.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Component, Tween } from '../../../engine';
import { MechanismState, type STMechanismBase } from '../run/mechanisms';

export interface STMechanismIcon extends STMechanismIconSkin {}
/** The button of the special effect. It pulses while the effect can be activated. */
export class STMechanismIcon extends Component {
  private effect: STMechanismBase | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => this.effect?.TryActivate(true), this);
  }

  Init(effect?: STMechanismBase): void {
    // Removes the listener of the previous effect first, so Init can be called repeatedly, and
    // without an effect to unbind the button.
    MessageCenter.ins().removeAll(this);
    this.effect = effect;
    if (!effect) return;
    MessageCenter.ins().addListener(`${MessageDef.SYNTH_TOWER_MECHAN_UI_UPDATE}${effect.type}`, this.UpdateUI, this);
    this.iconImg.source = effect.iconRes;
    this.UpdateUI();
  }

  UpdateUI(): void {
    const { effect } = this;
    if (!effect) return;
    const state = effect.GetCurState();
    this.cdLabel.text = state === MechanismState.InCd && effect.cd ? String(effect.cd) : '';
    this.lockImg.visible = state === MechanismState.Lock;
    this.alpha = state === MechanismState.Forbidden ? 0.3 : 1;
    // Each update starts from normal size without a tween. Otherwise pulses would pile up, or the
    // button could stay enlarged after leaving the Idel state.
    Tween.removeTweens(this);
    this.scaleX = this.scaleY = 1;
    if (state !== MechanismState.Idel) return;
    Tween.get(this, { loop: true })
      .to({ scaleX: 1.05, scaleY: 1.05 }, 200)
      .to({ scaleX: 0.95, scaleY: 0.95 }, 400)
      .to({ scaleX: 1, scaleY: 1 }, 200);
  }

  /**
   * The pulse loops without end, so it has to be stopped here.
   */
  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    Tween.removeTweens(this);
  }
}
