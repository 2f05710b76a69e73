import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type AttributeRule, type Attributes, addAttributes, powerOfAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** Additional attribute bonus of a mount. */
export interface Passive {
  /** Attribute id. */
  id: number;
  quality: number;
  level: number;
}

export interface Mount extends OwnRecord {
  /** Kind. */
  id: number;
  level: number;
  star: number;
  skills: Passive[];
  /** Protected from being consumed. */
  lock: boolean;
}

/** A mount that can be summoned. */
export interface OfferedMount extends Mount {
  /** Already summoned. Only needed if the player has given it up since. */
  isTaken?: boolean;
}

/** The player's complete mount data. */
export interface MountInfo {
  data: Mount[];
  /** Uid of the equipped mount; 0 for none. */
  equippedUid: number;
  optionalSwords: OfferedMount[];
  /** Desired kind, and number of refreshes counted for it. */
  wishId: number;
  wishCounter: number;
  /** Free refreshes of today. */
  adFreeCounter: number;
  /** Number of refreshes counted for the privilege. */
  bestCounter: number;
  /** Completed bonds. */
  swordBond: number[];
  /** Maximum number of mounts. */
  gridCount: number;
  /** Kinds ever obtained. */
  unlocked: number[];
  /** Visible kind; −1 for the equipped one, 0 for none. */
  skinId: number;
}

type Kept = 'gridCount' | 'unlocked' | 'skinId';
/** Mount data as the server sends it. What is missing has not changed. */
export type MountNews = Omit<MountInfo, Kept> & Partial<Pick<MountInfo, Kept>>;

export interface MountRow {
  id: number;
  quality: number;
  name: number;
  /** The levels of its skill, and the star required for each. */
  skills: number[];
  skillConds: number[];
  appearId: number;
}

export interface MountBase {
  gridInitialCount: number;
  gridCountMax: number;
  /** Prices of further places in jade. The last one repeats. */
  gridBuy: number[];
  /** Refunds in percent of the level costs. */
  resetReturnRate: number;
  swallowReturnRate: number;
  /** By quality. */
  resetReturnConsume: Record<number, Stack>;
  swallowReturn: Record<number, number>;
  callConsume: Record<number, Stack>;
  callRefreshConsume: Stack;
  callRefreshFreeCount: number;
  callWishCount: number;
  callWishList: number[];
  /** Probability of each quality in an offer, in 1/10000. */
  callRates?: Record<number, number>;
  /** Maximum number of passive skills that count per attribute. */
  passiveSkillUseCount: number;
}

export interface MountTables {
  SwordConfig?: Rows<MountRow>;
  SwordLevelConfig?: Rows<Rows<{ consumes: Stack; attrs: Attributes }>>;
  SwordStarLevelConfig?: Rows<Rows<{ attrs: Attributes }>>;
  SwordPassiveSkillConfig?: Rows<Rows<Rows<{ attrs: Attributes }>>>;
  SwordBondConfig?: Rows<{ name: number; addAttrs: Attributes; bonds: number[] }>;
  SwordBaseConfig?: MountBase;
  AttrConfig?: Rows<AttributeRule>;
}

/** Items for upgrades and for summons. */
export const [STONE, TOKEN] = [20, 21];
export const [MOST_STARS, PASSIVES, MOST_PASSIVE_LEVEL] = [40, 4, 10];
/** Qualities from which a mount is rare, and very rare. */
export const [RARE, TREASURE] = [6, 7];
/** Advert for a free refresh. */
export const REFRESH_ADVERT = 6;

export const kindsOf = ({ SwordConfig }: MountTables): MountRow[] => Object.values(SwordConfig ?? {}) as MountRow[];
export const qualityOf = ({ SwordConfig }: MountTables, { id }: { id: number }): number =>
  SwordConfig?.[id]?.quality ?? 0;

// ---- attributes

type Grown = Pick<Mount, 'id' | 'level' | 'star'>;

const levelRow = (tables: MountTables, mount: { id: number }, level: number) =>
  tables.SwordLevelConfig?.[qualityOf(tables, mount)]?.[level];
export const levelAttributes = (tables: MountTables, mount: { id: number }, level: number): Attributes =>
  levelRow(tables, mount, level)?.attrs ?? {};
export const starAttributes = (tables: MountTables, mount: { id: number }, star: number): Attributes =>
  tables.SwordStarLevelConfig?.[qualityOf(tables, mount)]?.[star]?.attrs ?? {};

/** Attributes from level and stars. */
export const grownAttributes = (tables: MountTables, mount: Grown): Attributes =>
  addAttributes({ ...levelAttributes(tables, mount, mount.level) }, starAttributes(tables, mount, mount.star));

export const passiveAttributes = (tables: MountTables, { id, quality, level }: Passive): Attributes =>
  tables.SwordPassiveSkillConfig?.[id]?.[quality]?.[level]?.attrs ?? {};

