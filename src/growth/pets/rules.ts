import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

/** A pet of the player. */
export interface Pet extends OwnRecord {
  id: number;
  level: number;
  /** A field of the board, from 0 on, or a place beside the player: −1, −2 and −3. */
  slot: number;
  locked: boolean;
  passiveSkills: number[];
  /** The places of those that stay when the others are washed. */
  lockSkills: number[];
}

/** All that the player has of pets. */
export interface PetInfo {
  pets: Pet[];
  skillWashLevel: number;
  skillWashExp: number;
  /** Fields of the board that are open. */
  fieldCount: number;
  /** Kinds that he has ever had, and those whose gift of the hand-book he has taken. */
  unlock: number[];
  rewarded: number[];
  /** Quality → the kind that he wishes for when a pet is replaced. */
  wish: Record<number, number>;
}

export enum PetTag {
  Ordinary = 1,
  /** Only made to be eaten by others. */
  Food = 2,
}

export interface PetRow {
  id: number;
  name: number;
  quality: number;
  /** Its element; food has none. */
  type: number;
  tag: PetTag;
  attrIcon: string;
  appearId: number;
  attrs: Attributes;
  attrsUp: Attributes;
  atlasReward: Stack;
  /** The quality of the pets that a replacement costs, or the items in their place. */
  swapCost: number;
  swapCostItem: Stack;
}

export interface PetQualityRow {
  /** For the first level, and what each further one costs more. */
  consumes: Stack[];
  addConsumes: Stack[];
  levelMax: number;
  /** How likely two of it become one of the next quality. */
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
  /** The element that it suits; 0 suits all. */
  type: number;
}

/** `rate` is by quality; `exp` leads to the next level, 0 at the last one. */
export interface PetWashRow {
  level: number;
  exp: number;
  rate: Record<number, number>;
}

