/*
 * Keeps a player's pet souls: collecting them, binding them to pets, improving them and letting
 * them gather materials over time. The state lives in `player.petSouls`; most handlers find a soul
 * with `soulOf`, check it, take the price and store a changed copy through `put`. A wash usually
 * has two steps: `roll` makes a result that waits in `caches` until `petSoulKeep` applies it.
 * Gathering is worked out on demand: `gather` turns the time passed since `since` into items, so
 * it has to run before the dispatch changes or the stock is paid out.
 */
import { Item, Share, System } from '../../src/core/ids';
import type { AllSouls, SentSouls } from '../../src/growth/petSouls/messages';
import {
  allPillsLimit,
  blowHelp,
  canSupport,
  maxSpecial,
  maxStar,
  newSoul,
  ofRace,
  type PetSoul,
  pillLimit,
  pillsTaken,
  roleAttributes,
  soulRow,
  starChance,
  type WashResult,
  washCost,
  washRow,
  withResult,
} from '../../src/growth/petSouls/rules';
import { PLACES, placeOf, rowOf, slotOf } from '../../src/growth/pets/rules';

import { roundByChance } from '../chance';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, ids, list, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, type Stack, take } from '../items/counts';
import { huntOf } from '../soulHunt';

declare module '../core/records' {
  interface Player {
    petSouls: {
      souls: PetSoul[];
      /**
       * Holds at most one result per soul, because `petSoulWash` drops the earlier result of a
       * soul before it adds a new one.
       */
      caches: WashResult[];
      /**
       * Ids of the souls whose atlas reward was paid. `petSoulBook` skips them, so each soul pays
       * once.
       */
      claimed: number[];
      /** Race → the soul that was sent out; and the items gathered since the last claim. */
      dispatch: Record<number, number>;
      /**
       * Keyed by race, like `dispatch`. All races together share the limit `MOST_GATHERED`.
       */
      gathered: Record<number, number>;
      /** Hour from which the souls have been gathering. */
      since: number;
      /** Whether today's gift was claimed. */
      daily: number;
    };
  }
}

const SYSTEM = System.PetSouls;
const SOUL = 40;
/**
 * Upper bound for ids in requests. In `roll` it also replaces a missing `hardGuaranteed`, so that
 * no realistic number of washes triggers a guarantee that the table doesn't define.
 */
const MOST_ID = 2 ** 31;
/**
 * Rates are ten-thousandths: with a rate of 2500, `chance` succeeds for random numbers below 0.25.
 * A rate of 0 never succeeds.
 */
const ALWAYS = 10_000;
const HOUR = 3_600_000;
/** First pet soul. It has the element of the first pet. */
const FIRST_SOUL = 64_034;
/**
 * Base of the material ids. The race is added to it, so race 3 gathers item 27003.
 */
const MATERIAL = 27_000;
/** Maximum number of unclaimed items. */
const MOST_GATHERED = 200;
/**
 * The length also serves as the highest race number that `petSoulSend` accepts, so the numbers
 * must run from 1 without gaps.
 */
const RACES = [1, 2, 3, 4, 5];
/** Weights of the number of passive skills after a wash, starting with 0. */
const SKILL_COUNTS = [15, 30, 28, 17, 8, 2];

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(SYSTEM);
const chance = ({ random }: Context, rate: number): boolean => random() * ALWAYS < rate;

function soulOf({ player }: Context, id: unknown): PetSoul {
  // The handlers call this before they take anything, so a request for a soul that the player
  // doesn't own costs nothing.
  const soul = player.petSouls.souls.find((one) => one.id === whole(id, 1, MOST_ID));
  if (!soul) throw new Refusal('还没有获得这个宠魂');
  return soul;
}

/** Replaces a soul by its changed copy. */
function put({ player: { petSouls } }: Context, soul: PetSoul): { data: PetSoul } {
  // Builds a new array instead of changing the old one. A loop over the old array can therefore
  // call this safely, but a reference taken earlier doesn't show the change. A soul whose id isn't
  // in the list is not added.
  petSouls.souls = petSouls.souls.map((one) => (one.id === soul.id ? soul : one));
  return { data: soul };
}

function create(context: Context, id: number): PetSoul | undefined {
  const { souls } = context.player.petSouls;
  // Returns undefined for a soul that is already owned, which callers use to recognize duplicates.
  // A new soul is returned as the same object that is in the list, so `settle` can still set its
  // star.
  const soul = souls.some((one) => one.id === id) ? undefined : newSoul(context.tables, id);
  if (soul) souls.push(soul);
  return soul;
}

