import type { BattleEntityData } from '../../../battle/entity/BattleEntityData';
import { MapEntity } from '../../../battle/entity/MapEntity';
import { GameMap } from '../../../battle/map/GameMap';
import type { Raid } from '../../../battle/raid/Raid';
import type { XY } from '../../../core/random/MathUtils';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { Component, type DisplayObject, Ease, Tween } from '../../../engine';

type Deed = (() => void) | undefined;

const POP = 140;
const STAYS = 5000;
const BIG = { scaleX: 1, scaleY: 1, alpha: 1 };
const SMALL = { scaleX: 0.2, scaleY: 0.2, alpha: 0 };
/** Height of the buttons above the feet. */
const BAR = -96;

export interface DungeonMapEntityBtnPart extends DungeonMapEntityBtnPartSkin {}
/** Buttons for interacting with a character: fight, details, duel. */
export class DungeonMapEntityBtnPart extends Component {}

export interface DungeonCatchPart extends DungeonCatchPartSkin {}
/** Button for catching a defeated soul. */
export class DungeonCatchPart extends Component {}

/** A character in the dungeon that reacts to taps. */
export class DungeonMapEntity extends MapEntity {
  protected fightFun: Deed;
  protected infoFun: Deed;
  protected duelFun: Deed;
  protected catchFun: Deed;
  private fightBtnEntityPart: DungeonMapEntityBtnPart | undefined;
  private catchPart: DungeonCatchPart | undefined;
  private isBarOpen = false;

  override Init(raid: Raid, data: BattleEntityData): void {
    super.Init(raid, data);
    this.setLoadEndFun(() => this.updateRedNameState());
  }

  /** Created at the first tap, above all figures. */
  private get bar(): DungeonMapEntityBtnPart {
    if (this.fightBtnEntityPart) return this.fightBtnEntityPart;
    const bar = new DungeonMapEntityBtnPart();
    Object.assign(bar, SMALL, { visible: false });
    const buttons = [
      [bar.fightBtn, () => this.fightFun],
      [bar.infoBtn, () => this.infoFun],
      [bar.duelBtn, () => this.duelFun],
    ] as const;
    for (const [button, deed] of buttons)
      button.addClickEvent(() => {
        this.hideBtnGroup();
        deed()?.();
      });
    GameMap.GetMap().mMapEntityView.AddToTopLayer(bar);
    this.fightBtnEntityPart = bar;
    this.placeBar();
    return bar;
  }

  override SetPos(x: number, y: number): void {
    super.SetPos(x, y);
    this.placeBar();
  }

  private placeBar(): void {
    this.fightBtnEntityPart?.setPosition({ x: this.x, y: this.y + BAR });
  }

  addFightAndCheck(fight?: () => void, duel?: () => void, info?: () => void): void {
    Object.assign(this, { fightFun: fight, duelFun: duel, infoFun: info });
    const { bar } = this;
    Util.setIncludeInLayoutVisible(bar.fightBtn, !!fight);
    Util.setIncludeInLayoutVisible(bar.duelBtn, !!duel);
    Util.setIncludeInLayoutVisible(bar.infoBtn, !!info);
  }

  /** Sets the icon of the first button, if it does not start a fight. */
  setFightIcon(icon: string): void {
    this.bar.fightBtn.icon = icon;
  }

  setAtkBtnVis(isShown: boolean): void {
    Util.setIncludeInLayoutVisible(this.bar.fightBtn, isShown);
  }

  setDuelBtnVis(isShown: boolean): void {
    Util.setIncludeInLayoutVisible(this.bar.duelBtn, isShown);
  }

  /** Shows or hides the buttons. They are hidden automatically after a while. */
  onClickBtnGroup(autoClose = false): void {
    const { bar } = this;
    this.isBarOpen = !this.isBarOpen;
    TimerManager.ins().removeAll(this);
    const tween = Tween.get(bar, { override: true });
    if (!this.isBarOpen) {
      tween.to(SMALL, POP, Ease.backInOut).set({ visible: false });
      return;
    }
    tween.set({ visible: true }).to(BIG, POP, Ease.backInOut);
    if (autoClose) TimerManager.ins().doTimer(STAYS, 1, () => this.onClickBtnGroup(), this);
  }

  hideBtnGroup(): void {
    TimerManager.ins().removeAll(this);
    this.isBarOpen = false;
    const bar = this.fightBtnEntityPart;
    if (!bar) return;
    Tween.removeTweens(bar);
    Object.assign(bar, SMALL, { visible: false });
  }

  /** Runs the action of the first button, for characters with only one. */
  effectFightFun(): void {
    this.fightFun?.();
  }

  // ---- pet souls

  setCatchFun(deed?: () => void): void {
    this.catchFun = deed;
    if (!deed) {
      this.hideCatchBtn();
      return;
    }
    if (!this.catchPart) {
      this.catchPart = new DungeonCatchPart();
      this.catchPart.catchBtn.addClickEvent(() => this.catchFun?.());
    }
    this.touchChildren = true;
    this.catchPart.visible = true;
    // The button does not grow with the soul.
    this.catchPart.scaleX = this.catchPart.scaleY = 1 / this.scaleX;
    this.placeCatchPart();
    this.addChild(this.catchPart);
  }

  /** The catch button stands above the name, which moves when the figure is loaded. */
  override setNameTxtPos(place: XY): void {
    super.setNameTxtPos(place);
    this.placeCatchPart();
  }

  private placeCatchPart(): void {
    this.catchPart?.setPosition({ x: 0, y: this.headTop });
  }

  setCatchStatu(isShown: boolean): void {
    if (this.catchPart) this.catchPart.catchBtn.visible = isShown;
  }

  setCatchGray(isGray: boolean): void {
    if (this.catchPart) this.catchPart.catchBtn.alpha = isGray ? 0.5 : 1;
  }

  hideCatchBtn(): void {
    if (this.catchPart) this.catchPart.visible = false;
  }

  addTaoFaBtn(button: DisplayObject): void {
    this.mPart.addTaoFaBtn(button);
  }

  /** Whether the figure has a digging animation. */
  get canDig(): boolean {
    return !!this.m_Model?.secondsOf('dig');
  }

  override Dispose(): void {
    this.hideBtnGroup();
    this.fightBtnEntityPart?.removeFromParent();
    this.catchPart?.removeFromParent();
    this.fightBtnEntityPart = this.catchPart = undefined;
    this.fightFun = this.infoFun = this.duelFun = this.catchFun = undefined;
    super.Dispose();
  }
}
