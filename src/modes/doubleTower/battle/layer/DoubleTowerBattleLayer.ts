/*
 * Shows a battle and drives it from opening to result. OnOpen builds the scene and the battle,
 * then lets two bridges extend; the end of that animation sends the start event, which returns
 * through the message bus to StartGame. From then on UpdateTime turns the time of each drawn frame
 * into battle steps. A step with a result leads to endGame, which reports it, or keeps the report
 * in waiting while there is no connection. OnClose delivers a kept report before it stops the
 * animations and clears the battle and the scene.
 */
import { MessageDef } from '../../../../core/bus/MessageDef';
import { GameModules } from '../../../../core/modules/GameModules';
import { text } from '../../../../core/text/words';
import { TimerManager } from '../../../../core/timers/TimerManager';
import { getFrameRateSetting } from '../../../../core/util/userSettings';
import { BaseEuiView } from '../../../../core/view/BaseEuiView';
import { Event, frame, Image, Tween } from '../../../../engine';
import { AppInfo } from '../../../../launcher/app/AppInfo';
import { RuntimeUtil } from '../../../../launcher/host/RuntimeUtil';
import { GameServer } from '../../../../net/clock/GameServer';
import { SOCKET_CONNECTED } from '../../../../net/socket/SocketClient';
import { Interruptions } from '../../../../ui/interruptions';
import { UserWarn } from '../../../../ui/popups/warn/UserWarn';
import { playOnce, SpineHelper } from '../../../../ui/spine';
import { openWindow } from '../../../../ui/windows';
import { type Camp, DoubleTowerConst, FIELD, FRAMES, LOST, RANKED_BATTLE, UNDECIDED } from '../../constants';
import { DoubleTowerMainPanel } from '../../lineup/DoubleTowerMainPanel';
import { Scene } from '../../show/Scene';
import { playShakeAni } from '../../show/shake';
import { seconds } from '../rules';
import type { Point } from '../show';
import { Battle, ENDED, PAUSED, RUNNING, STEP } from '../step';
import { battleSetup } from './battleSetup';

const QUIT = 30036347; // 现在离开会算作失败，确定要离开吗？
/** Maximum number of steps per frame. On slow devices, the rest is skipped. */
const DT_TARGET_MAX_EXCUTE_FRAME = 5;
const MUSIC = 'bgm_doubleTower_mp3';
/** Length of a bridge in px. Both ends are below the ships. */
const BRIDGE = 560;
/**
 * Shares of the maximum HP: the warning shows below 30 %, and a single hit above 5 % counts as
 * heavy.
 */
const [LOW_HP, HEAVY_HIT] = [0.3, 0.05];
/**
 * Minimum time in ms between two shakes caused by heavy hits.
 */
const SHAKE_PAUSE = 300;
/** Duration in ms for which the screen shakes when a ship sinks. */
const SINKING = 700;
const RECORD = 101;
/** Windows with details that the player can read while the battle goes on. */
const DETAILS = [
  'CommonDescPop',
  'DoubleTowerBattleHeroTipPanel',
  'DoubleTowerBuffInfoPanel',
  'DoubleTowerFormationInfoPanel',
];
/** Height in px of the wave pattern. */
const TILE = 320;

/**
 * Merges with the class of the same name, so that the parts of the skin are typed as its members.
 */
