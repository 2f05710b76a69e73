/*
 * Runs one game from its start or resumption to its settlement. The run lives in a single data
 * object that the bird controller shares and that is saved on the device. StartGame leads through
 * countDown and go to Playing, the only phase in which onUpdate moves the bird. A finished level
 * or an ended game puts a report into a queue, and requestLastProgress empties that queue before
 * the next level or the settlement may follow. Callbacks can come late, so many steps first check
 * isPlaying.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import { closeWindow } from '../../ui/entries/questions';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import { MiniGameRun } from '../base/miniGames/MiniGameRun';
import type { Box } from '../base/shapes';
import { MiniGame } from '../temple/messages';
import { beginLevel, completed, type FlappyManGameData, newGame } from './data';
import { FlappyManBirdController, pipeBodies } from './FlappyManBirdController';
import { levelAfter, levelOf, movedPipeY, PIPE_OFFSET_X, pieceOf } from './rules';
import type { FlappyManMainView } from './screens/FlappyManMainView';

const REVIVE_ADVERT = 1201;
const [REVIVE, REVIVED] = [30080194, 30080201]; // 红心用完了。观看广告，就能从这里接着飞。 / 准备好了吗？马上继续飞行。
/**
 * Flight time in ms between two saves.
 */
const SAVE_EVERY = 1000;

/**
 * The order of the values matters: onAppPause takes everything above Playing as already stopped.
 */
export enum Phase {
  /** The countdown is running. */
  Start = 0,
  Playing = 1,
  Dead = 2,
  /** Paused, or between two levels. */
  Halted = 3,
}

/**
 * Game in which the player flies on a sword between pillars until he has no health left. The server checks each level.
 */
export class FlappyManGameController extends MiniGameRun<FlappyManGameData> {
  static TestMode = false;
  protected readonly run = {
    game: MiniGame.FlappyMan,
    progressKey: 'flappyManProgress',
    saveKey: 'FlappyMan_LocalKey_',
    endLevel: 1,
  } as const;
  /**
   * Set by StartGame, except when a finished run only has to be settled.
   */
  data!: FlappyManGameData;
  gamePhase = Phase.Start;
  /**
   * Exists from StartGame until ExitGame and works on the same data object as this class.
   */
  bird: FlappyManBirdController | null = null;
  view: FlappyManMainView | null = null;

  get level() {
    return levelOf(GameModules.Config, this.data.level);
  }
  GetPlayData = () => GameModules.TempleModel.GetPlayData(MiniGame.FlappyMan);

  // ---- begin and leave

  /** The server may have another mount than the chosen one. */
  StartGame(saved?: FlappyManGameData, chosen?: number): void {
    // All pieces were reported, but the server has not accepted the end of the game yet.
    if (saved?.isOver && !saved.lastProgress.length) {
      // Only the settlement is left, so no bird, window or listener is created.
      this.settle(saved.level, saved.score);
      return;
    }
    // A mount of 0 or a missing one falls back to the chosen one. The result matters only for a
    // new game, since a saved one keeps its own.
    const mount = (this.GetPlayData()?.extra?.mount as number | undefined) || chosen;
    this.data = saved ?? newGame(GameModules.Config, this.GetSequenceId(), mount);
    this.gamePhase = Phase.Start;
    this.bird = new FlappyManBirdController(this, this.data);
    this.entered();
    openWindow('FlappyManMainView');
    GameModules.SoundManager?.PlayBg('bgm_temple_yjcf_mp3');
    MessageCenter.ins().addListener(MessageDef.APPLICATION_ON_PAUSE, this.onAppPause, this);
    // Unsent reports go first, because their outcome decides whether the run continues or is
    // settled.
    if (saved?.lastProgress.length) this.resumeReports();
    else {
      this.SaveLocalGameData();
      this.countDown();
    }
  }