export interface PetBaseRow {
  /** By place: how much of a pet's attributes the player gets. */
  fightAttrsRate: number[];
  /** From so many steps of one press on, a step is so many levels. */
  speedUpScale: number[];
  speedUpLevel: number[];
  initialField: number;
  fieldMax: number;
  /** In jade, by how many fields were bought. */
  fieldConsume: number[];
  typeDesc: number[];
  pSkillWashConsume: Stack[];
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface PetTables {
  PetConfig?: Rows<PetRow>;
  PetQualityConfig?: Rows<PetQualityRow>;
  PetBaseConfig?: PetBaseRow;
  PetEggConfig?: Rows<{ consume?: Stack }>;
  /** By pet and level of the skill. */
  PetSkillConfig?: Rows<Rows<PetSkillRow>>;
  PetPassiveSkillConfig?: Rows<PetPassiveRow>;
  PetPassiveSkillWashConfig?: Rows<PetWashRow>;
  PetAttrImproveConfig?: Rows<{ level: number; percent: number }>;
}

/** What opens the places beside the player, one after the other. */
export const PLACES = [206, 207, 208];
export const [FREE_EGG, EGG, RARE_EGG] = [24, 25, 26];
/** Makes pets grow, and washes their skills. */
export const [FRUIT, DEW] = [36, 37];
const RATE = 10_000;
const FIRST_WITH_SOUL = 4;

const values = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

/** The slot of a place beside the player, and back. */
export const slotOf = (place: number): number => -(place + 1);
export const placeOf = (slot: number): number => -slot - 1;

export const rowOf = (tables: PetTables, pet: { id: number } | null | undefined): PetRow | undefined =>
  tables.PetConfig?.[pet?.id ?? 0];
export const qualityOf = (tables: PetTables, pet: { id: number }): number => rowOf(tables, pet)?.quality ?? 0;
export const isFood = (tables: PetTables, pet: { id: number }): boolean => rowOf(tables, pet)?.tag === PetTag.Food;
export const mayHaveSoul = (quality: number): boolean => quality >= FIRST_WITH_SOUL;

// ---- strength

/** What the highest step that a pet has reached adds to its attributes, in ten-thousandths. */
export const levelBonus = ({ PetAttrImproveConfig }: PetTables, level: number): number =>
  values(PetAttrImproveConfig).findLast((step) => step.level <= level)?.percent ?? 0;

export const withBonus = (tables: PetTables, value: number, level: number): number =>
  value * (1 + levelBonus(tables, level) / RATE);

/** The attributes of a pet by itself. */
export function petAttributes(tables: PetTables, pet: { id: number; level: number }): Attributes {
  const { attrs = {}, attrsUp = {} } = rowOf(tables, pet) ?? {};
  const grown = (id: string) => attrs[id] + (attrsUp[id] ?? 0) * Math.max(0, pet.level - 1);
  return Object.fromEntries(Object.keys(attrs).map((id) => [id, withBonus(tables, grown(id), pet.level)]));
}

type Fighting = readonly ({ id: number; level: number } | null | undefined)[];

/** What each of those beside the player gives him, by their places. */
export const sharesOf = (tables: PetTables, pets: Fighting): Attributes[] =>
  (tables.PetBaseConfig?.fightAttrsRate ?? []).flatMap((rate, place) => {
    const pet = pets[place];
    return pet ? [addAttributes({}, petAttributes(tables, pet), rate / RATE)] : [];
  });

/** What they give him together. */
export const fightingAttributes = (tables: PetTables, pets: Fighting): Attributes =>
  sharesOf(tables, pets).reduce((sum, share) => addAttributes(sum, share), {});

/** The same as others read it: each share is a whole number. */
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

/** Whether a skill suits the element of a pet. Others do nothing for it. */
export const suits = (skill: PetPassiveRow | undefined, row: PetRow | undefined): boolean =>
  !!skill && (skill.type === 0 || skill.type === row?.type);

// ---- growing

export const levelMax = ({ PetQualityConfig }: PetTables, quality: number): number =>
  PetQualityConfig?.[quality]?.levelMax ?? 0;

/** What the step from one level to a later one costs. Nothing when the tables name no price. */
export function growthCost(tables: PetTables, quality: number, from: number, to = from + 1): Stack | undefined {
  const { consumes: [first] = [], addConsumes: [more] = [] } = tables.PetQualityConfig?.[quality] ?? {};
  if (!first || !more) return undefined;
  let count = 0;
  for (let level = from; level < to; level++) count += first.count + more.count * (level - 1);
  return { id: first.id, count };
}

/** What has gone into the levels of a pet. Who starts it anew gets all of it back. */
export const spentOn = (tables: PetTables, pet: Pet): Stack | undefined =>
  growthCost(tables, qualityOf(tables, pet), 1, pet.level);

/** How many levels one step brings, after so many steps of one press. */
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

/** Each locked skill makes washing dearer; beyond the list it is the last step again. */
export function washCost({ PetBaseConfig }: PetTables, locked: number): Stack | undefined {
  const steps = PetBaseConfig?.pSkillWashConsume ?? [];
  if (!steps.length) return undefined;
  const last = steps.length - 1;
  const within = steps.slice(0, locked + 1).reduce((sum, { count }) => sum + count, 0);
  return { id: steps[0].id, count: within + Math.max(0, locked - last) * steps[last].count };
}

// ---- merging

/** Two pets of the seventh quality become one of the ninth; there is no eighth. */
export const nextQuality = (quality: number): number => (quality === 7 ? 9 : quality + 1);

/** Which quality comes from merging, and how likely it does. */
export const mergeChances = ({ PetQualityConfig }: PetTables): { id: number; value: number }[] =>
  Object.entries(PetQualityConfig ?? {}).flatMap(([quality, row]) =>
    row?.composeSuccessRate ? [{ id: nextQuality(Number(quality)), value: row.composeSuccessRate }] : [],
  );

/** No merging leads beyond this quality. */
export const bestMerged = (tables: PetTables): number => mergeChances(tables).at(-1)?.id ?? 0;

export const canMerge = (tables: PetTables, a: Pet, b: Pet): boolean =>
  a.uid !== b.uid &&
  !isFood(tables, a) &&
  !isFood(tables, b) &&
  qualityOf(tables, a) === qualityOf(tables, b) &&
  qualityOf(tables, a) < bestMerged(tables);

/** Pets of the board that are merged without asking: by quality, up to a limit, and none that is locked or `kept`. */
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

/** Food on the board that may be put together without asking. */
export const looseFood = (tables: PetTables, pets: readonly Pet[]): Pet[] =>
  pets.filter((pet) => pet.slot >= 0 && !pet.locked && isFood(tables, pet));

/** What the automatic run does next: a merge, or one food that eats another. The first one is used up for the second one's place. */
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
