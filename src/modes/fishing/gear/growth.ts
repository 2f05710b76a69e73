import { type FishAttr, FULL } from '../rules';
import type { FishTables, GearGradeRow } from '../tables';

// Attributes and upgrades of rod and raft. Client and local server use the same rules.

/** Special attributes of rods. Values are in ten-thousandths. */
export enum RodAttr {
  /** Raises the attributes of all fish. */
  SeaGod = 101,
  /** Fewer fish escape. */
  Steady = 102,
  /** Fish are heavier. */
  Heavy = 103,
  /** Better fish bite. */
  Lucky = 104,
  /** Fish are sold for more. */
  Trade = 105,
}

/** What replaces another copy of a rod or raft. */
export const SPARE_GEAR = { id: 68, count: 600 };

export interface Growth {
  rank: number;
  level: number;
  exp: number;
}

/** True if the last level of a grade is complete, so that the next upgrade is a new grade. */
export const isFull = (row: GearGradeRow, { level, exp }: Growth): boolean => level >= row.level && exp >= row.exp;

/** Adds `steps` experience. A full bar raises the level and starts again at 0. */
export function grown(row: GearGradeRow, { rank, level, exp }: Growth, steps: number): Growth {
  const sum = exp + steps;
  return sum >= row.exp && level < row.level ? { rank, level: level + 1, exp: 0 } : { rank, level, exp: sum };
}

/** Value of a rod attribute, from washing and from its grade. */
export const rodShare = (
  { FishRodGradeConfig }: FishTables,
  { rodAttrs, rodRank }: { rodAttrs: readonly FishAttr[]; rodRank: number },
  attribute: RodAttr,
): number =>
  rodAttrs
    .filter(({ type }) => type === attribute)
    .reduce((sum, { value }) => sum + value, FishRodGradeConfig?.[rodRank]?.attrs[attribute] ?? 0) / FULL;