  /** Continues with the unsent reports. The oldest one may have been accepted although its reply was lost. */
  private resumeReports(): void {
    const { data } = this;
    // If the saved run is at totalLevel 3 and the play data already says 4, the report for 3 has
    // counted. Dropping it avoids sending it twice; once the queue is empty, CheckToNextLevel
    // raises the run to 4 as well.
    if (data.totalLevel < (this.GetPlayData()?.extra?.totalLevel ?? 0)) data.lastProgress.shift();
    this.requestLastProgress(() => (data.isOver || data.isDeadPipeX >= 0 ? this.DealSettleGame() : this.countDown()));
  }

  countDown(): void {
    if (!this.isPlaying) return;
    // In this phase, the countdown stops while the help is open or the page is hidden.
    this.gamePhase = Phase.Start;
    openWindow('FlappyManCountDownView');
  }

  /** Starts the flight after the countdown. */
  go(): void {
    if (!this.isPlaying) return;
    this.gamePhase = Phase.Playing;
    // A run saved after the fatal hit still has the pipe's position here, so it returns to the end
    // of the game instead of flying on.
    if (this.data.isDeadPipeX >= 0) this.GameOver();
  }

  /** Leaves the game; the run remains saved. */
  ExitGame(): void {
    MessageCenter.ins().removeAll(this);
    closeWindow('FlappyManCountDownView');
    this.bird?.EixtGame();
    this.bird = null;
    const { view } = this;
    // Cleared before the view is closed, so that a nested call of ExitGame would find nothing left
    // to close.
    this.view = null;
    view?.CloseSelf();
    // The cleanup above also works without a run in progress; the music and left() are only for a
    // running one.
    if (!this.isPlaying) return;
    GameModules.SoundManager?.playMapBgm();
    this.left();
  }

  /** Returns to the entrance, from which the run can be continued. */
  rest(): void {
    this.SaveLocalGameData();
    this.ExitGame();
    openWindow('FlappyManGameEntrance');
  }

  /** A lost connection only pauses the flight. */
  override OnSocketClose(): void {
    if (!this.isPlaying) return;
    this.SaveLocalGameData();
    this.onAppPause();
  }

  private onAppPause(): void {
    // A dead or halted run needs no pause panel, and a second pause event must not open another
    // one.
    if (this.gamePhase > Phase.Playing) return;
    this.halt();
    openWindow('FlappyManPausePanelView');
  }

  /** Stops the flight and a running countdown. */
  halt(): void {
    closeWindow('FlappyManCountDownView');
    // Since onUpdate ignores this phase, the flight resumes only through countDown and go.
    this.gamePhase = Phase.Halted;
    this.bird?.mount.Die();
  }

  // ---- play

  onUpdate(ms: number): void {
    if (this.gamePhase !== Phase.Playing) return;
    this.bird!.onUpdate(ms);
    this.data.prevSaveTime += ms;
    if (this.data.prevSaveTime < SAVE_EVERY) return;
    // The excess is dropped: with frames of 16 ms, the 63rd reaches 1008 and counting restarts at
    // 0. The reset precedes the save so that the saved copy also starts at 0.
    this.data.prevSaveTime = 0;
    this.SaveLocalGameData();
  }

  AddScore(points: number, position: XY): void {
    this.data.score += points;
    dispatch(MessageDef.FLAPPYMAN_GAME_UI_UPDATE);
    if (points > 0) this.view?.showGain(points, position);
  }

  /**
   * Keeps one record for each pair of type and index. A repeated call changes only y and leaves
   * the record in its old place, and forgetLastHits depends on that order.
   */
  RecordPieceOrProp(type: number, index: number, y: number): void {
    const records = this.data.pipeOrSpecialPropCollect;
    const known = records.find((record) => record.type === type && record.index === index);
    if (known) known.y = y;
    else records.push({ type, index, y });
  }
  RecordProp(type: number): void {
    const { propCollect } = this.data;
    propCollect[type] = (propCollect[type] ?? 0) + 1;
  }
  RecordRevive(x: number): void {
    // Removes the offset that is added to table positions for display, so the report uses the
    // coordinates of the tables.
    this.data.revive.push(x - PIPE_OFFSET_X);
  }