/** Adds pet souls from rewards. Duplicates become materials. */
function arrive(context: Context, id: number, count: number): { petSouls: PetSoul[]; items: Stack[] } {
  const soul = create(context, id);
  if (soul) context.push('petSoulChange', { souls: [soul] });
  // A new soul uses up one of the count; the rest is converted. Three copies of a new soul of
  // quality 4 leave 2, which become 10 * 2 * 2 = 40 dew and 5 * 2 * 2 = 20 of the material of its
  // race. If the soul was already owned, all three are converted.
  const more = count - Number(!!soul);
  const { races = 1, quality = 3 } = soulRow(context.tables, id) ?? {};
  const worth = [
    { id: Item.PetSoulDew, count: 10 * (quality - 2) * more },
    { id: MATERIAL + races, count: 5 * (quality - 2) * more },
  ];
  return { petSouls: soul ? [soul] : [], items: more > 0 ? worth : [] };
}

// ---- souls sent out to gather

const sentOf = ({ player: { petSouls } }: Context): SentSouls => ({
  dispatch: { ...petSouls.dispatch },
  count: Object.values(petSouls.gathered).reduce((sum, count) => sum + count, 0),
});

/** Adds the yield of full hours. Returns whether it increased. */
function gather(context: Context): boolean {
  const { petSouls } = context.player;
  // Only full hours count. After 2.5 hours this gives 2, and `since` moves by exactly 2 hours, so
  // the remaining half hour counts towards the next yield.
  const hours = Math.floor((context.now - petSouls.since) / HOUR);
  if (hours < 1) return false;
  // Moves on even if the store is full or no soul is sent out. Such hours are lost and are not
  // made up after the next claim.
  petSouls.since += hours * HOUR;
  const before = sentOf(context).count;
  let room = MOST_GATHERED - before;
  // Integer keys come in ascending order, so lower races fill the remaining room first. With 190
  // items stored, a soul of level 3 that worked for 4 hours would bring 12 but adds 10, and the
  // races after it add 0.
  for (const [race, id] of Object.entries(petSouls.dispatch)) {
    const { life = 0 } = petSouls.souls.find((soul) => soul.id === id) ?? {};
    const level = context.tables.PetSoulLifeSkillConfig?.[life]?.level ?? 0;
    const count = Math.max(0, Math.min(room, level * hours));
    room -= count;
    petSouls.gathered[Number(race)] = (petSouls.gathered[Number(race)] ?? 0) + count;
  }
  return sentOf(context).count > before;
}

// ---- washing

/** Result of washing a soul. `support` is an optional item; 0 for none. */
function roll(context: Context, soul: PetSoul, support: number): WashResult {
  const tables = context.tables;
  const [raised = 0, fewest = 0] = tables.PetSoulSkillRefiningPrivilegeConfig?.[support]?.privilege ?? [];
  const { quality = 0, maxAttr = {} } = soulRow(tables, soul.id) ?? {};
  const row = tables.PetSoulSpecialConfig?.[soul.special];
  // The stage moves by at most one step per wash. The drop is only drawn if the rise failed, and
  // both rates come from the row of the stage before the wash.
  const highest = maxSpecial(tables, quality);
  let { special } = soul;
  if (special < highest && (chance(context, row?.rate ?? 0) || soul.wash >= (row?.hardGuaranteed ?? MOST_ID)))
    special++;
  else if (special > 0 && chance(context, row?.drop ?? 0)) special--;

  // Looked up with the new stage, so a rise or drop already affects the lowest ratio and the
  // number of skills of this same result.
  const { minPercent = 0, skillCountShow = 0 } = washRow(tables, { id: soul.id, special }) ?? {};
  // The cap keeps at least one possible value. With `minPercent` 3000 and a support bonus of 1000,
  // each ratio falls between 4000 and 10000, both included.
  const least = Math.min(ALWAYS, minPercent + raised);
  const attrRatio = Object.fromEntries(
    Object.keys(maxAttr).map((id) => [id, least + Math.floor(context.random() * (ALWAYS + 1 - least))]),
  );
  const counts = SKILL_COUNTS.map((weight, count) => ({ count, weight }));
  // Limits the count to what the stage allows. With `skillCountShow` 3 and `fewest` 2, the counts
  // 2 and 3 remain with weights 28 and 17. The inner minimum lowers the demand of the support item
  // to the stage's limit; otherwise no count might be left.
  const fitting = counts.filter(({ count }) => count <= skillCountShow && count >= Math.min(fewest, skillCountShow));
  const { count } = pick(context.random, fitting, ({ weight }) => weight);
  let left = Object.values(tables.PetSoulSkillRefiningConfig ?? {}).flatMap((one) => one ?? []);
  // Draws without replacement: each drawn entry leaves `left`, so it can't come twice. The length
  // is capped by the number of entries, so `pick` isn't asked to choose from an empty list.
  const passive = Array.from({ length: Math.min(count, left.length) }, () => {
    const skill = pick(context.random, left, ({ weight }) => weight);
    left = left.filter((one) => one !== skill);
    return skill.id;
  });
  // `life` moves by the same step as `special`: a rise from 2 to 3 adds 1 to it. The soul itself
  // is not changed here.
  return { id: soul.id, special, attrRatio, passive, life: soul.life + special - soul.special };
}

