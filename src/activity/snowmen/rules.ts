import { records, type Tables } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PassLevel, PassLevels, PassSettings } from '../base/passes/rules';
import type { PartRow, PassReward, PoolRow, SnowmanRow, StageRow } from './rows';

/** Item that represents the credit of the pass. */
const CREDIT = 409;

/** The player's snowman data, besides the pass. */
export interface SnowmanExtra {
  /** Ids of owned parts. */
  parts: number[];
  /** By snowman: discovered parts of its recipe. */
  found: Record<number, number[]>;
  /** Snowmen whose recipe was revealed with the highest side of the pass. */
  recipes: number[];
  /** Players whose design the player has liked today. */
  likeList: string[];
  /** Number of likes for the player's own design. */
  likes: number;
}

/** Part type → part; 0 or less for an empty place. */
export type Selection = Record<number, number>;

export const snowmenOf = (tables: Tables, id: number): SnowmanRow[] =>
  records(tables.Activity54AppearanceConfig?.[id]).sort((a, b) => a.id - b.id);
export const partsOf = (tables: Tables, id: number): PartRow[] => records(tables.Activity54BodyConfig?.[id]);
export const poolOf = (tables: Tables, id: number, type: number): PoolRow[] =>
  records(tables.Activity54BodyLotteryConfig?.[id]?.[type]);
export const stagesOf = (tables: Tables, id: number): StageRow[] =>
  records(tables.Activity54StageRewardsConfig?.[id]).sort((a, b) => a.totalStars - b.totalStars);

// ---- stars

export const starsFor = ({ condition }: SnowmanRow, found: readonly number[] = []): number =>
  condition.filter((needed) => found.length >= needed).length;

export const starsOfAll = (rows: readonly SnowmanRow[], found: SnowmanExtra['found']): number =>
  rows.reduce((sum, row) => sum + starsFor(row, found[row.id]), 0);

/** Discovered parts of a recipe after an attempt, in its order. */
export const foundWith = ({ requiredBody }: SnowmanRow, found: readonly number[], tried: readonly number[]): number[] =>
  requiredBody.filter((part) => found.includes(part) || tried.includes(part));

/**
 * Parts sent for an attempt: discovered ones in the recipe's order, then the player's selection by type as far as there is room. Clears the
 * places of discovered parts, so that nothing is sent twice.
 */
export function partsToSend(
  required: readonly PartRow[],
  isFound: (part: PartRow) => boolean,
  chosen: Selection,
): number[] {
  const found = required.filter(isFound);
  for (const { style } of found) chosen[style] = -1;
  const own = Object.values(chosen).filter((part) => part > 0);
  return [...found.map(({ id }) => id), ...own].slice(0, required.length);
}

// ---- draws

/** Remaining parts of a pool with their probabilities from 0 to 1; 0 if they are not known. Owned parts cannot be drawn again. */
export function chancesOf(pool: readonly PoolRow[], owns: (part: number) => boolean): { id: number; chance: number }[] {
  const left = pool.filter(({ id }) => !owns(id));
  const sum = left.reduce((total, { weight }) => total + weight, 0);
  return left.map(({ id, weight }) => ({ id, chance: sum && weight / sum }));
}

// ---- the pass

const passes = new WeakMap<object, PassLevels>();

/** Pass levels with parts replaced by their items. */
function levelsOf(table: PassLevels, parts: readonly PartRow[]): PassLevels {
  const known = passes.get(table);
  if (known) return known;
  const itemOf = ({ type = 0, id, count }: PassReward): Stack => ({
    id: type > 0 ? (parts.find((part) => part.id === id)?.itemId ?? 0) : id,
    count,
  });
  const withItems = (row: PassLevel): PassLevel => ({
    ...row,
    freeReward: row.freeReward.map(itemOf),
    fundReward: row.fundReward.map(itemOf),
    advancedReward: row.advancedReward.map(itemOf),
  });
  const levels = Object.fromEntries(records(table).map((row) => [row.level, withItems(row)]));
  passes.set(table, levels);
  return levels;
}

export function snowmanPassOf(tables: Tables, id: number): PassSettings | undefined {
  const table = tables.Activity54BattlepassConfig?.[id];
  const row = tables.Activity54Config?.[id];
  if (!table || !row) return undefined;
  const { payId, advancedPayId, buyExp, buyLevel, show_1, show_2 } = row;
  const scores = tables.Activity54TaskConfig?.[id] ?? {};
  return {
    levels: levelsOf(table, partsOf(tables, id)),
    payId,
    advancedPayId,
    buyExp,
    buyLevel,
    scores,
    creditId: CREDIT,
    shown: [show_1, show_2],
  };
}
