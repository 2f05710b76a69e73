import { recordOf } from '../../../growth/base/records';
import { mergeStacks, type Stack } from '../../../ui/rows';
import { type Cover, cover } from '../../../ui/values/costs';
import {
  type Hero,
  LEGEND,
  type LegendRow,
  levelLimit,
  MOST_STARS,
  PROMOTED_FROM,
  qualityOf,
  rowOf,
  SEAL,
  type ValhallaTables,
  valuesOf,
} from './rules';

type Held = (id: number) => number;

/** Replaces missing crystals by those of the next kind. Starts with the rarest, so that their replacements can be replaced too. */
export const covered = ({ ValhallaBaseConfig }: ValhallaTables, costs: readonly Stack[], held: Held): Cover =>
  cover(
    [...costs].sort((a, b) => b.id - a.id),
    held,
    ValhallaBaseConfig?.exchangeCount,
  );

const byId = (costs: readonly Stack[]): Stack[] => mergeStacks(costs).sort((a, b) => a.id - b.id);

// ---- levels

export function isGrown({ star, level }: Hero): boolean {
  return star > 0 || level > 1;
}

/** Costs of the next level; empty at the maximum for the hero's stars. */
export function levelCosts(tables: ValhallaTables, hero: Hero): Stack[] {
  const quality = qualityOf(tables, hero.id);
  if (hero.level >= levelLimit(tables, quality, hero.star)) return [];
  return tables.ValhallaLevelConfig?.[quality]?.[hero.level]?.costs ?? [];
}

/** The costs after substitution. */
export const levelUpCosts = (tables: ValhallaTables, hero: Hero, held: Held): Stack[] =>
  byId(covered(tables, levelCosts(tables, hero), held).costs);

/** Total costs of a hero's levels. */
export function spentOn(tables: ValhallaTables, { id, level }: Hero): Stack[] {
  const rows = tables.ValhallaLevelConfig?.[qualityOf(tables, id)] ?? {};
  return byId(Array.from({ length: level - 1 }, (_, i) => rows[i + 1]?.costs ?? []).flat());
}

// ---- stars of normal heroes

/** Whether a hero can be consumed for the stars of another one. */
export const feeds = (hero: Hero, other: Hero): boolean =>
  other.uid !== hero.uid && other.id === hero.id && !other.lock && other.star < MOST_STARS;

export const canEat = (tables: ValhallaTables, hero: Hero): boolean =>
  hero.star < (rowOf(tables, hero.id)?.maxStar ?? 0) && qualityOf(tables, hero.id) < LEGEND;

export const starsFrom = ({ ValhallaStarUpConfig }: ValhallaTables, { star }: Pick<Hero, 'star'>): number =>
  ValhallaStarUpConfig?.[star]?.starUp ?? 0;

// ---- stars of legendary heroes, and promotion

/** Original kind of a legendary hero; other heroes return their own. */
export const originOf = (tables: ValhallaTables, id: number): number =>
  valuesOf(tables.ValhallaConfig).find(({ promoteId }) => promoteId === id)?.id ?? id;

/** Whether a hero can be promoted to legendary. With `some`, only its kind is checked. */
export function canAscend(tables: ValhallaTables, hero: Hero | undefined | null, some = false): boolean {
  const row = rowOf(tables, hero?.id);
  if (!hero || row?.quality !== PROMOTED_FROM || !rowOf(tables, row.promoteId)) return false;
  return some || (hero.star >= row.maxStar && hero.level >= levelLimit(tables, row.quality, row.maxStar));
}

/** Costs of the next star or of the promotion; undefined if neither is possible. */
export function legendStep(tables: ValhallaTables, hero: Hero): LegendRow | undefined {
  if (canAscend(tables, hero)) return tables.ValhallaLegendStarUpConfig?.[0];
  const row = rowOf(tables, hero.id);
  if (row?.quality !== LEGEND || hero.star >= row.maxStar) return undefined;
  return tables.ValhallaLegendStarUpConfig?.[hero.star + 1];
}

/** Whether a card can be consumed: neither upgraded nor locked. */
export const offers = (tables: ValhallaTables, hero: Hero, other: Hero): boolean =>
  other.uid !== hero.uid && !other.lock && !isGrown(other) && qualityOf(tables, other.id) === PROMOTED_FROM;

/** Whether the cards and seals pay the costs exactly. */
export function pays(
  tables: ValhallaTables,
  hero: Hero,
  { self, others, seals }: { self: readonly Hero[]; others: readonly Hero[]; seals: number },
): boolean {
  const step = legendStep(tables, hero);
  const origin = originOf(tables, hero.id);
  return (
    !!step &&
    self.length === step.mainCosts &&
    others.length + seals === step.randomCosts &&
    self.every(({ id }) => id === origin) &&
    [...self, ...others].every((one) => offers(tables, hero, one))
  );
}

export const legendCosts = ({ costs }: LegendRow, seals: number): Stack[] =>
  seals ? [...costs, { id: SEAL, count: seals }] : costs;

// ---- reset

export const resetRow = (tables: ValhallaTables, hero: Hero) =>
  tables.ValhallaResetConfig?.[qualityOf(tables, hero.id)];

export const canReset = (tables: ValhallaTables, hero: Hero): boolean =>
  !hero.lock && isGrown(hero) && !!resetRow(tables, hero);

/** Price of resetting a card. */
export function resetCosts(tables: ValhallaTables, hero: Hero): Stack[] {
  const row = resetRow(tables, hero);
  if (!row || !isGrown(hero)) return [];
  const times = (costs: readonly Stack[], factor: number): Stack[] =>
    factor > 0 ? costs.map(({ id, count }) => ({ id, count: count * factor })) : [];
  return mergeStacks([...row.baseCosts, ...times(row.starCosts, hero.star), ...times(row.levelCosts, hero.level - 1)]);
}

/** Refund of a reset: level costs, and a card for each star. */
export const resetReturns = (tables: ValhallaTables, hero: Hero): Stack[] => [
  ...spentOn(tables, hero),
  ...(hero.star ? [{ id: hero.id, count: hero.star }] : []),
];

// ---- dismantling

/** Highest quality that can be dismantled into crystals. */
export const TAKEN_APART_TO = PROMOTED_FROM;

export const returnOf = ({ ValhallaReturnConfig }: ValhallaTables, quality: number): Stack | undefined =>
  ValhallaReturnConfig?.[quality]?.[1]?.returnItem;

export const canTakeApart = (tables: ValhallaTables, hero: Hero): boolean =>
  !hero.lock && qualityOf(tables, hero.id) <= TAKEN_APART_TO && !!returnOf(tables, qualityOf(tables, hero.id));

/** Materials from dismantled cards: value of each star's card, plus level costs. */
export const partsOf = (tables: ValhallaTables, heroes: readonly Hero[]): Stack[] =>
  byId(
    heroes.flatMap((hero) => {
      const part = returnOf(tables, qualityOf(tables, hero.id));
      return [...(part ? [{ ...part, count: part.count * (1 + hero.star) }] : []), ...spentOn(tables, hero)];
    }),
  );

export const heroesOf = (heroes: readonly Hero[], uids: readonly number[]): Hero[] =>
  uids.flatMap((uid) => recordOf(heroes, uid) ?? []);
