import type { Condition } from '../../rows';

type Table<Row> = Record<number, Row | undefined> | undefined;
/** Time range in seconds since midnight. */
type Hours = [from: number, to: number];
type Period = { startTime: number; endTime: number };

declare module '../../../core/config/rows' {
  interface TableColumns {
    'ui/popups/posters': {
      SlapPicConfig: Table<{ conditions?: Condition[]; jumpWay?: number }>;
      DungeonBaseConfig: { dungeonMondayOpenTime: Hours; dungeonDailyOpenTime: Hours };
      TempleBaseConfig: { celebrateTime: Hours };
      ActivityBaseConfig: { mapId: number };
      TopArenaOpenConfig: Table<{ promotionStartTime: number; matchMode: number; attrsLockTime: number }>;
      IslandOpenConfig: Table<Period>;
      CrossRivalOpenConfig: Table<Period>;
    };
  }
}
