import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes, powerOfAttributes } from '../../ui/values/attributes';
import { evaluate } from './formula';

/** A pet soul. The player has at most one of each kind. */
export interface PetSoul {
  id: number;
  star: number;
  /** Awakening grade: 0, 1 or 2. */
  special: number;
  /** Attribute → how much of its highest value the soul has, in ten-thousandths. */
  attrRatio: Attributes;
  /** Pill → number taken. */
  attrDrugUse: Record<string, number>;
  passive: number[];
  life: number;
  /** Number of washes since the last awakening. */
  wash: number;
  /** The uid of the pet that carries it; −1 for none. */
  petUid: number;
}

/** Souls carried by another player's pets. */
export interface CarriedSouls {
  petSouls: (PetSoul | null)[];
  attr: Attributes;
  mainData?: PetSoul;
}

/** Result of a wash, which the player can accept or discard. Members that a server leaves out stay as they are. */
export type WashResult = Pick<PetSoul, 'id' | 'special' | 'attrRatio' | 'passive'> & Partial<Pick<PetSoul, 'life'>>;

/** Kind of skill in a cell. */
export enum SoulSkill {
  Passive,
  Active,
  Star,
  Life,
  Special,
}
export enum SkillState {
  Owned,
  Locked,
  Open,
  Closed,
}

export interface PetSoulRow {
  id: number;
  name: number;
  quality: number;
  /** Element, as for pets. */
  races: number;
  appearId: number;
  icon: string;
  halfImage: string;
  maxAttr: Attributes;
  mainAttr: number[];
  /** By awakening grade. */
  activeSkills: number[];
  specialSkills: number[];
  starSkills: number[];
  initialPassiveSkill: number[];
  initialLifeSkill: number;
  atlasReward: Stack[];
}

/** By quality, then by star. */
export interface PetSoulStarRow {
  /** Increase of the maximum values in 1/10000. */
  attrRate: number;
  /** Points for a guaranteed star upgrade; 0 at the last one. */
  require: number;
  usageLimit: Record<string, number>;
  /** Attributes of the player, independent of whether a pet carries the soul. */
  attrs: Attributes;
  coercion: number;
}

export interface PetSoulSkillRow {
  name: number;
  icon: string;
  mark: string;
  describe: number;
  formula: string[];
  parameter: number[][];
  /** Star skill: attribute → increase of its maximum in 1/10000. */
  attrs?: Attributes;
  /** Effect on the pet's attack, in percent by the first formula. */
  helps?: 'strength' | 'heals' | 'shields';
}

export interface SupportRow {
  id: number;
  /** Increase of the minimum values, minimum number of passive skills, two unused values, and whether it halves the price. */
  privilege: number[];
  showType: number;
  showParam: number;
  useQuality: [least: number, most: number];
  priority: number;
}

export interface CoercionRow {
  stage: number;
  coercion: number;
  attrs?: Attributes;
  limitLevelUp: number;
}

export interface SpecialRow {
  specialAdd: number;
  refiningCostRate: number;
  hardGuaranteed: number;
  drop: number;
  /** Probability in 1/10000 that a wash raises the awakening grade. */
  rate: number;
}

export interface MaterialRow {
  id: number;
  element: number;
  sort: number;
  score: number;
}

export interface PillRow {
  id: number;
  type: number;
  limit: number;
  attrs: Attributes;
}

export interface SoulBaseRow {
  maxUpgradeSlotCount: number;
  extraValuePercent: number;
  upgradeMinRequire: number;
  upgradeLightRule: number[];
  resetConsume: Stack;
  initialAttr: number;
  privilegeQuality: number[];
  qualityFilter: number[];
  assignShow: number[];
  autoRefining: number;
  autoRefiningQuality: number;
}

export interface PetSoulTables {
  PetSoulConfig?: Rows<PetSoulRow>;
  PetSoulQualityConfig?: Rows<{
    refiningCost: Stack;
    special: number;
    unlockConditions: number[];
    /** Loyalty that guarantees a catch. */
    point: number;
  }>;
  PetSoulSpecialConfig?: Rows<SpecialRow>;
  PetSoulRefiningConfig?: Rows<Rows<{ minPercent: number; skillCountShow: number }>>;
  PetSoulUpgradeConfig?: Rows<Rows<PetSoulStarRow>>;
  PetSoulPillConfig?: Rows<PillRow>;
  PetSoulUpgradeMaterialConfig?: Rows<MaterialRow>;
  PetSoulBaseConfig?: SoulBaseRow;
  PetSoulSkillRefiningPrivilegeConfig?: Rows<SupportRow>;
  PetSoulSkillRefiningConfig?: Rows<{ id: number; showSort: number; weight: number }>;
  PetSoulSkillDescribeConfig?: Rows<PetSoulSkillRow>;
  PetSoulLifeSkillConfig?: Rows<{ id: number; level: number }>;
  CoercionConfig?: Rows<CoercionRow>;
}

