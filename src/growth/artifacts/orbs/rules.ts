import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import { type Attributes, addAttributes } from '../../../ui/values/attributes';

/** An orb. The player has at most one of each kind; further ones count as copies. */
export interface Orb {
  id: number;
  star: number;
  /** Copies already used towards the next star, or towards the next special attribute. */
  exp: number;
  subCount: number;
  /** Awakened special attributes, as indices in `OrbConfig`. */
  spAttrs: number[];
  /** Highest star registered in the collection; −1 for none. */
  atlas: number;
}

/** A slot. Its level is independent of the orb in it. */
export interface OrbSlot {
  index: number;
  /** −1 or 0 for none. */
  orbId: number;
  level: number;
  /** Artifact level that unlocks the slot. */
  unlockLv: number;
}

export interface OrbInfo {
  orbData: Orb[];
  slotData: OrbSlot[];
  summonLevel: number;
  /** Highest artifact level ever reached. */
  maxLevel: number;
}

/** Result of a summon, and its level. */
export interface Summoned {
  level: number;
  item: Stack[];
}

export interface OrbRow {
  id: number;
  posType: number;
  preType: number;
  /** Copies needed for each special attribute after the last star. */
  extraExp: number;
  attrs: Attributes;
  /** One attribute each. */
  specialAttrs: Attributes[];
}

export interface OrbStarRow {
  star: number;
  /** Copies for the next star. */
  exp: number;
  /** Collection bonus for this star. */
  fetterAttrs: Attributes;
  /** Probability in 1/10000 that the step from this star awakens a special attribute. */
  specialAttrRate: number;
}

export interface OrbBondRow {
  /** Required number of orbs of the type, and their total stars. */
  count: number;
  star: number;
  name: number;
  skill: number;
}

export interface OrbCallRow {
  id: number;
  /** Price refunded with a certain probability at this level. */
  cost?: Stack;
  costRate?: number;
  /** Probability in 1/10000 of reaching the next level. Otherwise the next summon starts at level 1. */
  nextRate: number;
  rewards: Stack[];
}

export interface OrbBaseRow {
  callCost: Rows<Stack>;
  posTypeName?: Rows<number>;
  preTypeName: Rows<number>;
  /** Replacement for useless copies, by quality. */
  orbChange: Rows<Stack>;
  shopIds: number[];
  helpLangIds: number[];
}

export interface OrbTables {
  AssetsConfig?: Rows<{ quality: number }>;
  AttrConfig?: Rows<{ defineLinkId?: Attributes }>;
  OrbConfig?: Rows<OrbRow>;
  OrbStarConfig?: Rows<Rows<OrbStarRow>>;
  OrbLevelCostConfig?: Rows<Rows<{ level: number; attr: Attributes; consumes?: Stack[] }>>;
  OrbBondConfig?: Rows<Rows<OrbBondRow>>;
  OrbCallConfig?: Rows<OrbCallRow>;
  OrbBaseConfig?: OrbBaseRow;
}

const rowsOf = <Row>(rows: Rows<Row> | undefined): Row[] => Object.values(rows ?? {}).filter((row) => !!row) as Row[];

// ---- an orb

export const orbRow = ({ OrbConfig }: OrbTables, id: number): OrbRow | undefined => OrbConfig?.[id];
/** All kinds of orbs. */
export const allOf = ({ OrbConfig }: OrbTables): OrbRow[] => rowsOf(OrbConfig);
export const orbQuality = ({ AssetsConfig }: OrbTables, id: number): number => AssetsConfig?.[id]?.quality ?? 0;
export const starRows = ({ OrbStarConfig }: OrbTables, id: number): OrbStarRow[] => rowsOf(OrbStarConfig?.[id]);
export const starRow = ({ OrbStarConfig }: OrbTables, { id, star }: Pick<Orb, 'id' | 'star'>): OrbStarRow | undefined =>
  OrbStarConfig?.[id]?.[star];
export const mostStars = (tables: OrbTables, id: number): number =>
  Math.max(0, ...starRows(tables, id).map(({ star }) => star));

/** Data of an orb that the player does not own. */
export const unownedOrb = (id: number): Orb => ({ id, star: 0, exp: 0, subCount: 0, spAttrs: [], atlas: -1 });

const sleeping = (tables: OrbTables, { id, spAttrs }: Orb): number[] =>
  [...(orbRow(tables, id)?.specialAttrs.keys() ?? [])].filter((place) => !spAttrs.includes(place));

export const hasAllStars = (tables: OrbTables, { id, star }: Orb): boolean => star >= mostStars(tables, id);

/**
 * The total number of copies needed for the next step: a star, then the special attributes one by one. Undefined if the orb is complete.
 */
export function stepNeeds(tables: OrbTables, orb: Orb): number | undefined {
  if (!hasAllStars(tables, orb)) return starRow(tables, orb)?.exp;
  return sleeping(tables, orb).length ? orbRow(tables, orb.id)!.extraExp : undefined;
}

/** Whether the copies are sufficient for the next upgrade. */
export function canStep(tables: OrbTables, orb: Orb): boolean {
  const needs = stepNeeds(tables, orb);
  return needs !== undefined && orb.exp + orb.subCount >= needs;
}

/** Copies that can no longer be used. */
export const spareCopies = (tables: OrbTables, orb: Orb): number =>
  stepNeeds(tables, orb) === undefined ? orb.subCount : 0;

