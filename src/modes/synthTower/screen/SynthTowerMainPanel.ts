/*
 * Draws a run and turns the player's clicks into calls on the game manager. Messages from the bus
 * redraw the counters and the scene, while the `show...` methods animate changes of the board;
 * several return the ms that the caller has to wait. `models` links each shown defender to one
 * figure, and a figure that is leaving is taken out of the map before its last animation ends. A
 * battle runs from `showBattle`, through `witness` and `showFrame`, to `endBattle`, which drops
 * the layer and resets the figures.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { storage, Tween } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { Interruptions } from '../../../ui/interruptions';
import { NotifyBannerView } from '../../../ui/popups/tips/NotifyBannerView';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import type { Battle, Witness } from '../battle';
import type { Defender, Fall } from '../board';
import { DefenderType, GameMode, SeekType, Stage } from '../consts';
import { centerOf, cornerOf, type Point, TILE } from '../geometry';
import { Act, type Merged } from '../run';
import { runCommand } from '../run/commands';
import { SynthTowerGameMgr } from '../run/SynthTowerGameMgr';
import { BattleLayer } from './BattleLayer';
import { CreateFlyLabel, PlayScaleAnim, SwapItem, SynthTowerAddSwapItem } from './gains';
import { SynthTowerDefenderModel } from './SynthTowerDefenderModel';
import { SynthTowerColAtkCell, SynthTowerDamageCell } from './testCells';

const HELP = 75;
const SCENE_SOUNDS = 5221;
const [ROUND, NOTHING_TO_UNDO] = [30080120, 30080004]; // 第{0}天 / 没有可以撤回的一步
const { Day, Dusk, Night } = { Day: 1, Dusk: 2, Night: 3 } as const;
/** Tints of the city, and tint and opacity of the night over the land. */
const scenes = {
  [Day]: { city: 0xffffff, night: 0x16245c, alpha: 0 },
  [Dusk]: { city: 0xd8b0a0, night: 0xa8482c, alpha: 0.35 },
  [Night]: { city: 0x5a6cc0, night: 0x16245c, alpha: 0.62 },
};
const CHANGE_OF_SCENE = 1000;
/** Position of the feet of defenders on towers. */
const TOWER_FEET = 268;
/**
 * Ms for each step of `order` in a fall: a defender with order 2 passes 200 to `MoveFoward`.
 */
const FALL_PAUSE = 100;
const [POP, STAYS, FADE] = [240, 1500, 300];
/**
 * The boss bar has this fixed scale, whatever the real hit points are.
 */
const MOST_HP = 1000;

const NOTICE_ICON = 'ui_sl_icon_liechang_png';
/**
 * Modes without an entry, such as `Normal`, show no banner.
 */
const notices: Partial<Record<GameMode, () => string>> = {
  [GameMode.SwapToTime]: () => say('步数转时间模式'),
  [GameMode.Countdown]: () => say('倒计时模式'),
};

