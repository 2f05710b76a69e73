import type { Container, DisplayObject, Image, ImageSource, Label } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { DateUtils } from '../dates/DateUtils';
import { GameModules } from '../modules/GameModules';
import { Refresher } from '../red/Refresher';
import { ResDataPath } from '../resources/ResDataPath';
import { TimerManager } from '../timers/TimerManager';
import { UIUtils } from '../ui/UIUtils';
import { FrameEffect } from './FrameEffect';

/** A button that opens a feature. */
export interface EntryButton extends Container {
  redPoint?: DisplayObject;
  iconDisplay?: Image;
  imgZi?: Image;
}

/** Controls an entry icon: visibility, red dot, countdown, effect and reaction to a tap. */
export class RuleIconBase {
  static readonly POS1_X = 44;
  static readonly POS1_Y = 44;
  effX = 43;
  effY = 41;
  layerCount = 0;
  /** True if the rule sets the red dot itself; false if a red-dot tree does it. */
  redCheckTurn = true;
  readonly tar: EntryButton;
  protected _endTime = 0;
  protected ruleEff: FrameEffect | undefined;

  constructor(button: DisplayObject) {
    this.tar = button as EntryButton;
  }

  // Created on first access, so that buttons that are never shown create no children.
  get time_txt(): Label | null {
    return (this.tar.getChildByName?.('time_txt') as Label | undefined) ?? null;
  }

  get iconDisplay(): Image | undefined {
    return this.tar.iconDisplay;
  }

  /** Starts a countdown to a server time in ms. */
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

  /** Compensates the button's scale, so that the red dot keeps its size. */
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

  /** Name of the effect shown on the icon; null for none. */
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

  /** Registers the icon for updates whenever the player's data changes. */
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

/** Base of icons whose red dot is controlled by a red-dot tree. */
export class RuleIconNotRedBase extends RuleIconBase {
  override redCheckTurn = false;
}
