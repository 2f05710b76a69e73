/*
 * Sorts the rows of one attack effect into three pools, each keyed by the way the weapon is held.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { AttackRow, WeaponAnimType } from './attackRows';

type Pool = Partial<Record<WeaponAnimType, AttackRow[]>>;

const DEFAULT_EFFECT = 1002;

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/idle/attackPool': {
      EffectConfig?: Record<number, Record<number, Record<number, AttackRow>>>;
    };
  }
}

/** Attacks of a weapon: all normal ones, those with a single hit, and the critical ones. */
export function createAtkPool(effectId = 0): { normalAtkPool: Pool; singleAtkPool: Pool; critAtkPool: Pool } {
  // Id 0 falls back to the default effect. An id without rows gives three pools without keys.
  const kinds = GameModules.Config.EffectConfig?.[effectId || DEFAULT_EFFECT] ?? {};
  const pool = (belongs: (row: AttackRow) => boolean): Pool =>
    Object.fromEntries(Object.entries(kinds).map(([type, rows]) => [type, records(rows).filter(belongs)]));
  // A normal row with `costCount` 1 is in both the normal and the single pool.
  return {
    normalAtkPool: pool(({ onlyCrit }) => !onlyCrit),
    singleAtkPool: pool(({ onlyCrit, costCount }) => !onlyCrit && costCount === 1),
    critAtkPool: pool(({ onlyCrit }) => !!onlyCrit),
  };
}
