/*
 * Plays a short scripted fight between two fighters, or shows a still picture, and then calls the
 * function that enters the game. After the window is opened, `loadRes` creates the fight, which
 * attaches itself through `OnResume`, and waits for files and bodies; `startPreparing` may be
 * called only after that. From there `changeStatus` starts each step, and each step leads to the
 * next. Where the player may act, `wait` stores one pending action, and `goOn` runs it once, after
 * a tap or the timeout.
 */
import { beckon, popIn } from '../../battle/bubbles/bounce';
import type { BattleRaid } from '../../battle/fight/BattleRaid';
import type { Fighter } from '../../battle/fight/Fighter';
import { LocalBattleHelp } from '../../battle/fight/local/LocalBattleHelp';
import type { FightRecord } from '../../battle/record/types';
import { BattleView } from '../../battle/show/BattleView';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { type Group, resources, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';

/**
 * Steps in the order of play. With the still picture the stage stays at `Loading`, because
 * `startPreparing` then skips the scene.
 */
enum Stage {
  Loading = 1,
  Entrance = 2,
  Words = 3,
  Challenge = 4,
  Defeat = 5,
}

/** Animation numbers of the fighters. */
const [STAND, HOVER, LAND] = [1, 103, 106];
const LIGHT = 'sp_ui_douyinzhiwan_ll';
const FILES = [
  'shiwan6_bg_03',
  'shiwan6_txt_kszd',
  'font_battle_pugong_fnt',
  'font_battle_pugong_red_fnt',
  'font_battle_baoji_fnt',
];
/**
 * The y coordinate on which both fighters stand.
 */
const LINE = 650;
/**
 * Duration of the landing in ms. `doRun` waits this long plus `BREATH`, 400 ms together, so the
 * fighters have arrived before they speak.
 */
const SLIDE = 300;
const BREATH = 100;
/** Time in ms after which the scene continues without a tap. */
const TIMEOUT_MS = 6000;

/**
 * Merges the parts of the skin into the type of the class, which can then use `mainImg`, `fieldGr`
 * and others without declaring them.
 */
export interface TTFeedNewFakeView extends TTFeedNewFakeViewSkin {}
/** A scripted fight for players who open the game from a card in the host's feed. Shown before the game is loaded. */
export class TTFeedNewFakeView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  _status = Stage.Loading;
  private _fightData: FightRecord | null = null;
  private raid: BattleRaid | undefined;
  private onField: (() => void) | undefined;
  /**
   * Holds an entry only for places whose animation could be created; `flash` copes with a missing
   * one.
   */
  private readonly lights = new Map<Group, SkeletonAnimation>();
  /**
   * The action for the next tap or timeout. While the scene plays by itself this is undefined, and
   * taps do nothing.
   */
  private next: (() => void) | undefined;
  private enterGame = (): void => {};

  protected override initUI(): void {
    for (const place of [this.spine0, this.spine1]) {
      const light = SpineHelper.createAsyncSpine(LIGHT);
      if (!light) continue;
      place.addChild(light);
      this.lights.set(place, light);
    }
    for (const target of [this.mainImg, this.getEquipBtn]) this._AddClick(target, this.goOn);
  }

  protected override OnOpen(): void {
    this.initViewUI();
  }

  initViewUI(): void {
    const isStill = AppInfo.params.TTFeedFake === 1;
    // `includeInLayout` changes together with `visible`, so the unused variant takes no space
    // either.
    this.mainImg.visible = this.mainImg.includeInLayout = isStill;
    this.mainGroup.visible = this.mainGroup.includeInLayout = !isStill;
    for (const part of [this.spine0, this.spine1, this.fingerGr, this.dialogTip, this.getEquipBtn, this.startImg])
      part.visible = false;
  }

  /** Called by the fight to show itself in this window. */
  protected override OnResume(raid: BattleRaid): void {
    this.raid = raid;
    const field = new BattleView(raid.battleBg);
    this.fieldGr.addChild(field);
    raid.show(field);
    // Hidden until `doRun` has placed them; otherwise they would be seen before their entrance.
    for (const fighter of this.fighters) fighter.visible = false;
    this.onField?.();
  }

  /**
   * The first fighter of each side. Needs `raid`, so it may be read only after `OnResume`.
   */
  private get fighters(): Fighter[] {
    return [this.raid!.myMapList[0], this.raid!.enemyMapList[0]];
  }

  async loadRes(): Promise<void> {
    const files = FILES.filter((name) => resources.has(name)).map((name) => resources.tryLoad(name));
    this._fightData = LocalBattleHelp.getTTFeedNewFakeBattleData();
    GameModules.RaidModel.initTTFeedNewFakeBattle(this._fightData.entitys);
    // `OnResume` ends this wait. It has to run after `onField` is set here, since an earlier call
    // would find nothing to resolve. The fighters below exist only from then on.
    await new Promise<void>((done) => {
      this.onField = done;
    });
    const bodies = this.fighters.map((fighter) => new Promise<void>((loaded) => fighter.setLoadEndFun(loaded)));
    await Promise.all([...files, ...bodies]);
  }

  // ---- scene

  /** At the end, `enterGame` is called. The window stays open until the game covers it. */
  startPreparing(enterGame: () => void): void {
    this.enterGame = enterGame;
    // The visible picture marks the still variant: a tap or the timeout enters the game directly,
    // without any stage.
    if (this.mainImg.visible) this.wait(enterGame);
    else this.changeStatus(Stage.Entrance);
  }

  changeStatus(stage: number): void {
    this._status = stage;
    if (stage === Stage.Entrance) void this.doRun();
    else if (stage === Stage.Words) void this.doDialog();
    else if (stage === Stage.Challenge) this.offer(say('仙路在前，与他一战！'), say('开始战斗'), () => this.fight());
    else if (stage === Stage.Defeat) this.offer(say('修为尚浅……踏入仙途，来日再战！'), say('踏入仙途'), this.enterGame);
  }

  getWaitTimePromise = (time: number): Promise<void> => new Promise((done) => this.AddTimer(time, 1, () => done()));

  /** The hero appears with a lightning effect, and the enemy drops from above. */
  async doRun(): Promise<void> {
    const [own, enemy] = this.fighters;
    own.SetPos(360, LINE);
    own.visible = true;
    own.UpdateAction(HOVER, true);
    await this.getWaitTimePromise(600);
    await this.dash(own, 200, this.spine0);
    await this.dash(own, 600, this.spine1);
    this.getEquipBtn.visible = true;
    // Not awaited, so the light plays while both fighters move to their places.
    void this.flash(this.spine0);
    enemy.SetPos(900, 200);
    enemy.visible = true;
    // The hero slides back from x 600 to 200, while the enemy comes from (900, 200) to (600, 650)
    // in the same 300 ms.
    land(own, 200);
    land(enemy, 600);
    await this.getWaitTimePromise(SLIDE + BREATH);
    this.changeStatus(Stage.Words);
  }

  /**
   * The fighter jumps to `x` without a tween; the light and the pause after it make the jump look
   * like a dash.
   */
  private async dash(fighter: Fighter, x: number, light: Group): Promise<void> {
    fighter.SetPos(x, LINE);
    await this.flash(light);
    await this.getWaitTimePromise(BREATH);
  }

  private async flash(place: Group): Promise<void> {
    place.visible = true;
    // Without an animation, the optional chain gives undefined and the await ends at once, so the
    // scene can't get stuck here.
    await this.lights.get(place)?.setAnimation(0, 'a_1', false).waitPlayEnd();
    place.visible = false;
  }

  async doDialog(): Promise<void> {
    const [own, enemy] = this.fighters;
    await this.getWaitTimePromise(200);
    enemy.ShowDialog(say('不要修仙！飞升是场骗局！'));
    await this.getWaitTimePromise(1000);
    own.ShowDialog(say('休想阻挡我成仙！'));
    await this.getWaitTimePromise(200);
    this.changeStatus(Stage.Challenge);
  }

  private fight(): void {
    this.startImg.visible = true;
    popIn(this.startImg)
      .wait(500)
      .call(() => {
        this.startImg.visible = false;
      });
    // Starts without waiting for the start picture, which is only decoration. `loadRes` has set
    // the record, and the end of the fight leads to `Defeat`.
    GameModules.RaidModel.doTTFeedNewFakeBattleAction(this._fightData!, () => this.changeStatus(Stage.Defeat));
  }

  // ---- player actions

  private offer(text: string, label: string, next: () => void): void {
    this.tipLabel.text = text;
    this.getEquipBtn.label = label;
    this.dialogTip.visible = this.fingerGr.visible = this.getEquipBtn.visible = true;
    beckon(this.fingerGr);
    this.wait(next);
  }

  private wait(next: () => void): void {
    this.next = next;
    this.AddTimer(TIMEOUT_MS, 1, this.goOn);
  }

  private goOn(): void {
    const { next } = this;
    if (!next) return;
    // Cleared before the action runs, so a second tap finds nothing to do. The timer has to go as
    // well, or it could later trigger the action of a following `wait` too early.
    this.next = undefined;
    this.RemoveTimer(this.goOn);
    Tween.removeTweens(this.fingerGr);
    this.dialogTip.visible = this.fingerGr.visible = this.getEquipBtn.visible = false;
    // Runs last, because the action may offer the next choice, and the lines above would hide its
    // button and drop its timer.
    next();
  }

  protected override OnClose(): void {
    const { RaidMgr } = GameModules;
    // Clears the raid only if it is still the one of this window; a fight that has since taken its
    // place stays untouched.
    if (this.raid && RaidMgr.mBattleRaid === this.raid) RaidMgr.ClearBattleRaid();
  }
}

/**
 * The slide and the landing animation run side by side. When the animation ends, its callback
 * switches to standing, whether or not the slide has finished.
 */
function land(fighter: Fighter, x: number): void {
  fighter.home = { x, y: LINE };
  fighter.UpdateAction(LAND, false, () => fighter.UpdateAction(STAND, true));
  Tween.get(fighter).to({ x, y: LINE }, SLIDE);
}
