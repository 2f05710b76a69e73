/*
 * Runs one tower defence game on top of `TowerRun`, through a single shared instance. `EnterGame`
 * opens the panel, registers `Update` for each frame and starts the procedures; `Update` then
 * drives the current procedure and the clock of the timed modes, and `ExitGame` takes this down
 * again. Overrides of `TowerRun` apply the change first and then dispatch an event for the screen.
 * Progress gathers in `preventionCheatData`, is reported through `SynthTowerModel`, and is saved
 * on the device together with the flags that tell how far the report got.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { tip } from '../../../core/text/words';
import { frame, storage } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { windowOf } from '../../../ui/windows';
import type { Monster } from '../battle';
import { type Defender, type Placed, placedOn, textOf } from '../board';
import { CheckState, DefenderType, GameMode, type HealthEvent, SeekType, Stage, type StepEvent } from '../consts';
import { BOARD } from '../geometry';
import { newRecord, type PhaseRecord } from '../record';
import { TowerRun } from '../run';
import type { SynthTowerMainPanel } from '../screen/SynthTowerMainPanel';
import { attackOf } from '../tables';
import { Fsm } from './Fsm';
import { MechanismType, type STMechanismBase, STMechanismCountdown, STMechanismSwapToTime } from './mechanisms';
import { procedures, SynthTowerProcedureGameOver, SynthTowerProcedureStartGame } from './procedures';

const GAME = 1;
const CANNOT_ENTER = 30080173; // 暂时无法开始，请稍后再试
const USAGE = 14;
const SPEED_KEY = 'LOCAL_STORAGE_GAME_SPEED';

/** A run as it is saved on the device. */
export interface SavedTower {
  playType: number;
  hp: number;
  round: number;
  swap: number;
  sequenceId: number;
  seed: number;
  /** Number of random values that this round has used. */
  draws: number;
  defenders: Placed;
  /** Cells of the two defenders that have just changed places. */
  swapped?: number[];
  preventionCheatData: PhaseRecord;
  /** A report was sent but not answered yet. */
  hasUndealMsg: boolean;
  /** The board is that of the last accepted report. */
  saveFlag: boolean;
}

/** Statistics of a type of defender, for the test mode. */
export interface TestInfo {
  type: DefenderType;
  damage: number;
}

/**
 * Contains user and server, so each account on a device keeps its own speed.
 */
const speedKey = (): string => `${UserInfo.UserID}-${UserInfo.ServerID}SynthTowerLocalStorage${SPEED_KEY}`;

/** Manages the current run: values and their events, time and speed, and reports. */
export class SynthTowerGameMgr extends TowerRun {
  /**
   * Created on first use and kept after a run ends, so values from the last run remain until
   * something resets them.
   */
  private static instance: SynthTowerGameMgr | undefined;
  static ins(): SynthTowerGameMgr {
    SynthTowerGameMgr.instance ??= new SynthTowerGameMgr();
    return SynthTowerGameMgr.instance;
  }

  /** Time in ms that a swap is converted into, and the duration of the countdown. */
  static perSwapToTime = 4000;
  static countdownTime = 20_000;
  readonly playType = GAME;
  /** 0 while paused. */
  gameSpeed = 1;
  /**
   * Speed to return to after a pause.
   */
  private speedBefore = 1;
  /**
   * Also marks an open run: `EnterGame` refuses while it is set, and `ExitGame` does nothing
   * without it.
   */
  gameView: SynthTowerMainPanel | undefined;
  /** Time left in a mode without swaps; -1 outside. */
  milli = -1;
  hasUndealMsg = false;
  /**
   * Set when a report is accepted, cleared by any call of `changeSwapCount`.
   */
  saveFlag = false;
  mechanism: STMechanismBase;
  /** Counters of the test mode: swaps spent in this run, and the time in ms that swaps were turned into. */
  useSwapCount = 0;
  swapTransformTotalTime = 0;
  testInfoList: TestInfo[] = [];
  /**
   * Filled on first use. Those created stay and keep receiving round and stage changes, even when
   * another one is current.
   */
  private readonly mechanisms: Partial<Record<MechanismType, STMechanismBase>> = {};
  readonly procedures = new Fsm<SynthTowerGameMgr>(this, procedures);

  private constructor() {
    // Passed as a function, so the config is looked up when it is called.
    super(() => GameModules.Config);
    this.mechanism = this.mechanismOf(MechanismType.Countdown)!;
  }

  get isTesting(): boolean {
    return GameModules.SynthTowerModel.testMode;
  }

  // ---- enter and leave

