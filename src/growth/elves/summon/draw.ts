import { type ElfTables, kindsOf } from '../rules';

/** A level of the summoning pool. */
export interface CallRow {
  id: number;
  /** Summons required for the next level; undefined at the last one. */
  exp?: number;
  /** Quality → probability in 1/10000. */
  elfRate: { id: number; rate: number }[];
  /** Displayed probabilities: for a single summon, and including guaranteed ones. */
  callRateShow1: Record<number, number>;
  callRateShow2: Record<number, number>;
}

const RATES = 10_000;

export const kindsOfQuality = (tables: ElfTables, quality: number): number[] =>
  kindsOf(tables).flatMap((row) => (row.quality === quality ? [row.id] : []));

/** Summons left until the highest quality is guaranteed. */
export const callsUntilSure = ({ ElfBaseConfig }: ElfTables, passed: number): number =>
  Math.max(1, (ElfBaseConfig?.callCount ?? 0) - passed + 1);

const bestOf = ({ elfRate }: CallRow): number => Math.max(...elfRate.map(({ id }) => id));

/** Draws an elf, depending on the pool's level and on the summons since the last one of the highest quality. */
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

/** Updates the counters after a summon. */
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
