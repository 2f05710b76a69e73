import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** An attribute that refining has brought. */
export interface Refined {
  attrs: Attributes;
  /** How good it is, from 1 on. */
  star: number;
  /** 1: it stays when the others are taken back. */
  lock?: number;
}

/** A bloodline as the server keeps it. */
export interface Bloodline extends OwnRecord {
  id: number;
  /** Makes better attributes likelier. */
  luck: number;
  refineList: Refined[];
}

/** All that the player has of bloodlines. */
export interface BloodlineInfo {
  /** 0 while he wears none. */
  wearUid: number;
  /** The highest tier that any of his has reached. */
  maxTier: number;
  /** Quality → the kind that he wishes for when one is swapped. */
  wish: Record<number, number>;
  /** Kinds that he has ever had, and those whose gift of the hand-book he has taken. */
  unlocked: number[];
  rewarded: number[];
  bloodlines: Bloodline[];
}

export interface BloodlineRow {
  id: number;
  quality: number;
  /** Its element. */
  type: number;
  appearId: number;
  /** By group of skills: the tiers that bring each level, and the skill of that level. */
  conditions: Record<number, number[]>;
  skills: Record<number, number[]>;
  atlasReward: Stack;
  /** A swap takes so many bloodlines of a quality, or items. */
  swapCost: number;
  swapCostCount: number;
  permuteCost: Stack[];
}

export interface GradeRow {
  attrs: Attributes;
  /** The points of its stars that bring this tier. */
  score: number;
}

export interface StarRow {
  /** The star itself. */
  quality: number;
  score: number;
  weight: number;
  /** What a point of luck adds to the weight. */
  luck: number;
  strength: number;
  rollBackCost: Stack[];
  rollBackDiamondCost: Stack[];
}

