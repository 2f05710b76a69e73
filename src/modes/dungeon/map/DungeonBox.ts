/*
 * Shows one treasure box on the map together with its button, its countdown and the player digging
 * at it. Each state change hands in a new record, which replaces mBox; buttons, progress and the
 * lookup of the digger all read from it. Digging is a chain in which the end of one strike starts
 * the next, and it breaks off when the status changes, a newer strike begins or the box leaves its
 * parent. Timers belong either to the box or to its smoke, so both owners must be cleared when
 * digging stops.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Component, ProgressBar } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { BoxState } from '../messages';
import type { DungeonBoxRecord } from '../scene';
import type { DungeonMapEntity } from './DungeonMapEntity';

const SMOKE_ANIM = ['a_1', 'a_2', 'a_3'];
const [STAND, DIG, STRIKE] = [202, 205, 204];
const CANT_ROB = 30036906; // 宝箱的主人刚刚离开，稍等片刻
const SECONDS = 30020047; // 秒
const TICK = 50;
/** Delay in ms between strikes without a shovel, and before the first earth effect. */
const [PAUSE, EARTH] = [700, 80];
const OPENED = 'effect_dungeon_boxopen_mp3';

export interface DungeonBox extends DungeonBoxSkin {}
/** A buried treasure box. Digging takes time, and other players can be faster. */
export class DungeonBox extends Component {
  /** `find` returns a character on the map, `isWalking` whether he is moving. */
  constructor(
    public mBox: DungeonBoxRecord,
    private readonly mapId: number,
    private readonly find: (id: string) => DungeonMapEntity | undefined,
    private readonly isWalking: (id: string) => boolean,
  ) {
    super();
    this.setPosition(mBox);
    this.initVisible();
    this.boxSpine.setAnimation(0, 'a_1', true);
    this.smokeSpine.visible = false;
    // A box that is already being dug up when it is created joins in at the current state. A
    // closed one has no button until updateBtnVis or normalShow is called.
    if (mBox.status === BoxState.Opening) this.opening(mBox);
    else if (mBox.status === BoxState.Interrupted) this.break(mBox);
  }

  /** Called by the button above the box. */
  OnClick(): void {
    const { DungeonRaidModel: model } = GameModules;
    const { id } = this.mBox;
    // The visible button decides what is sent. The conditions in updateBtnVis exclude each other,
    // so at most one of the four applies.
    if (this.openBtn.visible) model.sendOpenBox(this.mapId, id);
    else if (this.cancelBtn.visible) model.sendCancleBox(this.mapId, id);
    else if (this.robBtn.visible) model.sendRobBox(this.mapId, id);
    else if (this.cantRobBtn.visible) tip(CANT_ROB);
  }

  initVisible(): void {
    this.barGroup.visible = false;
    for (const button of [this.openBtn, this.cancelBtn, this.robBtn, this.cantRobBtn]) button.visible = false;
  }

  /** Whether a player is opening the box. */
  get isDug(): boolean {
    return this.mBox.status === BoxState.Opening;
  }

  updateBtnVis(): void {
    const { status, time, isSelf } = this.mBox;
    const isOpening = status === BoxState.Opening && time > 0;
    this.openBtn.visible = status === BoxState.Closed;
    this.cancelBtn.visible = isOpening && isSelf;
    this.robBtn.visible = isOpening && !isSelf;
    this.cantRobBtn.visible = status === BoxState.Interrupted && time > 0 && !isSelf;
  }

  // ---- state changes

  /** Shows a box that anyone can dig up. */
  normalShow(box: DungeonBoxRecord): void {
    // Must come before mBox is replaced, because the digger is looked up through the old record's
    // playerId.
    this.release(true);
    this.mBox = box;
    this.initVisible();
    this.updateBtnVis();
    this.boxSpine.setAnimation(0, 'a_1', true);
  }

  opening(box: DungeonBoxRecord): void {
    // When another player takes over, the previous digger leaves the digging state first. He gets
    // no standing action here, and the same player continuing is not released at all.
    if (this.mBox.playerId !== box.playerId) this.release(false);
    this.mBox = box;
    this.digger?.m_Model?.enterDigStatu(true);
    // Needs the new record in mBox, since the chain of strikes only goes on while its status is
    // Opening.
    this.startPlayerDigAnim(true);
    this.barGroup.visible = true;
    this.updateBtnVis();
    this.nameLab.text = box.name;
    this.barProgressBar.maximum = box.openTime;
    this.updateValue();
    TimerManager.ins().doTimer(TICK, 0, this.updateValue, this);
  }

  /** Called when digging was interrupted. */
  break(box: DungeonBoxRecord): void {
    this.mBox = box;
    this.initVisible();
    this.updateBtnVis();
    this.barGroup.visible = true;
    this.nameLab.text = box.name;
    this.barProgressBar.maximum = box.openTime;
    // For an interrupted box, time is used as the remaining duration in ms, not as a point in
    // time: 4500 shows 4 seconds. The release below also removes the timer that would otherwise
    // overwrite this value.
    this.setValue(Math.floor(box.time / 1000));
    this.release(true);
  }

