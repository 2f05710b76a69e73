import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { decryptFromBase64, encryptToBase64 } from '../../../core/util/localSave';
import { storage } from '../../../engine';
import { settings } from '../../../launcher/settings';
import { RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import type { GameEnd, GameProgress, MiniGame } from '../../temple/messages';
import type { ResultNote } from './BlockMasterSettlementPanel';

const CHECK_FAILED = 30080119; // 数据校验未通过，本次挑战将直接结算。
const repeatQuestion = (): string => say('网络不太稳定，是否重试？');

export interface MiniGameSettings {
  game: MiniGame;
  /** The member of the report that contains the progress of this game. */
  progressKey: Exclude<keyof GameProgress, 'gameId' | 'level' | 'sequenceId'>;
  /** Prefix of the storage key for the saved run. */
  saveKey: string;
  /** Text id for the title of the result window, if the game has its own. */
  title?: number;
  /** The level that is sent if a run ends without a result. */
  endLevel?: number;
}

export interface SavedRun {
  sequenceId: number;
}

/**
 * A game that runs on the client and reports to the server, which opens each run, checks the reports and ends it.
 *
 *   GameEntrance → templeGameStart → StartGame → report … report → settle → settlement
 *                → a saved run     → StartGame(saved)
 *                → a run that is open on the server only → forceSettle
 *
 * The run is saved on the device after every move and survives a reload. A report that the server refuses ends it.
 */
export abstract class MiniGameRun<Save extends SavedRun = SavedRun> extends BaseSystem {
  protected abstract readonly run: MiniGameSettings;
  /** Whether a run is being played. */
  isPlaying = false;

  /** Begins a new run, or continues a saved one. */
  abstract StartGame(saved?: Save): void;
  /** Closes the game's window. The run stays open and saved. */
  abstract ExitGame(): void;

  // ---- requests

  /** Id of the run that is open on the server; 0 without one. */
  GetSequenceId(): number {
    return GameModules.TempleModel.GetPlayData(this.run.game)?.extra?.sequenceId ?? 0;
  }

  /**
   * Reports progress to the server. `done` runs if it was accepted, `failed` after an error or timeout: unlock the game in both. A refusal
   * ends the run.
   */
  report(level: number, progress: object, done?: () => void, failed?: () => void): void {
    const { game, progressKey } = this.run;
    const report = { gameId: game, level, sequenceId: this.GetSequenceId(), [progressKey]: progress } as GameProgress;
    const answered = ({ result, rewards }: { result: number; rewards?: Parameters<typeof GetRewardView.Open>[0] }) => {
      UserWarn.ins().takeBack(repeatQuestion());
      if (result) {
        failed?.();
        if (this.isCheckFailure(result)) this.PreventionCheatCheckFail();
        return;
      }
      GetRewardView.Fly(rewards);
      done?.();
    };
    this.ask(RequestId.templeGameReport, report, null, answered, failed);
  }

  /** Asks the player after a missing reply: send the report again, or leave and continue later. A late reply withdraws the question. */
  protected askToRepeat(repeat: () => void): void {
    UserWarn.ins().showWarnLabel(repeatQuestion(), { func: repeat }, { func: () => this.ExitGame() });
  }

  protected isCheckFailure(result: number): boolean {
    return result === 1;
  }

  /** Ends the run with a result. */
  settle(level: number, score: number): void {
    this.end(this.GetSequenceId(), level, score);
  }

  /** Ends a run that cannot be continued on this device. The server's own score counts. */
  forceSettle(): void {
    this.end(this.GetSequenceId(), this.run.endLevel ?? 0, undefined, true);
  }

  /** The best score so far. The ranking contains only that of this week, but some servers send no other. */
  get best(): number {
    const { game } = this.run;
    const ranked = registry.get('TempleMiniGamePartData')?.getPlayerRankInfo()[game]?.value ?? 0;
    return Math.max(GameModules.TempleModel.GetPlayData(game)?.maxLevel ?? 0, ranked);
  }

  /** Without `score`, that of the server is shown. */
  private end(sequenceId: number, level: number, score?: number, force = false): void {
    const { best } = this;
    const ended = (reply: GameEnd): void => {
      const record = GameModules.TempleModel.GetPlayData(this.run.game);
      const note = this.noteOn(reply, best);
      // Treasure search counts the sum of all runs. The server may have sent the new sum before this reply.
      if (record) record.maxLevel = Math.max(record.maxLevel ?? 0, best, reply.score);
      this.removeSave();
      if (this.isPlaying) this.leaveFinished();
      this.showSettlement(reply, score ?? reply.score, note);
    };
    // From the entrance, the player can settle a run that is still open on the server.
    const failed = (): void => {
      if (this.isPlaying) this.leaveFinished();
    };
    GameModules.TempleModel.sendMiniGameEnd(this.run.game, level, score ?? 0, sequenceId, ended, failed, force);
  }

  /** Closes the game's window after the end of the run. The result then opens. */
  protected leaveFinished(): void {
    this.ExitGame();
  }

  /** Compares the result with the best one so far. Override it in a game that can be won or lost. */
  protected noteOn({ score }: GameEnd, best: number): ResultNote {
    if (best && score > best) return { outcome: 'won', text: say('新的个人最佳，原来是{0}', best) };
    return { outcome: 'over', text: best ? say('个人最佳 {0}', best) : '' };
  }

  protected showSettlement(reply: GameEnd, score: number, note: ResultNote): void {
    const { title } = this.run;
    openWindow('BlockMasterSettlementPanel', reply, score, undefined, title ? text(title) : undefined, note);
  }

  /** The server considers a report as invalid: ends the run without a result. */
  PreventionCheatCheckFail(): void {
    const sequenceId = this.GetSequenceId();
    this.removeSave();
    GameModules.TempleModel.ClearPlayData(this.run.game);
    const end = { func: (): void => this.end(sequenceId, this.run.endLevel ?? 0) };
    UserWarn.ins().showWarnLabel(text(CHECK_FAILED), end, end, 'sure');
  }

  // ---- the run on the device

  protected get localKey(): string {
    return `${this.run.saveKey}${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Null without a save, or when it is damaged. */
  ReadLocalGameData(): Save | null {
    const saved = decryptFromBase64(storage.getItem(this.localKey) ?? '', settings.localSaveKey);
    return saved ? JSON.parse(saved) : null;
  }

  save(run: Save): void {
    storage.setItem(this.localKey, encryptToBase64(JSON.stringify(run), settings.localSaveKey));
  }

  removeSave(): void {
    storage.removeItem(this.localKey);
  }

  /** Whether the saved run is the one that is open on the server. */
  IsCanReconnect(): boolean {
    const open = this.GetSequenceId();
    return open > 0 && this.ReadLocalGameData()?.sequenceId === open;
  }

  // ---- window

  /** Call this when the game's window opens. */
  entered(): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    dispatch(MessageDef.TEMPLE_MINEGAME_OPEN);
    dispatch(MessageDef.TEMPLE_UPDATE_PLAYER_IN_GAME, true);
  }

  /** Call this when the game's window closes for any reason. */
  left(): void {
    if (!this.isPlaying) return;
    this.isPlaying = false;
    dispatch(MessageDef.TEMPLE_UPDATE_PLAYER_IN_GAME, false);
    dispatch(MessageDef.TEMPLE_MINEGAME_CLOSE);
  }
}
