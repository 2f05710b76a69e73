import { Component, type DisplayObject, type Label, Tween } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { TimerManager } from '../timers/TimerManager';

const WAIT = 2000;

/** Covers the game while the connection is being made again. */
export class LoadingLayer extends Component {
  declare timeLabel: Label | undefined;
  declare bg_1: DisplayObject | undefined;
  declare bg_2: DisplayObject | undefined;
  private count = 0;
  private m_IsShow = false;
  private isUpDateOn = false;
  private showStr = '';

  constructor() {
    super();
    this.skinName = 'LoadingLayerSkin';
    this.percentWidth = this.percentHeight = 100;
  }

  set text(value: string) {
    this.showStr = value;
    if (this.timeLabel) this.timeLabel.text = value;
  }

  protected override childrenCreated(): void {
    this.text = this.showStr;
  }

  _Show(): void {
    if (this.m_IsShow) return;
    this.m_IsShow = true;
    this.visible = true;
    GameModules.StageUtils.GetUIStage().addChild(this);
    this.startAnim();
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
    if (this.bg_1) this.bg_1.rotation = (this.bg_1.rotation + 2) % 360;
    if (this.bg_2) this.bg_2.rotation = (this.bg_2.rotation - 2) % 360;
  }

  /** One dot more every two seconds. */
  followUpdate(): void {
    if (!this.isUpDateOn) return;
    this.count = (this.count + 1) % 5;
    if (this.timeLabel) this.timeLabel.text = this.showStr + '.'.repeat(this.count);
    Tween.get(this).wait(WAIT).call(this.followUpdate, this);
  }

  stopAnim(): void {
    this.isUpDateOn = false;
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this);
  }
}
