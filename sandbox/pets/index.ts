/*
 * Manages a player's pets: hatching, merging, feeding, upgrading, and their part in fights. The
 * state is `player.pets`, and a pet's `slot` tells where it is: negative slots are fighting
 * places, slots from 0 are fields of the board. Pets come in through `create` and leave through
 * `remove`, which also notifies the other features so that they can release what was bound to the
 * pet. Handlers change the found pet directly, without writing a copy back. `petAuto` combines the
 * same hatching, merging and feeding steps in a loop until nothing more can be done.
 */
import { petSkillRule } from '../../content/pets/skills';
import { Pos } from '../../src/battle/record/positions';
import { records } from '../../src/core/config/rows';
import { Item, Share } from '../../src/core/ids';
import { dropRecords, putRecord, recordOf } from '../../src/growth/base/records';
import { extraPetLevels } from '../../src/growth/petSouls/rules';
import type { PetNews } from '../../src/growth/pets/messages';
import {
  bestMerged,
  canMerge,
  DEW,
  EGG,
  FREE_EGG,
  FRUIT,
  fieldPrice,
  fightingAttributes,
  growthCost,
  isFood,
  levelMax,
  mainSkill,
  mayHaveSoul,
  nextJoin,
  nextQuality,
  type Pet,
  type PetInfo,
  type PetRow,
  PetTag,
  PLACES,
  placeOf,
  qualityOf,
  RARE_EGG,
  rowOf,
  slotOf,
  spentOn,
  suits,
  washCost,
} from '../../src/growth/pets/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Ally } from '../fights/contenders';
import { improved } from '../fights/skills';
import { countOf, give, type Reward, type Stack, take } from '../items/counts';
import { sendLetter } from '../mail';

declare module '../core/records' {
  interface Player {
    /**
     * `newest` is the last uid that was assigned. It only grows, so uids aren't reused, and 0
     * means that the player never had a pet.
     */
    pets: PetInfo & { newest: number };
  }
}

declare module '../core/Feature' {
  interface Feature {
    /** Pets that are connected to something, such as a soul. They are not merged automatically. */
    boundPets?(context: Context): number[];
    /** Called for pets that were removed or transformed, so that connected objects are released. */
    petsGone?(context: Context, uids: readonly number[]): void;
    /** Bonus of an object carried by a pet to the pet's attack, as fractions. */
    blowHelp?(context: Context, uid: number): { strength: number; heals: number; shields: number } | undefined;
  }
}

const PET = 6;
const FEATHER = 48;
const MOST_ID = 2 ** 31;
const ALWAYS = 10_000;
const FIRST_PET = 25_024;
/** Egg → the qualities that can hatch, with their weights. */
const HATCHES: Record<number, Record<number, number>> = {
  [FREE_EGG]: { 1: 60, 2: 30, 3: 10 },
  [EGG]: { 1: 30, 2: 35, 3: 25, 4: 10 },
  [RARE_EGG]: { 3: 50, 4: 35, 5: 15 },
};
/**
 * Chance that a hatched pet is food instead of an ordinary one, if the drawn quality has food.
 */
const FOOD_SHARE = 0.1;
/** Eggs that automatic merging opens, and the maximum number per run. */
const [LOOSE_EGGS, MOST_EGGS] = [[FREE_EGG, EGG], 500];
/**
 * The system that must be unlocked for `petAuto`.
 */
const AUTO_MERGE = 229;
/** Fruit value of food by quality. */
const foodValue = (quality: number): number => 20 * 3 ** (quality / 2);
/** Number of secondary skills by quality. */
const GIFTS: Record<number, number> = { 3: 1, 4: 2, 5: 2, 6: 3, 7: 4, 9: 5 };

/**
 * `PLACES` holds the system that unlocks each fighting place. The first one also stands for pets
 * as a whole, hence the default.
 */
const isOpen = ({ player }: Context, system = PLACES[0]): boolean => player.unlock.unlocked.includes(system);

// ---- pets that are added and removed

const kindsOf = (context: Context, quality: number, tag: PetTag): PetRow[] =>
  records(context.tables.PetConfig).filter((row) => row.quality === quality && row.tag === tag);

/**
 * Object keys are strings, but ids and qualities are compared as numbers.
 */
const numberKeys = (weights: object): number[] => Object.keys(weights).map(Number);