export interface SynthTowerMainPanel extends SynthTowerMainPanelSkin {}
/** The screen of a run: the land before the city with defenders and monsters, and the player's values. */
export class SynthTowerMainPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  /** Remaining seconds from which the countdown is shown large. */
  static readonly EXPIRE_TIME_END_COUNT_DOWN_SEC = 8;

  readonly interruptions = new Interruptions(this, ['SynthTowerDefenderDetailPanel']);
  /**
   * The key is the defender object itself, not its cell, so a figure stays with its defender when
   * he moves. An equal but new object would get a second figure.
   */
  private readonly models = new Map<Defender, SynthTowerDefenderModel>();
  private battle: BattleLayer | undefined;
  /** Number of swaps whose icons are still flying to the counter. It does not include them yet. */
  private onTheirWay = 0;

  /**
   * Contains user and server, so the help opens by itself once for each combination of the two on
   * a device.
   */
  static SynthTowerGuideOpenKey = (): string => `SynthTowerGuideOpen_${UserInfo.UserID}_${UserInfo.ServerID}`;

  private get game(): SynthTowerGameMgr {
    return SynthTowerGameMgr.ins();
  }

  // ---- open and close

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.OnCloseBtnClick);
    this._AddClick(this.speed, () => this.game.SetGameSpeed(this.game.gameSpeed === 1 ? 2 : 1));
    this._AddClick(this.btnUnDo, this.onClickUnDo);
    this._AddClick(this.imageHelpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.gmComfirmBtn, () => runCommand(this.game, this.input.text));
    UIUtils.SetClickEffect(this.mechanism, this.mechanism, 0.9);
    this.damageList.itemRenderer = SynthTowerDamageCell;
    this.colAtkList.itemRenderer = SynthTowerColAtkCell;
    this.spEgg.setAnimation(0, 'stand', true);
  }

  protected override OnOpen(): void {
    const { game } = this;
    this.interruptions.begin();
    const events: [string, (value: never) => void][] = [
      [MessageDef.SYNTH_TOWER_PLAYER_HP_UPDATE, this.UpdateHpList],
      [MessageDef.SYNTH_TOWER_REFRESH_UIVIEW, this.UpdateUI],
      [MessageDef.SYNTH_TOWER_ROUND_CHANGE, this.UpdateRoundLabel],
      [MessageDef.SYNTH_TOWER_SHAKE_MAIN_VIEW, this.ShakeBattleView],
      [MessageDef.SYNTH_TOWER_SWAP_COUNT_UPDATE, this.UpdateSwapLabel],
      [MessageDef.SYNTH_TOWER_MODE_MILLI_UPDATE, this.UpdateModeTimeGroup],
      [MessageDef.SYNTH_TOWER_ENTER_GAME_MODE, this.OnEnterGameMode],
      [MessageDef.SYNTH_TOWER_MECHAN_CHANGE, this.InitMechanism],
      [MessageDef.SYNTH_TOWER_STAGE_UPDATE, this.OnStageChange],
      [MessageDef.SYNTH_TOWER_GAME_SPEED_UPDATE, this.UpdateSpeedLabel],
      [MessageDef.SYNTH_TOWER_UPDATE_UNDO_STATE, this.onUpdateUnDoState],
    ];
    this.testGroup.visible = this.mechanism.visible = game.isTesting;
    if (game.isTesting)
      events.push(
        [MessageDef.SYNTH_TOWER_DEFEBDER_TEST_INFO_CHANGE, this.OnTestInfoChange],
        [MessageDef.SYNTH_TOWER_USE_SWAP_COUNT_CHANGE, this.OnUseSwapCountChange],
        [MessageDef.SYNTH_TOWER_SWAP_TRANFORM_TOTAL_TIME, this.OnSwapTransformTotalTimeUpdate],
        [MessageDef.SYNTH_TOWER_COL_ATK_CHANGE, this.OnColAtkChange],
      );
    // `observe` takes handlers without a parameter, hence the cast. `OnEnterGameMode` still relies
    // on the mode that comes with its message.
    for (const [event, handler] of events) this.observe(event, handler as () => void);
    this.bossHpGroup.visible = this.bossTip.visible = this.enemyComingImg.visible = false;
    this.dayGroup.alpha = 0;
    this.nightImg.alpha = 0;
    // The counter subtracts this number, so a rest from an earlier opening would show too few
    // swaps.
    this.onTheirWay = 0;
    this.InitMechanism();
    this.UpdateUI();
    // Registered for the whole time the screen is open; `showFrame` returns at once while there is
    // no battle.
    TimerManager.ins().doFrame(1, 0, this.showFrame, this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SCENE_SOUNDS);
    GameModules.SynthTowerModel.entered();
    const key = SynthTowerMainPanel.SynthTowerGuideOpenKey();
    if (storage.getItem(key)) return;
    // Stored before the help opens, so the next opening skips it however the help is closed.
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(HELP);
  }

  protected override OnClose(): void {
    this.interruptions.end();
    this.battle?.clear();
    this.battle = undefined;
    // Tweens are stopped while the map still knows the figures; after `clear` they could no longer
    // be reached from here.
    for (const model of this.models.values()) this.forget(model);
    this.models.clear();
    this.defenderGroup.removeChildren();
    for (const part of [this.nightImg, this.cityImg, this.enemyComingImg, this.dayGroup, this.bossArrowImg])
      Tween.removeTweens(part);
    for (const name of ['SynthTowerDyingView', 'SynthTowerPauseView', 'SynthTowerDefenderDetailPanel'] as const)
      closeWindow(name);
    // Closing the window also leaves the run.
    this.game.ExitGame();
    GameModules.SynthTowerModel.left();
  }

  /**
   * Stops both tween targets of a figure, the model and its inner layer. It changes neither the
   * map nor the display list; the callers do that.
   */
  private forget(model: SynthTowerDefenderModel): void {
    Tween.removeTweens(model);
    Tween.removeTweens(model.modelLayer);
  }

  private OnCloseBtnClick(): void {
    const { game } = this;
    // The game is paused before the window opens. The three callbacks are its ways out: give up,
    // leave the run, or resume at the former speed.
    game.PauseGame();
    openWindow(
      'SynthTowerPauseView',
      () => game.PlayerGiveUpGame(),
      () => game.ExitGame(),
      () => game.ResumeGameSpeed(),
    );
  }

  private onClickUnDo(): void {
    // The screen only announces the wish. Whoever handles the message changes the board and has it
    // shown again.
    if (this.game.IsCanUnDo()) dispatch(MessageDef.SYNTH_TOWER_DEAL_UNDO);
    else tip(NOTHING_TO_UNDO);
  }

  // ---- values

  UpdateUI(): void {
    this.UpdateRoundLabel();
    this.UpdateSwapLabel();
    this.UpdateHpList();
    this.UpdateSpeedLabel();
    this.UpdateModeTimeGroup();
    this.onUpdateUnDoState();
  }

  private UpdateRoundLabel(): void {
    // Before the first round the count can be 0; the label then already says day 1.
    this.roundCount.text = text(ROUND, Math.max(1, this.game.roundCount));
  }

  private UpdateSwapLabel(): void {
    // The game counts a gain at once, the label only on arrival: with 12 swaps of which 3 are
    // still flying, it shows 9.
    this.swapLabel.text = String(Math.max(0, this.game.swapCount - this.onTheirWay));
  }

  private UpdateHpList(): void {
    // One icon for each hit point, with fractions rounded up: 2.5 gives 3 icons. The lower bound
    // of 0 is needed because an array of negative length throws.
    this.hpList.updateData(Array<string>(Math.max(0, Math.ceil(this.game.playerHp))).fill('bwzg_icon_xing_png'));
  }

  private UpdateSpeedLabel(): void {
    const { gameSpeed } = this.game;
    for (const model of this.models.values()) model.setSpeed(gameSpeed);
    // Speed 0 is a pause. The figures stop, but the button keeps the icon of the last real speed.
    if (!gameSpeed) return;
    this.speed.icon = gameSpeed === 1 ? 'battle_btn_1speed_png' : 'battle_btn_2speed_png';
  }

  private UpdateModeTimeGroup(): void {
    // Rounded up, so 0 is shown only when no time is left. For example, 74200 ms gives 75 seconds
    // and the text 01:15, while 7200 ms gives a large 8.
    const seconds = Math.ceil(this.game.milli / 1000);
    this.modeTimeGroup.visible = this.game.stage === Stage.Synthesis && seconds > 0;
    const isNearEnd = seconds <= SynthTowerMainPanel.EXPIRE_TIME_END_COUNT_DOWN_SEC;
    const two = (value: number): string => String(value).padStart(2, '0');
    this.modeTimeLabel.text = isNearEnd ? String(seconds) : `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;
    this.modeTimeLabel.size = isNearEnd ? 150 : 60;
  }

  private onUpdateUnDoState(): void {
    UIUtils.setGray(this.btnUnDo, !this.game.IsCanUnDo());
  }

  private InitMechanism(): void {
    this.mechanism.Init(this.game.mechanism);
  }

  // ---- day and night

  private OnStageChange(): void {
    // Stages other than these two only update the time display and leave the scene as it is.
    const { game } = this;
    this.UpdateModeTimeGroup();
    if (game.stage === Stage.Synthesis) {
      this.day.text = text(ROUND, game.roundCount);
      Tween.get(this.dayGroup, { override: true }).to({ alpha: 1 }, FADE).wait(STAYS).to({ alpha: 0 }, FADE);
      this.PlaySceneAnim(Day);
      if (game.isBossRound) this.PlayBossEarlyWarningAnim();
    } else if (game.stage === Stage.Battle) {
      this.PlayEnemyComingAnim();
      this.PlaySceneAnim(Night);
      this.TryStopBossEarlyWarningAnim();
    }
  }

  private PlaySceneAnim(scene: keyof typeof scenes): void {
    const { city, night, alpha } = scenes[scene];
    // Day has opacity 0 and skips this line, so the overlay keeps the colour of dusk or night
    // while it fades out.
    if (alpha) this.nightImg.fillColor = night;
    Tween.get(this.nightImg, { override: true }).to({ alpha }, CHANGE_OF_SCENE);
    // Starts from the present tint and not from that of a scene, so a change that interrupts
    // another one continues without a jump.
    const from = this.cityImg.tint;
    const share = { value: 0 };
    // Blends one colour channel and shifts it back to its place. Channels are mixed separately
    // because a blend of whole numbers would carry over between them. Red from 0xff to 0x5a at
    // half time: 255 + (90 - 255) * 0.5 = 172.5, rounded to 173.
    const mix = (shift: number): number => {
      const [a, b] = [from, city].map((color) => (color >> shift) & 0xff);
      return Math.round(a + (b - a) * share.value) << shift;
    };
    const draw = (): void => {
      this.cityImg.tint = mix(16) | mix(8) | mix(0);
    };
    // The tween runs on `share`, a plain number from 0 to 1, and `draw` derives the tint from it
    // at each change.
    Tween.get(share, { onChange: draw, owner: this }).to({ value: 1 }, CHANGE_OF_SCENE);
  }

  private PlayEnemyComingAnim(): void {
    const { enemyComingImg } = this;
    enemyComingImg.visible = true;
    // The image overshoots to 1.4, shrinks to 0.7 and settles at 1, then waits and fades: 2340 ms
    // in all. `override` lets a new call start over instead of mixing with a running one.
    Tween.get(enemyComingImg, { override: true })
      .set({ scaleX: 0, scaleY: 0, alpha: 1 })
      .to({ scaleX: 1.4, scaleY: 1.4 }, POP)
      .to({ scaleX: 0.7, scaleY: 0.7 }, 100)
      .to({ scaleX: 1, scaleY: 1 }, 200)
      .wait(STAYS)
      .to({ alpha: 0 }, FADE)
      .set({ visible: false });
  }

  /** Marks the column in which the boss will appear. */
  private PlayBossEarlyWarningAnim(): void {
    this.bossTip.visible = true;
    // Only x is used; the row 0 merely completes the cell.
    this.bossTip.x = cornerOf({ x: this.game.bossColumn, y: 0 }).x;
    // The last step returns to the y of the first, so the loop has no visible jump.
    Tween.get(this.bossArrowImg, { override: true, loop: true })
      .set({ y: -27 })
      .to({ y: 16 }, 200)
      .to({ y: -36 }, 360)
      .to({ y: -27 }, 200);
  }

  private TryStopBossEarlyWarningAnim(): void {
    this.bossTip.visible = false;
    Tween.removeTweens(this.bossArrowImg);
  }

  private OnEnterGameMode(mode: GameMode): void {
    // Comes before the check of the stage, because pots must also become bright again when the
    // mode changes outside the synthesis stage.
    for (const defender of this.game.board.values()) this.darken(defender);
    if (this.game.stage !== Stage.Synthesis) return;
    // Each mode other than `Normal` has the light of dusk.
    this.PlaySceneAnim(mode === GameMode.Normal ? Day : Dusk);
    const notice = notices[mode];
    if (notice) NotifyBannerView.ins().addNotify(NOTICE_ICON, notice(), say('操作不会消耗步数！'));
    this.UpdateModeTimeGroup();
  }

  private ShakeBattleView(): void {
    this.spEgg
      .setAnimation(0, 'hurt')
      .waitPlayEnd()
      .then(() => this.spEgg.setAnimation(0, 'stand', true));
    UIUtils.runShakeProView(this.sceneLayer, 3, 2, true);
  }

  // ---- defenders

  showBoard(): void {
    // Builds all figures anew from the board. The map has to be empty before `place` runs, or it
    // would move old figures that are no longer displayed.
    for (const model of this.models.values()) this.forget(model);
    this.defenderGroup.removeChildren();
    this.models.clear();
    for (const defender of this.game.board.values()) this.place(defender);
    this.PlaySceneAnim(Day);
  }

  private modelOf(defender: Defender): SynthTowerDefenderModel {
    // Returns the known figure or creates one with the current speed and look. A new figure has no
    // position yet; `place`, `drawAt` or `showFalls` gives it one.
    const known = this.models.get(defender);
    if (known) return known;
    const model = new SynthTowerDefenderModel();
    model.speed = this.game.gameSpeed;
    model.show(this.game.rowFor(defender));
    // Must come before `darken`, which looks the figure up in the map.
    this.models.set(defender, model);
    this.defenderGroup.addChild(model);
    this.darken(defender);
    return model;
  }

  /** Pots cannot be opened while swaps are converted into time. */
  private darken(defender: Defender): void {
    // A row with a reward marks a pot; a missing reward or one of 0 does not.
    const isShut = this.game.mode === GameMode.SwapToTime && !!this.game.rowFor(defender).reward;
    this.models.get(defender)?.changeDarkness(false, isShut);
  }

  private placeOf(defender: Defender): Point {
    const corner = cornerOf(defender);
    // Negative rows are the towers. They keep the x of their column, but y is measured from the
    // feet: the top edge lies one tile height above `TOWER_FEET`.
    return defender.y < 0 ? { x: corner.x, y: TOWER_FEET - TILE.height } : corner;
  }

  /** Shows a defender in his cell. */
  place(defender: Defender): void {
    const model = this.models.get(defender) ?? this.modelOf(defender);
    // A tween still running would pull the figure away from the position set next.
    Tween.removeTweens(model);
    Object.assign(model, this.placeOf(defender));
  }

  placeAll(): void {
    for (const defender of this.game.board.values()) this.place(defender);
  }

  /** Shows a defender above the others. */
  lift(defender: Defender): void {
    // Adding a child again moves it to the end of the list, and the last child is drawn on top.
    this.defenderGroup.addChild(this.modelOf(defender));
  }

  drawAt(defender: Defender, { x, y }: Point): void {
    // The point is the centre of the figure, as under a finger, whereas figures are positioned by
    // their corner.
    Object.assign(this.modelOf(defender), { x: x - TILE.width / 2, y: y - TILE.height / 2 });
  }

  /** Shows merges and returns their duration in ms. */
  showMerges(merges: readonly Merged[]): number {
    const { game } = this;
    // Needs at least one merge, and each merge at least one consumed defender: `Math.max` without
    // values gives -Infinity, which is no usable duration.
    const times = merges.map(({ target, consumed, gain }) => {
      const goal = this.placeOf(target);
      // Called before the figures move, so that the counter already holds back the new swaps; the
      // returned function plays the flight once they have met.
      const show = gain ? this.gained(gain) : undefined;
      const time = Math.max(
        ...consumed.map((defender) => {
          const model = this.modelOf(defender);
          // Leaves the map at once, so a later redraw ignores this defender. The figure itself
          // stays visible until it reaches the target.
          this.models.delete(defender);
          return model.MoveTo(goal, 0, () => model.removeFromParent());
        }),
      );
      this.later(time, () => {
        // The target shows its new level only when the last consumed figure has arrived. It may
        // have left the map by then, hence the `?.`.
        this.models.get(target)?.OnUpgradeLv(game.rowFor(target));
        show?.(centerOf(target));
      });
      return time;
    });
    return Math.max(...times);
  }

  private later(ms: number, act: () => void): void {
    // Each wait gets an empty object of its own as target, so several can run side by side.
    Tween.get({}, { owner: this }).wait(ms).call(act);
  }

  showFalls(falls: readonly Fall[]): number {
    const times = falls.map(({ defender, from, order }) => {
      // Has to be asked before `modelOf`, which adds missing defenders to the map.
      const isNew = !this.models.has(defender);
      const model = this.modelOf(defender);
      // A new defender starts in his own column at row `from`; a known one falls from where his
      // figure stands.
      if (isNew) Object.assign(model, cornerOf({ x: defender.x, y: from }));
      return model.MoveFoward(cornerOf(defender), order * FALL_PAUSE);
    });
    // The 0 covers a call without falls.
    return Math.max(0, ...times);
  }

  /** Prepares the animation of a gain. The returned function plays it: swaps fly to their counter, time is shown above the board. */
  private gained(count: number): (from: Point) => void {
    const { game } = this;
    if (game.mode === GameMode.SwapToTime) {
      // Whole seconds, rounded down after multiplying: if a swap were worth 1500 ms, 3 swaps would
      // give 4500 ms and the text +4s.
      const seconds = Math.floor((count * SynthTowerGameMgr.perSwapToTime) / 1000);
      return (from) => void CreateFlyLabel(`+${seconds}s`, from, this.floatTextGroup, game.pace);
    }
    // Raised now, lowered when the icon arrives. The returned function therefore has to be called
    // exactly once, or the counter stays wrong.
    this.onTheirWay += count;
    return (from) => this.sendSwaps(count, from);
  }

  private sendSwaps(count: number, from: Point): void {
    const item = new SwapItem();
    item.setText(`+${count}`);
    // `from` is a point of the map group, but the icon is a child of the screen so that it can
    // leave the map. The way from one to the other leads through global coordinates.
    const start = this.mapGroup.localToGlobal(from.x, from.y);
    const { x, y } = this.globalToLocal(start.x, start.y);
    Object.assign(item, { x, y });
    this.addChild(item);
    const arrived = (): void => {
      item.playHideSwapTextAnim();
      PlayScaleAnim(this.swapLabel);
      PlayScaleAnim(item.itemImg).call(() => {
        item.removeFromParent();
        // Subtracted before the message goes out, because `UpdateSwapLabel` reads the number while
        // handling it.
        this.onTheirWay -= count;
        dispatch(MessageDef.SYNTH_TOWER_SWAP_COUNT_UPDATE);
      });
    };
    item.flyToTarget(this.swapImg, arrived, this.game.pace);
  }

  showCombo(gain: number): void {
    // A combo has no cell of its own, so its gain starts at a fixed place in the top row and is
    // played right away.
    this.gained(gain)(cornerOf({ x: 3, y: 0 }));
  }

  /** Shows an action and returns the delay in ms before the board may change. */
  showAction(act: Act, defender: Defender, swapped?: readonly Defender[]): number {
    const { SoundManager } = GameModules;
    if (swapped) {
      // The defenders already have their new cells here; their figures only follow, and the board
      // need not wait.
      for (const each of swapped) this.place(each);
      return 0;
    }
    const model = this.modelOf(defender);
    if (act === Act.Climb) {
      // The climber has already taken over the cell, so a different defender with the same
      // coordinates is the one he replaced. His figure goes, as nothing else would remove it.
      for (const [other, old] of this.models)
        if (other !== defender && other.x === defender.x && other.y === defender.y) {
          old.removeFromParent();
          this.models.delete(other);
        }
      this.place(defender);
      return 0;
    }
    // In the remaining actions the defender leaves the board. Out of the map, his figure is no
    // longer lit, darkened or moved by others, and `model` still holds it for the farewell.
    this.models.delete(defender);
    if (act === Act.Open) {
      SoundManager?.PlayEffect('effect_curios_drawGet_mp3');
      model.PlayAttackAnim(() => {});
      const { reward = 0 } = this.game.rowFor(defender);
      this.gained(reward)(centerOf(defender));
      const label = new SynthTowerAddSwapItem();
      this.addChild(label);
      label.Play(model, reward);
      // The same 500 ms as the returned delay: the pot begins to vanish when the board may change.
      this.later(500, () => model.vanish(150));
      return 500;
    }
    if (act === Act.Heal) {
      SoundManager?.PlayEffect('synthTower_blood_mp3');
      void playOnce(this.addHpSpine);
    } else SoundManager?.PlayEffect('synthTower_lose_mp3');
    // Fades while the board already goes on, since the delay is 0.
    model.vanish(300);
    return 0;
  }

  /** Highlights all defenders of a kind and level, or none. */
  LightDefender(chosen?: Defender): void {
    // Without `chosen` the comparison of types fails for each figure, which turns all lights off;
    // `chosen.lv` is then never read.
    for (const [defender, model] of this.models)
      model.SetLightVisible(defender.type === chosen?.type && defender.lv === chosen.lv);
  }

  // ---- battle

  readonly witness: Witness = {
    born: (monster) => {
      this.battle?.born(monster);
      // A new boss gets his bar without an animated change from the value of the one before.
      if (monster.isBoss) this.showBoss(monster.hp, monster.maxHp, true);
    },
    hurt: (monster, damage, type, lost) => {
      this.battle?.hurt(monster, damage);
      // Shown and recorded values differ: the layer displays `damage`, the statistics receive
      // `lost`.
      this.game.RecordDamage(type, lost);
      if (monster.isBoss) this.showBoss(monster.hp, monster.maxHp);
    },
    died: (monster) => {
      this.battle?.died(monster);
      if (monster.isBoss) Tween.get(this.bossHpGroup, { override: true }).wait(FADE).to({ alpha: 0 }, FADE);
    },
    attacked: ({ defender, row, center }, monster) => {
      const model = this.models.get(defender);
      // Only defenders that attack along their row turn around. Their figures look to the left.
      if (model && row.atkType === SeekType.Horizontal) model.anim.scaleX = monster.x > center.x ? -1 : 1;
      model?.PlayAttackAnim((name) => GameModules.SoundManager?.PlayEffect(name));
    },
  };

  private fighters: Battle['fighters'] = [];

  showBattle(battle: Battle): void {
    this.fighters = battle.fighters;
    this.battle = new BattleLayer(battle, this.monsterGroup, this.bulletGroup, this.floatTextGroup);
    for (const { defender, row } of battle.fighters)
      if (defender.type === DefenderType.JST)
        this.models.get(defender)?.showEffect(GameModules.Config.SynthTowerBulletConfig?.[row.bulletId]?.spine);
  }

  private showBoss(hp: number, most: number, isNew = false): void {
    // A boss who died shortly before may still be fading the bar out; that tween would hide the
    // bar of the next one.
    Tween.removeTweens(this.bossHpGroup);
    Object.assign(this.bossHpGroup, { visible: true, alpha: 1 });
    // Scaled to `MOST_HP` and rounded down: 250 of 400 hit points give 625. Values below zero
    // count as 0.
    this.bossHpBar.setProgress(Math.max(0, Math.floor((hp / most) * MOST_HP)), MOST_HP, !isNew);
  }

  private showFrame(): void {
    if (!this.battle) return;
    // During an interruption the layer is still updated, but with speed 0.
    this.battle.update(this.interruptions.isPaused ? 0 : this.game.gameSpeed);
    // Sets the darkness anew in each frame, since fighters can fall asleep or wake at any time.
    // `endBattle` undoes it.
    for (const { defender, isAwake } of this.fighters) this.models.get(defender)?.changeDarkness(!isAwake);
  }

  endBattle(): void {
    this.battle?.clear();
    this.battle = undefined;
    this.fighters = [];
    this.bossHpGroup.visible = false;
    // Without an argument, `showEffect` takes away what `showBattle` attached.
    for (const model of this.models.values()) model.showEffect();
    // Replaces the darkness of sleeping fighters with that of the current mode.
    for (const defender of this.game.board.values()) this.darken(defender);
  }

  // ---- counters of the test mode

  private OnTestInfoChange(): void {
    const { testInfoList } = this.game;
    this.damageTitleLabel.visible = testInfoList.length > 0;
    this.damageList.updateData([...testInfoList]);
  }

  private OnUseSwapCountChange(): void {
    this.useSwapLabel.text = say('使用次数:{0}次', this.game.useSwapCount);
  }

  private OnSwapTransformTotalTimeUpdate(): void {
    this.swapTransTotalTimeLabel.text = say('转化时长:{0}秒', Math.floor(this.game.swapTransformTotalTime / 1000));
  }

  private OnColAtkChange(): void {
    this.colAtkList.updateData(this.game.GetColAtkList());
  }
}