  BeCollectedItemByIdx(index: number): void {
    const entry = this.data.collections[index];
    // The mark makes each prop count once, even if it is touched again in later frames.
    if (entry.beCollected) return;
    entry.beCollected = true;
    // The collections are built from this same prop list, so one index fits both.
    const { type, x, y } = pieceOf(GameModules.Config, this.data.level).prop[index];
    this.AddScore(this.level.propScore[type], { x: x + PIPE_OFFSET_X, y });
    this.RecordProp(type);
    // Props of type 0 are only counted; the others are also listed with their height.
    if (type > 0) this.RecordPieceOrProp(type, index, y);
    this.bird!.apply(GameModules.Config.FlappyManPropConfig?.[type]?.effect ?? {});
    dispatch(MessageDef.FLAPPYMAN_GAME_UI_UPDATE);
  }

  // ---- pipes

  GetMovePipePosY(riderX: number, speed: number, index: number): number {
    const pipe = pieceOf(GameModules.Config, this.data.level).piece[index];
    // The height of a moving pipe is computed from the rider's position and speed instead of being
    // stored, so equal arguments give the same height for drawing and for collisions.
    return pipe.type === 1 ? movedPipeY(pipe, riderX, speed, this.level.pipeSpeed) : pipe.y;
  }

  getPipeColliderData(index: number): [up: Box, lip: Box, down: Box] {
    const { x, dis } = pieceOf(GameModules.Config, this.data.level).piece[index];
    const { bird } = this;
    return pipeBodies(x + PIPE_OFFSET_X, this.GetMovePipePosY(bird!.x, bird!.speed, index), dis);
  }

  // ---- reports

  LevelFinish(): void {
    const [rest, next] = [() => this.rest(), () => this.countDown()];
    // Both buttons report first. The change of level happens within that report, so resting also
    // saves the run at the start of the next level.
    const report = (then: () => void) => (): void => this.requestPreventionCheat(then);
    openWindow('FlappyManLevelFinishView', this.data.score, report(rest), report(next));
  }

  /** Puts the results of the current piece into the queue and reports them. */
  requestPreventionCheat(then: () => void): void {
    const { data } = this;
    const { pipeOrSpecialPropCollect, propCollect, revive, piece, score } = data;
    const { health } = data.bird;
    data.lastProgress.push({ health, piece, score, pipeOrSpecialPropCollect, propCollect, revive });
    // New containers are assigned instead of emptying the old ones, because the queued report
    // still refers to those.
    Object.assign(data, { pipeOrSpecialPropCollect: [], propCollect: {}, revive: [] });
    // Saved before sending, so that the report survives if the reply never arrives.
    this.SaveLocalGameData();
    this.requestLastProgress(then);
  }

  /** Sends the queued reports, oldest first. Without a reply, leaves the game; the entrance then tries again. */
  requestLastProgress(then: () => void): void {
    // Works through the queue by calling itself after each accepted report. Only an empty queue
    // leads to the next level and to the callback.
    const { data } = this;
    const [oldest] = data.lastProgress;
    if (!oldest) {
      this.CheckToNextLevel();
      this.SaveLocalGameData();
      then();
      return;
    }
    // The current level is right for every queued report, because the level advances only when the
    // queue is empty.
    const { level, totalLevel } = data;
    const { health, piece, score, pipeOrSpecialPropCollect: progress, propCollect: item, revive } = oldest;
    const accepted = (): void => {
      data.lastProgress.shift();
      const extra = this.GetPlayData()?.extra;
      if (extra) extra.piece = piece;
      this.requestLastProgress(then);
    };
    const unanswered = (): void => {
      if (this.isPlaying) this.rest();
    };
    this.report(level, { level, piece, totalLevel, health, score, progress, item, revive }, accepted, unanswered);
  }