/** Draws a secondary skill. More washes improve the probabilities. */
function newGift(context: Context, random = context.random): number {
  const { PetPassiveSkillConfig = {}, PetPassiveSkillWashConfig } = context.tables;
  // The draw has two steps: the wash level selects the weights for a quality, then one skill of
  // that quality is picked without weights. Draws are independent, so a pet can have the same
  // skill twice.
  const rate = PetPassiveSkillWashConfig?.[context.player.pets.skillWashLevel]?.rate ?? [];
  const quality = pick(random, rate, ({ weight }) => weight)?.id;
  return pick(
    random,
    numberKeys(PetPassiveSkillConfig).filter((id) => PetPassiveSkillConfig[id]?.quality === quality),
  );
}

function create(context: Context, id: number, slot: number, random = context.random): Pet {
  const { pets } = context.player;
  // Food has no secondary skills, and neither does a quality that is missing in `GIFTS`.
  const count = isFood(context.tables, { id }) ? 0 : (GIFTS[qualityOf(context.tables, { id })] ?? 0);
  const passiveSkills = Array.from({ length: count }, () => newGift(context, random));
  // Doesn't check whether the slot is free; callers must choose a free one. The returned pet can
  // still be changed, as `settle` does with the level.
  const pet = { uid: ++pets.newest, id, level: 1, slot, locked: false, passiveSkills, lockSkills: [] };
  putRecord(pets.pets, pet);
  know(context, id);
  return pet;
}

function know({ player }: Context, id: number): void {
  // Keeps each kind once and also after the pet is gone. `petBook` relies on this to pay each kind
  // once.
  if (!player.pets.unlock.includes(id)) player.pets.unlock.push(id);
}

function remove(context: Context, uids: readonly number[]): void {
  // The pets are already out of the list when the features are told.
  dropRecords(context.player.pets.pets, uids);
  for (const { petsGone } of context.server.features) petsGone?.(context, uids);
}

/** The first free place for a pet. */
function freeField({ player: { pets } }: Context): number | undefined {
  // Places have negative slots and so never block a field. With 4 fields and slots 0 and 2 taken,
  // the result is 1. Field 0 is valid, so callers must compare with undefined instead of testing
  // for truth.
  const taken = new Set(pets.pets.map(({ slot }) => slot));
  return Array.from({ length: pets.fieldCount }, (_, field) => field).find((field) => !taken.has(field));
}

function petOf({ player }: Context, uid: unknown): Pet {
  const pet = recordOf(player.pets.pets, whole(uid, 1, MOST_ID));
  if (!pet) throw new Refusal('灵宠不存在');
  return pet;
}

/** Adds pets from rewards. Sends those for which there is no room by mail. */
function arrive(context: Context, id: number, count: number): { pets: Pet[] } | undefined {
  const pets: Pet[] = [];
  // The free field is searched again after each pet, because `create` has just filled one. With 2
  // free fields and a count of 5, two pets are created and the letter holds 3.
  for (let field = freeField(context); pets.length < count && field !== undefined; field = freeField(context))
    pets.push(create(context, id, field));
  // With no free field at all, nothing is created and no letter is sent; the caller gets
  // undefined.
  if (!pets.length) return undefined;
  context.push('pets', { pets });
  const left = count - pets.length;
  if (left)
    sendLetter(context, {
      title: '灵宠栏已满',
      text: '以下灵宠无处安置，请整理后领取。',
      goods: [{ id, count: left }],
    });
  return { pets };
}

// ---- growing

/** Maximum level. Stages of the pet souls raise it. */
const mostLevel = ({ tables, player }: Context, quality: number): number =>
  levelMax(tables, quality) + (mayHaveSoul(quality) ? extraPetLevels(tables, player.petSouls.souls) : 0);

/** Feeds a pet and raises its level. Returns the unused fruit. */
function eat(context: Context, pet: Pet, fruit: number): number {
  const tables = context.tables;
  const quality = qualityOf(tables, pet);
  let left = fruit;
  // Pays level by level. With 103.9 fruit and prices of 40, 50 and 60, the pet gains two levels
  // and 13.9 remain, returned as 13. It also stops at the maximum level or when no price is
  // defined.
  while (pet.level < mostLevel(context, quality)) {
    const cost = growthCost(tables, quality, pet.level);
    if (!cost || cost.count > left) break;
    left -= cost.count;
    pet.level++;
  }
  return Math.floor(left);
}

