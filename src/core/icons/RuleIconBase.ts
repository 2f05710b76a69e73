import type { Container, DisplayObject, Image, ImageSource, Label } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { DateUtils } from '../dates/DateUtils';
import { GameModules } from '../modules/GameModules';
import { Refresher } from '../red/Refresher';
import { ResDataPath } from '../resources/ResDataPath';
import { TimerManager } from '../timers/TimerManager';
import { UIUtils } from '../ui/UIUtils';
import { FrameEffect } from './FrameEffect';

/** A button that opens a part of the game. */
export interface EntryButton extends Container {
  redPoint?: DisplayObject;
  iconDisplay?: Image;
  imgZi?: Image;
}

/** Decides whether an entry icon shows, with which red dot, countdown and effect, and what a tap does. */
export class RuleIconBase {
  static readonly POS1_X = 44;
  static readonly POS1_Y = 44;
  effX = 43;
  effY = 41;
  layerCount = 0;
  /** The rule sets the red dot itself; where a tree does it, this is false. */
  redCheckTurn = true;
  readonly tar: EntryButton;
  protected _endTime = 0;
  protected ruleEff: FrameEffect | undefined;

  constructor(button: DisplayObject) {
    this.tar = button as EntryButton;
  }

  // Asked for when they are needed: a button that never shows makes no parts.
  get time_txt(): Label | null {
    return (this.tar.getChildByName?.('time_txt') as Label | undefined) ?? null;
  }

  get iconDisplay(): Image | undefined {
    return this.tar.iconDisplay;
  }

  /** Counts down to an instant of the server's clock, in ms. */
  setTime(end: number): void {
    this._endTime = end;
    const running = end > GameModules.GameServer.serverTimeMilli;
    if (running) {
      if (!TimerManager.ins().isExists(this.updateTime, this))
        TimerManager.ins().doTimer(1000, 0, this.updateTime, this);
      this.updateTime();
    } else TimerManager.ins().remove(this.updateTime, this);
    const { time_txt } = this;
    if (time_txt) time_txt.visible = running;
  }

  updateTime(): void {
    const rest = this._endTime - GameModules.GameServer.serverTimeMilli;
    if (rest <= 0) TimerManager.ins().remove(this.updateTime, this);
    const { time_txt } = this;
    if (!time_txt) return;
    time_txt.visible = rest > 0;
    if (rest > 0) time_txt.text = DateUtils.format_16(rest);
  }

  DoShow(): void {
    this.tar.visible = this.tar.includeInLayout = true;
  }

  DoHide(): void {
    this.tar.visible = this.tar.includeInLayout = false;
  }

  /** The red dot keeps its size on a button that is drawn smaller. */
  initRedPoint(): void {
    const { redPoint, scaleX } = this.tar;
    if (this.redCheckTurn && redPoint) redPoint.scaleX = redPoint.scaleY = 1 / scaleX;
  }

  checkShowIcon(): boolean {
    return true;
  }

  checkShowRedPoint(): boolean | null | undefined {
    return null;
  }

  /** The effect that plays on the icon, if any. */
  getEffName(_red?: boolean | null): string | null {
    return null;
  }

  tapExecute(_target?: DisplayObject): void {}

  update(): void {
    if (!this.checkShowIcon()) {
      this.DoHide();
      return;
    }
    this.DoShow();
    let red: boolean | null | undefined;
    if (this.redCheckTurn && this.tar.redPoint) {
      red = this.checkShowRedPoint();
      UIUtils.ShowRedPoint(this.tar, !!red);
    }
    this.showEffect(this.getEffName(red));
  }

  private showEffect(name: string | null): void {
    if (!name) {
      this.ruleEff?.removeFromParent();
      return;
    }
    if (!this.ruleEff) {
      this.ruleEff = new FrameEffect();
      this.ruleEff.load(ResDataPath.GetUIEffePath2(name), true, -1);
    }
    if (!this.ruleEff.parent) {
      this.ruleEff.x = this.effX;
      this.ruleEff.y = this.effY;
      this.tar.addChildAt(this.ruleEff, 3);
    }
  }

  /** From now on the icon follows the player's data. */
  addEvent(): void {
    Refresher.ins().add(this);
  }

  removeEvent(): void {
    Refresher.ins().remove(this);
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }

  setImgZi(source: ImageSource): void {
    if (this.tar.imgZi) this.tar.imgZi.source = source;
  }
}

/** For icons whose red dot belongs to a tree. */
export class RuleIconNotRedBase extends RuleIconBase {
  override redCheckTurn = false;
}
