import type { LinkLevelRow, LinkRow } from '../../src/modes/valhalla/boards/rules';
import { INK } from './things';

/** Shape → its open sides, clockwise from the top. The names of the pictures contain these numbers. */
export const SHAPES: Record<number, number[]> = {
  ...Object.fromEntries([0, 1, 2, 3, 4, 5].map((side) => [side + 1, [side]])),
  7: [0, 2],
  8: [0, 4],
  9: [1, 5],
  10: [1, 3],
  11: [2, 4],
  12: [3, 5],
  13: [0, 2, 4],
  14: [1, 3, 5],
};
export const [LEVELS, FIRST] = [10, 38_000];
/** The link levels at which another attribute is added. */
export const MORE_AT = [3, 6, 9];

export const linkId = (shape: number, level: number): number => FIRST + 100 * level + shape;
/** Two levels share a quality. */
export const qualityOf = (level: number): number => 2 + Math.ceil(level / 2);

export const linkRows: LinkRow[] = Array.from({ length: LEVELS }, (_, i) => i + 1).flatMap((level) =>
  Object.keys(SHAPES).map((key) => {
    const shape = Number(key);
    return { id: linkId(shape, level), shape, level, nextlevelId: level < LEVELS ? linkId(shape, level + 1) : 0 };
  }),
);

/** The attributes that are added at these levels, by number of sides. */
const EXTRAS: Record<number, number[]> = { 1: [105, 101, 155], 2: [103, 102, 153], 3: [104, 106, 154] };

/**
 * A link with the given level and number of sides. Two equal links can be merged into one of the next level; from the fifth on, this also
 * needs dew.
 */
export function levelRow(level: number, sides: number): LinkLevelRow {
  const force = level * (1 + 0.12 * (level - 1)) * (1 + 0.1 * (sides - 1));
  const extras = EXTRAS[sides].filter((_, i) => level >= MORE_AT[i]);
  return {
    level,
    baseAttrs: { 1: Math.round(14 * force), 2: Math.round(14 * force) / 10, 3: Math.round(7 * force) / 10 },
    extraAttrs: Object.fromEntries(extras.map((id, i) => [id, 6 * (level - MORE_AT[i]) + 10])),
    extraAttrsC: extras,
    costs: 2,
    extraCosts: level >= 5 ? 2 * (level - 4) : 0,
    exchangeOnce: [{ id: INK, count: Math.ceil(level / 2) }],
    exchangeSpecify: [{ id: INK, count: 3 * Math.ceil(level / 2) }],
  };
}