/** Tables of other features. */
interface Neighbours {
  AttrConfig?: Rows<{ defineLinkId?: Attributes; power?: number }>;
  PetBaseConfig?: { fightAttrsRate: number[] };
}
export type AllTables = PetSoulTables & Neighbours;

const RATE = 10_000;
export const MOST_PASSIVE = 5;
/** Fractions of the maximum from which a value is marked as good, and as best. */
const [GOOD, BEST] = [8000, 9500];
export const [BEST_MARK, MAIN_MARK, GOOD_MARK] = [1, 2, 3];

export const soulRow = (tables: PetSoulTables, id: number): PetSoulRow | undefined => tables.PetSoulConfig?.[id];
export const starRow = (tables: PetSoulTables, quality: number, star: number): PetSoulStarRow | undefined =>
  tables.PetSoulUpgradeConfig?.[quality]?.[star];
export const starRowOf = (tables: PetSoulTables, { id, star }: Pick<PetSoul, 'id' | 'star'>) =>
  starRow(tables, soulRow(tables, id)?.quality ?? 0, star);
export const washRow = (tables: PetSoulTables, { id, special }: Pick<PetSoul, 'id' | 'special'>) =>
  tables.PetSoulRefiningConfig?.[soulRow(tables, id)?.quality ?? 0]?.[special];

export const maxStar = (tables: PetSoulTables, id: number): number =>
  Math.max(0, ...Object.keys(tables.PetSoulUpgradeConfig?.[soulRow(tables, id)?.quality ?? 0] ?? {}).map(Number));

/** The highest awakening grade of a quality; 0 if its souls never awaken. */
export const maxSpecial = (tables: PetSoulTables, quality: number): number =>
  (tables.PetSoulQualityConfig?.[quality]?.special ?? 0) > 0
    ? Math.max(0, ...Object.keys(tables.PetSoulSpecialConfig ?? {}).map(Number))
    : 0;

/** Maximum level of the life skill. Each awakening grade raises it. */
export const maxLifeSkill = (tables: PetSoulTables, life: number, quality: number, special: number): number =>
  life + Math.max(0, maxSpecial(tables, quality) - special);

// ---- attributes

/** Increase of the maximum values by unlocked star skills. */
export function starSkillRates(tables: PetSoulTables, id: number, star: number): Attributes {
  const row = soulRow(tables, id);
  const stars = tables.PetSoulQualityConfig?.[row?.quality ?? 0]?.unlockConditions ?? [];
  return (row?.starSkills ?? []).reduce<Attributes>(
    (sum, skill, i) =>
      star >= (stars[i] ?? 0) ? addAttributes(sum, tables.PetSoulSkillDescribeConfig?.[skill]?.attrs) : sum,
    {},
  );
}

export interface SoulAttributes {
  attrs: Attributes;
  maxAttrs: Attributes;
  minAttrs: Attributes;
}

/** Current, maximum and minimum attributes of a soul. */
export function soulAttributes(tables: PetSoulTables, soul: PetSoul): SoulAttributes {
  const sum: SoulAttributes = { attrs: {}, maxAttrs: {}, minAttrs: {} };
  const row = soulRow(tables, soul.id);
  if (!row) return sum;
  const rates = starSkillRates(tables, soul.id, soul.star);
  const { attrRate = 0 } = starRowOf(tables, soul) ?? {};
  const { specialAdd = 0 } = tables.PetSoulSpecialConfig?.[soul.special] ?? {};
  const { minPercent = 0 } = washRow(tables, soul) ?? {};
  for (const [id, ratio] of Object.entries(soul.attrRatio)) {
    const base = row.maxAttr[id];
    if (!base) continue;
    // Multiply whole numbers and divide at the end, to avoid rounding errors: 2000 × 1.2 × 1.1 must give 2640.
    const grown = (base * (RATE + attrRate + (rates[id] ?? 0)) * (RATE + specialAdd)) / RATE;
    const most = Math.floor(grown / RATE);
    sum.maxAttrs[id] = most;
    sum.minAttrs[id] = Math.floor((most * minPercent) / RATE);
    sum.attrs[id] = Math.floor((grown * ratio) / RATE / RATE);
  }
  for (const [id, count] of Object.entries(soul.attrDrugUse)) {
    const pill = tables.PetSoulPillConfig?.[id];
    if (pill?.type === 1) addAttributes(sum.attrs, pill.attrs, count);
  }
  return sum;
}

