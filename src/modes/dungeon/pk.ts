import { records } from '../../core/config/rows';
import type { DungeonBase, DungeonTables, Sin } from './tables';

export interface PkState {
  pkValue: number;
  nextPkValueReduceTime: number;
}

/** Guilt level for a number of kills. */
export const levelOf = ({ DungeonSinConfig }: Partial<DungeonTables>, value: number): Sin | undefined =>
  records(DungeonSinConfig).findLast(({ sinMin, sinMax }) => value >= sinMin && (!sinMax || value <= sinMax));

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
