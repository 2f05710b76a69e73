/*
 * Keeps a player's elves and answers the requests that summon, upgrade and place them. The elves
 * live in player.elves.owned, while the line-up and fight plan belong to the current preset, so
 * infoOf joins both for the client and for fights. Elves enter the owned list through arrive,
 * which turns repeat copies into pieces, or through settle for bots. Upgrade requests find the
 * elf, work out the cost, take it and then change the elf object in place. For a fight, allies
 * reads the line-up and builds a skill with its rounds from the placed elves.
 */
import { elfSkillRule } from '../../content/elves/skills';
import { Pos } from '../../src/battle/record/positions';
import { Share, System } from '../../src/core/ids';
import { FIRST_PLAN, moved, placeConditions, roundsOf } from '../../src/growth/elves/lineup';
import {
  allAttributes,
  ELF,
  type Elf,
  type ElfInfo,
  type ElfTables,
  isTopStar,
  kindsOf,
  MANY,
  newElf,
  PLACES,
  qualityOf,
  rise,
  rowOf,
  SkillKind,
  skillsOf,
  starCosts,
  substitutes,
} from '../../src/growth/elves/rules';
import { countCall, drawElf } from '../../src/growth/elves/summon/draw';
import { growingPlace, strengthen } from '../../src/growth/elves/weapon';
import { cover } from '../../src/ui/values/costs';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { choicesOf } from '../equip';
import type { Ally } from '../fights/contenders';
import { improved } from '../fights/skills';
import { countOf, give, type Stack, take } from '../items/counts';
import { conditionsHold } from '../unlock';
import { exchange } from './exchange';

declare module '../core/records' {
  interface Player {
    /** The player's elves. Presets store the line-up. */
    elves: Omit<ElfInfo, 'elfData' | 'setMap' | 'fightPlan'> & { owned: Elf[] };
  }
}

declare module '../equip' {
  interface Choices {
    /**
     * Maps a place in the line-up to the id of the elf standing there.
     */
    elf?: Record<number, number>;
    elfPlan?: number;
  }
}

const MOST_ID = 2 ** 31;
/**
 * Sent as the id in elfStarUp, this asks to upgrade every affordable elf instead of one.
 */
const ALL = -1;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Elves);

/**
 * A preset without a line-up or plan is reported with an empty map and FIRST_PLAN, so callers need
 * no defaults of their own.
 */
function infoOf({ player }: Context): ElfInfo {
  const { owned: elfData, ...info } = player.elves;
  const { elf: setMap = {}, elfPlan: fightPlan = FIRST_PLAN } = choicesOf(player);
  return { ...info, elfData, setMap, fightPlan };
}

const find = ({ player }: Context, id: number | undefined): Elf | undefined =>
  player.elves.owned.find((elf) => elf.id === id);

function own(context: Context, id: unknown): Elf {
  const elf = find(context, whole(id, 1, MOST_ID));
  if (!elf) throw new Refusal('还没有这只妖灵');
  return elf;
}

function checkOpen(context: Context): void {
  if (!isOpen(context)) throw new Refusal('尚未开启');
}

/** The first copy becomes an elf. Further copies become its pieces. */
function arrive(context: Context, id: number, count: number): { elves?: Elf[]; items?: Stack[] } {
  const row = rowOf(context.tables, id);
  if (!row) return {};
  const isNew = !find(context, id);
  // With 10 pieces per copy, 3 copies of a new elf give the elf and 20 pieces; if it is already
  // owned they give 30.
  const pieces = (count - Number(isNew)) * row.piece.count;
  const items = pieces ? [{ id: row.piece.id, count: pieces }] : [];
  if (!isNew) return { items };
  const elf = newElf(context.tables, id);
  context.player.elves.owned.push(elf);
  context.push('elfChange', { elfData: [elf] });
  return { elves: [elf], items };
}

/** Pays for an elf's upgrade. Universal pieces replace missing ones of its own kind. */
function pay(context: Context, { id }: Elf, costs: readonly Stack[]): void {
  take(context, cover(costs, (item) => countOf(context, item), substitutes(context.tables, id)).costs);
}

const canPay = (context: Context, costs: readonly Stack[]): boolean =>
  costs.every(({ id, count }) => countOf(context, id) >= count);

