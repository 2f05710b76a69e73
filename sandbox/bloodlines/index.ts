/*
 * Manages the bloodlines a player owns: how they are obtained, refined, merged, converted and
 * equipped, and what the equipped one adds to attributes and fights. Requests find a bloodline by
 * uid among the player's own, check the conditions, take the cost and then change the stored
 * object in place. Which one is equipped is kept in the choices of the equipment preset, so
 * deleting a bloodline must respect all presets. Changes that can raise a tier are followed by an
 * update of the highest tier reached, which feeds the attributes.
 */
import { bloodSkillRule } from '../../content/bloodlines/skills';
import { Pos } from '../../src/battle/record/positions';
import { Share, System } from '../../src/core/ids';
import { dropRecords, putRecord, recordOf } from '../../src/growth/base/records';
import {
  type Bloodline,
  type BloodlineInfo,
  backCost,
  composeCounts,
  composeRate,
  isFull,
  kindsOf,
  luckAfter,
  nextQuality,
  qualityOf,
  RARE_STAR,
  type Refined,
  refineCost,
  rowOf,
  SPECIAL_FROM,
  SWAPPED_FROM,
  skillsAt,
  slotsOf,
  starChances,
  tierOf,
  wornAttributes,
} from '../../src/growth/bloodlines/rules';
import type { Attributes } from '../../src/ui/values/attributes';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import { choicesOf } from '../equip';
import type { Ally } from '../fights/contenders';
import { improved } from '../fights/skills';
import { give, moveIn, take } from '../items/counts';

/**
 * The newest counter hands out uids and also shows whether the player has ever had a bloodline. It
 * stays on the server: infoOf removes it and adds wearUid.
 */
declare module '../core/records' {
  interface Player {
    /** The player's bloodlines. Presets store which one is equipped. */
    bloodlines: Omit<BloodlineInfo, 'wearUid'> & { newest: number };
  }
}

/**
 * Holds the uid for each preset; a missing value means that none is equipped.
 */
declare module '../equip' {
  interface Choices {
    bloodline?: number;
  }
}

/**
 * Key under which arrive is registered in the arrivals of the feature.
 */
const BLOODLINE = 22;
/** Maximum number of bloodlines per player. */
const MOST = 200;
const MOST_ID = 2 ** 31;
/** The first bloodline is given when the system is unlocked. */
const FIRST_QUALITY = 3;
/** An ancestor acts in every third round. */
const COMES = 3;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Bloodlines);

// ---- the player's bloodlines

function own({ player }: Context, uid: unknown): Bloodline {
  // Searches only the player's own list, so a uid belonging to somebody else is refused like an
  // unknown one.
  const bloodline = recordOf(player.bloodlines.bloodlines, whole(uid, 1, MOST_ID));
  if (!bloodline) throw new Refusal('血脉不存在');
  return bloodline;
}

/**
 * Uids start at 1 because the counter is raised before use, so 0 finds nothing.
 */
const worn = ({ player }: Context): Bloodline | undefined =>
  recordOf(player.bloodlines.bloodlines, choicesOf(player).bloodline ?? 0);

/** Tier of the equipped bloodline; 0 for none. */
export function wornTier(context: Context): number {
  const bloodline = worn(context);
  return bloodline ? tierOf(context.tables, bloodline) : 0;
}

/** Quality of the equipped bloodline; 0 for none, undefined before the system is unlocked. */
export function wornQuality(context: Context): number | undefined {
  if (!isOpen(context)) return undefined;
  const bloodline = worn(context);
  return bloodline ? qualityOf(context.tables, bloodline) : 0;
}

/**
 * Looks through all presets, not just the active one. Otherwise a bloodline could be consumed
 * while another preset still refers to it.
 */
const isPlanned = ({ player }: Context, uid: number): boolean =>
  Object.values(player.equip.choices).some(({ bloodline }) => bloodline === uid);

const infoOf = ({ player }: Context): BloodlineInfo => {
  const { newest: _newest, ...info } = player.bloodlines;
  return { ...info, wearUid: choicesOf(player).bloodline ?? 0 };
};

/**
 * Records kinds, not single bloodlines. An entry stays when the bloodline is consumed or
 * converted, and bloodlineBook pays one reward for each.
 */
function know({ player: { bloodlines } }: Context, id: number): void {
  if (!bloodlines.unlocked.includes(id)) bloodlines.unlocked.push(id);
}

