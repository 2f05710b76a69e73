/*
 * Manages orbs, the slots that hold them and the summoning of new ones. Three things are stored
 * apart: the orbs with their stars and copies, the levels that belong to the slots, and the
 * placement, which each equipment preset keeps for itself. During play an altered orb is written
 * back and reported by one function, while placement and slot levels are reported by another.
 * Summon results are handed over as items, and items of the orb type come back here as new orbs or
 * copies.
 */
import { slotLevels as unlockLevels } from '../../content/orbs/slots';
import { System } from '../../src/core/ids';
import {
  activeBonds,
  callCost,
  feedOrb,
  kinOf,
  levelCost,
  mostStars,
  type Orb,
  type OrbInfo,
  type OrbSlot,
  orbAttributes,
  orbQuality,
  orbRow,
  slotLevels,
  spareCopies,
  summon,
  unownedOrb,
} from '../../src/growth/artifacts/orbs/rules';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import type { Player } from '../core/records';
import { step } from '../core/step';
import { choicesOf } from '../equip';
import { give, type Stack, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** The player's orbs. Levels belong to the slots; each preset stores which orb is in which slot. */
    orbs: { orbs: Orb[]; levels: number[]; summonLevel: number };
  }
}

declare module '../equip' {
  interface Choices {
    /** Slot → orb. */
    orb?: Record<number, number>;
  }
}

const ORB = 32;
/** Two orbs of the same quarter, so that the first bond is visible immediately. */
const FIRST = [32_011, 32_012];
const MOST_ID = 2 ** 31;
const MOST_CALLS = 10;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Orbs);
const mustBeOpen = (context: Context): void => {
  if (!isOpen(context)) throw new Refusal('尚未开启');
};

/**
 * Joins the slot levels with the placement of the current preset; an orbId of -1 marks an empty
 * slot.
 */
const slotsOf = (player: Player): OrbSlot[] =>
  player.orbs.levels.map((level, index) => ({
    index,
    orbId: choicesOf(player).orb?.[index] ?? -1,
    level,
    unlockLv: unlockLevels[index],
  }));

const plansOf = ({ equip }: Player): Record<number, Record<number, number>> =>
  Object.fromEntries(Object.entries(equip.choices).map(([plan, { orb = {} }]) => [plan, orb]));

function orbOf({ player }: Context, wanted: unknown): Orb {
  const id = whole(wanted, 1, MOST_ID);
  const orb = player.orbs.orbs.find((own) => own.id === id);
  if (!orb) throw new Refusal('还没有这颗宝珠');
  return orb;
}

/** Returns a slot that the player has unlocked, or refuses. */
function placeOf(context: Context, wanted: unknown): number {
  const { player } = context;
  const index = whole(wanted, 0, player.orbs.levels.length - 1);
  // Slots open with the artifacts' highest level, not with the level of the slot or of the player.
  if (player.artifacts.maxLevel < unlockLevels[index]) throw new Refusal('珠位尚未开启');
  return index;
}

function change({ player, push }: Context, orb: Orb): void {
  const { orbs } = player;
  // The whole record is replaced, so callers must pass a complete orb and not just the changed
  // fields.
  const at = orbs.orbs.findIndex(({ id }) => id === orb.id);
  if (at < 0) orbs.orbs.push(orb);
  else orbs.orbs[at] = orb;
  push('orbChange', { orbData: [orb] });
}

/** The first one of a kind becomes an orb, further ones its copies. */
function arrive(context: Context, id: number, count: number): { orbs: { id: number }[] } | undefined {
  if (!orbRow(context.tables, id)) return undefined;
  const own = context.player.orbs.orbs.find((orb) => orb.id === id);
  // Three of an unowned kind give one orb and 2 copies; three more raise the copies to 5.
  change(context, own ? { ...own, subCount: own.subCount + count } : { ...unownedOrb(id), subCount: count - 1 });
  return { orbs: Array.from({ length: count }, () => ({ id })) };
}

/** Gives the first orbs when the system is unlocked. */
function learn(context: Context): void {
  // The empty list is the condition for the gift, so calling this at each entry and after the
  // unlock gives nothing twice.
  if (isOpen(context) && !context.player.orbs.orbs.length) for (const id of FIRST) arrive(context, id, 1);
}

const infoOf = ({ player }: Context): OrbInfo => ({
  orbData: player.orbs.orbs,
  slotData: slotsOf(player),
  summonLevel: player.orbs.summonLevel,
  maxLevel: player.artifacts.maxLevel,
});

