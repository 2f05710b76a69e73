import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** An attribute obtained by refining. */
export interface Refined {
  attrs: Attributes;
  /** Quality, starting with 1. */
  star: number;
  /** 1: kept when the others are removed. */
  lock: number;
}

/** A bloodline as stored by the server. */
export interface Bloodline extends OwnRecord {
  id: number;
  /** Increases the probability of better attributes. */
  luck: number;
  refineList: Refined[];
}

/** The player's complete bloodline data. */
export interface BloodlineInfo {
  /** 0 for none. */
  wearUid: number;
  /** Highest tier ever reached. */
  maxTier: number;
  /** Quality → desired result of a swap. */
  wish: Record<number, number>;
  /** Kinds ever obtained, and those whose collection reward was claimed. */
  unlocked: number[];
  rewarded: number[];
  bloodlines: Bloodline[];
}

export interface BloodlineRow {
  id: number;
  quality: number;
  /** Element. */
  type: number;
  appearId: number;
  /** By skill group: required tier of each level, and skill id of that level. */
  conditions: Record<number, number[]>;
  skills: Record<number, number[]>;
  /** Missing for kinds without a reward. */
  atlasReward?: Stack;
  /** Price of a swap: number of bloodlines, or of items. */
  swapCost: number;
  swapCostCount: number;
  permuteCost: Stack[];
}

export interface GradeRow {
  attrs: Attributes;
  /** Star points required for this tier. */
  score: number;
}

export interface StarRow {
  /** Quality of the star. */
  quality: number;
  score: number;
  weight: number;
  /** Additional weight per luck point. */
  luck: number;
  strength: number;
  rollBackCost: Stack[];
  rollBackDiamondCost: Stack[];
}

export interface BloodlineBase {
  /** Number of attribute slots by quality. Also the maximum tier. */
  maxLevel: Record<number, number>;
  specialRefine?: Stack;
  /** Item that contains bloodlines. */
  source?: number;
  /** Possible attributes at one star, before the quality factor. High qualities can also give probabilities. */
  refineAttrs: Attributes;
  refineRates: Attributes;
  refineStrength: Record<number, number>;
}

export interface BloodlineTables {
  BloodlineConfig?: Rows<BloodlineRow>;
  BloodlineBaseConfig?: BloodlineBase;
  /** By quality, then by number of materials. `rate` in percent. */
  BloodlineComposeConfig?: Rows<Rows<{ count: number; rate: number }>>;
  BloodlineGradeConfig?: Rows<Rows<GradeRow>>;
  BloodlineEchoConfig?: Rows<{ level: number; attributeType: Attributes }>;
  /** By quality, then by number of existing attributes. */
  BloodlineRefineConfig?: Rows<Rows<{ costs: Stack[] }>>;
  BloodlineRefineRangeConfig?: Rows<StarRow>;
  BloodlineSkillConfig?: Rows<{ tagType: number; tags: number[] }>;
  BloodlineSkillTagConfig?: Rows<{ id: number; icon: string; desc: number; descColor: number }>;
}

/** Stars from which an attribute is rare, and very rare. */
export const [RARE_STAR, TREASURED_STAR] = [5, 7];
/** Minimum qualities for swapping, and for refining single attributes. */
export const [SWAPPED_FROM, SPECIAL_FROM] = [7, 9];
/** Items for refining, and for refining a single attribute. */
export const [ESSENCE, AMBER] = [92, 213];

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

export const kindsOf = ({ BloodlineConfig }: BloodlineTables): BloodlineRow[] => values(BloodlineConfig);
export const rowOf = (tables: BloodlineTables, { id }: { id: number }): BloodlineRow | undefined =>
  tables.BloodlineConfig?.[id];
export const qualityOf = (tables: BloodlineTables, bloodline: { id: number }): number =>
  rowOf(tables, bloodline)?.quality ?? 0;
export const topQuality = (tables: BloodlineTables): number => kindsOf(tables).at(-1)?.quality ?? 0;
export const slotsOf = ({ BloodlineBaseConfig }: BloodlineTables, quality: number): number =>
  BloodlineBaseConfig?.maxLevel[quality] ?? 0;
export const isFull = (tables: BloodlineTables, bloodline: Bloodline): boolean =>
  bloodline.refineList.length >= slotsOf(tables, qualityOf(tables, bloodline));

// ---- stars and tiers

/** Progress between two tiers in points. */
export interface TierProgress {
  curTier: number;
  /** Points required for this tier and for the next one; equal at the last tier. */
  leftScore: number;
  rightScore: number;
  curScore: number;
}

export function progressOf(tables: BloodlineTables, bloodline: Pick<Bloodline, 'id' | 'refineList'>): TierProgress {
  const { BloodlineRefineRangeConfig: stars, BloodlineGradeConfig: grades } = tables;
  const curScore = bloodline.refineList.reduce((sum, { star }) => sum + (stars?.[star]?.score ?? 0), 0);
  const tiers = values(grades?.[qualityOf(tables, bloodline)]).map(({ score }) => score);
  // Tiers without a required score, as in tables of other clients, cannot be reached.
  const curTier = Math.max(
    0,
    tiers.findLastIndex((score) => score > 0 && score <= curScore),
  );
  const leftScore = tiers[curTier] ?? 0;
  return { curTier, leftScore, rightScore: tiers[curTier + 1] ?? leftScore, curScore };
}