/** The first awakening is applied immediately and costs nothing else. */
const awakened = (soul: PetSoul, found: WashResult): PetSoul =>
  withResult(soul, {
    ...found,
    attrRatio: Object.fromEntries(
      Object.entries(found.attrRatio).map(([id, ratio]) => [id, Math.max(ratio, soul.attrRatio[id] ?? 0)]),
    ),
    passive: found.passive.length > soul.passive.length ? found.passive : soul.passive,
  });

// ---- the player

const petAt = ({ player }: Context, uid: number) => player.pets.pets.find((pet) => pet.uid === uid);
/**
 * Maps a pet's uid to its fighting place. Negative slots are places; a pet on the board, or a uid
 * without a pet such as -1, gives -1.
 */
const placeIn = (context: Context) => (uid: number) => {
  const { slot = 0 } = petAt(context, uid) ?? {};
  return slot < 0 ? placeOf(slot) : -1;
};
const attributes = (context: Context) =>
  roleAttributes(context.tables, context.player.petSouls.souls, placeIn(context));

const everything = (context: Context): AllSouls => {
  const { souls, caches, claimed, daily } = context.player.petSouls;
  // `loyalty` belongs at the top level of the message, while the other hunt fields go into `info`.
  const { loyalty, ...hunt } = huntOf(context);
  return { souls, caches, claimed, loyalty, info: { dailyReward: daily, ...hunt }, ...sentOf(context) };
};

/** Gives a bot some pet souls that fit its level. */
function settle(context: Context, random: () => number): void {
  if (!isOpen(context)) return;
  const { level, petSouls } = context.player;
  const tables = context.tables;
  // One quality more per 10 levels: level 46 gives 3 + 2 = 5, and the soul of race 2 then has the
  // id 64052. Each race is drawn separately, so a bot may get no soul at all.
  const quality = Math.min(7, 3 + Math.floor((level - 26) / 10));
  for (const race of RACES.filter(() => random() < 0.6)) {
    const soul = create(context, 64_000 + quality * 10 + race);
    if (soul) soul.star = Math.min(maxStar(tables, soul.id), Math.floor(random() * 4));
  }
  petSouls.since = context.now;
}