/** Score for comparing souls. */
export const scoreOf = (tables: AllTables, soul: PetSoul): number =>
  powerOfAttributes(soulAttributes(tables, soul).attrs, tables.AttrConfig);

/** Quality of the washed values in 1/10000. Awakened souls rank higher. */
export function scoreRate({ PetSoulSpecialConfig }: PetSoulTables, { attrRatio, special }: PetSoul): number {
  const ratios = Object.values(attrRatio);
  const mean = ratios.reduce((sum, ratio) => sum + ratio, 0) / (ratios.length || 1);
  return Math.floor((mean * (RATE + (PetSoulSpecialConfig?.[special]?.specialAdd ?? 0))) / RATE);
}

export const markOf = (rate: number): number => (rate >= BEST ? BEST_MARK : rate >= GOOD ? GOOD_MARK : 0);
/** Mark of a value, also used by automatic washing. */
export const markIn = ({ attrs, maxAttrs }: SoulAttributes, id: number | string): number =>
  maxAttrs[id] ? markOf((attrs[id] / maxAttrs[id]) * RATE) : 0;

/** Player attributes from the stars of all souls. */
export const starAttributes = (tables: PetSoulTables, souls: readonly PetSoul[]): Attributes =>
  souls.reduce<Attributes>((sum, soul) => addAttributes(sum, starRowOf(tables, soul)?.attrs), {});

export const coercionOf = (tables: PetSoulTables, souls: readonly PetSoul[]): number =>
  souls.reduce((sum, soul) => sum + (starRowOf(tables, soul)?.coercion ?? 0), 0);

/** Stage reached with these points; 0 for none. */
export const stageOf = (tables: PetSoulTables, points: number): number =>
  Math.max(0, ...records(tables.CoercionConfig).flatMap(({ stage, coercion }) => (coercion <= points ? [stage] : [])));

/** Additional levels for pets with souls, from the reached stage. */
export const extraPetLevels = (tables: PetSoulTables, souls: readonly PetSoul[]): number =>
  tables.CoercionConfig?.[stageOf(tables, coercionOf(tables, souls))]?.limitLevelUp ?? 0;

/** Total player attributes from souls. `placeOf` returns the slot of a pet; −1 if it is not equipped. */
export function roleAttributes(
  tables: AllTables,
  souls: readonly PetSoul[],
  placeOf: (petUid: number) => number,
): Attributes {
  const sum: Attributes = {};
  for (const soul of souls) {
    const place = soul.petUid > 0 ? placeOf(soul.petUid) : -1;
    const rate = tables.PetBaseConfig?.fightAttrsRate[place];
    if (!rate) continue;
    for (const [id, value] of Object.entries(soulAttributes(tables, soul).attrs))
      addAttributes(sum, tables.AttrConfig?.[id]?.defineLinkId, Math.floor((rate * value) / RATE));
  }
  addAttributes(sum, starAttributes(tables, souls));
  const stage = stageOf(tables, coercionOf(tables, souls));
  return addAttributes(sum, tables.CoercionConfig?.[stage]?.attrs);
}

// ---- skills

export interface SkillCell {
  id: number;
  type: SoulSkill;
  state: SkillState;
  /** Values for the numbers in its text. */
  petSoulAttrs: Attributes | null;
  /** Star that unlocks it. */
  lockParam?: number;
  /** The cell is drawn on a bright background. */
  isLight?: boolean;
}