/** Fruit returned for consumed pets. */
const fruitOf = (context: Context, pets: readonly Pet[]): Stack[] => {
  const count = pets.reduce((sum, pet) => sum + (spentOn(context.tables, pet)?.count ?? 0), 0);
  // An empty list avoids a stack with count 0 when nothing was spent on the pets.
  return count ? [{ id: FRUIT, count }] : [];
};

const changed = (pet: Pet) => ({ data: pet });

// ---- merging

/** Merges two pets into one of the next quality. On failure both are lost for some fruit and dew. */
function merge(context: Context, pet: Pet, target: Pet): { data?: Pet; rewards: Reward } {
  const tables = context.tables;
  const quality = qualityOf(tables, pet);
  const chance = tables.PetQualityConfig?.[quality]?.composeSuccessRate ?? 0;
  const fruit = fruitOf(context, [pet, target]);
  // Both pets go before the draw, whatever its result. This also frees the target's slot for the
  // new pet.
  remove(context, [pet.uid, target.uid]);
  // The rate is in ten-thousandths; a missing rate counts as 0 and always fails. A failure at
  // quality 3 gives 15 fruit and 3 dew on top of the fruit spent on both pets.
  if (context.random() * ALWAYS >= chance)
    return { rewards: give(context, [...fruit, { id: FRUIT, count: 5 * quality }, { id: DEW, count: quality }]) };
  const { id } = pick(context.random, kindsOf(context, nextQuality(quality), PetTag.Ordinary));
  // The result is a new pet with a new uid, level 1 and freshly drawn skills. It takes the
  // target's slot.
  const data = create(context, id, target.slot);
  return { data, rewards: give(context, [...fruit, { id: FEATHER, count: quality }]) };
}

/** Feeds a pet to another one. If both are food, the target remains. */
function feed(context: Context, mat: Pet, target: Pet): { data: Pet; rewards: Reward } {
  const tables = context.tables;
  // If the first pet isn't food, the target must be, which `petFeed` checks before. In that case
  // the roles are swapped and the first pet survives.
  const [eaten, pet] = isFood(tables, mat) ? [mat, target] : [target, mat];
  const { slot } = target;
  // Fruit spent on the eaten pet is passed on. Food of quality 2 on which 30 fruit was spent is
  // worth 20 * 3 + 30 = 90. Odd qualities give fractions, which `eat` rounds down at the end.
  const value = foodValue(qualityOf(tables, eaten)) + (spentOn(tables, eaten)?.count ?? 0);
  remove(context, [eaten.uid]);
  // The survivor ends up where the target was, even if the target was the one eaten.
  pet.slot = slot;
  const left = eat(context, pet, value);
  return { data: pet, rewards: give(context, left ? [{ id: FRUIT, count: left }] : []) };
}

/** Returns two different, unlocked pets of the board, or refuses. */
function pair(context: Context, uid: unknown, targetUid: unknown): [Pet, Pet] {
  const [pet, target] = [petOf(context, uid), petOf(context, targetUid)];
  // A negative slot is a fighting place, so pets in use can't be merged or fed away. The first
  // test catches a request that names the same pet twice.
  if (pet === target || pet.slot < 0 || target.slot < 0 || pet.locked || target.locked) throw new Refusal('无法合成');
  return [pet, target];
}

function hatch(context: Context, egg: number): Pet {
  const weights = HATCHES[egg];
  const field = freeField(context);
  // Comes before `take`, so that no egg is lost when there is no room for the pet.
  if (!isOpen(context) || !weights || field === undefined) throw new Refusal('没有空位');
  take(context, [{ id: egg, count: 1 }]);
  const quality = pick(context.random, numberKeys(weights), (each) => weights[each]);
  // Falls back to an ordinary pet if the table has no food of the drawn quality.
  const food = context.random() < FOOD_SHARE ? kindsOf(context, quality, PetTag.Food) : [];
  const { id } = pick(context.random, food.length ? food : kindsOf(context, quality, PetTag.Ordinary));
  return create(context, id, field);
}

/** Gives the first pet when the system is unlocked, and equips it. */
function firstPet(context: Context): Pet | undefined {
  const { pets } = context.player;
  // Can be called repeatedly: once any pet was created, `newest` is no longer 0, so the first pet
  // isn't given again even after it was merged.
  return isOpen(context) && !pets.newest ? create(context, FIRST_PET, slotOf(0)) : undefined;
}