  CheckToNextLevel(): void {
    const { data } = this;
    // After a fatal hit the level was not completed, so the reports change nothing about it.
    if (data.isDeadPipeX >= 0) return;
    data.level = levelAfter(GameModules.Config, data.level);
    data.totalLevel++;
    const { level, totalLevel } = data;
    const extra = this.GetPlayData()?.extra;
    if (extra) Object.assign(extra, { piece: 0, level, totalLevel });
    // The level must be set before this, since its props are looked up by it. Bird and view come
    // afterwards because the data they share has to be fresh.
    this.ResetGameData();
    this.bird?.Reset();
    this.view?.Reset();
    dispatch(MessageDef.FLAPPYMAN_GAME_UI_UPDATE);
  }

  ResetGameData(): void {
    beginLevel(GameModules.Config, this.data);
  }

  // ---- end

  GameOver(): void {
    this.SaveLocalGameData();
    this.gamePhase = Phase.Dead;
    this.bird!.GameOver();
    const settle = (): void => this.SettleGame();
    // With an adsTime of 2, the third death settles at once, as totalRevive is then 2.
    if (this.data.totalRevive >= GameModules.Config.FlappyManBaseConfig!.adsTime || noAdverts()) {
      settle();
      return;
    }
    const revive = (): void => GameModules.AdModel.showRewardAd(REVIVE_ADVERT, () => this.revive(), settle, false);
    openWindow('SynthTowerDyingView', revive, settle, text(REVIVE), REVIVE_ADVERT);
  }

  private revive(): void {
    if (!this.isPlaying) return;
    this.gamePhase = Phase.Halted;
    this.data.totalRevive++;
    this.bird!.Respawn();
    // Must be cleared before the countdown ends; otherwise go would end the game again.
    this.data.isDeadPipeX = -1;
    this.SaveLocalGameData();
    dispatch(MessageDef.FLAPPYMAN_GAME_UI_UPDATE);
    const go = { func: () => this.countDown() };
    UserWarn.ins().showWarnLabel(text(REVIVED), go, go, 'sure', { notClickMask: true });
  }

  /** Reports the last unreported pieces and ends the game. */
  SettleGame(): void {
    if (!this.isPlaying) return;
    const { data } = this;
    this.gamePhase = Phase.Dead;
    // Set before the report is saved, so that a restart leads to the settlement and not back into
    // the flight.
    data.isOver = true;
    if (data.bird.health <= 0) this.forgetLastHits();
    this.requestPreventionCheat(() => this.DealSettleGame());
  }

  /**
   * Removes the first of the last consecutive hits and restores one health, because the server expects a living rider.
   */
  private forgetLastHits(): void {
    const { data } = this;
    const records = data.pipeOrSpecialPropCollect;
    // Walks back over the records, where a y of 0 marks a hit and type 2 is skipped. With heights
    // 300, 0, 0 it stops at 300 with first = 1; removing that record leaves 300, 0 and a health of
    // 1.
    let first = -1;
    for (let i = records.length - 1; i >= 0; i--) {
      if (records[i].type === 2) continue;
      if (records[i].y) break;
      first = i;
    }
    // The last relevant record is no hit, so records and health stay as they are.
    if (first < 0) return;
    records.splice(first, 1);
    data.bird.health = 1;
  }

  DealSettleGame(): void {
    const { level, score } = this.data;
    this.data.isOver = true;
    // A run saved as over with an empty queue makes the next StartGame go straight to settle.
    this.SaveLocalGameData();
    this.settle(level, score);
  }

  /**
   * Unlike rest, this does not save, so the finished run is not written again.
   */
  protected override leaveFinished(): void {
    this.ExitGame();
    openWindow('FlappyManGameEntrance');
  }

  // ---- the run on the device

  SaveLocalGameData(): void {
    this.save(this.data);
  }
  override ReadLocalGameData(): FlappyManGameData | null {
    const saved = super.ReadLocalGameData();
    return saved && completed(GameModules.Config, saved);
  }
  RemoveGameData(): void {
    this.removeSave();
  }
}