/** Of several skills for the same attribute only the strongest count. */
function countedPassives(tables: MountTables, skills: readonly Passive[]): Attributes[] {
  const { passiveSkillUseCount: most = 1 } = tables.SwordBaseConfig ?? {};
  const power = (attributes: Attributes): number => powerOfAttributes(attributes, tables.AttrConfig);
  return [...new Set(skills.map(({ id }) => id))].flatMap((id) =>
    skills
      .filter((skill) => skill.id === id)
      .map((skill) => passiveAttributes(tables, skill))
      .sort((a, b) => power(b) - power(a))
      .slice(0, most),
  );
}

/** Attributes of an equipped mount. Bonds count even without one. */
export function riddenAttributes(tables: MountTables, mount: Mount | null | undefined, bonds: readonly number[]) {
  const parts = mount ? [grownAttributes(tables, mount), ...countedPassives(tables, mount.skills)] : [];
  for (const bond of bonds) parts.push(tables.SwordBondConfig?.[bond]?.addAttrs ?? {});
  return parts.reduce<Attributes>((sum, part) => addAttributes(sum, part), {});
}

/** Bonds whose kinds were all obtained. */
export const activeBonds = ({ SwordBondConfig }: MountTables, known: readonly number[]): number[] =>
  Object.entries(SwordBondConfig ?? {}).flatMap(([id, row]) =>
    row?.bonds.every((kind) => known.includes(kind)) ? [Number(id)] : [],
  );

export interface MountSkill {
  id: number;
  /** 0 while it is still to be learnt, with `star`. */
  level: number;
  star: number;
}

export function skillOf({ SwordConfig }: MountTables, { id, star }: { id: number; star: number }): MountSkill | null {
  const { skills = [], skillConds = [] } = SwordConfig?.[id] ?? {};
  if (!skills.length) return null;
  const level = skillConds.filter((needed) => needed <= star).length;
  return { id: skills[Math.max(0, level - 1)], level, star: skillConds[0] };
}

// ---- upgrades

/** Costs of the next level; undefined at the last one. */
export const upgradeCost = (tables: MountTables, mount: Grown): Stack | undefined =>
  levelRow(tables, mount, mount.level + 1) && levelRow(tables, mount, mount.level)?.consumes;

export function topLevel({ SwordLevelConfig }: MountTables, quality: number): number {
  return Math.max(0, ...Object.keys(SwordLevelConfig?.[quality] ?? {}).map(Number));
}

/** Total level costs. */
export function spentOn(tables: MountTables, mount: Grown): number {
  let sum = 0;
  for (let level = 1; level < mount.level; level++) sum += levelRow(tables, mount, level)?.consumes.count ?? 0;
  return sum;
}

const share = (sum: number, percent = 0): number => Math.floor((sum * percent) / 100);

export const resetReturn = (tables: MountTables, mount: Grown): number =>
  share(spentOn(tables, mount), tables.SwordBaseConfig?.resetReturnRate);
/** Refund of its level costs when another mount absorbs it. */
export const swallowedReturn = (tables: MountTables, mount: Grown): number =>
  share(spentOn(tables, mount), tables.SwordBaseConfig?.swallowReturnRate);
export const smeltReturn = (tables: MountTables, mount: Grown): number =>
  (tables.SwordBaseConfig?.swallowReturn[qualityOf(tables, mount)] ?? 0) + swallowedReturn(tables, mount);

/** Effect of absorbing a mount: stars, and levels of passive skills up to their maximum. */
export function swallowGain(mount: Mount, material: Mount): { star: number; passives: number } {
  const gain = material.star + 1;
  const levels = mount.skills.reduce((sum, { level }) => sum + level, 0);
  return {
    star: Math.min(MOST_STARS, mount.star + gain),
    passives: Math.max(0, Math.min(PASSIVES * MOST_PASSIVE_LEVEL - levels, gain)),
  };
}

export const canSwallow = (tables: MountTables, mount: Grown): boolean =>
  !!tables.SwordStarLevelConfig?.[qualityOf(tables, mount)]?.[mount.star + 1];

/** Price of the next place; undefined at the maximum. */
export function placePrice({ SwordBaseConfig: base }: MountTables, places: number): number | undefined {
  if (!base || places >= base.gridCountMax) return undefined;
  return base.gridBuy[Math.min(base.gridBuy.length - 1, places - base.gridInitialCount)];
}

// ---- summons

/** Price of an offered mount. */
export const summonCost = (tables: MountTables, mount: { id: number }): Stack =>
  tables.SwordBaseConfig?.callConsume[qualityOf(tables, mount)] ?? { id: 1, count: 0 };

/** The number of refreshes until the privilege gives a rare mount. */
export const untilRare = (period: number, counted: number): number => period - (counted % period);
