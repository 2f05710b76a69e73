/*
 * Changes line-ups as plain data, without any view, and converts them to and from text. The tools
 * replace the hero array of the side they are given instead of returning a new side. Positions,
 * levels and imported values pass through the same limiting helpers as the edited cells, so typed
 * and imported line-ups follow the same rules.
 */
import type { Rows } from '../../../core/config/rows';
import { COLUMNS, isSame, OWN_COLUMNS, ROWS } from '../fight/board';
import type { TeamFightBattleRandom } from '../fight/random';
import type { Cell } from '../fight/steps';
import type { TestEquip, TestHero } from '../fight/TeamFightDataManager';

/** All heroes and equipment by id. */
type Tables = Partial<Record<'TeamFightHeroConfig' | 'TeamFightEquipConfig', Rows<unknown>>>;

/** One side of a test fight. A hero without an id is a free slot. */
export interface Side {
  hero: TestHero[];
  equip: TestEquip[];
}

export const SLOTS = 6;
const HIGHEST = 3;
const free = (): TestHero => ({ id: 0, lv: 1, starLv: 1, row: 1, col: 1 });

const cellsOf = (isSelf: boolean): Cell[] => {
  const first = isSelf ? 0 : OWN_COLUMNS;
  // Counts down the rows of one column before moving to the next: index ROWS is row 0 of the
  // second column. Enemy columns begin where the own ones end.
  return Array.from({ length: OWN_COLUMNS * ROWS }, (_, i) => ({ col: first + Math.floor(i / ROWS), row: i % ROWS }));
};

/**
 * The upper bound is exclusive: 9 with a limit of 8 becomes 7. NaN and undefined become 0.
 */
const within = (value: number, most: number): number => Math.min(most - 1, Math.max(0, value || 0));
/** Limits a position to the board. */
export const cellOf = (col: number, row: number): Cell => ({ col: within(col, COLUMNS), row: within(row, ROWS) });

/**
 * "7" gives 3, while "0" and "x" give 1.
 */
export const levelOf = (words: string): number => Math.min(HIGHEST, Math.max(1, Number.parseInt(words, 10) || 1));

/** Picks six random heroes. Existing heroes pass their positions on. */
export function randomHero(side: Side, isSelf: boolean, ids: readonly number[], random: TeamFightBattleRandom): void {
  const taken = side.hero.map(({ col, row }) => ({ col, row }));
  const rest = cellsOf(isSelf).filter((cell) => !taken.some((one) => isSame(one, cell)));
  // Kept positions come first, so new heroes take them in order before using drawn cells. With six
  // kept, one more cell is still drawn but goes unused, as six ids are picked.
  const cells = [...taken, ...random.getValFromArr(rest, Math.max(1, SLOTS - taken.length))];
  side.hero = random
    .getValFromArr(ids, SLOTS)
    .map((id, i) => ({ id, lv: random.nextVal(1, HIGHEST + 1), starLv: 1, ...cells[i] }));
}

export function randomHeroPos(side: Side, isSelf: boolean, random: TeamFightBattleRandom): void {
  const cells = random.getValFromArr(cellsOf(isSelf), side.hero.length);
  side.hero = side.hero.map((hero, i) => ({ ...hero, ...cells[i] }));
}

export function copyFirstHero(side: Side): void {
  const first = side.hero.find(({ id }) => id > 0);
  // Each slot keeps its position, and free slots are filled too. A side with no hero stays
  // unchanged.
  if (first) side.hero = side.hero.map(({ col, row }) => ({ ...first, col, row }));
}

/** Copies the player's side to the enemy, either mirrored or to the enemy's positions. */
export function copyParty(own: Side, enemy: Side, isMirrored: boolean, withEquip: boolean): void {
  enemy.hero = own.hero.map((hero, i) => {
    // An enemy slot that does not exist has no position to keep, so the mirrored one is used then
    // as well. Column 0 turns into the last column, and the row stays.
    const { col, row } = (!isMirrored && enemy.hero[i]) || { col: COLUMNS - 1 - hero.col, row: hero.row };
    return { ...hero, col, row };
  });
  // Copies each entry, because the equipment window changes entries in place and the sides would
  // otherwise share them.
  if (withEquip) enemy.equip = own.equip.map((equip) => ({ ...equip }));
}

export function quickLv(side: Side, words: string): void {
  side.hero = side.hero.map((hero) => ({ ...hero, lv: levelOf(words) }));
}

// ---- export and import as text

const isList = (value: unknown): value is Record<string, unknown>[] =>
  Array.isArray(value) && value.every((one) => one && typeof one === 'object');
/**
 * Accepts real integers only: 1.5 and "3" both become 0. Levels go through levelOf instead, which
 * also reads numbers given as strings.
 */
const whole = (value: unknown): number => (Number.isInteger(value) ? (value as number) : 0);

export const textOf = (sides: readonly [Side, Side]): string => JSON.stringify(sides);

/** Parses both sides; undefined for an invalid text. */
export function sidesOf(text: string, { TeamFightHeroConfig, TeamFightEquipConfig }: Tables): [Side, Side] | undefined {
  let parsed: unknown;
  try {
    parsed = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (!isList(parsed) || parsed.length !== 2) return undefined;
  // A missing list counts as empty, but null is refused, since defaults apply to undefined alone.
  const sides = parsed.map(({ hero = [], equip = [] }): Side | undefined => {
    if (!isList(hero) || !isList(equip)) return undefined;
    const heroes = hero.map(({ id, lv, starLv, row, col }) => ({
      id: whole(id),
      lv: levelOf(String(lv)),
      starLv: Math.max(1, whole(starLv)),
      ...cellOf(whole(col), whole(row)),
    }));
    const equips = equip.map(({ id, lv }) => ({ id: whole(id), lv: levelOf(String(lv)) }));
    // Free slots with id 0 pass without a table entry, which lets an exported line-up with gaps be
    // read again.
    const isKnown =
      heroes.every(({ id }) => id <= 0 || TeamFightHeroConfig?.[id]) &&
      equips.every(({ id }) => id <= 0 || TeamFightEquipConfig?.[id]);
    // Fills up to six slots, so that the layer has a cell for each; one imported hero gets five
    // free slots.
    while (heroes.length < SLOTS) heroes.push(free());
    return isKnown ? { hero: heroes, equip: equips } : undefined;
  });
  // One invalid side makes the whole text invalid.
  return sides[0] && sides[1] && [sides[0], sides[1]];
}