  EnterGame(saved?: SavedTower): void {
    if (this.gameView) {
      tip(CANNOT_ENTER);
      return;
    }
    // Opened before any value changes, so a failure leaves nothing to undo.
    const view = GameModules.ViewManager.open(windowOf('SynthTowerMainPanel')!) as SynthTowerMainPanel | null;
    if (!view) {
      tip(CANNOT_ENTER);
      return;
    }
    this.gameView = view;
    // Assigned directly, without events. A stage left from the last run would make
    // `TryChangeStage` ignore the same stage in this one.
    Object.assign(this, { stage: Stage.None, mode: GameMode.Normal, milli: -1 });
    frame.start(this.Update, this);
    GameModules.RecordModel?.startRecord(USAGE);
    // Enters the first state at once, so the view and the values above must already be set.
    this.procedures.Start(SynthTowerProcedureStartGame, saved);
  }

  /** Closes the run. It remains saved. */
  ExitGame(): void {
    if (!this.gameView) return;
    // Cleared first, so a further call made while the window closes returns at once.
    this.gameView = undefined;
    closeWindow('SynthTowerMainPanel');
    frame.stop(this.Update, this);
    // Must come before the board is cleared: once closed, `SaveGameData` does nothing, so an empty
    // board cannot replace the saved run.
    this.procedures.Close();
    this.board.clear();
    dispatch(MessageDef.SYNTH_TOWER_EXIT_GAME);
    GameModules.RecordModel?.endRecord(USAGE);
  }

  /** Ends the run. If the server cannot be reached, the player is asked again. */
  PlayerGiveUpGame(): void {
    this.procedures.ChangeState(SynthTowerProcedureGameOver);
  }

  IsRuningGame(): boolean {
    return this.procedures.IsRunning();
  }

  // ---- time

  Update(): boolean {
    // Both the speed and the view's interruptions can hold the game; then neither the procedures
    // nor the mode clock advance.
    if (this.IsPauseGame() || this.gameView?.interruptions.isPaused) return false;
    this.procedures.OnUpdate(frame.step);
    // Runs only while time is left, so -1 and 0 stay as they are.
    if (this.milli > 0) this.ChangeModeMilli(-frame.step);
    return false;
  }

  IsPauseGame(): boolean {
    return this.gameSpeed <= 0;
  }

  PauseGame(): void {
    // A second pause would store 0 as the speed to return to, and the game could not resume.
    if (this.IsPauseGame()) return;
    this.speedBefore = this.gameSpeed;
    this.SetGameSpeed(0);
  }

  ResumeGameSpeed(): void {
    if (this.IsPauseGame()) this.SetGameSpeed(this.speedBefore);
  }

  /** The speed is kept for the next run. */
  SetGameSpeed(speed: number): void {
    this.gameSpeed = speed;
    // A pause is not stored, so the chosen speed survives leaving while paused.
    if (speed > 0) storage.setItem(speedKey(), String(speed));
    dispatch(MessageDef.SYNTH_TOWER_GAME_SPEED_UPDATE);
  }

  loadSpeed(): void {
    // Only a stored 2 gives double speed; a missing or unreadable value gives 1. Loading also ends
    // a pause.
    this.SetGameSpeed(Number(storage.getItem(speedKey())) === 2 ? 2 : 1);
  }

  /** Speed of animations on the board. They continue while the game is paused. */
  get pace(): number {
    return this.gameSpeed > 0 ? this.gameSpeed : 1;
  }

  // ---- values

  override changeSwapCount(change: number, reason: StepEvent): void {
    super.changeSwapCount(change, reason);
    // The values now differ from those of the last accepted report.
    this.saveFlag = false;
    // Only losses count as use: a change of -3 adds 3.
    if (change < 0) this.ChangeUseSwapCount(-change);
    dispatch(MessageDef.SYNTH_TOWER_SWAP_COUNT_UPDATE);
  }

  override changePlayerHp(change: number, reason?: HealthEvent): boolean {
    const isDone = super.changePlayerHp(change, reason);
    if (isDone) dispatch(MessageDef.SYNTH_TOWER_PLAYER_HP_UPDATE);
    return isDone;
  }

  /** Called when a monster reaches the city. */
  hit(monster: Monster): void {
    // Only plays and announces the hit; no health is changed here.
    GameModules.SoundManager?.PlayEffect('synthTower_bloodminus_mp3');
    dispatch(MessageDef.SYNTH_TOWER_SHAKE_MAIN_VIEW, monster.x);
    dispatch(MessageDef.SYNTH_TOWER_PLAYER_HP_UPDATE);
  }

  override beginRound(): void {
    super.beginRound();
    // Set after the base method, so the record takes the round number that it leaves.
    this.preventionCheatData.level = this.roundCount;
    dispatch(MessageDef.SYNTH_TOWER_ROUND_CHANGE);
    for (const mechanism of Object.values(this.mechanisms)) mechanism.OnRoundChange();
  }

