/*
 * Puts a full-size overlay on the UI stage, fades it in after a delay, and turns two pictures and
 * adds dots to a text until it is hidden. `m_IsShow` makes repeated calls of `_Show` do nothing,
 * so a single `_Hide` ends them all.
 */
import { Component, Tween } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { TimerManager } from '../timers/TimerManager';

const WAIT = 2000;
/** Delay in ms before the overlay appears, so that short interruptions stay invisible. */
const SHOW_DELAY_MS = 300;

/**
 * Merges with the class below, which gives it the types of skin parts such as `timeLabel`.
 */
export interface LoadingLayer extends LoadingLayerSkin {}
/** Overlay that blocks the game during a reconnection. */
export class LoadingLayer extends Component {
  private count = 0;
  private m_IsShow = false;
  private isUpDateOn = false;
  private showStr = '';

  constructor() {
    super();
    this.skinName = 'LoadingLayerSkin';
    this.percentWidth = this.percentHeight = 100;
  }

  get text(): string {
    return this.showStr;
  }

  set text(value: string) {
    this.showStr = value;
    this.timeLabel.text = value;
  }

  _Show(): void {
    if (this.m_IsShow) return;
    this.m_IsShow = true;
    this.visible = true;
    this.alpha = 0;
    GameModules.StageUtils.GetUIStage().addChild(this);
    this.startAnim();
    Tween.get(this).wait(SHOW_DELAY_MS).to({ alpha: 1 }, 200);
  }

  _Hide(): void {
    if (!this.m_IsShow) return;
    this.m_IsShow = false;
    this.visible = false;
    this.stopAnim();
    this.removeFromParent();
  }

  startAnim(): void {
    if (this.isUpDateOn) return;
    this.isUpDateOn = true;
    TimerManager.ins().removeAll(this);
    TimerManager.ins().doFrame(2, 0, this.turn, this);
    Tween.get(this).wait(WAIT).call(this.followUpdate, this);
  }

  private turn(): void {
    this.bg_1.rotation = (this.bg_1.rotation + 2) % 360;
    // The remainder keeps its sign: -358 - 2 = -360 becomes zero again.
    this.bg_2.rotation = (this.bg_2.rotation - 2) % 360;
  }

  /** Adds a dot to the text every two seconds. */
  followUpdate(): void {
    if (!this.isUpDateOn) return;
    // Wraps after four dots: (4 + 1) % 5 = 0 shows the bare text.
    this.count = (this.count + 1) % 5;
    this.timeLabel.text = this.showStr + '.'.repeat(this.count);
    Tween.get(this).wait(WAIT).call(this.followUpdate, this);
  }

  stopAnim(): void {
    this.isUpDateOn = false;
    TimerManager.ins().removeAll(this);
    // Also ends the fade of `_Show`, so an overlay hidden within `SHOW_DELAY_MS` never becomes
    // visible.
    Tween.removeTweens(this);
  }
}