/** The souls of pets: carried, washed, raised, and sent out to gather. */
export const petSouls: Feature = {
  // Leaves existing state alone. `since` starts at the present time, because a start at 0 would
  // count all hours since the epoch.
  prepare(player, server) {
    player.petSouls ??= {
      souls: [],
      caches: [],
      claimed: [],
      dispatch: {},
      gathered: {},
      since: server.now(),
      daily: 0,
    };
  },
  entered(context) {
    // Creation and gathering come before the push, so that the message already contains the first
    // soul and the current stock.
    if (isOpen(context) && !context.player.petSouls.souls.length) create(context, FIRST_SOUL);
    gather(context);
    context.push('petSouls', everything(context));
  },
  answered(context, name, { id }) {
    if (name !== 'unlockSystem' || id !== SYSTEM || !isOpen(context)) return;
    // `create` returns undefined if the first soul is already there, so nothing is announced
    // twice.
    const soul = create(context, FIRST_SOUL);
    if (soul) context.push('petSoulChange', { souls: [soul] });
  },
  tick(context) {
    if (gather(context)) context.push('petSoulSent', sentOf(context));
  },
  newDay(context) {
    context.player.petSouls.daily = 0;
    return undefined;
  },
  looks: ({ pets, petSouls }) => {
    const main = pets?.pets.find(({ slot }) => slot === slotOf(0));
    // -1 means that there is no main pet or that it carries no soul.
    return { petSoulId: (main && petSouls?.souls.find(({ petUid }) => petUid === main.uid)?.id) ?? -1 };
  },
  details(context) {
    if (!isOpen(context)) return {};
    const { pets, petSouls } = context.player;
    // Keeps one entry per place, in the order of `PLACES`, with null for a place without a pet or
    // soul. The main pet's soul is therefore at index 0.
    const carried = PLACES.map((_, place) => {
      const pet = pets.pets.find(({ slot }) => slot === slotOf(place));
      return (pet && petSouls.souls.find(({ petUid }) => petUid === pet.uid)) ?? null;
    });
    return { petSoul: { petSouls: carried, attr: attributes(context), mainData: carried[0] ?? undefined } };
  },
  attributes,
  settle,
  arrivals: { [SOUL]: arrive },
  refuses: ({ player }, item) => (player.petSouls.souls.some(({ id }) => id === item) ? '已经拥有' : undefined),
  shares: { [Share.PetSoul]: ({ player }, [id]) => player.petSouls.souls.find((soul) => soul.id === id) },
  // Unbound souls have the `petUid` -1 and are left out. Automatic merging of pets spares the uids
  // returned here.
  boundPets: ({ player }) => player.petSouls.souls.flatMap(({ petUid }) => (petUid > 0 ? [petUid] : [])),
  petsGone(context, uids) {
    // `put` replaces the array during the loop, which goes on over the old one and so still visits
    // each soul.
    for (const soul of context.player.petSouls.souls)
      if (uids.includes(soul.petUid)) put(context, { ...soul, petUid: -1 });
  },
  blowHelp(context, uid) {
    const soul = context.player.petSouls.souls.find(({ petUid }) => petUid === uid);
    // Inside the method, `blowHelp` is the imported rule, not this method. Without a soul the
    // result is undefined.
    return soul && blowHelp(context.tables, soul);
  },
  requests: {
    petSoulSet(context, fields) {
      const soul = soulOf(context, fields.id);
      const pet = petAt(context, whole(fields.uid, 1, MOST_ID));
      const tables = context.tables;
      if (!isOpen(context) || !pet) throw new Refusal('灵宠不存在');
      if (rowOf(tables, pet)?.type !== soulRow(context.tables, soul.id)?.races) throw new Refusal('宠魂与灵宠五行不合');
      // A pet carries one soul, so the previous one is released first. If it is the same soul, the
      // second `put` binds it again. A soul carried by another pet simply moves, since its
      // `petUid` is overwritten.
      const old = context.player.petSouls.souls.find(({ petUid }) => petUid === pet.uid);
      if (old) put(context, { ...old, petUid: -1 });
      put(context, { ...soul, petUid: pet.uid });
      return { oldId: old?.id ?? 0, id: soul.id, uid: pet.uid };
    },
    petSoulStarUp(context, fields) {
      const tables = context.tables;
      const soul = soulOf(context, fields.id);
      const chosen = Object.entries(fieldsOf(fields.items)).map(([id, count]) => ({
        id: whole(Number(id), 1, MOST_ID),
        count: whole(count, 1, 1e6),
      }));
      const { maxUpgradeSlotCount = 0, upgradeMinRequire = 0 } = tables.PetSoulBaseConfig ?? {};
      const rate = starChance(tables, soul, Object.fromEntries(chosen.map(({ id, count }) => [id, count])));
      // `chosen.length` counts different items, not pieces. All checks come before `take`, so a
      // refusal here costs nothing.
      if (soul.star >= maxStar(tables, soul.id) || chosen.length > maxUpgradeSlotCount || rate < upgradeMinRequire)
        throw new Refusal('现在不能升星');
      take(context, chosen);
      // The items are spent in both cases. Result 1 is a failure with the soul unchanged, 0 a
      // success with one more star.
      if (!chance(context, rate)) return { data: soul, result: 1 };
      return { ...put(context, { ...soul, star: soul.star + 1 }), result: 0 };
    },
    petSoulWash(context, fields) {
      const tables = context.tables;
      const { petSouls } = context.player;
      const soul = soulOf(context, fields.id);
      // Both -1 and 0 mean that no support item is used.
      const support = Math.max(0, whole(fields.item, -1, MOST_ID));
      if (support && !canSupport(tables, soul, support)) throw new Refusal('这个宠魂不能使用该道具');
      take(context, washCost(tables, soul, support, true));
      const found = roll(context, soul, support);
      petSouls.caches = petSouls.caches.filter(({ id }) => id !== soul.id);
      // A first awakening skips `caches` and doesn't raise `wash`. `awakened` keeps the higher of
      // the old and new ratio for each attribute in the result, and takes the new skills only if
      // there are more of them.
      if (soul.special <= 0 && found.special > 0) return put(context, awakened(soul, found));
      petSouls.caches.push(found);
      // Until `petSoulKeep` is called, only the wash count changes. `roll` compares this count
      // with `hardGuaranteed`.
      return { ...put(context, { ...soul, wash: soul.wash + 1 }), cache: found };
    },
    petSoulKeep(context, fields) {
      const { petSouls } = context.player;
      const soul = soulOf(context, fields.id);
      const found = petSouls.caches.find(({ id }) => id === soul.id);
      if (!found) throw new Refusal('没有可以保留的结果');
      // Removing the result ensures that it can be applied only once.
      petSouls.caches = petSouls.caches.filter((one) => one !== found);
      return put(context, withResult(soul, found));
    },
    petSoulPill(context, fields) {
      const tables = context.tables;
      const soul = soulOf(context, fields.id);
      const itemId = whole(fields.itemId, 1, MOST_ID);
      const count = whole(fields.count, 1, 1000);
      const pill = tables.PetSoulPillConfig?.[itemId];
      // The new total for this pill, which is also what gets stored. With 4 taken and 3 requested,
      // 7 must fit the limit of the pill, while the 3 must also fit the limit for all pills
      // together. An unknown pill counts as full.
      const taken = (soul.attrDrugUse[itemId] ?? 0) + count;
      const isFull = !pill || taken > pillLimit(tables, soul, pill);
      if (isFull || pillsTaken(soul) + count > allPillsLimit(tables, soul)) throw new Refusal('已达服用上限');
      take(context, [{ id: itemId, count }]);
      return put(context, { ...soul, attrDrugUse: { ...soul.attrDrugUse, [itemId]: taken } });
    },
    petSoulPillReset(context, fields) {
      const soul = soulOf(context, fields.id);
      const cost = context.tables.PetSoulBaseConfig?.resetConsume;
      if (!cost || !pillsTaken(soul)) throw new Refusal('没有服用过丹药');
      take(context, [cost]);
      // Returns every pill taken. The keys of `attrDrugUse` are strings, so they are turned back
      // into numbers.
      const back = Object.entries(soul.attrDrugUse).map(([id, count]) => ({ id: Number(id), count }));
      return { ...put(context, { ...soul, attrDrugUse: {} }), rewardInfo: give(context, back) };
    },
    petSoulSend(context, fields) {
      const tables = context.tables;
      const types = list(fields.types, RACES.length).map((type) => whole(type, 1, RACES.length));
      const chosen = list(fields.ids, RACES.length).map((id) => soulOf(context, id));
      // `types` and `ids` are parallel lists: the soul at index i must have the race at index i.
      // Lists of different length are refused below.
      const fits = chosen.every((soul, i) => ofRace(tables, [soul], types[i]).length);
      if (!isOpen(context) || types.length !== chosen.length || !fits) throw new Refusal('无法派遣');
      // Credits the full hours so far to the souls that were out until now. Races that aren't in
      // the request keep their soul.
      gather(context);
      for (const [i, { id }] of chosen.entries()) context.player.petSouls.dispatch[types[i]] = id;
      return sentOf(context);
    },
    petSoulGathered(context) {
      gather(context);
      const { petSouls } = context.player;
      const { count } = sentOf(context);
      if (!count) throw new Refusal('还没有采到灵材');
      const goods = Object.entries(petSouls.gathered).map(([race, each]) => ({
        id: MATERIAL + Number(race),
        count: each,
      }));
      // One dew for two materials. An odd total such as 25 gives 12.5, which `roundByChance` turns
      // into a count.
      goods.push({ id: Item.PetSoulDew, count: roundByChance(context.random, count / 2) });
      // Empties the stock but leaves `since` alone, so a started hour isn't lost by claiming.
      petSouls.gathered = {};
      return {
        rewardInfo: give(
          context,
          goods.filter((one) => one.count > 0),
        ),
      };
    },
    petSoulDaily(context) {
      const { petSouls } = context.player;
      if (!isOpen(context) || petSouls.daily) throw new Refusal('今日已经领取');
      petSouls.daily = 1;
      return { rewardInfo: give(context, [{ id: Item.PetSoulDew, count: 10 }]) };
    },
    petSoulBook(context, fields) {
      const { souls, claimed } = context.player.petSouls;
      const [wanted] = ids([fields.id], 1);
      // -1 asks for all owned souls with an open reward, any other id for that soul alone.
      const waiting = souls.flatMap(({ id }) =>
        (wanted === -1 || wanted === id) && !claimed.includes(id) ? [id] : [],
      );
      if (!waiting.length) throw new Refusal('没有可以领取的奖励');
      claimed.push(...waiting);
      const gifts = waiting.flatMap((id) => soulRow(context.tables, id)?.atlasReward ?? []);
      return { claimed: waiting, rewardInfo: give(context, gifts) };
    },
  },
};
