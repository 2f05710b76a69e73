import { BASIC_BAIT, type FishInfo } from '../../src/modes/fishing/rules';
import type { FishTables } from '../../src/modes/fishing/tables';
import type { Context, WorldContext } from '../core/Context';

declare module '../core/records' {
  interface Player {
    fishing: FishInfo;
    /** Total number of caught fish, number of ordinary catches in a row, and last `uid`. */
    catches: { total: number; plain: number; uid: number };
  }
}

export const tablesOf = ({ tables }: WorldContext): FishTables => tables;

/** Initial fishing record. */
export const beginner = (rod: number): FishInfo => ({
  level: 1,
  exp: 0,
  food: BASIC_BAIT,
  foodBag: [],
  scene: 1,
  rodId: rod,
  rodRank: 1,
  rodLevel: 1,
  rodExp: 0,
  rodAttrs: [],
  rodTempAttrs: [],
  raftId: 0,
  raftRank: 1,
  raftLevel: 1,
  raftExp: 0,
  slots: {},
  fishResult: { fishInfos: [], escapes: [], time: 0, items: [] },
  pics: {},
  fetters: [],
  orders: [],
  extraPrice: {},
  shipLogs: {},
});

/** Experience raises the fishing level. At the highest level it stays at the maximum. */
export function learn({ player: { fishing } }: Pick<Context, 'player'>, tables: FishTables, exp: number): void {
  fishing.exp += exp;
  const rowOf = (level: number) => tables.FishLevelConfig?.[level];
  for (
    let row = rowOf(fishing.level);
    row && fishing.exp >= row.exp && rowOf(fishing.level + 1);
    row = rowOf(fishing.level)
  ) {
    fishing.exp -= row.exp;
    fishing.level++;
  }
  fishing.exp = Math.min(fishing.exp, rowOf(fishing.level)?.exp ?? fishing.exp);
}
