import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** A pet of the player. */
export interface Pet extends OwnRecord {
  id: number;
  level: number;
  /** Board slot starting with 0, or equipment slot −1, −2 or −3. */
  slot: number;
  locked: boolean;
  passiveSkills: number[];
  /** Indices of skills that are not washed. */
  lockSkills: number[];
}

/** The player's complete pet data. */
export interface PetInfo {
  pets: Pet[];
  skillWashLevel: number;
  skillWashExp: number;
  /** Number of unlocked places on the board. */
  fieldCount: number;
  /** Kinds ever obtained, and those whose collection reward was claimed. */
  unlock: number[];
  rewarded: number[];
  /** Quality → desired result of a replacement. */
  wish: Record<number, number>;
}

/** Pet data as some servers send it: without the size of the board and the collection. */
export type SentPets = Omit<PetInfo, 'fieldCount' | 'unlock'> & Partial<Pick<PetInfo, 'fieldCount' | 'unlock'>>;

export enum PetTag {
  Ordinary = 1,
  /** Can only be fed to others. */
  Food = 2,
}

export interface PetRow {
  id: number;
  name: number;
  quality: number;
  /** Element; food has none. */
  type: number;
  tag: PetTag;
  attrIcon: string;
  appearId: number;
  attrs: Attributes;
  attrsUp: Attributes;
  /** Missing for kinds without a reward. */
  atlasReward?: Stack;
  /** The quality of the pets needed for an exchange, or the items that replace them. */
  swapCost: number;
  swapCostItem: Stack;
}

export interface PetQualityRow {
  /** Price of the first level, and its increase per further level. */
  consumes: Stack[];
  addConsumes: Stack[];
  levelMax?: number;
  /** Probability of a successful merge. */
  composeSuccessRate: number;
}

export interface PetSkillRow {
  petLevel: number;
  level: number;
  skill: number;
  extraSkill?: number;
}

export interface PetPassiveRow {
  skillId: number;
  quality: number;
  /** Matching element; 0 for all. */
  type: number;
}

/** `rate`: probabilities by quality; `exp`: required for the next level, 0 at the last one. */
export interface PetWashRow {
  level: number;
  exp: number;
  /** `id`: quality of the skill; `weight`: probability in 1/10000. */
  rate: readonly { id: number; weight: number }[];
}

export interface PetBaseRow {
  /** By slot: fraction of a pet's attributes that the player gets. */
  fightAttrsRate: number[];
  /** Number of steps while the button is held → levels per step. */
  speedUpScale: number[];
  speedUpLevel: number[];
  initialField: number;
  fieldMax: number;
  /** Price in jade by number of bought slots. */
  fieldConsume: number[];
  typeDesc: number[];
  pSkillWashConsume: Stack[];
}

export interface PetTables {
  PetConfig?: Rows<PetRow>;
  PetQualityConfig?: Rows<PetQualityRow>;
  PetBaseConfig?: PetBaseRow;
  PetEggConfig?: Rows<{ consume?: Stack }>;
  /** By pet, then by skill level. */
  PetSkillConfig?: Rows<Rows<PetSkillRow>>;
  PetPassiveSkillConfig?: Rows<PetPassiveRow>;
  PetPassiveSkillWashConfig?: Rows<PetWashRow>;
  PetAttrImproveConfig?: Rows<{ level: number; percent: number }>;
}

/** Systems that unlock the equipment slots. */
export const PLACES = [206, 207, 208];
export const [FREE_EGG, EGG, RARE_EGG] = [24, 25, 26];
/** Items for upgrades, and for washing skills. */
export const [FRUIT, DEW] = [36, 37];
const RATE = 10_000;
const FIRST_WITH_SOUL = 4;

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

/** Converts the number of an equipped pet to its slot, and back. */
export const slotOf = (place: number): number => -(place + 1);
export const placeOf = (slot: number): number => -slot - 1;

export const rowOf = (tables: PetTables, pet: { id: number } | null | undefined): PetRow | undefined =>
  tables.PetConfig?.[pet?.id ?? 0];