const slotsChanged = ({ player, push }: Context): void =>
  push('orbChange', { slotData: slotsOf(player), plans: plansOf(player) });

/** Places an orb in the current preset, and in other presets where the slot is empty. */
function lay(player: Player, slot: number, id: number): void {
  // Compared by identity below, so this must be the very object held in equip.choices.
  const worn = choicesOf(player);
  for (const choices of Object.values(player.equip.choices)) {
    const { orb = {} } = choices;
    // Other presets are filled only if the slot is empty and the orb is not placed elsewhere in
    // them. The current preset gets the orb without this check, so a caller has to rule out
    // duplicates first.
    const isFree = !orb[slot] && !Object.values(orb).includes(id);
    if (choices === worn || isFree) choices.orb = { ...orb, [slot]: id };
  }
}

/** Gives a bot orbs that fit its level. */
function settle(context: Context, chance: () => number): void {
  if (!isOpen(context)) return;
  const { player } = context;
  const tables = context.tables;
  const kinds = Object.keys(tables.OrbConfig ?? {}).map(Number);
  for (const index of player.orbs.levels.keys()) {
    // Stops at the first locked slot; later slots are not looked at.
    if (player.artifacts.maxLevel < unlockLevels[index]) break;
    // Removing the drawn kind from the list keeps a bot from getting the same orb twice.
    const id = kinds.splice(Math.floor(chance() * kinds.length), 1)[0];
    player.orbs.orbs.push({ ...unownedOrb(id), star: Math.floor(chance() * 4), atlas: 0 });
    // At player level 50 with a chance of 0.5 the slot gets level 1 + floor(0.5 * 20) = 11, capped
    // by the highest slot level.
    player.orbs.levels[index] = Math.min(slotLevels(tables), 1 + Math.floor(chance() * (player.level - 30)));
    lay(player, index, id);
  }
}

