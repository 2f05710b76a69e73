import { type ElfTables, kindsOf } from '../rules';

/** A level of the pool that elves are called from. */
export interface CallRow {
  id: number;
  /** How many calls bring the next level; nothing at the last one. */
  exp?: number;
  /** Quality → how likely it comes, in ten-thousandths. */
  elfRate: { id: number; rate: number }[];
  /** The same as the player reads it: of a single call, and with the sure ones counted in. */
  callRateShow1: Record<number, number>;
  callRateShow2: Record<number, number>;
}

const RATES = 10_000;

export const kindsOfQuality = (tables: ElfTables, quality: number): number[] =>
  kindsOf(tables).flatMap((row) => (row.quality === quality ? [row.id] : []));

/** So many calls from now, at the latest, one of the highest quality comes. */
export const callsUntilSure = ({ ElfBaseConfig }: ElfTables, passed: number): number =>
  Math.max(1, (ElfBaseConfig?.callCount ?? 0) - passed + 1);

const bestOf = ({ elfRate }: CallRow): number => Math.max(...elfRate.map(({ id }) => id));

/** Who comes when the pool has this level and so many calls have passed without one of the highest quality. */
export function drawElf(tables: ElfTables, level: number, passed: number, random: () => number): number {
  const row = tables.ElfCallConfig?.[level];
  if (!row) return 0;
  let left = random() * RATES;
  const drawn = row.elfRate.find(({ rate }) => {
    left -= rate;
    return left < 0;
  });
  const quality = callsUntilSure(tables, passed) === 1 ? bestOf(row) : (drawn ?? row.elfRate[0]).id;
  const kinds = kindsOfQuality(tables, quality);
  return kinds[Math.floor(random() * kinds.length)];
}

/** What a call leaves behind: the pool learns from it, and the highest quality lets the count begin anew. */
export function countCall(
  tables: ElfTables,
  pool: { callLevel: number; callExp: number; adjustCount: number },
  quality: number,
): void {
  const row = tables.ElfCallConfig?.[pool.callLevel];
  if (!row) return;
  pool.adjustCount = quality === bestOf(row) ? 0 : pool.adjustCount + 1;
  pool.callExp++;
  if (!row.exp || pool.callExp < row.exp) return;
  pool.callExp -= row.exp;
  pool.callLevel++;
}