/** Skills of a soul in two rows of five. While washing, only those that can change. */
export function skillCells(tables: PetSoulTables, soul: PetSoul, isWashing: boolean): SkillCell[] {
  const row = soulRow(tables, soul.id);
  if (!row) return [];
  const { special, star, life, passive } = soul;
  const quality = tables.PetSoulQualityConfig?.[row.quality];
  const petSoulAttrs = soulAttributes(tables, soul).attrs;
  const cell = (id: number, type: SoulSkill, isOpen = true): SkillCell => ({
    id,
    type,
    state: isOpen ? SkillState.Owned : SkillState.Locked,
    petSoulAttrs,
  });
  const empty = (count: number, state: SkillState): SkillCell[] =>
    Array.from({ length: Math.max(0, count) }, () => ({ id: 0, type: SoulSkill.Passive, state, petSoulAttrs: null }));
  const cells: SkillCell[] = [];
  if (!isWashing) {
    cells.push(cell(row.activeSkills[special], SoulSkill.Active));
    if ((quality?.special ?? 0) > 0)
      cells.push(cell(row.specialSkills[Math.max(0, special - 1)], SoulSkill.Special, special > 0));
  }
  cells.push(cell(life, SoulSkill.Life));
  if (!isWashing) {
    for (const [i, id] of row.starSkills.entries()) {
      const lockParam = quality?.unlockConditions[i] ?? 0;
      cells.push({ ...cell(id, SoulSkill.Star, star >= lockParam), lockParam });
    }
    cells.push(...empty(MOST_PASSIVE - cells.length, SkillState.Closed));
  }
  const open = washRow(tables, soul)?.skillCountShow ?? 0;
  return [
    ...cells,
    ...passive.map((id) => cell(id, SoulSkill.Passive)),
    ...empty(open - passive.length, SkillState.Open),
    ...empty(MOST_PASSIVE - Math.max(open, passive.length), SkillState.Closed),
  ];
}

/** The numbers in a skill's description, with one decimal. */
export const skillNumbers = (row: PetSoulSkillRow, attributes: Attributes): number[] =>
  row.formula.map((formula, i) => {
    const given = (row.parameter[i] ?? []).map((id) => attributes[id] ?? 0);
    return Math.floor(evaluate(formula, given) * 10 + 1e-6) / 10;
  });

/** Bonus of a soul's skills to the attack of its pet, as fractions. */
export function blowHelp(tables: PetSoulTables, soul: PetSoul): { strength: number; heals: number; shields: number } {
  const help = { strength: 0, heals: 0, shields: 0 };
  const { attrs } = soulAttributes(tables, soul);
  for (const { id, state } of skillCells(tables, soul, false)) {
    const row = state === SkillState.Owned ? tables.PetSoulSkillDescribeConfig?.[id] : undefined;
    if (row?.helps) help[row.helps] += (skillNumbers(row, attrs)[0] ?? 0) / 100;
  }
  return help;
}

// ---- washing

/** 100 × 1.1 is a little more than 110. */
const ROUNDING_ERROR = 1e-6;

/** The price of a wash. `withSupport` includes the optional item. */
export function washCost(tables: PetSoulTables, soul: PetSoul, support: number, withSupport: boolean): Stack[] {
  const cost = tables.PetSoulQualityConfig?.[soulRow(tables, soul.id)?.quality ?? 0]?.refiningCost;
  if (!cost) return [];
  const isHalf = support > 0 && (tables.PetSoulSkillRefiningPrivilegeConfig?.[support]?.privilege[4] ?? 0) > 0;
  const { refiningCostRate = 1 } = tables.PetSoulSpecialConfig?.[soul.special] ?? {};
  const count = Math.ceil((cost.count * refiningCostRate) / (isHalf ? 2 : 1) - ROUNDING_ERROR);
  return [{ id: cost.id, count }, ...(withSupport && support > 0 ? [{ id: support, count: 1 }] : [])];
}

/** Whether an item helps with the washing of a soul. */
export function canSupport(tables: PetSoulTables, soul: PetSoul, support: number): boolean {
  const { useQuality } = tables.PetSoulSkillRefiningPrivilegeConfig?.[support] ?? {};
  const quality = soulRow(tables, soul.id)?.quality ?? 0;
  return !!useQuality && quality >= useQuality[0] && quality <= useQuality[1];
}

/** The soul as it would be with a result. */
export const withResult = (soul: PetSoul, result: WashResult): PetSoul => ({
  ...soul,
  ...result,
  // A higher awakening grade resets the counter.
  wash: result.special > soul.special ? 0 : soul.wash,
});

/** The soul with its maximum upgrades. */
export function fullyGrown(tables: PetSoulTables, soul: PetSoul): PetSoul {
  const quality = soulRow(tables, soul.id)?.quality ?? 0;
  return {
    ...soul,
    star: maxStar(tables, soul.id),
    special: maxSpecial(tables, quality),
    attrRatio: Object.fromEntries(Object.keys(soul.attrRatio).map((id) => [id, RATE])),
    attrDrugUse: { ...soul.attrDrugUse },
    passive: [...soul.passive],
    life: maxLifeSkill(tables, soul.life, quality, soul.special),
  };
}

