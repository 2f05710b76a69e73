import type { Stack } from '../../ui/rows';
import { type AttributeRule, type Attributes, addAttributes, powerOfAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** What a mount adds to one attribute, besides its own strength. */
export interface Passive {
  /** The attribute. */
  id: number;
  quality: number;
  level: number;
}

export interface Mount extends OwnRecord {
  /** Its kind. */
  id: number;
  level: number;
  star: number;
  skills: Passive[];
  /** The player keeps it from being used up. */
  lock: boolean;
}

/** A mount that can be summoned. */
export interface OfferedMount extends Mount {
  isTaken?: boolean;
}

/** All that the player has of mounts. */
export interface MountInfo {
  data: Mount[];
  /** The one that he rides; 0 for none. */
  equippedUid: number;
  optionalSwords: OfferedMount[];
  /** The kind that he wishes for, and how many refreshes have counted for it. */
  wishId: number;
  wishCounter: number;
  /** Free refreshes of today. */
  adFreeCounter: number;
  /** Refreshes that count for the privilege. */
  bestCounter: number;
  /** Bonds whose kinds he has all had. */
  swordBond: number[];
  /** How many mounts there is room for. */
  gridCount: number;
  /** Kinds that he has ever had. */
  unlocked: number[];
  /** The kind that is seen in place of the one that he rides; −1 for that one, 0 for none. */
  skinId: number;
}

export interface MountRow {
  id: number;
  quality: number;
  name: number;
  /** The stages of its skill, and the star that brings each. */
  skills: number[];
  skillConds: number[];
  appearId: number;
}

export interface MountBase {
  gridInitialCount: number;
  gridCountMax: number;
  /** What each further place costs in jade; the last price holds on. */
  gridBuy: number[];
  /** Percent of what its levels have cost. */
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
  /** By quality: how likely each place of an offer is of it, in ten-thousandths. */
  callRates: Record<number, number>;
  /** How many passive skills for one attribute count. */
  passiveSkillUseCount: number;
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface MountTables {
  SwordConfig?: Rows<MountRow>;
  SwordLevelConfig?: Rows<Rows<{ consumes: Stack; attrs: Attributes }>>;
  SwordStarLevelConfig?: Rows<Rows<{ attrs: Attributes }>>;
  SwordPassiveSkillConfig?: Rows<Rows<Rows<{ attrs: Attributes }>>>;
  SwordBondConfig?: Rows<{ name: number; addAttrs: Attributes; bonds: number[] }>;
  SwordBaseConfig?: MountBase;
  AttrConfig?: Rows<AttributeRule>;
}

/** What levels cost, and what a summoning costs. */
export const [STONE, TOKEN] = [20, 21];
export const [MOST_STARS, PASSIVES, MOST_PASSIVE_LEVEL] = [40, 4, 10];
/** From this quality on a mount is something rare, and from the other one on a treasure. */
export const [RARE, TREASURE] = [6, 7];
/** The advert that brings a free refresh, and the privilege that brings something rare every so many refreshes. */
export const [REFRESH_ADVERT, REFRESH_PRIVILEGE] = [6, 5];

export const kindsOf = ({ SwordConfig }: MountTables): MountRow[] => Object.values(SwordConfig ?? {}) as MountRow[];
export const qualityOf = ({ SwordConfig }: MountTables, { id }: { id: number }): number =>
  SwordConfig?.[id]?.quality ?? 0;

// ---- strength

type Grown = Pick<Mount, 'id' | 'level' | 'star'>;

const levelRow = (tables: MountTables, mount: { id: number }, level: number) =>
  tables.SwordLevelConfig?.[qualityOf(tables, mount)]?.[level];
export const levelAttributes = (tables: MountTables, mount: { id: number }, level: number): Attributes =>
  levelRow(tables, mount, level)?.attrs ?? {};
export const starAttributes = (tables: MountTables, mount: { id: number }, star: number): Attributes =>
  tables.SwordStarLevelConfig?.[qualityOf(tables, mount)]?.[star]?.attrs ?? {};

/** Of its level and its stars. */
export const grownAttributes = (tables: MountTables, mount: Grown): Attributes =>
  addAttributes({ ...levelAttributes(tables, mount, mount.level) }, starAttributes(tables, mount, mount.star));

export const passiveAttributes = (tables: MountTables, { id, quality, level }: Passive): Attributes =>
  tables.SwordPassiveSkillConfig?.[id]?.[quality]?.[level]?.attrs ?? {};

/** Of several for the same attribute only the strongest count. */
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

/** What a mount gives to whoever rides it. Bonds count also without any. */
export function riddenAttributes(tables: MountTables, mount: Mount | null | undefined, bonds: readonly number[]) {
  const parts = mount ? [grownAttributes(tables, mount), ...countedPassives(tables, mount.skills)] : [];
  for (const bond of bonds) parts.push(tables.SwordBondConfig?.[bond]?.addAttrs ?? {});
  return parts.reduce<Attributes>((sum, part) => addAttributes(sum, part), {});
}

/** The bonds whose kinds are all known. */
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

// ---- growing

/** What the next level costs; nothing at the last one. */
export const upgradeCost = (tables: MountTables, mount: Grown): Stack | undefined =>
  levelRow(tables, mount, mount.level + 1) && levelRow(tables, mount, mount.level)?.consumes;

export function topLevel({ SwordLevelConfig }: MountTables, quality: number): number {
  return Math.max(0, ...Object.keys(SwordLevelConfig?.[quality] ?? {}).map(Number));
}

/** What its levels have cost. */
export function spentOn(tables: MountTables, mount: Grown): number {
  let sum = 0;
  for (let level = 1; level < mount.level; level++) sum += levelRow(tables, mount, level)?.consumes.count ?? 0;
  return sum;
}

const share = (sum: number, percent = 0): number => Math.floor((sum * percent) / 100);

export const resetReturn = (tables: MountTables, mount: Grown): number =>
  share(spentOn(tables, mount), tables.SwordBaseConfig?.resetReturnRate);
/** What of its levels comes back when another mount has swallowed it. */
export const swallowedReturn = (tables: MountTables, mount: Grown): number =>
  share(spentOn(tables, mount), tables.SwordBaseConfig?.swallowReturnRate);
export const smeltReturn = (tables: MountTables, mount: Grown): number =>
  (tables.SwordBaseConfig?.swallowReturn[qualityOf(tables, mount)] ?? 0) + swallowedReturn(tables, mount);

/** What swallowing brings: stars, and levels of passive skills as far as there is room for them. */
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

/** What the next place costs; nothing when there are no more. */
export function placePrice({ SwordBaseConfig: base }: MountTables, places: number): number | undefined {
  if (!base || places >= base.gridCountMax) return undefined;
  return base.gridBuy[Math.min(base.gridBuy.length - 1, places - base.gridInitialCount)];
}

// ---- summoning

/** What a mount of an offer costs. */
export const summonCost = (tables: MountTables, mount: { id: number }): Stack =>
  tables.SwordBaseConfig?.callConsume[qualityOf(tables, mount)] ?? { id: 1, count: 0 };

/** The refreshes until the privilege brings something rare. */
export const untilRare = (period: number, counted: number): number => period - (counted % period);
