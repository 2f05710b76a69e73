import type { Rows, Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PassLevels, PassSettings } from '../base/passes/rules';

/** The main suit of a pass and its appearance in the window. */
export interface SuitOfPass {
  dressId: number;
  colorId: number;
  /** 1: shown only on a figure of the player's own gender. */
  showGender?: number;
  /** 1: starry background. */
  theme?: number;
}

interface PassRow extends SuitOfPass {
  payid: number;
  advancedPayid: number;
  buyExp: Stack;
  buyLevel: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/battlePass': {
      /** By activity, then by level. */
      Activity29Config: Rows<PassLevels>;
      Activity29TypeConfig: Rows<PassRow>;
      /** The credit of each task, by activity. */
      Activity29ScoreConfig: Rows<Rows<{ score: number }>>;
    };
  }
}

export const BATTLE_PASS = 29;
/** Item that represents credit. */
const CREDIT = 114;

export function suitOf(tables: Tables, id: number): SuitOfPass | undefined {
  const row = tables.Activity29TypeConfig?.[id];
  return row?.dressId ? (row as SuitOfPass) : undefined;
}

export function battlePassOf(tables: Tables, id: number): PassSettings | undefined {
  const levels = tables.Activity29Config?.[id];
  const row = tables.Activity29TypeConfig?.[id];
  if (!levels || !row) return undefined;
  const { payid: payId, advancedPayid: advancedPayId, buyExp, buyLevel } = row;
  const scores = tables.Activity29ScoreConfig?.[id] ?? {};
  return { levels, payId, advancedPayId, buyExp, buyLevel, scores, creditId: CREDIT };
}