export const tierOf = (tables: BloodlineTables, bloodline: Pick<Bloodline, 'id' | 'refineList'>): number =>
  progressOf(tables, bloodline).curTier;

// ---- attributes

export const gradeAttributes = (tables: BloodlineTables, quality: number, tier: number): Attributes =>
  tables.BloodlineGradeConfig?.[quality]?.[tier]?.attrs ?? {};

/** Sum of all refined attributes. */
export const refinedAttributes = ({ refineList }: Pick<Bloodline, 'refineList'>): Attributes =>
  refineList.reduce<Attributes>((sum, { attrs }) => addAttributes(sum, attrs), {});

/** Attributes of an equipped bloodline and of the highest tier ever reached. The latter apply even without one. */
export function wornAttributes(tables: BloodlineTables, maxTier: number, worn?: Bloodline | null): Attributes {
  const sum = addAttributes({}, tables.BloodlineEchoConfig?.[maxTier]?.attributeType);
  if (!worn) return sum;
  addAttributes(sum, gradeAttributes(tables, qualityOf(tables, worn), tierOf(tables, worn)));
  return addAttributes(sum, refinedAttributes(worn));
}

/** A skill of a bloodline at some tier. */
export interface BloodlineSkillInfo {
  skillId: number;
  /** 0 if locked. */
  skillLv: number;
  quality: number;
  /** 1 attack, 2 limited to high qualities. */
  tagType: number;
  isMax?: boolean;
  nextTier?: number;
  nextSkillId?: number;
  lock?: boolean;
  /** Tier that unlocks it. */
  lockCondition?: number;
}

export function skillsAt(tables: BloodlineTables, id: number, tier: number): BloodlineSkillInfo[] {
  const row = rowOf(tables, { id });
  if (!row) return [];
  const { quality, conditions, skills } = row;
  return Object.entries(conditions).map(([group, tiers]) => {
    const ids = skills[Number(group)];
    const at = tiers.findLastIndex((needed) => needed <= tier);
    const skillId = ids[Math.max(0, at)];
    const { tagType = 0 } = tables.BloodlineSkillConfig?.[skillId] ?? {};
    if (at < 0) return { skillId, skillLv: 0, lock: true, lockCondition: tiers[0], quality, tagType };
    const next = { nextTier: tiers[at + 1], nextSkillId: ids[at + 1] };
    return { skillId, skillLv: at + 1, isMax: at + 1 === tiers.length, ...next, quality, tagType };
  });
}

// ---- refining

/** Costs of the next attribute; empty if there is no free slot. */
export function refineCost(tables: BloodlineTables, bloodline: Bloodline): Stack | undefined {
  if (isFull(tables, bloodline)) return undefined;
  return tables.BloodlineRefineConfig?.[qualityOf(tables, bloodline)]?.[bloodline.refineList.length]?.costs[0];
}

/** Price of removing all unlocked attributes: in coins, or in jade. Some stars may have only one of them. */
export function backCost(
  { BloodlineRefineRangeConfig: rows }: BloodlineTables,
  { refineList }: Pick<Bloodline, 'refineList'>,
): { plain: Stack; diamond: Stack; stars: number[] } {
  const cost = { plain: { id: 0, count: 0 }, diamond: { id: 0, count: 0 }, stars: [] as number[] };
  for (const { star, lock } of refineList) {
    if (lock) continue;
    const { rollBackCost: [plain] = [], rollBackDiamondCost: [diamond] = [] } = rows?.[star] ?? {};
    if (plain) cost.plain = { id: plain.id, count: cost.plain.count + plain.count };
    if (diamond) cost.diamond = { id: diamond.id, count: cost.diamond.count + diamond.count };
    cost.stars.push(star);
  }
  return cost;
}

/** Probability of each star as a fraction. `isSpecial` guarantees a rare one. */
export function starChances(tables: BloodlineTables, luck: number, isSpecial = false): Record<number, number> {
  const rows = values(tables.BloodlineRefineRangeConfig).filter(({ quality }) => !isSpecial || quality >= RARE_STAR);
  const weightOf = (row: StarRow): number => row.weight + luck * row.luck;
  const all = rows.reduce((sum, row) => sum + weightOf(row), 0);
  return Object.fromEntries(rows.map((row) => [row.quality, weightOf(row) / all]));
}

/** The luck after a result. It grows until a rare star is obtained. */
export const luckAfter = (luck: number, star: number): number => (star >= RARE_STAR ? 0 : luck + 1);

// ---- merging and swapping

/** Minimum and maximum number of bloodlines for merging; undefined if it is not possible. */
export function composeCounts(tables: BloodlineTables, quality: number): [least: number, most: number] | undefined {
  const rows = values(tables.BloodlineComposeConfig?.[quality]);
  return quality < topQuality(tables) && rows.length ? [rows[0].count, rows[rows.length - 1].count] : undefined;
}

/** In percent. */
export const composeRate = (tables: BloodlineTables, quality: number, count: number): number =>
  tables.BloodlineComposeConfig?.[quality]?.[count]?.rate ?? 0;

/** The next higher quality. Some numbers are not used. */
export const nextQuality = (tables: BloodlineTables, quality: number): number =>
  Math.min(...kindsOf(tables).flatMap((row) => (row.quality > quality ? [row.quality] : [])));