/** Upgrades all elves that have enough of their own pieces. Never uses universal pieces. */
function riseAll(context: Context): Elf[] {
  const tables = context.tables;
  // The filter callback also pays and upgrades. Each elf is paid for before the next one is
  // checked, so elves that share a cost item cannot spend the same stock twice. An elf gains at
  // most one star per call.
  return context.player.elves.owned.filter((elf) => {
    const costs = starCosts(tables, elf);
    if (!costs || !canPay(context, costs)) return false;
    take(context, costs);
    rise(tables, elf);
    return true;
  });
}

/** In a fight the player transforms into his elves, in the rounds set by his line-up. */
function allies(context: Context): Ally[] {
  const tables = context.tables;
  if (!isOpen(context)) return [];
  const { setMap, fightPlan } = infoOf(context);
  const rounds = roundsOf(tables, fightPlan);
  return PLACES.flatMap((place) => {
    const elf = find(context, setMap[place]);
    // Places count from 1 and the rounds array from 0. An empty place, or an elf without a usable
    // main skill, yields an empty list and drops out.
    return (elf && ally(tables, elf, place, rounds[place - 1])) ?? [];
  });
}

function ally(tables: ElfTables, elf: Elf, place: number, first: number): Ally | undefined {
  // A skill counts as known once its group has a level entry; the test against undefined keeps a
  // level of 0.
  const known = skillsOf(tables, elf).filter(({ group }) => elf.skillLevel[group] !== undefined);
  const main = known.find(({ type }) => type === SkillKind.Main);
  if (!main) return undefined;
  const more = known.filter(({ type }) => type !== SkillKind.Main).map(({ id }) => elfSkillRule(id));
  // The main skill's rule is the starting value, and the other known skills modify it one after
  // another.
  const rule = more.reduce(improved, elfSkillRule(main.id));
  // The rule is spread last, so an id or actions of its own would replace the defaults set before
  // it.
  const skill = { id: main.id, actions: [main.id * 10], ...rule };
  return { pos: Pos.elf + place - 1, id: elf.id, skill, every: PLACES.length, first, value: elf.awake };
}

