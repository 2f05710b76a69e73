/*
 * Lays a panel over the game that shows whether the box loop runs on or waits for the player, and
 * that closes by a slide gesture. OnOpen resets everything and starts a timer, whose update either
 * advances the dots or changes to the equipment state. The slide is independent of this:
 * beginSlide listens on the stage, slide moves the handle, and endSlide closes the panel or sends
 * the handle back. OnClose ends a running drag, so that no stage listener outlives the panel.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { BaseEuiView, type WindowClass } from '../../core/view/BaseEuiView';
import { LayerManager, TapEffectLayer } from '../../core/view/LayerManager';
import { type Stage, TouchEvent } from '../../engine';
import { isOpen } from '../../ui/windows';

enum ShowState {
  None = 0,
  Waiting = 1,
  /** Undecided equipment is waiting. */
  Equipment = 2,
}

const PERIOD = 20 * GameConst.SEC_MILLI_PER_FRAME_60;
const MOST_DOTS = 3;
/**
 * Tolerance in px at the right end: releasing the handle closes the panel once x exceeds 446 - 20
 * = 426.
 */
const NEAR = 20;
const MOMENTS = 'WXMomentsWin';

export interface PowerSavingModePanel extends PowerSavingModePanelSkin {}
/** Covers the game to save power, so that nothing is drawn. Sliding the handle closes it. */
export class PowerSavingModePanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Loading;
  static override IS_FULL = true;
  /** Range of the handle in px. */
  static readonly Slide_MinX = 16;
  static readonly Slide_MaxX = 446;
  private _showState = ShowState.None;
  private _dotCount = 0;
  /**
   * The stage that holds the drag listeners, null while no drag runs. It is remembered because the
   * listeners must be removed from the same stage, even if the panel has already left it.
   */
  private stageOfDrag: Stage | null = null;

  protected override initUI(): void {
    this._AddEvent(TouchEvent.BEGIN, this.handle, this.beginSlide);
  }

  protected override OnOpen(): void {
    TapEffectLayer.idleTouchTime = 0;
    this._dotCount = 0;
    this.dotsLabel.text = '';
    this.setShowState(ShowState.Waiting);
    this.slideTo(PowerSavingModePanel.Slide_MinX);
    this.AddTimer(PERIOD, 0, this.update);
    if (isOpen(MOMENTS)) GameModules.ViewManager.close(registry.find(MOMENTS) as unknown as WindowClass);
  }

  protected override OnClose(): void {
    this.stopSlide();
    TapEffectLayer.idleTouchTime = 0;
  }

  private update(): void {
    // The timer keeps firing in the equipment state but does nothing there. Only OnOpen leads back
    // to waiting.
    if (this._showState !== ShowState.Waiting) return;
    if (GameModules.BoxLayerModel.loop.needsPlayer) {
      this.setShowState(ShowState.Equipment);
      return;
    }
    // Counts 0, 1, 2, 3 and then 0 again, so three dots are followed by none.
    this._dotCount = this._dotCount < MOST_DOTS ? this._dotCount + 1 : 0;
    this.dotsLabel.text = '.'.repeat(this._dotCount);
  }

  private setShowState(state: ShowState): void {
    // Repeating the current state must not restart its animation.
    if (state === this._showState) return;
    this._showState = state;
    const isWaiting = state === ShowState.Waiting;
    this.waitingGroup.visible = isWaiting;
    this.equipmentGroup.visible = !isWaiting;
    // Waiting loops one animation. The other state plays a_2 once and then loops a_3, unless the
    // panel was closed while a_2 was still playing.
    if (isWaiting) this.figure.setAnimation(0, 'a_1', true);
    else
      void this.figure
        .setAnimation(0, 'a_2', false)
        .waitPlayEnd()
        .then(() => this.m_IsOpen && this.figure.setAnimation(0, 'a_3', true));
  }

  // ---- slider

  private beginSlide(): void {
    // A second touch on the handle must not start another drag while one is running.
    if (this.stageOfDrag) return;
    this.stageOfDrag = this.stage;
    // Heard on the stage rather than on the handle, because the finger may leave the handle while
    // sliding.
    this.stageOfDrag?.addEventListener(TouchEvent.MOVE, this.slide, this);
    for (const type of [TouchEvent.END, TouchEvent.CANCEL])
      this.stageOfDrag?.addEventListener(type, this.endSlide, this);
  }

  /**
   * May run again from OnClose after endSlide. With no stage remembered, the second call changes
   * nothing.
   */
  private stopSlide(): void {
    this.stageOfDrag?.removeEventListener(TouchEvent.MOVE, this.slide, this);
    for (const type of [TouchEvent.END, TouchEvent.CANCEL])
      this.stageOfDrag?.removeEventListener(type, this.endSlide, this);
    this.stageOfDrag = null;
  }

  private slide({ stageX, stageY }: TouchEvent): void {
    const { x } = this.slideGroup.globalToLocal(stageX, stageY);
    // Puts the middle of the handle, not its left edge, under the finger.
    this.slideTo(x - this.handle.width / 2);
  }

  /**
   * Limits the position to the range, then derives the bar and the arrows from it. With a handle
   * 60 wide, a wanted 500 becomes x = 446, the middle lies at 476 and the bar is 492 wide. An
   * arrow disappears as soon as the middle of the handle reaches the arrow's own middle.
   */
  private slideTo(wanted: number): void {
    const { Slide_MinX: least, Slide_MaxX: most } = PowerSavingModePanel;
    const x = Math.max(least, Math.min(most, wanted));
    const middle = x + this.handle.width / 2;
    this.handle.x = x;
    this.progress.width = least + middle;
    this.progress.visible = x > least;
    for (const arrow of this.arrows.children) arrow.visible = middle < this.arrows.x + arrow.x + arrow.width / 2;
  }

  private endSlide(): void {
    this.stopSlide();
    if (this.handle.x > PowerSavingModePanel.Slide_MaxX - NEAR) this.CloseSelf();
    else this.slideTo(PowerSavingModePanel.Slide_MinX);
  }
}
