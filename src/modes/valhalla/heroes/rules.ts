import type { Rows } from '../../../core/config/rows';
import type { OwnRecord } from '../../../growth/base/records';
import type { Stack } from '../../../ui/rows';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';

/** A hero card of the player. There can be several of the same kind. */
export interface Hero extends OwnRecord {
  id: number;
  level: number;
  /** Starts with 0. */
  star: number;
  lock: boolean;
  /** Additional attributes of this card. */
  attrUpgrades: Attributes | null;
}

/** A line-up: heroes by slot, and the skills used in fights. */
export interface Plan {
  id: number;
  /** Slot (starting with 0) → uid. */
  equippedMap: Record<number, number>;
  /** Kinds of heroes; −1 for an empty place. */
  skillHeroIds: number[];
}

/** The state of a summoning pool. */
export interface PoolState {
  /** The desired kinds, at most one for each element. */
  wish: number[];
  /** Number of heroes since the last one of the best quality. */
  count: number;
}

/** The player's complete Valhalla data. */
export interface ValhallaInfo {
  valhalla: Hero[];
  planInfo: Plan[];
  curPlan: number;
  /** Hero kinds ever obtained, and those whose collection reward was claimed. */
  unlockedIds: number[];
  rewardedIds: number[];
  pools: Record<number, PoolState>;
}

export interface HeroRow {
  id: number;
  name: number;
  quality: number;
  /** Element from 1 to 5. */
  type: number;
  minStar: number;
  maxStar: number;
  /** Result of the promotion; 0 for none. */
  promoteId: number;
  /** Skill ids by star. */
  skills: number[];
  appearId: number;
  /** 1: not available in any pool. */
  special: number;
  /** Attributes at level 1 without stars. */
  attrs: Attributes;
  /** Missing for kinds without a reward. */
  atlasReward?: Stack;
}

export interface BaseRow {
  /** Replacement for one missing unit of an item. */
  exchangeCount: Record<number, Stack>;
  /** Maximum number of the same kind in a preset. */
  fightLimit: number;
  countLimit: number;
  planCountLimit: number;
  skillCountLimit: number;
}

export interface ValhallaTables {
  ValhallaConfig?: Rows<HeroRow>;
  ValhallaBaseConfig?: BaseRow;
  /** Level costs by quality, then by level. */
  ValhallaLevelConfig?: Rows<Rows<{ costs: Stack[] }>>;
  /** By quality, then by star. */
  ValhallaStarConfig?: Rows<Rows<{ levelLimit: number }>>;
  /** By star of a consumed card: number of stars gained. */
  ValhallaStarUpConfig?: Rows<{ starUp: number }>;
  /** By target star; 0 is the promotion. */
  ValhallaLegendStarUpConfig?: Rows<LegendRow>;
  ValhallaResetConfig?: Rows<{ baseCosts: Stack[]; starCosts: Stack[]; levelCosts: Stack[] }>;
  /** Materials from dismantling, by quality, then 1. */
  ValhallaReturnConfig?: Rows<Rows<{ returnItem: Stack }>>;
  /** By slot, starting with 1. */
  ValhallaFieldConfig?: Rows<{ playerLevel: number; openDay: number }>;
  /** By element, then by number of its skills in use. */
  ValhallaSkillAttrConfig?: Rows<Rows<{ attrs: Attributes; count: number }>>;
}

export interface LegendRow {
  costs: Stack[];
  /** Cards of its own or its original kind. */
  mainCosts: number;
  /** Any cards of quality 7, or seals. */
  randomCosts: number;
}

export const HERO = 21;
export const MOST_STARS = 5;
export const MOST_SLOTS = 36;
/** Quality that can be promoted, and quality after the promotion. */
export const [PROMOTED_FROM, LEGEND] = [7, 9];
export const ELEMENTS = [1, 2, 3, 4, 5];
/** Upgrade crystals, rarest first. Missing ones are replaced by the next kind. */
export const CRYSTALS = [73, 72, 71];
/** Items: the seal replaces any card of quality 7, the pact is needed for promotions, the sand for resets. */
export const [SEAL, PACT, SAND] = [207, 208, 209];
export const NOBODY = -1;
/** System that unlocks additional stars, promotions and resets. */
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

/** Attributes of a card in the line-up. */
export function cardAttributes(tables: ValhallaTables, hero: Pick<Hero, 'id' | 'level' | 'star'> & Partial<Hero>) {
  const grown = (1 + A_LEVEL * (Math.max(1, hero.level) - 1)) * (1 + A_STAR * Math.max(0, hero.star));
  const attributes: Attributes = {};
  for (const [id, value] of Object.entries(rowOf(tables, hero.id)?.attrs ?? {}))
    attributes[id] = Math.round(value * grown);
  return addAttributes(attributes, hero.attrUpgrades);
}

/** Maximum attributes of a kind with a number of stars; −1 returns the initial ones. */
export function bestAttributes(tables: ValhallaTables, id: number, star: number): Attributes {
  if (star < 0) return cardAttributes(tables, { id, level: 1, star: rowOf(tables, id)?.minStar ?? 0 });
  return cardAttributes(tables, { id, level: levelLimit(tables, qualityOf(tables, id), star), star });
}

/** Bonus in 1/10000 for several skills of the same element, applied to the attributes of all heroes in the preset. */
export const bondAttributes = (tables: ValhallaTables, element: number, count: number): Attributes =>
  tables.ValhallaSkillAttrConfig?.[element]?.[count]?.attrs ?? {};

/** Element → number of its skills in use. */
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