/** Initial state of a soul, also for previews. */
export function newSoul(tables: PetSoulTables, id: number): PetSoul | undefined {
  const row = soulRow(tables, id);
  const ratio = tables.PetSoulBaseConfig?.initialAttr ?? 0;
  return (
    row && {
      id,
      star: 0,
      special: 0,
      attrRatio: Object.fromEntries(Object.keys(row.maxAttr).map((attribute) => [attribute, ratio])),
      attrDrugUse: {},
      passive: [...row.initialPassiveSkill],
      life: row.initialLifeSkill,
      wash: 0,
      petUid: -1,
    }
  );
}

// ---- stars

export type Materials = Record<string, number>;

/** Points of a material for a soul. The same element gives more. */
export function materialScore(tables: PetSoulTables, id: number, material: MaterialRow | undefined): number {
  if (!material) return 0;
  const isSame = material.element === soulRow(tables, id)?.races;
  return isSame
    ? (material.score * (RATE + (tables.PetSoulBaseConfig?.extraValuePercent ?? 0))) / RATE
    : material.score;
}

export const materialsScore = (tables: PetSoulTables, id: number, items: Materials): number =>
  Object.entries(items).reduce(
    (sum, [item, count]) => sum + count * materialScore(tables, id, tables.PetSoulUpgradeMaterialConfig?.[item]),
    0,
  );

/** Probability in 1/10000 of the next star. Above 10000 there are more materials than needed. */
export function starChance(tables: PetSoulTables, soul: PetSoul, items: Materials): number {
  const { require = 0 } = starRowOf(tables, soul) ?? {};
  return require > 0 ? Math.floor((materialsScore(tables, soul.id, items) / require) * RATE + 1e-6) : 0;
}

/** Automatic selection of materials. */
export function bestMaterials(tables: PetSoulTables, soul: PetSoul, countOf: (id: number) => number): Materials {
  const need = starRowOf(tables, soul)?.require ?? 0;
  const chosen: Materials = {};
  if (need <= 0) return chosen;
  const races = soulRow(tables, soul.id)?.races;
  const stacks = records(tables.PetSoulUpgradeMaterialConfig)
    .map((row) => ({ row, count: countOf(row.id), score: materialScore(tables, soul.id, row) }))
    .filter(({ count, score }) => count > 0 && score > 0)
    .sort(
      (a, b) =>
        Number(b.row.element === races) - Number(a.row.element === races) || b.count * b.score - a.count * a.score,
    );
  let sum = 0;
  for (const { row, count, score } of stacks.slice(0, tables.PetSoulBaseConfig?.maxUpgradeSlotCount ?? 0)) {
    if (sum + count * score >= need) {
      chosen[row.id] = Math.ceil((need - sum) / score);
      break;
    }
    chosen[row.id] = count;
    sum += count * score;
  }
  return chosen;
}

// ---- pills

/** Maximum number of a pill, and of all pills, at the soul's star. */
export const pillLimit = (tables: PetSoulTables, soul: PetSoul, pill: PillRow): number =>
  Math.floor(((starRowOf(tables, soul)?.usageLimit[pill.type] ?? 0) * pill.limit) / RATE);
export const allPillsLimit = (tables: PetSoulTables, soul: PetSoul): number =>
  Object.values(starRowOf(tables, soul)?.usageLimit ?? {}).reduce((sum, limit) => sum + limit, 0);
export const pillsTaken = ({ attrDrugUse }: PetSoul): number =>
  Object.values(attrDrugUse).reduce((sum, count) => sum + count, 0);

// ---- sending souls out

/** Sorts the souls of a race: first by the life skill, then by quality. */
export const bestFirst = (tables: PetSoulTables, souls: readonly PetSoul[]): PetSoul[] =>
  [...souls].sort(
    (a, b) => b.life - a.life || (soulRow(tables, b.id)?.quality ?? 0) - (soulRow(tables, a.id)?.quality ?? 0),
  );

export const ofRace = (tables: PetSoulTables, souls: readonly PetSoul[], race: number): PetSoul[] =>
  bestFirst(
    tables,
    souls.filter(({ id }) => soulRow(tables, id)?.races === race),
  );