  TryChangeStage(stage: Stage): void {
    if (stage === this.stage) return;
    // Assigned before the event and the mechanisms, so they read the new stage. Setting the same
    // stage again notifies nobody.
    this.stage = stage;
    dispatch(MessageDef.SYNTH_TOWER_STAGE_UPDATE);
    for (const mechanism of Object.values(this.mechanisms)) mechanism.OnStageChange();
  }

  SetUnDoSwapInfo(pair?: Defender[]): void {
    // Without a pair, undo is no longer possible.
    this.unDoSwapTower = pair;
    dispatch(MessageDef.SYNTH_TOWER_UPDATE_UNDO_STATE);
  }

  IsCanUnDo(): boolean {
    return this.unDoSwapTower?.length === 2;
  }

  // ---- counters of the test mode

  InitTestCounters(): void {
    this.testInfoList = [];
    this.useSwapCount = this.swapTransformTotalTime = 0;
    dispatch(MessageDef.SYNTH_TOWER_DEFEBDER_TEST_INFO_CHANGE);
    dispatch(MessageDef.SYNTH_TOWER_USE_SWAP_COUNT_CHANGE);
    dispatch(MessageDef.SYNTH_TOWER_SWAP_TRANFORM_TOTAL_TIME);
  }

  private ChangeUseSwapCount(change: number): void {
    this.useSwapCount += change;
    dispatch(MessageDef.SYNTH_TOWER_USE_SWAP_COUNT_CHANGE);
  }

  /** Counts all hits, also those without damage. */
  RecordDamage(type: DefenderType, lost: number): void {
    // A hit without damage counts as 1, so hits of 0 and 5 give a total of 6.
    const damage = Math.max(lost, 1);
    const info = this.testInfoList.find((each) => each.type === type);
    if (info) info.damage += damage;
    else this.testInfoList.push({ type, damage });
    dispatch(MessageDef.SYNTH_TOWER_DEFEBDER_TEST_INFO_CHANGE);
  }

  /** The attack on each column. */
  GetColAtkList(): number[] {
    // ZGL reaches its own column and those beside it, GY only its own, the others all columns. A
    // ZGL at x = 2 counts for columns 1, 2 and 3.
    const reaches = ({ type, x }: Defender, column: number): boolean =>
      type === DefenderType.ZGL ? Math.abs(x - column) <= 1 : type !== DefenderType.GY || x === column;
    // Defenders that seek no target add nothing. With no fighters, each column gets 0.
    const fighters = [...this.board.values()].filter((each) => this.rowFor(each).atkType !== SeekType.None);
    return Array.from({ length: BOARD.columns }, (_, column) =>
      fighters.reduce((sum, each) => sum + (reaches(each, column) ? attackOf(this.rowFor(each)) : 0), 0),
    );
  }

  // ---- modes with time instead of swaps

  override handleSwapChange(change: number, reason: StepEvent): void {
    // Normal mode applies gains and losses. The timed modes ignore losses, so moves cost nothing
    // there; a gain adds swaps in Countdown and time otherwise.
    if (this.mode === GameMode.Normal) this.changeSwapCount(change, reason);
    else if (change <= 0) return;
    else if (this.mode === GameMode.Countdown) this.changeSwapCount(change, reason);
    else {
      // A gain of 2 swaps becomes 8000 ms with the default rate.
      const ms = change * SynthTowerGameMgr.perSwapToTime;
      // Converted swaps count as used, although `swapCount` does not change.
      this.ChangeUseSwapCount(change);
      this.swapTransformTotalTime += ms;
      dispatch(MessageDef.SYNTH_TOWER_SWAP_TRANFORM_TOTAL_TIME);
      this.ChangeModeMilli(ms);
    }
  }

  TryChangeMode(mode: GameMode): boolean {
    if (mode === this.mode) return false;
    // Read before the swaps are spent below, because the time is computed from this number.
    const { swapCount } = this;
    if (mode === GameMode.SwapToTime) {
      // Without swaps there would be no time to run on, so the mode is not entered.
      if (swapCount <= 0) return false;
      // Spends all swaps at once: 5 swaps become 20000 ms.
      this.changeSwapCount(-swapCount, 0);
    }
    const { perSwapToTime, countdownTime } = SynthTowerGameMgr;
    // -1 switches the clock off in normal mode. SwapToTime has no entry, as its time depends on
    // the swaps.
    const times = { [GameMode.Normal]: -1, [GameMode.Countdown]: countdownTime };
    this.ChangeModeData(mode, mode === GameMode.SwapToTime ? swapCount * perSwapToTime : times[mode]);
    return true;
  }

