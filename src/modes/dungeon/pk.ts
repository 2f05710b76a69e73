import type { DungeonBase, DungeonTables } from './tables';

export interface PkState {
  pkValue: number;
  nextPkValueReduceTime: number;
}

/** Guilt level for a number of kills; 0 if the tables have none. */
export function levelOf({ DungeonSinConfig }: Partial<DungeonTables>, value: number): number {
  const isIn = ({ sinMin, sinMax }: { sinMin: number; sinMax: number }) =>
    value >= sinMin && (!sinMax || value <= sinMax);
  return Number(Object.entries(DungeonSinConfig ?? {}).findLast(([, level]) => level && isIn(level))?.[0] ?? 0);
}

/** Reduces the guilt by the elapsed time. It stops at a limit, from where only items reduce it. */
export function forgiven(
  { pkValue, nextPkValueReduceTime: next }: PkState,
  now: number,
  { sinDescLimit: rest, sinDescTime: [seconds, amount] }: DungeonBase,
): PkState {
  let value = pkValue;
  let at = next;
  const falls = () => value > 0 && value !== rest;
  while (falls() && at > 0 && at <= now) {
    const lower = Math.max(0, value - amount);
    value = value > rest && lower < rest ? rest : lower;
    at += seconds * 1000;
  }
  if (!falls()) return { pkValue: value, nextPkValueReduceTime: 0 };
  return { pkValue: value, nextPkValueReduceTime: at || now + seconds * 1000 };
}
