import type { OwnRecord } from '../../../growth/base/records';
import type { Stack } from '../../../ui/rows';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';

/** A card of the player: one hero of the hall. Several can be of the same kind. */
export interface Hero extends OwnRecord {
  id: number;
  level: number;
  /** From 0 on. */
  star: number;
  lock: boolean;
  /** What it has beyond its kind, level and stars. */
  attrUpgrades: Attributes | null;
}

/** A line-up: who stands where, and whose skills come along into fights. */
export interface Plan {
  id: number;
  /** Slot, from 0 on → uid. */
  equippedMap: Record<number, number>;
  /** Kinds of heroes; −1 is an empty place. */
  skillHeroIds: number[];
}

/** A pool that heroes are summoned from. */
export interface PoolState {
  /** Kinds that the player wishes for, one of each element at most. */
  wish: number[];
  /** How many have come since the last one of the best quality. */
  count: number;
}

/** All that the player has of the hall. */
export interface ValhallaInfo {
  valhalla: Hero[];
  planInfo: Plan[];
  curPlan: number;
  /** Kinds that he has ever had, and those whose gift of the hand-book he has taken. */
  unlockedIds: number[];
  rewardedIds: number[];
  pools: Record<number, PoolState>;
}

export interface HeroRow {
  id: number;
  name: number;
  quality: number;
  /** Its element, from 1 to 5. */
  type: number;
  minStar: number;
  maxStar: number;
  /** The kind that it can become; 0 for none. */
  promoteId: number;
  /** By star. */
  skills: number[];
  appearId: number;
  /** 1: no pool has it. */
  special: number;
  /** At level 1 without a star. */
  attrs: Attributes;
  atlasReward: Stack;
}

export interface BaseRow {
  /** What replaces one missing unit of an item. */
  exchangeCount: Record<number, Stack>;
  /** So many of a kind can stand in a plan. */
  fightLimit: number;
  countLimit: number;
  planCountLimit: number;
  skillCountLimit: number;
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface ValhallaTables {
  ValhallaConfig?: Rows<HeroRow>;
  ValhallaBaseConfig?: BaseRow;
  /** By quality and level: what the next level costs. */
  ValhallaLevelConfig?: Rows<Rows<{ costs: Stack[] }>>;
  /** By quality and star. */
  ValhallaStarConfig?: Rows<Rows<{ levelLimit: number }>>;
  /** By the star of a card: how many stars it gives to another one of its kind. */
  ValhallaStarUpConfig?: Rows<{ starUp: number }>;
  /** By the star that is reached; 0 is the promotion. */
  ValhallaLegendStarUpConfig?: Rows<LegendRow>;
  ValhallaResetConfig?: Rows<{ baseCosts: Stack[]; starCosts: Stack[]; levelCosts: Stack[] }>;
  /** By quality, then 1: what a card turns into. */
  ValhallaReturnConfig?: Rows<Rows<{ returnItem: Stack }>>;
  /** By slot, from 1 on. */
  ValhallaFieldConfig?: Rows<{ playerLevel: number; openDay: number }>;
  /** By element and how many skills of it come along. */
  ValhallaSkillAttrConfig?: Rows<Rows<{ attrs: Attributes; count: number }>>;
}

export interface LegendRow {
  costs: Stack[];
  /** Cards of its own kind, or of the one that it has come from. */
  mainCosts: number;
  /** Any others of the seventh quality, or seals in their place. */
  randomCosts: number;
}

export const HERO = 21;
export const MOST_STARS = 5;
export const MOST_SLOTS = 36;
/** The qualities that can become something higher, and what they become. */
export const [PROMOTED_FROM, LEGEND] = [7, 9];
export const ELEMENTS = [1, 2, 3, 4, 5];
/** What heroes grow with: the rarest first. What is short is replaced by the next one. */
export const CRYSTALS = [73, 72, 71];
/** A seal stands for any card of the seventh quality; a pact is what a promotion costs besides; sand takes growth back. */
export const [SEAL, PACT, SAND] = [207, 208, 209];
export const NOBODY = -1;
/** Opens stars beyond the usual ones, promotions and resets. */
export const ASCENT = 227;

const A_LEVEL = 0.1;
const A_STAR = 0.2;
const RATE = 10_000;

export const valuesOf = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];
export const rowOf = (tables: ValhallaTables, id: number | undefined): HeroRow | undefined =>
  tables.ValhallaConfig?.[id ?? 0];
export const qualityOf = (tables: ValhallaTables, id: number): number => rowOf(tables, id)?.quality ?? 0;
export const elementOf = (tables: ValhallaTables, id: number): number => rowOf(tables, id)?.type ?? 0;

export const levelLimit = (tables: ValhallaTables, quality: number, star: number): number =>
  tables.ValhallaStarConfig?.[quality]?.[star]?.levelLimit ?? 0;

// ---- strength

/** What a card gives while it stands in the plan. */
export function cardAttributes(tables: ValhallaTables, hero: Pick<Hero, 'id' | 'level' | 'star'> & Partial<Hero>) {
  const grown = (1 + A_LEVEL * (Math.max(1, hero.level) - 1)) * (1 + A_STAR * Math.max(0, hero.star));
  const attributes: Attributes = {};
  for (const [id, value] of Object.entries(rowOf(tables, hero.id)?.attrs ?? {}))
    attributes[id] = Math.round(value * grown);
  return addAttributes(attributes, hero.attrUpgrades);
}

/** The most that a card of this kind can have with so many stars; with −1 as it first comes. */
export function bestAttributes(tables: ValhallaTables, id: number, star: number): Attributes {
  if (star < 0) return cardAttributes(tables, { id, level: 1, star: rowOf(tables, id)?.minStar ?? 0 });
  return cardAttributes(tables, { id, level: levelLimit(tables, qualityOf(tables, id), star), star });
}

/** What skills of one element do together: by how much they raise what all heroes of the plan give, in ten-thousandths. */
export const bondAttributes = (tables: ValhallaTables, element: number, count: number): Attributes =>
  tables.ValhallaSkillAttrConfig?.[element]?.[count]?.attrs ?? {};

/** How many of the skills that come along belong to each element. */
export function bondsOf(tables: ValhallaTables, heroIds: readonly number[]): Record<number, number> {
  const bonds: Record<number, number> = {};
  for (const id of heroIds) {
    const element = elementOf(tables, id);
    if (element) bonds[element] = (bonds[element] ?? 0) + 1;
  }
  return bonds;
}

export function planAttributes(tables: ValhallaTables, heroes: readonly Hero[], plan: Plan | undefined | null) {
  const sum: Attributes = {};
  if (!plan) return sum;
  const standing = new Set(Object.values(plan.equippedMap));
  for (const hero of heroes) if (standing.has(hero.uid)) addAttributes(sum, cardAttributes(tables, hero));
  const raises: Attributes = {};
  for (const [element, count] of Object.entries(bondsOf(tables, plan.skillHeroIds)))
    addAttributes(raises, bondAttributes(tables, Number(element), count));
  for (const id of Object.keys(sum)) sum[id] = Math.round(sum[id] * (1 + (raises[id] ?? 0) / RATE));
  return sum;
}