export const qualityOf = (tables: PetTables, pet: { id: number }): number => rowOf(tables, pet)?.quality ?? 0;
export const isFood = (tables: PetTables, pet: { id: number }): boolean => rowOf(tables, pet)?.tag === PetTag.Food;
export const mayHaveSoul = (quality: number): boolean => quality >= FIRST_WITH_SOUL;

// ---- attributes

/** Bonus in 1/10000 for the highest level step reached. */
export const levelBonus = ({ PetAttrImproveConfig }: PetTables, level: number): number =>
  values(PetAttrImproveConfig).findLast((step) => step.level <= level)?.percent ?? 0;

export const withBonus = (tables: PetTables, value: number, level: number): number =>
  value * (1 + levelBonus(tables, level) / RATE);

/** The attributes of the pet itself. */
export function petAttributes(tables: PetTables, pet: { id: number; level: number }): Attributes {
  const { attrs = {}, attrsUp = {} } = rowOf(tables, pet) ?? {};
  const grown = (id: string) => attrs[id] + (attrsUp[id] ?? 0) * Math.max(0, pet.level - 1);
  return Object.fromEntries(Object.keys(attrs).map((id) => [id, withBonus(tables, grown(id), pet.level)]));
}

type Fighting = readonly ({ id: number; level: number } | null | undefined)[];

/** Attributes from each equipped pet. */
export const sharesOf = (tables: PetTables, pets: Fighting): Attributes[] =>
  (tables.PetBaseConfig?.fightAttrsRate ?? []).flatMap((rate, place) => {
    const pet = pets[place];
    return pet ? [addAttributes({}, petAttributes(tables, pet), rate / RATE)] : [];
  });

/** Total attributes from the equipped pets. */
export const fightingAttributes = (tables: PetTables, pets: Fighting): Attributes =>
  sharesOf(tables, pets).reduce((sum, share) => addAttributes(sum, share), {});

/** Displayed total, in which each part is rounded to a whole number. */
export function shownAttributes(tables: PetTables, pets: Fighting): Attributes {
  const sum: Attributes = {};
  for (const share of sharesOf(tables, pets))
    for (const [id, value] of Object.entries(share)) sum[id] = (sum[id] ?? 0) + Math.floor(value);
  return sum;
}

/** The skill of a pet, as high as its level has opened it. */
export function mainSkill({ PetSkillConfig }: PetTables, id: number, level: number): PetSkillRow | undefined {
  const steps = values(PetSkillConfig?.[id]);
  return steps.findLast(({ petLevel }) => petLevel <= level) ?? steps[0];
}

/** Whether a skill matches the element of the pet. Other skills have no effect. */
export const suits = (skill: PetPassiveRow | undefined, row: PetRow | undefined): boolean =>
  !!skill && (skill.type === 0 || skill.type === row?.type);

// ---- upgrades

/** Infinite without a maximum in the tables. */
export function levelMax({ PetQualityConfig }: PetTables, quality: number): number {
  const row = PetQualityConfig?.[quality];
  return row ? (row.levelMax ?? Number.POSITIVE_INFINITY) : 0;
}

/** Costs from one level to another; undefined without a price in the tables. */
export function growthCost(tables: PetTables, quality: number, from: number, to = from + 1): Stack | undefined {
  const { consumes: [first] = [], addConsumes: [more] = [] } = tables.PetQualityConfig?.[quality] ?? {};
  if (!first || !more) return undefined;
  let count = 0;
  for (let level = from; level < to; level++) count += first.count + more.count * (level - 1);
  return { id: first.id, count };
}

/** Total level costs, fully refunded by a reset. */
export const spentOn = (tables: PetTables, pet: Pet): Stack | undefined =>
  growthCost(tables, qualityOf(tables, pet), 1, pet.level);

/** Levels per step, after a number of steps while the button is held. */
export function levelsOfStep({ PetBaseConfig }: PetTables, steps: number): number {
  const { speedUpScale = [], speedUpLevel = [] } = PetBaseConfig ?? {};
  const at = speedUpScale.findLastIndex((scale) => steps >= scale);
  return speedUpLevel[Math.max(0, at)] ?? 1;
}