/** Stores the highest tier ever reached. */
function noteTier(context: Context, bloodline: Bloodline): void {
  const { bloodlines } = context.player;
  // Never falls, even if the bloodline is later consumed or loses its attributes.
  bloodlines.maxTier = Math.max(bloodlines.maxTier, tierOf(context.tables, bloodline));
}

function create(context: Context, id: number): Bloodline {
  const { bloodlines } = context.player;
  // The counter only grows, so the uid of a consumed bloodline is not given out again. The limit
  // MOST is not checked here; arrive works out the room beforehand.
  const bloodline: Bloodline = { uid: ++bloodlines.newest, id, luck: 0, refineList: [] };
  putRecord(bloodlines.bloodlines, bloodline);
  know(context, id);
  return bloodline;
}

/**
 * The random source can be replaced, which settle uses to draw with the one it was given.
 */
const anyOf = (context: Context, quality: number, random = context.random): number =>
  pick(
    random,
    kindsOf(context.tables).filter((row) => row.quality === quality),
  ).id;

function firstBloodline(context: Context): Bloodline | undefined {
  const { player } = context;
  // A counter above 0 means that a bloodline was created before, so the gift is not repeated even
  // if that one has since been consumed.
  if (!isOpen(context) || player.bloodlines.newest) return undefined;
  const first = create(context, anyOf(context, FIRST_QUALITY));
  choicesOf(player).bloodline = first.uid;
  return first;
}

function arrive(context: Context, id: number, count: number): { bloodline: Bloodline[] } | undefined {
  // With 198 bloodlines there is room for 2 more; moveIn also receives the text of a letter about
  // a full store.
  const room = MOST - context.player.bloodlines.bloodlines.length;
  const bloodline = moveIn(context, { id, count }, room, () => create(context, id), {
    title: '血脉已满',
    text: '以下血脉无处安放，请整理后领取。',
  });
  if (bloodline) context.push('bloodlines', { bloodlines: bloodline });
  return bloodline && { bloodline };
}

// ---- refining

/** Refines with the probabilities shown to the player. */
function refine(context: Context, { id, luck }: Bloodline, isSpecial = false, random = context.random): Refined {
  const tables = context.tables;
  const chances = starChances(tables, luck, isSpecial);
  // Object keys are strings, so the drawn star has to be turned back into a number before it is
  // compared or looked up.
  const star = Number(pick(random, Object.keys(chances), (key) => chances[Number(key)]));
  const { refineAttrs = {}, refineRates = {}, refineStrength = {} } = tables.BloodlineBaseConfig ?? {};
  // Varies the strength of the star by up to a tenth either way: a strength of 2 becomes 1.8 to
  // 2.2.
  const grown = (tables.BloodlineRefineRangeConfig?.[star]?.strength ?? 1) * (0.9 + random() * 0.2);
  const draw = (from: Attributes, strength: number): Attributes => {
    // Picks one attribute and scales its table value; small results are raised to 1, so a
    // refinement never yields nothing.
    const attribute = pick(random, Object.keys(from));
    return { [attribute]: Math.max(1, Math.round(from[attribute] * strength)) };
  };
  // Only the main attribute also grows with quality. A table value of 100 with grown at 2 and a
  // quality factor of 1.5 gives 300.
  const main = draw(refineAttrs, grown * (refineStrength[qualityOf(tables, { id })] ?? 1));
  // From RARE_STAR on, a second attribute from refineRates is added to the main one.
  return { attrs: star < RARE_STAR ? main : { ...main, ...draw(refineRates, grown) }, star, lock: 0 };
}

/** Bloodlines to be consumed. Refuses duplicates, used ones and other qualities. */
function materials(context: Context, fields: unknown, main: Bloodline, quality: number): Bloodline[] {
  const used = ids(fields, 20).map((uid) => own(context, uid));
  // Comparing with main by identity works because own returns the stored object itself, not a
  // copy.
  const fits = (one: Bloodline) =>
    one !== main && !isPlanned(context, one.uid) && qualityOf(context.tables, one) === quality;
  if (!used.every(fits)) throw new Refusal('所选血脉不能作材料');
  return used;
}

const useUp = ({ player }: Context, used: readonly Bloodline[]): void =>
  void dropRecords(
    player.bloodlines.bloodlines,
    used.map(({ uid }) => uid),
  );

/**
 * Only the kind changes. The uid, luck and refined attributes stay, so presets keep pointing to
 * the same bloodline.
 */
function become(context: Context, bloodline: Bloodline, id: number): void {
  bloodline.id = id;
  know(context, id);
  // Has to follow the new id, since the tier is computed from the bloodline as it is now.
  noteTier(context, bloodline);
}