/** Orbs, placed in slots around the artifacts. */
export const orbs: Feature = {
  prepare(player) {
    player.orbs ??= { orbs: [], levels: [], summonLevel: 1 };
    // Adds level 1 for slots that the stored list lacks and keeps the levels already reached.
    while (player.orbs.levels.length < unlockLevels.length) player.orbs.levels.push(1);
  },
  entered(context) {
    // Must precede the push, so that the first orbs are part of the information sent.
    learn(context);
    context.push('orbs', infoOf(context));
  },
  answered(context, name) {
    if (name === 'unlockSystem') learn(context);
  },
  details: (context) =>
    isOpen(context)
      ? { orb: { attrMap: orbAttributes(context.tables, context.player.orbs.orbs, slotsOf(context.player)) } }
      : {},
  attributes: (context) => orbAttributes(context.tables, context.player.orbs.orbs, slotsOf(context.player)),
  skills(context) {
    const tables = context.tables;
    const kin = kinOf(tables, context.player.orbs.orbs, slotsOf(context.player));
    return activeBonds(tables, kin).map(({ bond }) => bond.skill);
  },
  settle,
  arrivals: { [ORB]: arrive },
  gm: {
    /** GM command: gives an orb with stars (6: also fully awakened), copies and slot: `orb 32015 3 10 2`. */
    orb(context, id, star = '0', copies = '0', place = '') {
      const orb = unownedOrb(whole(Number(id), 1, MOST_ID));
      const row = orbRow(context.tables, orb.id);
      if (!row) throw new Refusal('没有这种宝珠');
      const stars = whole(Number(star), 0, 6);
      orb.star = Math.min(stars, mostStars(context.tables, orb.id));
      // If more stars are asked for than the orb can have, every special attribute is marked by
      // its index: three of them give 0, 1 and 2.
      if (stars > orb.star) orb.spAttrs = [...row.specialAttrs.keys()];
      change(context, { ...orb, subCount: whole(Number(copies), 0, 10_000) });
      if (!place) return;
      // The command counts slots from 1, the stored placement from 0.
      lay(context.player, whole(Number(place), 1, context.player.orbs.levels.length) - 1, orb.id);
      slotsChanged(context);
    },
  },
  requests: {
    orbSet(context, fields) {
      mustBeOpen(context);
      const { player } = context;
      const slot = placeOf(context, fields.slot);
      const { id } = orbOf(context, fields.id);
      // Only the current preset is checked; the same orb may lie in a different slot of another
      // preset.
      if (slotsOf(player).some(({ orbId }) => orbId === id)) throw new Refusal('这颗宝珠已在珠位中');
      lay(player, slot, id);
      slotsChanged(context);
      return { slot };
    },
    orbSwap(context, fields) {
      mustBeOpen(context);
      const choices = choicesOf(context.player);
      const [slot, newSlot] = [placeOf(context, fields.slot), placeOf(context, fields.newSlot)];
      // Takes both slots out and rebuilds them below. With A in 0 and B in 1, a swap leaves B in 0
      // and A in 1. If the target is empty, the orb moves and its old slot disappears from the
      // map.
      const { [slot]: from, [newSlot]: to, ...others } = choices.orb ?? {};
      if (!from || slot === newSlot) throw new Refusal('珠位中没有宝珠');
      choices.orb = { ...others, [newSlot]: from, ...(to && { [slot]: to }) };
      return { slot, id: to ?? -1, newSlot, newId: from };
    },
    orbLevelUp(context, fields) {
      const { levels } = context.player.orbs;
      const slot = placeOf(context, fields.slot);
      // Ignore the second request of a double tap.
      const isMeant = whole(fields.level, 1, MOST_ID) === levels[slot] + 1;
      return step(context, {
        allowed: isOpen(context) && isMeant,
        costs: levelCost(context.tables, levels[slot]),
        // The level rises before the push, so the message already carries the new one.
        change() {
          levels[slot]++;
          slotsChanged(context);
          return { slot };
        },
      });
    },
    orbStarUp(context, fields) {
      mustBeOpen(context);
      const orb = orbOf(context, fields.id);
      // The request names the stars and experience the player saw. If either has changed since, as
      // after a double tap, nothing is fed.
      const isMeant = whole(fields.star, 0, MOST_ID) === orb.star && whole(fields.exp, 0, MOST_ID) === orb.exp;
      const after = isMeant && feedOrb(context.tables, orb, context.random);
      if (!after) throw new Refusal('现在不能提升');
      change(context, after);
      return { id: orb.id };
    },
    orbSummon(context, fields) {
      mustBeOpen(context);
      const tables = context.tables;
      const { orbs } = context.player;
      const price = callCost(tables);
      // The request counts the currency, not the draws. At a price of 5, a count of 15 means 3
      // draws, while 12 gives 2.4 and is refused.
      const times = whole(fields.count, 1, MOST_ID) / (price?.count ?? 1);
      if (!price || !Number.isInteger(times) || times > MOST_CALLS) throw new Refusal('参数错误');
      take(context, [{ id: price.id, count: price.count * times }]);
      // Draws run in order, because each one starts from the summon level that the previous one
      // left.
      const drawn = Array.from({ length: times }, () => {
        const one = summon(tables, orbs.summonLevel, context.random);
        orbs.summonLevel = one.next;
        return one;
      });
      const back = drawn.flatMap((one) => one.back ?? []);
      // Returned items are given together with the drawn ones; the answer lists them separately.
      give(context, [...drawn.flatMap((one) => one.drawn.item), ...back]);
      context.push('orbChange', { summonLevel: orbs.summonLevel });
      return { results: drawn.map((one) => one.drawn), back };
    },
    orbDecompose(context, fields) {
      mustBeOpen(context);
      const tables = context.tables;
      // Repeated ids are merged, and all orbs are looked up before the first one is changed, so an
      // unowned id refuses the request early.
      const wanted = [...new Set(ids(fields.ids))].map((id) => orbOf(context, id));
      const returns = wanted.flatMap((orb): Stack[] => {
        const copies = spareCopies(tables, orb);
        const each = tables.OrbBaseConfig?.orbChange[orbQuality(tables, orb.id)];
        if (!copies || !each) throw new Refusal('无法分解');
        change(context, { ...orb, subCount: 0 });
        // With 4 spare copies and 10 items for each, the stack holds 40.
        return [{ id: each.id, count: each.count * copies }];
      });
      if (!returns.length) throw new Refusal('无法分解');
      return { rewardInfo: give(context, returns) };
    },
    orbAtlas(context, fields) {
      mustBeOpen(context);
      const orb = orbOf(context, fields.id);
      if (orb.atlas >= orb.star) throw new Refusal('图鉴已是最新');
      // The atlas catches up in one step: an orb with 3 stars and atlas 1 goes straight to 3, and
      // a repeat is refused.
      change(context, { ...orb, atlas: orb.star });
      return { id: orb.id };
    },
  },
};
