/*
 * Stores the player's records and ranks in the mini games. updateInfo fills the gaps in the
 * server's data, and the static methods read or change the result through the part that
 * TempleModel currently holds.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { type MiniGame, type MiniGamesInfo, type PlayRecord, TemplePart } from '../messages';
import { TempleBaseDataPart } from './TempleBaseDataPart';

/**
 * Can be undefined, so the static methods that use it each cover that case with a fallback or by
 * doing nothing.
 */
const part = (): TempleMiniGamePartData | undefined =>
  GameModules.TempleModel?.getPartDFataByType(TemplePart.MiniGames) as TempleMiniGamePartData | undefined;

const NO_RUN = { sequenceId: 0, level: 0, state: 0 };

/** Open runs and the player's ranks in the mini games. */
export class TempleMiniGamePartData extends TempleBaseDataPart {
  declare info: MiniGamesInfo | undefined;
  override readonly blank = { gameInfo: { playData: [] } };

  override updateInfo(info: MiniGamesInfo): void {
    // A missing list becomes empty. An `extra` of { level: 2 } is completed to sequenceId 0, level
    // 2, state 0, while a missing one becomes null.
    const playData = (info.gameInfo.playData ?? []).map(({ extra, ...record }) => ({
      ...record,
      currentLevel: record.currentLevel ?? 0,
      extra: extra ? { ...NO_RUN, ...extra } : null,
    }));
    this.info = { ...info, gameInfo: { playData } };
  }

  static getPlayerRankInfo = (): NonNullable<MiniGamesInfo['playerRank']> => part()?.info?.playerRank ?? {};

  /** The player's best rank in any game; -1 without one. */
  static getMaxRank(): number {
    const ranks = Object.values(TempleMiniGamePartData.getPlayerRankInfo()).map(({ rank }) => rank);
    // The lowest number is the best rank: 4 and 12 give 4. Without entries Math.min would return
    // Infinity, hence the -1.
    return ranks.length ? Math.min(...ranks) : -1;
  }

  static endTime = (): number | undefined => part()?.endTime;

  /** Adds an empty record. Some servers list only games that were played before. */
  static addRecord(id: MiniGame): PlayRecord | undefined {
    const records = part()?.info?.gameInfo.playData;
    // Does not look for an existing record of the game, so callers have to do that first. The
    // returned object is the stored one, and changes to it show up in `info`.
    records?.push({ id, currentLevel: 0, extra: null });
    return records?.at(-1);
  }

  static updateGameRankData(game: MiniGame, entry: { rank: number; value: number }): void {
    const info = part()?.info;
    // Replaces this game's entry and keeps the others. Without info the rank is dropped.
    if (info) info.playerRank = { ...info.playerRank, [game]: entry };
  }
}

TempleBaseDataPart.Type(TemplePart.MiniGames)(TempleMiniGamePartData);