/**
 * One entry per place in the order of `PLACES`, undefined for an empty place. The main pet is at
 * index 0.
 */
const fighting = ({ player }: Context): (Pet | undefined)[] =>
  PLACES.map((_, place) => player.pets.pets.find(({ slot }) => slot === slotOf(place)));

/** The main pet attacks. Its other skills strengthen the attack. */
function allies(context: Context): Ally[] {
  const tables = context.tables;
  const [pet] = fighting(context);
  const main = pet && mainSkill(tables, pet.id, pet.level);
  if (!main) return [];
  // Only skills that suit the pet's row count. A main pet without a main skill doesn't attack at
  // all.
  const gifts = pet.passiveSkills.filter((id) => suits(tables.PetPassiveSkillConfig?.[id], rowOf(tables, pet)));
  const help = context.server.features.map(({ blowHelp }) => blowHelp?.(context, pet.uid) ?? {});
  // Starts with the rule of the main skill and applies the secondary skills first, then the help
  // of other features, such as a carried soul.
  const rule = [...gifts.map(petSkillRule), ...help].reduce(improved, petSkillRule(main.skill));
  return [{ pos: Pos.pet, id: pet.id, skill: { id: main.skill, actions: [main.skill * 10], ...rule }, every: 2 }];
}

/** Gives a bot three pets that fit its level. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  // One quality more per 12 levels, and each further place gets one less, but at least 1. Level 46
  // gives 4 for the first place, 3 for the second and 2 for the third, each pet at level 1 + 23 =
  // 24 unless the maximum is lower.
  const quality = Math.min(7, 1 + Math.floor(player.level / 12));
  for (const [place, system] of PLACES.entries()) {
    if (!isOpen(context, system)) continue;
    const kinds = kindsOf(context, Math.max(1, quality - place), PetTag.Ordinary);
    // The table must have an ordinary pet of this quality, because an empty list would make this
    // line throw.
    const { id } = kinds[Math.floor(chance() * kinds.length)];
    create(context, id, slotOf(place), chance).level = Math.min(
      levelMax(tables, quality),
      1 + Math.floor(player.level / 2),
    );
  }
}

/** Pets: hatched, merged, upgraded and used in fights. */
export const pets: Feature = {
  prepare(player, server) {
    const { initialField = 0 } = server.tables.PetBaseConfig ?? {};
    player.pets ??= {
      pets: [],
      skillWashLevel: 1,
      skillWashExp: 0,
      fieldCount: initialField,
      unlock: [],
      rewarded: [],
      wish: {},
      newest: 0,
    };
  },
  record(context) {
    // Runs before the copy is made, so the record already contains the first pet. `newest` is left
    // out of the record.
    firstPet(context);
    const { newest: _newest, ...petInfo } = context.player.pets;
    return { petInfo };
  },
  looks: ({ pets }) => ({ petId: pets.pets.find(({ slot }) => slot === slotOf(0))?.id ?? 0 }),
  details: (context) => (isOpen(context) ? { pet: fighting(context).map((pet) => pet ?? null) } : {}),
  attributes: (context) => fightingAttributes(context.tables, fighting(context)),
  shares: { [Share.Pet]: ({ player }, [uid]) => player.pets.pets.find((pet) => pet.uid === uid) },
  allies,
  settle,
  arrivals: { [PET]: arrive },
  answered(context, name) {
    const pet = name === 'unlockSystem' ? firstPet(context) : undefined;
    if (pet) context.push('pets', { pets: [pet] });
  },
  requests: {
    petMove(context, fields) {
      const pet = petOf(context, fields.uid);
      // The range goes from the slot of the last fighting place to the last field that the player
      // has opened.
      const slot = whole(fields.slot, slotOf(PLACES.length - 1), context.player.pets.fieldCount - 1);
      const other = context.player.pets.pets.find((one) => one.slot === slot);
      // Checks each place that receives a pet: the requested slot, and the old slot if another pet
      // moves there in exchange. The 0 is a filler that the filter drops. Moving a pet from a
      // place to an empty field needs no check.
      for (const system of [slot, other ? pet.slot : 0].filter((one) => one < 0).map((one) => PLACES[placeOf(one)]))
        if (!isOpen(context, system)) throw new Refusal('尚未开启');
      if (other) other.slot = pet.slot;
      pet.slot = slot;
      return {};
    },
    petMerge(context, fields) {
      const [pet, target] = pair(context, fields.uid, fields.targetUid);
      if (!canMerge(context.tables, pet, target)) throw new Refusal('无法合成');
      return merge(context, pet, target);
    },
    petFeed(context, fields) {
      const [mat, target] = pair(context, fields.matUid, fields.targetUid);
      // `feed` depends on this: at least one of the two must be food.
      if (!isFood(context.tables, mat) && !isFood(context.tables, target)) throw new Refusal('无法喂养');
      return feed(context, mat, target);
    },
    petHatch: (context, fields) => ({ pets: [hatch(context, whole(fields.id, 1, MOST_ID))] }),
    petUpgrade(context, fields) {
      const tables = context.tables;
      const pet = petOf(context, fields.uid);
      const quality = qualityOf(tables, pet);
      const most = Math.min(mostLevel(context, quality), pet.level + whole(fields.levels, 1, 100));
      let to = pet.level;
      // Total price from the current level up to the given one, not the price of a single level.
      const costTo = (level: number) => growthCost(tables, quality, pet.level, level);
      // Goes as far as the fruit reaches. With 100 in stock and totals of 30, 65 and 110, the pet
      // rises by two levels for 65, even if ten were requested.
      while (to < most && (costTo(to + 1)?.count ?? Number.POSITIVE_INFINITY) <= countOf(context, costTo(to + 1)!.id))
        to++;
      // Refuse if the player cannot pay for a single level.
      const cost = costTo(Math.max(to, pet.level + 1));
      if (!cost || pet.level >= most) throw new Refusal('现在不能提升');
      take(context, [cost]);
      pet.level = to;
      return changed(pet);
    },
    petReset(context, fields) {
      const pet = petOf(context, fields.uid);
      // Determined before the level is set back, because that level is what the refund is for.
      const spent = spentOn(context.tables, pet);
      if (pet.locked || !spent?.count) throw new Refusal('无法重置');
      pet.level = 1;
      return { ...changed(pet), rewardInfo: give(context, [spent]) };
    },
    petLock(context, fields) {
      const pet = petOf(context, fields.uid);
      // A locked pet can't be merged, fed, reset or replaced.
      pet.locked = fields.locked === true;
      return changed(pet);
    },
    petSkillLock(context, fields) {
      const pet = petOf(context, fields.uid);
      const index = whole(fields.index, 0, pet.passiveSkills.length - 1);
      // Locks are positions in `passiveSkills`, not skill ids. Removing the position first
      // prevents duplicates, which would distort the number of locks that `petWash` uses for its
      // price.
      pet.lockSkills = pet.lockSkills.filter((one) => one !== index);
      if (fields.locked === true) pet.lockSkills.push(index);
      return changed(pet);
    },
    petWash(context, fields) {
      const { pets } = context.player;
      const tables = context.tables;
      const pet = petOf(context, fields.uid);
      const cost = washCost(tables, pet.lockSkills.length);
      // At least one skill must be unlocked, otherwise the wash would change nothing.
      if (!cost || pet.lockSkills.length >= pet.passiveSkills.length) throw new Refusal('没有可洗练的技能');
      take(context, [cost]);
      pet.passiveSkills = pet.passiveSkills.map((id, i) => (pet.lockSkills.includes(i) ? id : newGift(context)));
      // The skills above were still drawn with the old wash level. With `exp` 20, the 20th wash
      // raises the level and resets the counter. Without a value the level stays and the counter
      // goes on.
      const next = tables.PetPassiveSkillWashConfig?.[pets.skillWashLevel]?.exp ?? 0;
      pets.skillWashExp++;
      if (next && pets.skillWashExp >= next) {
        pets.skillWashLevel++;
        pets.skillWashExp = 0;
      }
      return { level: pets.skillWashLevel, exp: pets.skillWashExp, data: pet };
    },
    petField(context) {
      const { pets } = context.player;
      // Undefined means that no further field is for sale.
      const count = fieldPrice(context.tables, pets.fieldCount);
      if (!isOpen(context) || count === undefined) throw new Refusal('已全部开启');
      take(context, [{ id: Item.Jade, count }]);
      pets.fieldCount++;
      return { fieldCount: pets.fieldCount };
    },
    petBook(context, fields) {
      const { pets } = context.player;
      const id = whole(fields.id, -1, MOST_ID);
      // -1 asks for all known kinds with an open reward, any other id for that kind alone.
      const rewarded = pets.unlock.filter((one) => (id === -1 || one === id) && !pets.rewarded.includes(one));
      if (!rewarded.length) throw new Refusal('没有可以领取的奖励');
      pets.rewarded.push(...rewarded);
      const gifts = rewarded.flatMap((one) => rowOf(context.tables, { id: one })?.atlasReward ?? []);
      return { rewarded, rewardInfo: give(context, gifts) };
    },
    petWish(context, fields) {
      const [quality, id] = [whole(fields.quality, 1, 99), whole(fields.id, 1, MOST_ID)];
      const row = rowOf(context.tables, { id });
      // One wish per quality, and the pet must really have that quality. An unknown id has no row
      // and is refused here too.
      if (row?.quality !== quality || row.tag === PetTag.Food) throw new Refusal('无法许愿');
      context.player.pets.wish[quality] = id;
      return { quality, id };
    },
    petReplace(context, fields) {
      const tables = context.tables;
      const pet = petOf(context, fields.uid);
      const row = rowOf(tables, pet);
      const wish = context.player.pets.wish[row?.quality ?? 0];
      if (!row?.swapCost || pet.locked || !wish || wish === pet.id) throw new Refusal('无法置换');
      const byItems = whole(fields.type, 1, 2) === 1;
      const used = byItems ? [] : ids(fields.costUid, 1).map((uid) => petOf(context, uid));
      // The sacrificed pet must be another one from the board, unlocked, not food, and of the
      // quality given by `swapCost`.
      const fits = (one: Pet) =>
        one !== pet && one.slot >= 0 && !one.locked && !isFood(tables, one) && qualityOf(tables, one) === row.swapCost;
      if (!byItems && (used.length !== 1 || !used.every(fits))) throw new Refusal('请选择材料');
      if (byItems) take(context, [row.swapCostItem]);
      const fruit = fruitOf(context, used);
      const costUid = used.map(({ uid }) => uid);
      remove(context, costUid);
      // The pet stays in the list but becomes another kind, so bound objects such as a soul of its
      // old race must be released as well. Uid, level, slot and skills are kept.
      for (const { petsGone } of context.server.features) petsGone?.(context, [pet.uid]);
      pet.id = wish;
      know(context, wish);
      return { data: pet, costUid, rewardInfo: give(context, fruit) };
    },
    petAuto(context, fields) {
      const { pets } = context.player;
      if (!isOpen(context, AUTO_MERGE)) throw new Refusal('尚未开启');
      const limit = whole(fields.quality, 1, bestMerged(context.tables));
      // Taken before the first step, so that `gone` lists only pets that existed before. Pets both
      // hatched and merged during the run don't appear there.
      const before = pets.pets.map(({ uid }) => uid);
      const bound = context.server.features.flatMap(({ boundPets }) => boundPets?.(context) ?? []);
      const rewards: Stack[] = [];
      let [steps, merged, opened] = [0, 0, 0];
      const open = (): boolean => {
        const egg = LOOSE_EGGS.find((id) => countOf(context, id) > 0);
        // Opening pauses when the board is full and continues after a merge or feeding has freed a
        // field.
        if (!egg || freeField(context) === undefined || opened >= MOST_EGGS) return false;
        hatch(context, egg);
        opened++;
        return true;
      };
      const join = (): boolean => {
        const next = nextJoin(context.tables, pets.pets, limit, ({ uid }) => bound.includes(uid));
        if (!next) return false;
        const [pet, target] = pair(context, next.uid, next.targetUid);
        if (next.kind === 'merge') merged++;
        // `merge` and `feed` have already given these items. The list only collects them for the
        // reply.
        rewards.push(...(next.kind === 'merge' ? merge : feed)(context, pet, target).rewards.items);
        return true;
      };
      // Eggs come first; a join is tried only when none can be opened. The loop ends because eggs
      // are limited to `MOST_EGGS` and each join leaves at least one pet fewer.
      while (open() || join()) steps++;
      if (!steps) throw new Refusal('没有可合成的灵宠了');
      const left = new Set(pets.pets.map(({ uid }) => uid));
      const news: PetNews = { pets: pets.pets, gone: before.filter((uid) => !left.has(uid)), unlock: pets.unlock };
      return { ...news, merged, opened, rewardInfo: { items: rewards } };
    },
  },
};