/** Gives a bot some elves that fit its level, and equips the best. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  if (!isOpen(context)) return;
  // Grows from 0 at level 12 through 0.5 at level 42 to 1 from level 72 on. Below level 12 it is
  // negative, so no chance from 0 to 1 passes the test in the loop.
  const share = Math.min(1, (player.level - 12) / 60);
  for (const { id, quality } of kindsOf(tables)) {
    // At level 42 an elf below quality 7 is given with a chance of 0.5, any other with 0.25.
    if (chance() > share * (quality < 7 ? 1 : 0.5)) continue;
    const elf = newElf(tables, id);
    // At level 42 this allows up to 8 stars, because a chance below 1 times 9 is rounded down. The
    // loop ends early at the top star.
    for (let stars = Math.floor(chance() * share * 18); stars > 0 && !isTopStar(tables, elf); stars--)
      rise(tables, elf);
    player.elves.owned.push(elf);
  }
  // Sorts a copy, since sort works in place and would reorder the owned list.
  const best = [...player.elves.owned].sort((a, b) => qualityOf(tables, b.id) - qualityOf(tables, a.id));
  const places = PLACES.filter((place) => conditionsHold(context, placeConditions(tables, place)));
  choicesOf(player).elf = Object.fromEntries(places.flatMap((place, i) => (best[i] ? [[place, best[i].id]] : [])));
}

/** Elves: summoned, upgraded with pieces of their kind, and used in fights in place of their owner. */
export const elves: Feature = {
  prepare(player) {
    player.elves ??= { owned: [], callLevel: 1, callExp: 0, dailyFree: 0, adjustCount: 0, rewarded: [] };
  },
  entered: (context) => context.push('elves', infoOf(context)),
  newDay(context) {
    context.player.elves.dailyFree = 0;
    context.push('elves', infoOf(context));
    return undefined;
  },
  // All owned elves add attributes, whether or not they are in the line-up.
  attributes: ({ player, tables }) => allAttributes(tables, player.elves.owned),
  details(context) {
    const { owned } = context.player.elves;
    if (!owned.length) return {};
    const { setMap, fightPlan } = infoOf(context);
    // Replaces the ids in the line-up with the full elves and leaves out places whose elf is not
    // found.
    const places = PLACES.flatMap((place) => {
      const elf = find(context, setMap[place]);
      return elf ? [[place, elf]] : [];
    });
    const attrMap = allAttributes(context.tables, owned);
    return { elf: { attrMap, fightPlan, setMap: Object.fromEntries(places) } };
  },
  shares: {
    [Share.Elf](context, [id]) {
      const elf = find(context, Number(id));
      return elf && { id: elf.id, star: elf.star, skillLevel: elf.skillLevel };
    },
  },
  allies,
  settle,
  arrivals: { [ELF]: arrive },
  requests: {
    ...exchange,
    elfStarUp(context, fields) {
      const tables = context.tables;
      const id = whole(fields.id, ALL, MOST_ID);
      const elfData = id === ALL ? riseAll(context) : [own(context, id)];
      if (!elfData.length) throw new Refusal('没有可以升星的妖灵');
      // riseAll has already paid for and upgraded these elves, so going on would charge the first
      // one again.
      if (id === ALL) return { elfData };
      const [elf] = elfData;
      const costs = starCosts(tables, elf);
      if (!costs) throw new Refusal('已达最高星级');
      pay(context, elf, costs);
      rise(tables, elf);
      return { elfData };
    },
    elfWeaponUp(context, fields) {
      const tables = context.tables;
      const elf = own(context, fields.id);
      const isAuto = whole(fields.auto, 0, 1) === 1;
      const row = growingPlace(tables, elf);
      if (!row) throw new Refusal('现在不能提升');
      pay(context, elf, row.consumes);
      strengthen(tables, elf, row);
      // The first step may use universal pieces through pay, but the automatic repeats need enough
      // of the listed items themselves. Repeating stops as soon as growingPlace returns a
      // different row, because the price in row.consumes would no longer apply.
      while (isAuto && growingPlace(tables, elf) === row && canPay(context, row.consumes)) {
        take(context, row.consumes);
        strengthen(tables, elf, row);
      }
      return { elfData: elf };
    },
    elfSummon(context, fields) {
      checkOpen(context);
      const tables = context.tables;
      const { elves: pool } = context.player;
      const isMany = whole(fields.type, 0, 1) === 1;
      const { callOne, callMany } = tables.ElfBaseConfig!;
      // The first single summon of a day is free and marks the free call as used. A multiple
      // summon is paid for and leaves the free call available.
      if (!isMany && !pool.dailyFree) pool.dailyFree = 1;
      else take(context, [isMany ? callMany : callOne]);
      const result = Array.from({ length: isMany ? MANY : 1 }, () => {
        const id = drawElf(tables, pool.callLevel, pool.adjustCount, context.random);
        // Counting inside the loop matters: each draw reads the call level and adjust count as the
        // previous draw left them.
        countCall(tables, pool, qualityOf(tables, id));
        return { id, count: 1 };
      });
      const { elves, ...rewards } = give(context, result);
      const rewardInfo = { ...rewards, elves: elves as Elf[] | undefined };
      const { callLevel, callExp, dailyFree, adjustCount } = pool;
      return { result, rewardInfo, callLevel, callExp, dailyFree, adjustCount };
    },
    elfSet(context, fields) {
      checkOpen(context);
      const { id } = own(context, fields.id);
      const place = whole(fields.slot, -1, PLACES.length);
      // A slot of -1 skips the unlock check and is passed on to moved as it is.
      if (place >= 0 && !conditionsHold(context, placeConditions(context.tables, place)))
        throw new Refusal('这个位置尚未开启');
      const choices = choicesOf(context.player);
      choices.elf = moved(choices.elf ?? {}, id, place);
      return { setMap: choices.elf };
    },
    elfPlan(context, fields) {
      checkOpen(context);
      const fightPlan = whole(fields.planId, 1, MOST_ID);
      if (!context.tables.ElfBaseConfig?.fightPlan[fightPlan]) throw new Refusal('没有这个方案');
      choicesOf(context.player).elfPlan = fightPlan;
      return { fightPlan };
    },
    elfBook(context) {
      const { elves } = context.player;
      const rewarded = elves.owned.flatMap(({ id }) => (elves.rewarded.includes(id) ? [] : [id]));
      if (!rewarded.length) throw new Refusal('没有可以领取的奖励');
      // The ids are recorded as claimed before the gifts are given, so a repeated request finds
      // nothing left for them. An elf without an atlas reward is marked too and adds no gift.
      elves.rewarded.push(...rewarded);
      const gifts = rewarded.flatMap((id) => rowOf(context.tables, id)?.atlasReward ?? []);
      return { rewarded, rewardInfo: give(context, gifts) };
    },
  },
};