/** The price of the next field, in jade. Nothing when the board is whole. */
export function fieldPrice({ PetBaseConfig }: PetTables, fieldCount: number): number | undefined {
  const { fieldConsume = [], initialField = 0, fieldMax = 0 } = PetBaseConfig ?? {};
  return fieldCount < fieldMax ? (fieldConsume[fieldCount - initialField] ?? fieldConsume.at(-1)) : undefined;
}

/** Price of washing by number of locked skills. The last one repeats. */
export function washCost({ PetBaseConfig }: PetTables, locked: number): Stack | undefined {
  const steps = PetBaseConfig?.pSkillWashConsume ?? [];
  if (!steps.length) return undefined;
  const last = steps.length - 1;
  const within = steps.slice(0, locked + 1).reduce((sum, { count }) => sum + count, 0);
  return { id: steps[0].id, count: within + Math.max(0, locked - last) * steps[last].count };
}

// ---- merging

/** The quality after a merge. Two pets of the seventh quality give one of the ninth; there is no eighth. */
export const nextQuality = (quality: number): number => (quality === 7 ? 9 : quality + 1);

/** The qualities that a merge can give, with their probabilities. */
export const mergeChances = ({ PetQualityConfig }: PetTables): { id: number; value: number }[] =>
  Object.entries(PetQualityConfig ?? {}).flatMap(([quality, row]) =>
    row?.composeSuccessRate ? [{ id: nextQuality(Number(quality)), value: row.composeSuccessRate }] : [],
  );

/** Highest quality available by merging. */
export const bestMerged = (tables: PetTables): number => mergeChances(tables).at(-1)?.id ?? 0;

export const canMerge = (tables: PetTables, a: Pet, b: Pet): boolean =>
  a.uid !== b.uid &&
  !isFood(tables, a) &&
  !isFood(tables, b) &&
  qualityOf(tables, a) === qualityOf(tables, b) &&
  qualityOf(tables, a) < bestMerged(tables);

/** Pairs of pets for automatic merging: by quality, up to a limit, without locked ones and those in `kept`. */
export function mergeGroups(
  tables: PetTables,
  pets: readonly Pet[],
  limit: number,
  kept: (pet: Pet) => boolean,
): Record<number, number[]> {
  const groups: Record<number, number[]> = {};
  const most = Math.min(limit, bestMerged(tables) - 1);
  for (const pet of [...pets].sort((a, b) => a.slot - b.slot)) {
    const quality = qualityOf(tables, pet);
    if (pet.slot < 0 || pet.locked || !quality || quality > most || isFood(tables, pet) || kept(pet)) continue;
    groups[quality] = [...(groups[quality] ?? []), pet.uid];
  }
  return groups;
}

/** Food on the board that may be merged automatically. */
export const looseFood = (tables: PetTables, pets: readonly Pet[]): Pet[] =>
  pets.filter((pet) => pet.slot >= 0 && !pet.locked && isFood(tables, pet));

/** Next step of automatic merging: a merge, or a food pet for another one. The first pet is consumed and the second one's slot is kept. */
export function nextJoin(
  tables: PetTables,
  pets: readonly Pet[],
  limit: number,
  kept: (pet: Pet) => boolean,
): { kind: 'merge' | 'feed'; uid: number; targetUid: number } | undefined {
  const group = Object.values(mergeGroups(tables, pets, limit, kept)).find(({ length }) => length > 1);
  if (group) return { kind: 'merge', uid: group[0], targetUid: group[1] };
  const food = looseFood(tables, pets).filter((pet) => !kept(pet));
  if (food.length < 2) return undefined;
  const eater = food.reduce((best, pet) => (qualityOf(tables, pet) > qualityOf(tables, best) ? pet : best));
  return { kind: 'feed', uid: food.find((pet) => pet !== eater)!.uid, targetUid: eater.uid };
}