export interface DoubleTowerBattleLayer extends DoubleTowerBattleLayerSkin {}
/** Window of a battle. Runs the battle, pauses it, and reports the result once. */
export class DoubleTowerBattleLayer extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** The window of the current battle. */
  static Instance: DoubleTowerBattleLayer | null = null;
  static get isTest(): boolean {
    return AppInfo.testMode;
  }

  battle!: Battle;
  private scene!: Scene;
  /** Frames and ms per step. Some hosts draw fewer frames, so the battle takes larger steps there. */
  private deltaFrame = 1;
  private deltaFrameTime = STEP;
  /**
   * Time in ms that has passed but is not yet covered by steps. It carries over to the next frame.
   */
  private rest = 0;
  private isStartGame = false;
  private lastShakeTime = 0;
  private readonly interruptions = new Interruptions(this, DETAILS);
  /** Reports the result as soon as there is a connection. */
  private waiting?: () => void;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.askToQuit);
  }

  protected override OnOpen(): void {
    DoubleTowerBattleLayer.Instance = this;
    GameModules.RecordModel?.startRecord(RECORD);
    this.interruptions.begin();
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
    this.scene = new Scene({
      chariots: this.panel_floor_1,
      land: this.panel_land,
      heroes: this.panel_floor,
      air: this.panel_air,
      front: this.panel_front,
      labels: this.panel_label,
      animations: this.uiAnimLayer,
      purse: () => this.controls.purse,
    });
    this.battle = new Battle({ ...battleSetup(), show: this.scene });
    this.controls.bind(this.battle);
    if (RuntimeUtil.isRuntime) {
      // A frame rate setting of half of FRAMES gives steps of 2 frames and 2 * STEP ms, so the
      // battle keeps its speed. Settings above FRAMES still give 1.
      this.deltaFrame = Math.max(1, Math.floor(FRAMES / getFrameRateSetting()));
      this.deltaFrameTime = this.deltaFrame * STEP;
    }
    this.scene.gifts = this.controls.gifts;
    // The observers have to be in place before layBridges, whose start event is what calls
    // StartGame.
    this.observeBattle();
    this.refreshTimeLabel();
    this.initBgMove();
    this.layBridges();
  }

  private observeBattle(): void {
    this.observe(MessageDef.DOUBLETOWER_DECISIVE_BATTLE, () => this.PlayDecisiveBattleAnim());
    this.observe(MessageDef.DOUBLETOWER_GAMESTART, () => this.StartGame());
    this.observe(MessageDef.DOUBLETOWER_CHARIOT_HP_UPDATE, (camp) => this.onChariotHpUpdate(camp));
    this.observe(MessageDef.DOUBLETOWER_CHARIOT_GET_HURT, (camp, damage) => this.onChariotGetHurt(camp, damage));
    this.observe(MessageDef.DOUBLETOWER_CHEAT, () => this.onCheat());
    this.observe(MessageDef.DOUBLETOWER_SEVER_RESTART, () => this.serverRestart());
    this.observe(SOCKET_CONNECTED, () => this.reportWaiting());
  }

  /** Starts the movement of the water. */
  private initBgMove(): void {
    const { wavesImg } = this;
    const { y } = wavesImg;
    // The waves move down by exactly one pattern height before the loop sets them back, so the
    // jump cannot be seen.
    Tween.get(wavesImg, { loop: true })
      .set({ y })
      .to({ y: y + TILE }, 24_000);
  }

  // ---- start

  /** Shows two bridges that extend from ship to ship, then starts the battle. */
  private layBridges(): void {
    // Both bridges begin at the spawn point of side 2, one on each route, and grow in height from
    // there.
    const { x, y } = FIELD.spawns[2];
    const { LeftRouteDistance, RightRouteDistance } = DoubleTowerConst;
    const places = [x - LeftRouteDistance, x + RightRouteDistance];
    for (const [index, x] of places.entries()) {
      const bridge = new Image();
      Object.assign(bridge, { x, y, height: 0, visible: false });
      bridge.once(Event.COMPLETE, () => {
        // The width is known only after loading. Half of it centres the bridge on its route.
        bridge.anchorOffsetX = bridge.width / 2;
      });
      // The picture may already be loaded.
      bridge.source = 'doubleTower_bridge';
      this.bridgeGroup.addChild(bridge);
      const tween = Tween.get(bridge, { owner: this }).wait(500).set({ visible: true }).to({ height: BRIDGE }, 700);
      // Both tweens take 500 + 700 ms, so only the first one carries the callback. Otherwise the
      // start event would be sent twice.
      if (index) continue;
      tween.call(() => {
        this.swayBridges(places, y);
        this.battle.events.send('DOUBLETOWER_GAMESTART');
      });
    }
  }

  /** Shows pictures of the bridges until the animations are loaded. */
  private swayBridges(places: readonly number[], y: number): void {
    // Copied before the figures are added to the same group, so that each index still points to
    // the picture of its bridge.
    const pictures = [...this.bridgeGroup.children];
    for (const [index, x] of places.entries()) {
      const figure = SpineHelper.createAsyncSpine('sp_dt_bridge');
      // Without a figure, the pictures simply stay as the bridges.
      if (!figure) return;
      Object.assign(figure, { x, y, scaleX: index ? -1 : 1 });
      this.bridgeGroup.addChild(figure);
      figure.setAnimation(0, 'a_1', true);
      void figure.loadEnsure().then(() => {
        // The tween is removed first, so that it does not go on changing a picture that is no
        // longer shown.
        Tween.removeTweens(pictures[index]);
        pictures[index].removeFromParent();
      });
    }
  }

  StartGame(): void {
    // A repeated start event must not start the battle again.
    if (this.isStartGame) return;
    this.isStartGame = true;
    this.battle.start();
    this.controls.start();
    frame.start(this.UpdateTime, this);
  }

  // ---- frames

  private UpdateTime(): void {
    // Has to come before the next line, which would overwrite the ended state and let the battle
    // run on.
    if (this.battle.state === ENDED) return;
    this.battle.state = this.interruptions.isPaused ? PAUSED : RUNNING;
    // Time spent in a pause or a lesson is not added to rest, so the battle does not catch up on
    // it afterwards.
    if (this.battle.state === PAUSED || this.controls.isLearning) return;
    const { deltaFrame, deltaFrameTime } = this;
    // A frame worth 2.4 steps runs 2 and keeps 0.4. One worth 12 steps runs 5 and drops the other
    // 7.
    this.rest = Math.min(this.rest + frame.step, DT_TARGET_MAX_EXCUTE_FRAME * deltaFrameTime);
    // The state is checked before each step because a step can end the battle, and further steps
    // would report the result again.
    for (; this.rest >= deltaFrameTime && this.battle.state === RUNNING; this.rest -= deltaFrameTime)
      this.Update(deltaFrame, deltaFrameTime);
    // Sorting and the clock follow the steps, once per drawn frame however many steps were taken.
    this.scene.sort();
    this.refreshTimeLabel();
  }

  Update(frames = 1, ms = frames * STEP): void {
    const result = this.battle.step(frames, ms);
    if (result !== UNDECIDED) this.endGame();
  }

  private refreshTimeLabel(): void {
    const total = Math.floor(this.battle.data.NowFrame / FRAMES);
    // 125 seconds are shown as 2:05.
    this.timeLab.text = `${Math.floor(total / 60)}:${`${total % 60}`.padStart(2, '0')}`;
  }

  // ---- end

  askToQuit(): void {
    if (this.battle.state !== RUNNING) return;
    const quit = (): void => {
      // The battle can end while the question is open. Its result is then already reported and
      // must not be replaced by a defeat.
      if (this.battle.state === ENDED) return;
      this.battle.end(LOST);
      // No delay here, because the window closes right after this and OnClose removes its timers,
      // including the one that would show the end of a duel.
      this.endGame(0);
      this.CloseSelf();
    };
    UserWarn.ins().showWarnLabel(text(QUIT), { func: quit });
  }

  /** Reports the result. Without a connection, waits until there is one. */
  endGame(delay = 1000): void {
    const { DoubleTowerModel: model } = GameModules;
    const { data } = this.battle;
    this.controls.end();
    const time = seconds(data.NowFrame);
    const accepted = (): void => {
      this.closeBtn.visible = false;
    };
    const report = (): void => {
      if (model.isDuelBattle) this.showDuelEnd(data.BattleResult, delay);
      else if (model.battleType === RANKED_BATTLE) model.sendRankBattleFinish(data.BattleResult, time, accepted, delay);
      else model.sendDoubleTowerBattleFinish(data.BattleResult, time, accepted, delay);
    };
    // The report is kept as a function, to be run by reportWaiting after a reconnection or when
    // the window closes.
    if (this.interruptions.has('line')) this.waiting = report;
    else report();
  }

  private showDuelEnd(result: number, delay: number): void {
    const settlement = GameModules.DoubleTowerModel.settlementFor(result, []);
    const show = (): void => void openWindow('DoubleTowerDuelSettlementView', settlement);
    if (delay) TimerManager.ins().doTimer(delay, 1, show, this);
    else show();
  }

  private reportWaiting(): void {
    const { waiting } = this;
    // Cleared before the call, so that a reconnection followed by closing sends the report only
    // once.
    this.waiting = undefined;
    waiting?.();
  }

  /** Closes the battle without a result, because the server would not accept one. */
  private serverRestart(): void {
    this.CloseSelf();
  }
  private onCheat(): void {
    this.CloseSelf();
  }

  protected override OnClose(): void {
    // If the player gives up while disconnected, the defeat is reported after the reconnection.
    this.reportWaiting();
    GameModules.RecordModel?.endRecord(RECORD);
    frame.stop(this.UpdateTime, this);
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this.lowHpImg);
    Tween.removeTweens(this.heavyHitImg);
    Tween.removeTweens(this.mapGroup);
    Tween.removeTweens(this.wavesImg);
    for (const bridge of this.bridgeGroup.children) Tween.removeTweens(bridge);
    // Stores the player's heroes while the battle still has its data, so this must stay before
    // clear.
    DoubleTowerMainPanel.updateLocalHeroDict(Object.fromEntries(this.battle.data.GetHeroIds(1)));
    this.battle.clear();
    this.scene.clear();
    DoubleTowerBattleLayer.Instance = null;
    this.interruptions.end();
  }

  // ---- vibration and shaking

  private share(camp: Camp): number {
    // Without a battle or a chariot the share counts as full, so that no warning appears.
    const chariot = this.battle?.entities.GetChariotEntity(camp);
    return chariot ? chariot.GetNowHp() / chariot.GetMaxHp() : 1;
  }

  private onChariotHpUpdate(camp: Camp): void {
    // HP updates before the start are ignored here, so a ship without HP at that time does not
    // shake the map.
    if (this.isStartGame && this.share(camp) <= 0) playShakeAni(this.mapGroup, SINKING);
    if (camp !== 1) return;
    const isLow = this.share(1) < LOW_HP;
    // Goes on only when the warning turns on or off. Restarting the tween at each HP update would
    // keep breaking its pulse.
    if (isLow === this.lowHpImg.visible) return;
    this.lowHpImg.visible = isLow;
    Tween.removeTweens(this.lowHpImg);
    if (isLow)
      Tween.get(this.lowHpImg, { loop: true }).set({ alpha: 0.2 }).to({ alpha: 0.8 }, 500).to({ alpha: 0.2 }, 500);
  }

  private onChariotGetHurt(camp: Camp, damage: number): void {
    // Only the player's own ship counts. With a maximum of 12000 HP, a hit needs more than 600
    // damage.
    if (camp === 1 && damage > HEAVY_HIT * this.battle.entities.GetChariotEntity(1).GetMaxHp())
      this.playGetHeavyHitAnim();
  }

  playGetHeavyHitAnim(): void {
    const { heavyHitImg: image } = this;
    // A new hit replaces the running flash and starts it from the beginning.
    Tween.get(image, { override: true })
      .set({ visible: true, alpha: 0 })
      .to({ alpha: 1 }, 116)
      .to({ alpha: 0 }, 150)
      .set({ visible: false });
    const now = GameServer.serverTimeMilli;
    // The flash above plays for each heavy hit, but the map shakes at most once per pause: of hits
    // at 0, 200 and 400 ms, the first and the last shake it.
    if (now - this.lastShakeTime <= SHAKE_PAUSE) return;
    this.lastShakeTime = now;
    playShakeAni(this.mapGroup);
  }

  private PlayDecisiveBattleAnim(): void {
    this.decisiveSp.alpha = 1;
    void playOnce(this.decisiveSp);
  }

  sellHeroInBattle(hero: number): void {
    // Looks only among the heroes of side 1, and does nothing if the hero is not on the field.
    if (this.battle.state !== ENDED) this.battle.entities.GetHeroEntityByHeroId(hero, 1)?.sellSelf();
  }

  /** Targets of the tutorial hand. */
  GetGuideTarget(): Record<number, unknown> {
    return this.controls.GetGuideTarget();
  }

  getFloorCenterPos(): Point {
    return { x: FIELD.width / 2, y: (FIELD.spawns[1].y + FIELD.spawns[2].y) / 2 };
  }
}