export interface BloodlineBase {
  /** By quality: how many attributes there is room for, which is also the highest tier. */
  maxLevel: Record<number, number>;
  specialRefine?: Stack;
  /** The item out of which bloodlines come. */
  source?: number;
  /** What refining can bring, at one star and before quality. The best ones bring a chance besides. */
  refineAttrs: Attributes;
  refineRates: Attributes;
  refineStrength: Record<number, number>;
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface BloodlineTables {
  BloodlineConfig?: Rows<BloodlineRow>;
  BloodlineBaseConfig?: BloodlineBase;
  /** By quality, then by how many are used up; the rate is in percent. */
  BloodlineComposeConfig?: Rows<Rows<{ count: number; rate: number }>>;
  BloodlineGradeConfig?: Rows<Rows<GradeRow>>;
  BloodlineEchoConfig?: Rows<{ level: number; attributeType: Attributes }>;
  /** By quality, then by how many attributes are there. */
  BloodlineRefineConfig?: Rows<Rows<{ costs: Stack[] }>>;
  BloodlineRefineRangeConfig?: Rows<StarRow>;
  BloodlineSkillConfig?: Rows<{ tagType: number; tags: number[] }>;
  BloodlineSkillTagConfig?: Rows<{ id: number; icon: string; desc: number; descColor: number }>;
}

/** From this star on an attribute is something rare, and from the other one on a treasure. */
export const [RARE_STAR, TREASURED_STAR] = [5, 7];
/** From these qualities on a bloodline can be swapped, and single attributes refined anew. */
export const [SWAPPED_FROM, SPECIAL_FROM] = [7, 9];
/** What refining takes, and what refines one attribute anew. */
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

/** Where a bloodline stands between two tiers, in points. */
export interface TierProgress {
  curTier: number;
  /** The points at which this tier has begun, and those of the next one; at the last tier they are the same. */
  leftScore: number;
  rightScore: number;
  curScore: number;
}

export function progressOf(tables: BloodlineTables, bloodline: Pick<Bloodline, 'id' | 'refineList'>): TierProgress {
  const { BloodlineRefineRangeConfig: stars, BloodlineGradeConfig: grades } = tables;
  const curScore = bloodline.refineList.reduce((sum, { star }) => sum + (stars?.[star]?.score ?? 0), 0);
  const tiers = values(grades?.[qualityOf(tables, bloodline)]).map(({ score }) => score);
  const curTier = Math.max(
    0,
    tiers.findLastIndex((score) => score <= curScore),
  );
  const leftScore = tiers[curTier] ?? 0;
  return { curTier, leftScore, rightScore: tiers[curTier + 1] ?? leftScore, curScore };
}

export const tierOf = (tables: BloodlineTables, bloodline: Pick<Bloodline, 'id' | 'refineList'>): number =>
  progressOf(tables, bloodline).curTier;

// ---- strength

export const gradeAttributes = (tables: BloodlineTables, quality: number, tier: number): Attributes =>
  tables.BloodlineGradeConfig?.[quality]?.[tier]?.attrs ?? {};

/** Of all its attributes together. */
export const refinedAttributes = ({ refineList }: Pick<Bloodline, 'refineList'>): Attributes =>
  refineList.reduce<Attributes>((sum, { attrs }) => addAttributes(sum, attrs), {});

/** What a bloodline gives when it is worn, with the echo of the highest tier ever reached. That stays without any. */
export function wornAttributes(tables: BloodlineTables, maxTier: number, worn?: Bloodline | null): Attributes {
  const sum = addAttributes({}, tables.BloodlineEchoConfig?.[maxTier]?.attributeType);
  if (!worn) return sum;
  addAttributes(sum, gradeAttributes(tables, qualityOf(tables, worn), tierOf(tables, worn)));
  return addAttributes(sum, refinedAttributes(worn));
}

/** A skill of a bloodline at some tier. */
export interface BloodlineSkillInfo {
  skillId: number;
  /** 0 while it is locked. */
  skillLv: number;
  quality: number;
  /** 1 for its blow, 2 for what only the better ones have. */
  tagType: number;
  isMax?: boolean;
  nextTier?: number;
  nextSkillId?: number;
  lock?: boolean;
  /** The tier that unlocks it. */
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

/** What the next attribute costs. Nothing when there is no room. */
export function refineCost(tables: BloodlineTables, bloodline: Bloodline): Stack | undefined {
  if (isFull(tables, bloodline)) return undefined;
  return tables.BloodlineRefineConfig?.[qualityOf(tables, bloodline)]?.[bloodline.refineList.length]?.costs[0];
}

/** What it costs to take back all attributes that are not locked: in coins, or in jade. */
export function backCost(
  { BloodlineRefineRangeConfig: rows }: BloodlineTables,
  { refineList }: Pick<Bloodline, 'refineList'>,
): { plain: Stack; diamond: Stack; stars: number[] } {
  const cost = { plain: { id: 0, count: 0 }, diamond: { id: 0, count: 0 }, stars: [] as number[] };
  for (const { star, lock } of refineList) {
    const { rollBackCost: [plain] = [], rollBackDiamondCost: [diamond] = [] } = rows?.[star] ?? {};
    if (!plain || !diamond) continue;
    cost.plain.id = plain.id;
    cost.diamond.id = diamond.id;
    if (lock) continue;
    cost.plain.count += plain.count;
    cost.diamond.count += diamond.count;
    cost.stars.push(star);
  }
  return cost;
}

/** How likely each star is, as shares. Refining one attribute anew brings a rare one in any case. */
export function starChances(tables: BloodlineTables, luck: number, isSpecial = false): Record<number, number> {
  const rows = values(tables.BloodlineRefineRangeConfig).filter(({ quality }) => !isSpecial || quality >= RARE_STAR);
  const weightOf = (row: StarRow): number => row.weight + luck * row.luck;
  const all = rows.reduce((sum, row) => sum + weightOf(row), 0);
  return Object.fromEntries(rows.map((row) => [row.quality, weightOf(row) / all]));
}

/** Luck grows until something rare comes. */
export const luckAfter = (luck: number, star: number): number => (star >= RARE_STAR ? 0 : luck + 1);

// ---- composing and swapping

/** How many of them a bloodline takes to rise, at least and at most. Nothing for those that cannot. */
export function composeCounts(tables: BloodlineTables, quality: number): [least: number, most: number] | undefined {
  const rows = values(tables.BloodlineComposeConfig?.[quality]);
  return quality < topQuality(tables) && rows.length ? [rows[0].count, rows[rows.length - 1].count] : undefined;
}

/** In percent. */
export const composeRate = (tables: BloodlineTables, quality: number, count: number): number =>
  tables.BloodlineComposeConfig?.[quality]?.[count]?.rate ?? 0;

/** The quality above: some are left out. */
export const nextQuality = (tables: BloodlineTables, quality: number): number =>
  Math.min(...kindsOf(tables).flatMap((row) => (row.quality > quality ? [row.quality] : [])));
