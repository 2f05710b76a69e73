import { records, type Tables } from '../../core/config/rows';
import { type Arrangement, COLORS, FIRST_COLOR } from './rows';

/** Color → gourds of it. */
export type ColorCount = Readonly<Record<number, number>>;

/**
 * The combinations with the required numbers of each colour, in the order in which they are checked. While gourds are still falling,
 * partial ones are used.
 */
const patterns: readonly [type: number, ...counts: string[]][] = [
  [1, '5'],
  [2, '41', '4'],
  [4, '32'],
  [3, '11111'],
  [5, '311', '3', '31'],
  [6, '22', '221'],
  [7, '2', '21', '211', '2111', '22', '221'],
];

/** Example gourds for each combination. */
export const EXAMPLES: Readonly<Record<number, readonly number[]>> = {
  1: [5, 5, 5, 5, 5],
  2: [5, 5, 5, 5, 4],
  3: [5, 4, 3, 2, 1],
  4: [5, 5, 5, 4, 4],
  5: [5, 5, 5, 4, 3],
  6: [5, 5, 4, 4, 3],
  7: [5, 5, 4, 3, 2],
};

export function getColorCounts(colors: readonly number[]): Record<number, number> {
  const counts: Record<number, number> = {};
  for (const color of colors) counts[color] = (counts[color] ?? 0) + 1;
  return counts;
}

/** Sorted by group and entry. */
export const arrangementsOf = (tables: Tables, id: number): Arrangement[] =>
  records(tables.Activity52ArrangeConfig?.[id]).flatMap((group) => records(group));

/** The combination formed by the gourds; undefined without any. */
export function findBestMatchingConfig(rows: readonly Arrangement[], colors: ColorCount): Arrangement | undefined {
  const counts = Object.values(colors)
    .filter((count) => count > 0)
    .sort((a, b) => b - a)
    .join('');
  const fitting = patterns.filter(([, ...made]) => made.includes(counts));
  return fitting.map(([type]) => rows.find((row) => row.type === type)).find((row) => row);
}

/** Default: the golden gourd. */
export const ownColor = (record = 0): number => (record > 0 ? record : FIRST_COLOR);

export const coinsFrom = (row: Arrangement | undefined): number => row?.display || 5;

/** Creates random gourds that form a combination. All colours have the same probability. */
export function gourdsFor(type: number, random: () => number): ColorCount {
  const colors = shuffled(COLORS, random);
  return getColorCounts(EXAMPLES[type].map((color) => colors[color - 1]));
}

export function shuffled<Item>(items: readonly Item[], random: () => number): Item[] {
  const left = [...items];
  return items.map(() => left.splice(Math.floor(random() * left.length), 1)[0]);
}

/** A falling gourd. Special ones hide their colour until the end. */
export interface Gourd {
  colorNum: number;
  isSpecial: boolean;
}

/**
 * Gourds in the order of their fall. The `special` ones come last with hidden colours; they are chosen from the most frequent colour if
 * possible.
 */
export function generateHuluArray(colors: ColorCount, special: number, random = Math.random): Gourd[] {
  const gourds = COLORS.flatMap((colorNum) =>
    Array.from({ length: colors[colorNum] ?? 0 }, (): Gourd => ({ colorNum, isSpecial: false })),
  );
  const most = Math.max(0, ...Object.values(colors));
  const best = most > 1 ? COLORS.find((color) => colors[color] === most) : undefined;
  const mixed = shuffled(gourds, random);
  const first = mixed.filter(({ colorNum }) => colorNum === best);
  const others = mixed.filter(({ colorNum }) => colorNum !== best);
  for (const gourd of [...first, ...others].slice(0, special)) gourd.isSpecial = true;
  return shuffled(mixed, random);
}