  finish(box: DungeonBoxRecord, done: () => void): void {
    this.mBox = box;
    this.release(true);
    this.updateBtnVis();
    this.barGroup.visible = false;
    if (box.isSelf) GameModules.SoundManager?.PlayEffect(OPENED);
    // The callback runs only after the three lid animations have played one after another, so the
    // box should stay on the map until then.
    void this.playLid().then(done);
  }

  private async playLid(): Promise<void> {
    for (const name of ['a_3', 'a_4', 'a_4']) await this.boxSpine.setAnimation(0, name, false).waitPlayEnd();
  }

  updateValue(): void {
    // While digging, time is the end in ms on the server's clock. An end at 50999 with the server
    // at 44 s leaves 50 - 44 = 6 seconds, limited to the range from 0 to openTime.
    const left = Math.floor(this.mBox.time / 1000) - GameServer.serverTime;
    this.setValue(Math.max(0, Math.min(left, this.mBox.openTime)));
  }

  private setValue(seconds: number): void {
    this.barProgressBar.labelFunction = (value: number) => `${Math.ceil(value)}${text(SECONDS)}`;
    this.barProgressBar.setValueNow(seconds);
  }

  // ---- progress bar for other places

  private bar: ProgressBar | undefined;

  /** Creates a progress bar that can be shown elsewhere while the box is off the screen. It disappears at the end. */
  GetBar(): ProgressBar {
    // Only one such bar exists per box. The caller places it and starts it with ResetBarValue;
    // release and Dispose remove it.
    this.RemoveBar();
    const { openTime: maximum } = this.mBox;
    const bar = Object.assign(new ProgressBar(), { skinName: 'DungeonBoxBarSkin', maximum, width: 148, height: 20 });
    bar.labelFunction = (value, most) => `${Math.floor(value)}/${most}`;
    bar.setValueNow(maximum);
    this.bar = bar;
    return bar;
  }

  /** Starts the progress bar. `endTime` in ms. */
  ResetBarValue(bar: ProgressBar, endTime: number): void {
    // With 4500 ms left and a maximum of 10, the bar slides from 4.5 to 0 in 4500 ms. An end in
    // the past gives 0.
    const left = Math.max(0, Math.min((endTime - GameServer.serverTimeMilli) / 1000, bar.maximum));
    bar.slide(left, 0, 1000 * left);
  }

  RemoveBar(): void {
    this.bar?.removeFromParent();
    this.bar = undefined;
  }

  // ---- digging player

  private strikes = 0;

  private get digger(): DungeonMapEntity | undefined {
    return this.find(this.mBox.playerId);
  }

  private release(stands: boolean): void {
    this.stopDigAnim();
    this.RemoveBar();
    const { digger } = this;
    digger?.m_Model?.enterDigStatu(false);
    // A player who is already walking keeps his walking action; standing would freeze his figure
    // while it moves.
    if (stands && !this.isWalking(this.mBox.playerId)) digger?.UpdateAction(STAND, true);
  }

  startPlayerDigAnim(isFirst: boolean): void {
    const { digger } = this;
    const strike = ++this.strikes;
    // An animation also reports its end after another one has replaced it.
    const goesOn = () => strike === this.strikes && this.mBox.status === BoxState.Opening && !!this.parent;
    const again = () => goesOn() && this.startPlayerDigAnim(false);
    const { canDig } = digger ?? {};
    // With canDig the next strike follows at once. Otherwise the player stands for 700 ms between
    // strikes. Without a digger on the map no end is reported, so the earth flies only once.
    digger?.UpdateAction(canDig ? DIG : STRIKE, false, () => {
      if (!goesOn()) return;
      if (canDig) again();
      else {
        digger.UpdateAction(STAND, true);
        TimerManager.ins().doTimer(PAUSE, 1, again, this.smokeSpine);
      }
    });
    TimerManager.ins().doTimer(EARTH, 1, () => this.throwEarth(isFirst), this.smokeSpine);
  }

  private throwEarth(isFirst: boolean): void {
    this.boxSpine.setAnimation(0, isFirst ? 'a_2' : 'a_3', false);
    this.smokeSpine.visible = true;
    void this.smokeSpine
      .setAnimation(0, SMOKE_ANIM[Math.floor(Math.random() * SMOKE_ANIM.length)], false)
      .waitPlayEnd()
      .then(() => {
        this.smokeSpine.visible = false;
      });
  }

  stopDigAnim(): void {
    TimerManager.ins().removeAll(this.smokeSpine);
    TimerManager.ins().removeAll(this);
  }

  Dispose(): void {
    this.stopDigAnim();
    this.RemoveBar();
    this.removeFromParent();
  }
}
