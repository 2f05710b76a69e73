import { GameModules } from '../../../core/modules/GameModules';
import { openWindow } from '../../../ui/windows';
import { noAdverts } from '../../base/miniGames/adverts';
import type { ResultNote } from '../../base/miniGames/BlockMasterSettlementPanel';
import { MiniGameRun, type MiniGameSettings } from '../../base/miniGames/MiniGameRun';
import { type GameEnd, MiniGame, type PlayRecord } from '../../temple/messages';
import { placedIn } from '../board';
import { CheckState, HealthEvent } from '../consts';
import type { TowerProgress } from '../messages';
import { addGain, newRecord, type PhaseRecord } from '../record';
import { type RoundRow, roundRow } from '../tables';
import { type SavedTower, SynthTowerGameMgr } from './SynthTowerGameMgr';

/** Number of the parts of rounds up to the given one. */
const partsUntil = (round: number, state: CheckState): number => 2 * round - Number(state === CheckState.PlayerOprate);

/** The merge tower defence as a mini game of the temple: its saved run and its reports. */
export class SynthTowerModel extends MiniGameRun<SavedTower> {
  protected readonly run: MiniGameSettings = {
    game: MiniGame.SynthTower,
    progressKey: 'synthTowerProgress',
    saveKey: 'synthTowerSaveConfigNew_1_',
  };
  /** Enables special effects, statistics and commands for testers. */
  testMode = false;
  /** A report is waiting for its answer. */
  preventionCheatFlag = false;
  lastChallengeSynthTowerTime = 0;

  StartGame(saved?: SavedTower): void {
    SynthTowerGameMgr.ins().EnterGame(saved);
  }

  ExitGame(): void {
    SynthTowerGameMgr.ins().ExitGame();
  }

  protected override showSettlement(reply: GameEnd, score: number, note: ResultNote): void {
    openWindow('SynthTowerSettlementPanel', reply, score, undefined, undefined, note);
  }

  // ---- the run on the server

  GetSynthTowerPlayData = (): PlayRecord | null => GameModules.TempleModel.GetPlayData(MiniGame.SynthTower);
  GetSynthTowerExtraDataState = (): CheckState => this.GetSynthTowerPlayData()?.extra?.state ?? CheckState.None;
  GetSTReviveCount = (): number => this.GetSynthTowerPlayData()?.extra?.revive ?? 0;
  GetSynthTowerLevelConfigData = (round: number): RoundRow | undefined => roundRow(GameModules.Config, round);

  AddSTReviveCount(count: number): void {
    const extra = this.GetSynthTowerPlayData()?.extra;
    if (extra) extra.revive = (extra.revive ?? 0) + count;
  }

  /** Allowed once per run, for an advert. */
  canRevive(): boolean {
    return this.GetSTReviveCount() < 1 && !noAdverts();
  }

  /** Reports one part of a round at a time. */
  requestSTPreventionCheat(level: number, progress: TowerProgress, accepted?: () => void, failed?: () => void): void {
    if (this.preventionCheatFlag) return;
    const game = SynthTowerGameMgr.ins();
    game.SetHasUndealMsgFlag(true);
    this.preventionCheatFlag = true;
    const sequenceId = this.GetSequenceId();
    const { preventionCheatData: record, playerHp: hp, swapCount: swap } = game;
    /** After leaving and returning, the player sends the report again. The reply to the first one must then be ignored. */
    const isAwaited = (): boolean => this.isPlaying && game.preventionCheatData === record;
    const done = (): void => {
      if (sequenceId !== this.GetSequenceId()) return;
      const { state, boardCache, eventToAddHealthNew: healths } = progress;
      const extra = this.GetSynthTowerPlayData()?.extra;
      if (extra) Object.assign(extra, { level, state, boardCache });
      if (extra?.seed) Object.assign(extra, { hp, swap });
      // A revival that the server has just accepted is missing in the data of an earlier login.
      if (extra && healths.some(({ type }) => type === HealthEvent.Revive)) extra.revive = 1;
      if (!isAwaited()) return;
      this.preventionCheatFlag = false;
      game.saveFlag = true;
      game.SetHasUndealMsgFlag(false);
      game.InitPreventionCheatData();
      accepted?.();
    };
    this.report(level, progress, done, () => {
      if (!isAwaited()) return;
      this.preventionCheatFlag = false;
      failed?.();
    });
  }

  // ---- the run on the device

  /**
   * The saved run. If there is none, or the server is further because the player continued on another device, the run starts after the last
   * accepted report.
   */
  override ReadLocalGameData(): SavedTower | null {
    const extra = this.GetSynthTowerPlayData()?.extra;
    const saved = super.ReadLocalGameData();
    // The run was ended on another device.
    if (!extra?.sequenceId) return null;
    if (saved) {
      saved.seed ??= extra.seed ?? Date.now();
      completeRecord(saved.preventionCheatData);
    }
    if (!extra.seed) {
      if (saved?.saveFlag && extra.boardCache) saved.defenders = placedIn(extra.boardCache);
      return saved;
    }
    const { sequenceId, level, state, hp, swap = 0, seed, boardCache = '' } = extra;
    const parts = partsUntil(level, state);
    const record = saved?.preventionCheatData;
    if (saved?.sequenceId === sequenceId && partsUntil(saved.round, record!.state) === parts + 1) return saved;
    return {
      playType: MiniGame.SynthTower,
      hp,
      round: level,
      swap,
      sequenceId,
      seed,
      draws: 0,
      defenders: placedIn(boardCache),
      preventionCheatData: { ...newRecord(MiniGame.SynthTower, level, sequenceId), state },
      hasUndealMsg: true,
      saveFlag: true,
    };
  }

  override IsCanReconnect(): boolean {
    const saved = this.ReadLocalGameData();
    const hasRound = !saved?.round || !!this.GetSynthTowerLevelConfigData(saved.round);
    return hasRound && super.IsCanReconnect();
  }
}

/** Completes records of earlier versions, which stored each gain separately and no moves. */
function completeRecord(record: PhaseRecord): void {
  record.moves ??= [];
  for (const name of ['eventToAddStep', 'eventToAddHealth'] as const) {
    const old = record[name];
    if (!old || record[`${name}New`]) continue;
    record[`${name}New`] = [];
    for (const gain of old) addGain(record[`${name}New`], gain);
    record[name] = null;
  }
}