/** The equipped bloodline's ancestor attacks. The other skills strengthen the attack. */
function allies(context: Context): Ally[] {
  const tables = context.tables;
  const bloodline = isOpen(context) ? worn(context) : undefined;
  if (!bloodline) return [];
  // The first skill is the attack; the rest only modify it.
  const [blow, ...others] = skillsAt(tables, bloodline.id, tierOf(tables, bloodline));
  if (!blow) return [];
  // Skills still locked at the current tier add nothing.
  const more = others.filter(({ lock }) => !lock).map(({ skillId }) => bloodSkillRule(skillId));
  // Starts from the rule of the attack and applies the other rules to it one after another.
  const rule = more.reduce(improved, bloodSkillRule(blow.skillId));
  const skill = { id: blow.skillId, actions: [blow.skillId * 10], ...rule };
  return [{ pos: Pos.bloodline, id: bloodline.id, skill, every: COMES }];
}

/** Gives a bot a refined bloodline that fits its level. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  if (!isOpen(context)) return;
  // Level 20 gives quality 3, level 34 gives 4, and from level 76 on it stays at 7.
  const quality = Math.min(7, FIRST_QUALITY + Math.floor((player.level - 20) / 14));
  const bloodline = create(context, anyOf(context, quality, chance));
  // Fills 40 to 100 percent of the slots, for example 4 to 10 out of 10.
  const count = Math.round(slotsOf(tables, quality) * (0.4 + chance() * 0.6));
  // These refinements are free and leave luck at 0, unlike those a player requests.
  for (let i = 0; i < count; i++) bloodline.refineList.push(refine(context, bloodline, false, chance));
  noteTier(context, bloodline);
  choicesOf(player).bloodline = bloodline.uid;
}

/** Bloodlines: obtained from crystals, refined, upgraded and used in fights. */
export const bloodlines: Feature = {
  prepare(player, server) {
    player.bloodlines ??= { bloodlines: [], maxTier: 0, wish: {}, unlocked: [], rewarded: [], newest: 0 };
    const { wish } = player.bloodlines;
    // Each quality that can be swapped starts with its first listed kind as the wish, so a swap
    // has a target before the player chooses. Existing wishes are kept.
    for (const { id, quality } of kindsOf(server.tables)) if (quality >= SWAPPED_FROM) wish[quality] ??= id;
  },
  record(context) {
    // Runs before the info is built, so that the first bloodline is already included in it.
    firstBloodline(context);
    return { bloodlineInfo: infoOf(context) };
  },
  answered(context, name) {
    // firstBloodline returns something only when it has just created one, so the push happens once
    // at most.
    if (name === 'unlockSystem' && firstBloodline(context)) context.push('bloodlineInfo', infoOf(context));
  },
  details: (context) => (isOpen(context) && worn(context) ? { bloodline: worn(context) } : {}),
  attributes: (context) => wornAttributes(context.tables, context.player.bloodlines.maxTier, worn(context)),
  shares: { [Share.Bloodline]: ({ player }, [uid]) => recordOf(player.bloodlines.bloodlines, Number(uid)) },
  allies,
  settle,
  arrivals: { [BLOODLINE]: arrive },
  requests: {
    bloodlineRefine(context, fields) {
      const bloodline = own(context, fields.uid);
      // No cost means that no slot is left to fill.
      const cost = refineCost(context.tables, bloodline);
      if (!cost) throw new Refusal('属性已经填满');
      take(context, [cost]);
      const attr = refine(context, bloodline);
      bloodline.refineList.push(attr);
      // Changes only after the draw: the star was drawn with the old luck and now sets the luck
      // for the next refinement.
      bloodline.luck = luckAfter(bloodline.luck, attr.star);
      noteTier(context, bloodline);
      return { attr, luck: bloodline.luck };
    },
    bloodlineBack(context, fields) {
      const bloodline = own(context, fields.uid);
      // Computed while the list is still complete, as the filter below removes the attributes it
      // depends on.
      const { plain, diamond, stars } = backCost(context.tables, bloodline);
      if (!isFull(context.tables, bloodline)) throw new Refusal('属性全部填满后才能归元');
      // Without unlocked attributes there would be nothing to remove, so the player is refused
      // before paying.
      if (!stars.length) throw new Refusal('所有属性都已上锁');
      take(context, [whole(fields.useDiamond, 0, 1) ? diamond : plain]);
      bloodline.refineList = bloodline.refineList.filter(({ lock }) => lock);
      return { refineList: bloodline.refineList };
    },
    bloodlineLock(context, fields) {
      const { refineList } = own(context, fields.uid);
      const index = whole(fields.index, 0, refineList.length - 1);
      const lock = whole(fields.lock, 0, 1);
      refineList[index].lock = lock;
      return { index, lock };
    },
    bloodlineSpecial(context, fields) {
      const tables = context.tables;
      const bloodline = own(context, fields.uid);
      const { refineList } = bloodline;
      const quality = qualityOf(tables, bloodline);
      const cost = tables.BloodlineBaseConfig?.specialRefine;
      if (!cost || quality < SPECIAL_FROM) throw new Refusal('这支血脉不能重炼');
      // New attributes are always added after the existing ones, even if the player chose a later slot.
      const index = Math.min(refineList.length, whole(fields.index, 0, slotsOf(tables, quality) - 1));
      // With three attributes and the sixth slot chosen, index is 3. Nothing is there to be
      // locked, and the new attribute is appended; a smaller index replaces an existing one.
      if (refineList[index]?.lock) throw new Refusal('上锁的属性不能重炼');
      take(context, [cost]);
      // Uses the special chances and leaves the luck as it is, unlike bloodlineRefine.
      refineList[index] = refine(context, bloodline, true);
      noteTier(context, bloodline);
      return { attr: refineList[index], index };
    },
    bloodlineCompose(context, fields) {
      const tables = context.tables;
      const main = own(context, fields.mainId);
      const quality = qualityOf(tables, main);
      const used = materials(context, fields.subIds, main, quality);
      // The fallback is an empty range: no count is both at least 1 and at most 0, so qualities
      // without an entry cannot be composed.
      const [least, most] = composeCounts(tables, quality) ?? [1, 0];
      if (used.length < least || used.length > most) throw new Refusal('材料数量不符');
      // The materials are gone before the draw, so a failure costs them while the main bloodline
      // remains unchanged.
      useUp(context, used);
      // The rate is in percent: at 35, draws below 35 succeed.
      const isDone = context.random() * 100 < composeRate(tables, quality, used.length);
      if (isDone) become(context, main, anyOf(context, nextQuality(tables, quality)));
      return { result: isDone ? 0 : 1, id: main.id };
    },
    bloodlineSwap(context, fields) {
      const main = own(context, fields.mainId);
      const row = rowOf(context.tables, main);
      const wish = context.player.bloodlines.wish[row?.quality ?? 0];
      // Also refuses a bloodline that already is the wished kind, which would cost something and
      // change nothing.
      if (!row?.swapCost || !wish || wish === main.id) throw new Refusal('无法转换');
      // Type 1 pays with items, type 0 with other bloodlines.
      if (whole(fields.type, 0, 1)) take(context, row.permuteCost);
      else {
        // Here swapCost is the quality that the materials must have, and swapCostCount their exact
        // number.
        const used = materials(context, fields.subIds, main, row.swapCost);
        if (used.length !== row.swapCostCount) throw new Refusal('材料数量不符');
        useUp(context, used);
      }
      become(context, main, wish);
      return { id: main.id };
    },
    bloodlineWear(context, fields) {
      const { uid } = own(context, fields.uid);
      if (!isOpen(context)) throw new Refusal('尚未开启');
      choicesOf(context.player).bloodline = uid;
      return { uid };
    },
    bloodlineWish(context, fields) {
      const [quality, id] = [whole(fields.quality, SWAPPED_FROM, 99), whole(fields.id, 1, MOST_ID)];
      // Ensures that a wish has the quality it is stored under, so a swap never changes the
      // quality.
      if (qualityOf(context.tables, { id }) !== quality) throw new Refusal('无法许愿');
      context.player.bloodlines.wish[quality] = id;
      return { quality, id };
    },
    bloodlineBook(context) {
      const { bloodlines } = context.player;
      // Collects the rewards of all newly known kinds at once.
      const rewarded = bloodlines.unlocked.filter((id) => !bloodlines.rewarded.includes(id));
      if (!rewarded.length) throw new Refusal('没有可以领取的奖励');
      bloodlines.rewarded.push(...rewarded);
      // A kind without a row or reward adds nothing but still counts as rewarded.
      const gifts = rewarded.flatMap((id) => rowOf(context.tables, { id })?.atlasReward ?? []);
      return { rewarded, rewardInfo: give(context, gifts) };
    },
  },
};