  ChangeModeData(mode: GameMode, milli: number): void {
    const before = this.mode;
    // Both values change before the events, so listeners to the exit event already see the new
    // mode and get the old one as argument.
    Object.assign(this, { mode, milli });
    dispatch(MessageDef.SYNTH_TOWER_EXIT_GAME_MODE, before);
    dispatch(MessageDef.SYNTH_TOWER_ENTER_GAME_MODE, mode);
    dispatch(MessageDef.SYNTH_TOWER_MODE_MILLI_UPDATE);
  }

  ChangeModeMilli(change: number): void {
    // A negative value means that no clock is running, and a change must not start one.
    if (this.milli < 0) return;
    const before = this.milli;
    // Stops at 0, so a last step that overshoots cannot look like the -1 of a stopped clock: 10 ms
    // left minus 16 gives 0.
    this.milli = Math.max(before + change, 0);
    dispatch(MessageDef.SYNTH_TOWER_MODE_MILLI_UPDATE);
    // Fires only on the step that reaches 0. The return to normal mode then sets the clock to -1.
    if (before > 0 && !this.milli) this.TryChangeMode(GameMode.Normal);
  }

  private mechanismOf(type: MechanismType): STMechanismBase | undefined {
    // Created on the first request and reused later. Other types give undefined, which
    // `ChangeMechanism` ignores.
    if (type === MechanismType.SwapToTime) this.mechanisms[type] ??= new STMechanismSwapToTime(this);
    if (type === MechanismType.Countdown) this.mechanisms[type] ??= new STMechanismCountdown(this);
    return this.mechanisms[type];
  }

  ChangeMechanism(type: MechanismType): void {
    const mechanism = this.mechanismOf(type);
    if (!mechanism) return;
    this.mechanism = mechanism;
    // Listeners already find the new mechanism, but they run before it is reset.
    dispatch(MessageDef.SYNTH_TOWER_MECHAN_CHANGE);
    mechanism.Reset();
  }

  // ---- save and report

  SaveGameData(swapped?: readonly Defender[]): void {
    // Outside a run the values may be stale or the board empty, so the existing save is kept.
    if (!this.IsRuningGame()) return;
    const { playType, playerHp, roundCount, swapCount, seed, draws, hasUndealMsg, saveFlag } = this;
    // The swapped cells are packed as x + 6 * y: cell (2, 1) becomes 8.
    GameModules.SynthTowerModel.save({
      playType,
      hp: playerHp,
      round: roundCount,
      swap: swapCount,
      sequenceId: GameModules.SynthTowerModel.GetSequenceId(),
      seed,
      draws,
      defenders: placedOn(this.board),
      swapped: swapped?.map(({ x, y }) => x + 6 * y),
      preventionCheatData: this.preventionCheatData,
      hasUndealMsg,
      saveFlag,
    });
  }

  InitPreventionCheatData(state = CheckState.None): void {
    // Makes a new object instead of emptying the old one. `requestSTPreventionCheat` compares the
    // object to recognise replies that belong to an earlier record.
    this.preventionCheatData = newRecord(GAME, this.roundCount, GameModules.SynthTowerModel.GetSequenceId());
    this.preventionCheatData.state = state;
  }

  SetHasUndealMsgFlag(value: boolean): void {
    this.hasUndealMsg = value;
    // Saved at once, so a run resumed after a sudden end still knows that a report was open.
    this.SaveGameData();
  }

  /** Whether the server has accepted the last report, although its reply was lost. */
  isAccepted(): boolean {
    // The server stores the state of the last report it accepted. If that equals the state of the
    // open record, only the reply was missing.
    return (
      this.hasUndealMsg && this.preventionCheatData.state === GameModules.SynthTowerModel.GetSynthTowerExtraDataState()
    );
  }

  /** Reports the finished part of the round. `accepted` is called when a new record has begun. */
  CheckPreventionCheatData(accepted?: () => void, failed?: () => void): void {
    // The level comes from the record and not from `roundCount`, so the report names the round it
    // was recorded for.
    const { level, state, selectSkill, stepCost, enemyEscaped, eventToAddStepNew, eventToAddHealthNew, moves } =
      this.preventionCheatData;
    // Gains travel in the fields ending in New; the older two are sent as null. The board is
    // written as text at this moment.
    const progress = {
      state,
      selectSkill,
      eventToAddStep: null,
      stepCost,
      eventToAddHealth: null,
      enemyEscaped,
      boardCache: textOf(placedOn(this.board)),
      eventToAddStepNew,
      eventToAddHealthNew,
      moves,
    };
    // While another report is waiting, the model returns without calling either callback.
    GameModules.SynthTowerModel.requestSTPreventionCheat(level, progress, accepted, failed);
  }
}