/** Uses the copies needed for the next upgrade and performs it if they are sufficient. */
export function feedOrb(tables: OrbTables, orb: Orb, random: () => number): Orb | undefined {
  const needs = stepNeeds(tables, orb);
  if (needs === undefined || orb.subCount <= 0) return undefined;
  const fed = Math.min(orb.subCount, needs - orb.exp);
  const exp = orb.exp + fed;
  const after = { ...orb, exp, subCount: orb.subCount - fed };
  if (exp < needs) return after;
  const asleep = sleeping(tables, orb);
  const wakes = random() * 10_000 < (starRow(tables, orb)?.specialAttrRate ?? 0);
  const woken = wakes && asleep.length ? [asleep[Math.floor(random() * asleep.length)]] : [];
  const star = hasAllStars(tables, orb) ? orb.star : orb.star + 1;
  return { ...after, exp: 0, star, spAttrs: [...orb.spAttrs, ...woken] };
}

// ---- slots

export const slotLevels = ({ OrbLevelCostConfig }: OrbTables): number =>
  Math.max(0, ...Object.keys(OrbLevelCostConfig ?? {}).map(Number));

/** The price is independent of the orb. The tables list it under this quality. */
const PRICED = 4;
export const levelCost = ({ OrbLevelCostConfig }: OrbTables, level: number): Stack[] | undefined =>
  OrbLevelCostConfig?.[level]?.[PRICED]?.consumes;

/** Attribute strengthened by a slot, and its increase for an orb's quality and stars. */
export function strengthOf(
  { OrbLevelCostConfig }: OrbTables,
  level: number,
  quality: number,
  star: number,
): { id: number; value: number } {
  // Tables may start with level 1. It also applies to slots that were never upgraded.
  const rows = OrbLevelCostConfig?.[level] ?? OrbLevelCostConfig?.[1];
  const [[id, value] = ['0', 0]] = Object.entries(rows?.[quality]?.attr ?? {});
  return { id: Number(id), value: Math.round(value * (1 + star / 10)) };
}

/** Total attributes of the orbs, placed and owned. */
export function orbAttributes(tables: OrbTables, orbs: readonly Orb[], slots: readonly OrbSlotLike[]): Attributes {
  const sum: Attributes = {};
  for (const { orbId, level } of slots) {
    const orb = orbs.find(({ id }) => id === orbId);
    if (!orb) continue;
    const { id, value } = strengthOf(tables, level, orbQuality(tables, orb.id), orb.star);
    addAttributes(sum, { [id]: value });
    addAttributes(sum, tables.AttrConfig?.[id]?.defineLinkId, value);
  }
  for (const orb of orbs) {
    const row = orbRow(tables, orb.id);
    for (const { star, fetterAttrs } of starRows(tables, orb.id))
      if (star <= orb.atlas) addAttributes(sum, fetterAttrs);
    addAttributes(sum, row?.attrs);
    for (const place of orb.spAttrs) addAttributes(sum, row?.specialAttrs[place]);
  }
  return sum;
}
type OrbSlotLike = Pick<OrbSlot, 'orbId' | 'level'>;

// ---- bonds between orbs of the same type

export interface Kin {
  allCount: number;
  allStar: number;
}

/** Number of placed orbs by type, and their total stars. */
export function kinOf(
  tables: OrbTables,
  orbs: readonly Orb[],
  slots: readonly { orbId: number }[],
): Record<number, Kin> {
  const kin: Record<number, Kin> = {};
  for (const { orbId } of slots) {
    const orb = orbs.find(({ id }) => id === orbId);
    const type = orb && orbRow(tables, orb.id)?.preType;
    if (!type) continue;
    kin[type] ??= { allCount: 0, allStar: 0 };
    kin[type].allCount++;
    kin[type].allStar += orb.star;
  }
  return kin;
}

export const bondsOf = ({ OrbBondConfig }: OrbTables, type: number): OrbBondRow[] => rowsOf(OrbBondConfig?.[type]);

export const bondHolds = ({ count, star }: OrbBondRow, { allCount, allStar }: Kin): boolean =>
  allCount >= count && allStar >= star;

/** The highest active bond of each kind. */
export const activeBonds = (tables: OrbTables, kin: Record<number, Kin>): { type: number; bond: OrbBondRow }[] =>
  Object.entries(kin).flatMap(([key, its]) => {
    const type = Number(key);
    const bond = bondsOf(tables, type).findLast((one) => bondHolds(one, its));
    return bond ? [{ type, bond }] : [];
  });

// ---- summons

export const callCost = ({ OrbBaseConfig }: OrbTables): Stack | undefined => OrbBaseConfig?.callCost[1];

const MOST_CALLS = 10;
/** Number of summons for the multiple button: as many as affordable, at least two. */
export const callsAtOnce = (held: number, price: number): number =>
  Math.min(MOST_CALLS, Math.max(2, Math.floor(held / price)));

/** Result of a summon, and level of the next one. */
export function summon(
  tables: OrbTables,
  level: number,
  random: () => number,
): { drawn: Summoned; back?: Stack; next: number } {
  const row = tables.OrbCallConfig?.[level];
  const rewards = row?.rewards ?? [];
  const item = [rewards[Math.floor(random() * rewards.length)]];
  const back = row?.cost && random() * 10_000 < (row.costRate ?? 0) ? row.cost : undefined;
  const rises = !!tables.OrbCallConfig?.[level + 1] && random() * 10_000 < (row?.nextRate ?? 0);
  return { drawn: { level, item }, back, next: rises ? level + 1 : 1 };
}
