/*
 * Describes to the compiler the config tables and feature models that posters read. The only
 * runtime value is `modes`, which is the GameModules object itself under another type, so nothing
 * is copied or checked.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Condition } from '../../neighbours';

/**
 * Both the table and each row may be undefined, which makes callers handle a missing table and an
 * unknown id separately.
 */
type Table<Row> = Record<number, Row | undefined> | undefined;
/** Two moments of a day, in seconds. */
type Hours = [from: number, to: number];
type Period = { startTime: number; endTime: number };

declare module '../../../core/config/rows' {
  // Interface merging adds this entry to TableColumns. The path serves as a unique key, so files
  // can contribute columns without colliding.
  interface TableColumns {
    'ui/popups/posters/neighbours': {
      SlapPicConfig: Table<{ conditions: Condition[]; jumpWay?: number }>;
      DungeonBaseConfig: { dungeonMondayOpenTime: Hours; dungeonDailyOpenTime: Hours };
      TempleBaseConfig: { celebrateTime: Hours };
      ActivityBaseConfig: { mapId: number };
      TopArenaOpenConfig: Table<{ promotionStartTime: number; matchMode: number; attrsLockTime: number }>;
      IslandOpenConfig: Table<Period>;
      CrossRivalOpenConfig: Table<Period>;
    };
  }
}

interface Models {
  CommonRaidModel: { isLastMapSceneInGoose: boolean; sendEnterDungeonMap(map: number): void };
  RaidMgr: { mMapRaid?: { mMapId: number } };
  TopArenaModel: {
    IsTopArenaOpen(): boolean;
    IsAuditionOpen(): boolean;
    getCurMatchId(): number;
    GetTopArenaStartTime(): number;
    getRoomRound(): number;
    checkRoundOpen(): boolean;
    getMatchModeTypeByRound(round: number): number;
    getSelfRoomId(size: number): number;
  };
  IslandModel: { matchId: number };
  CrossRivalModel: { checkActivityIsOpen(): boolean; getCrossRivalId(): number };
  HorseRaceModel: {
    StartRankTime: number;
    EndRankTime: number;
    checkServerOpen(): boolean;
    isRankingStage(): boolean;
  };
}

/**
 * Partial makes each model optional, so callers need `?.` for a feature that is not loaded.
 */
export const modes = GameModules as unknown as Partial<Models>;
