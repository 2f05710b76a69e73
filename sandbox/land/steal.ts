/*
 * Runs robberies in both directions: the player's mice on other farms, and thieves on the player's
 * own plots. A request creates a steal in `land.steals` and marks the victim's plot, so one
 * robbery is stored on both sides and both must change together. The plot of a played owner is
 * changed in its record, while the crop of a bot is computed and only the change is stored through
 * `touch`. Nothing here runs on a timer: finished robberies are settled when `endSteals` or
 * `letThievesCome` is called, with the time at which they really ended. Loot is given at once or
 * put aside for the player to claim.
 */
import { Help } from '../../src/guild/support/rules';
import { LandLog } from '../../src/modes/land/messages';
import {
  cropOf,
  FarmAttr,
  FarmItem,
  isSpared,
  type LandBlock,
  type LandPlayer,
  protectedUntil,
  robberyTime,
  thiefShare,
  tiredNow,
} from '../../src/modes/land/rules';
import { mergeStacks } from '../../src/ui/rows';
import { guildOf, memberOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import { roundByChance } from '../chance';
import type { Context, WorldContext } from '../core/Context';
import type { Feature } from '../core/Feature';
import { text, whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { countOf, give, type Stack } from '../items/counts';
import { endHelp } from '../support';
import { enemiesOf } from './info';
import { farmAt, farmOf, isPlayed, nearest, touch } from './people';
import {
  attributeOf,
  baseOf,
  clearBlock,
  landOf,
  log,
  type OwnSteal,
  personOf,
  tablesOf,
  tellBlock,
  tellCaches,
  tellMice,
  whoIs,
} from './record';

const MINUTE = 60_000;
const MOST_PLOT = 200;
const MOST_MICE = 1000;
const [NOT_POSSIBLE, GONE, PROTECTED] = [1, 2, 9] as const;
/**
 * Whole in the unit of the recovery attribute: a value of 2500 returns a quarter of the loss.
 */
const ALL = 10_000;
/** Minimum time in ms between two thefts, and the random addition. */
const [PAUSE, MORE] = [40 * MINUTE, 50 * MINUTE];
/** Maximum number of thefts during one absence. */
const MOST_VISITS = 60;
/**
 * Size of the pool of owners with the nearest farm level, from which thieves, victims and
 * neighbours are drawn.
 */
const THIEVES = 24;
/** Chance that the thief is a bot that the player has robbed. */
const REVENGE = 0.6;
const MOST_ENEMIES = 10;
const MOST_ANGRY = 5;

/**
 * Converts units of a crop to items. A crop with 2 of an item per unit gives 6 for 3 units, and an
 * unknown crop gives an empty list.
 */
const goodsOf = (context: WorldContext, block: LandBlock, units: number): Stack[] =>
  (cropOf(tablesOf(context), block)?.goods ?? []).map(({ id, count }) => ({ id, count: count * units }));

/** Amount that a thief can take from a plot now. */
const lootOf = (context: WorldContext, block: LandBlock): number =>
  Math.min(block.curCount, thiefShare(tablesOf(context), block));

/**
 * Judges the plot at time `at`, which can lie in the past when missed thefts are made up for. A
 * plot has one robber at a time, so an occupied one is refused.
 */
const mayBeRobbed = (context: WorldContext, block: LandBlock, at: number): boolean =>
  block.rewardId > 0 &&
  !block.robber &&
  at >= protectedUntil(tablesOf(context), block) &&
  block.curCount > 0 &&
  !isSpared(tablesOf(context), block);

/** Marks a plot as being robbed by the player, or frees it if `steal` is undefined. */
function occupy(context: Context, owner: Player, index: number, steal: OwnSteal | undefined): void {
  const robber = steal && whoIs(context.player);
  // When `steal` is undefined, the assignment writes undefined over the old robber, and `farmAt`
  // then shows the plot as free again. What was already taken from the crop remains stored.
  if (!isPlayed(context, owner.id)) {
    touch(context, owner, index, (crop) =>
      Object.assign(crop, { robber, robCount: steal?.count, ratSkin: steal?.ratSkin, ends: steal?.finishtime }),
    );
    // Computed only after `touch`, so that the pushed plot includes the change.
    const block = farmAt(context, owner)?.blocks.find((one) => one.index === index);
    if (block) context.push('landBlock', { dbid: owner.id, block });
    return;
  }
  const other = context.of(owner);
  const block = other.player.land.blocks.find((one) => one.index === index);
  if (!block) return;
  if (steal) invade(other, block, robber!, steal.count, steal.finishtime, steal.ratSkin);
  else free(other, block);
  // Both sides need the new state: the first message goes to the owner, the second to the thief,
  // who is looking at the owner's farm.
  tellBlock(other, block);
  context.push('landBlock', { dbid: owner.id, block });
}

/** Puts a robber on a plot of the player. */
function invade(
  { player: { land } }: Context,
  block: LandBlock,
  robber: LandPlayer,
  mice: number,
  ends: number,
  skin = 0,
): void {
  // During a robbery, `finishTime` holds the end of the robbery, so the time of ripeness is saved
  // here. An existing value must stay: if a crop ripe at 1000 is robbed until 5000 and the thief
  // then sends more mice, `finishTime` is 5000 by now, but 1000 is still the right value.
  land.ripe[block.index] ??= block.finishTime;
  delete land.lost[block.index];
  Object.assign(block, { robber, robCount: mice, finishTime: ends, ratSkin: skin });
}

/** Ends a robbery on a plot of the player. */
function free(context: Context, block: LandBlock): void {
  const { land } = context.player;
  // Undoes the exchange made by `invade`: the plot gets back the time at which its crop became
  // ripe, or the present time if none was saved.
  block.finishTime = land.ripe[block.index] ?? context.now;
  delete land.ripe[block.index];
  delete land.lost[block.index];
  for (const key of ['robber', 'robCount', 'ratSkin'] as const) delete block[key];
  endHelp(context, Help.Robber, block.index);
}

/** Drives a robber off the player's plot, who then gets nothing. */
export function driveOff(context: Context, index: number): void {
  const block = landOf(context).blocks.find((one) => one.index === index);
  if (!block?.robber) return;
  // Finds only played thieves. A bot has no list of steals and needs no message.
  const thief = context.server.players.get(block.robber.dbid);
  free(context, block);
  tellBlock(context, block);
  if (!thief) return;
  const other = context.of(thief);
  const { land } = other.player;
  // Filtering by owner is enough without the plot, because `landRob` allows one robbery per owner.
  land.steals = land.steals.filter(({ playerinfo }) => playerinfo.dbid !== context.player.id);
  other.push('landBlock', { dbid: context.player.id, block });
  other.push('landRobResult', { dbid: context.player.id, index, rewards: [] });
}

/** Removes the stolen share of a crop and returns a part of it to the player. Returns the loss. */
function suffer(context: Context, block: LandBlock, thief: string, at: number): number {
  const { land } = context.player;
  // The loot is at most `curCount`, so the subtraction below cannot make the crop negative. With
  // 10 units left and a share of 4, the thief gets 4 and 6 stay.
  const units = lootOf(context, block);
  free(context, block);
  block.curCount -= units;
  log(
    context,
    {
      type: LandLog.Stolen,
      playerinfo: personOf(context, thief),
      rewardId: block.rewardId,
      blockId: block.index,
      count: units,
    },
    at,
  );
  // Limited to the whole, so that the player never gets more than the loss as the basis for
  // rounding. With a share of 2500, a loss of 6 items gives 1.5 to `roundByChance`.
  const share = Math.min(ALL, attributeOf(context, FarmAttr.Recovery));
  const returned = goodsOf(context, block, units)
    .map(({ id, count }) => ({ id, count: roundByChance(context.random, (count * share) / ALL) }))
    .filter(({ count }) => count > 0);
  land.cacheRecover = mergeStacks([...land.cacheRecover, ...returned]);
  const expiretime = at + baseOf(context).enemyTime * 1000;
  // The latest thief comes first and appears once, so a repeated theft renews the entry and the
  // oldest one drops out. The expiry counts from the theft and not from now, so it can already
  // have passed after a long absence.
  land.enemies = [{ id: thief, expiretime }, ...land.enemies.filter(({ id }) => id !== thief)].slice(0, MOST_ENEMIES);
  // Thieves take the whole crop of a magic plot, so its next crop starts.
  tellBlock(context, block.curCount > 0 ? block : clearBlock(context, block));
  tellCaches(context);
  context.push('landEnemies', { enemys: enemiesOf(context) });
  return units;
}

/** Gives the player the loot of his finished robberies. */
export function endSteals(context: Context): void {
  const { land } = context.player;
  const over = land.steals.filter(({ finishtime }) => finishtime <= context.now);
  if (!over.length) return;
  // Removed before any loot is given, so that a robbery cannot be paid twice, even if `takeHome`
  // throws. This also frees its mice.
  land.steals = land.steals.filter((steal) => !over.includes(steal));
  for (const steal of over) takeHome(context, steal);
}

/**
 * Settles one robbery. A played owner loses the units through `suffer`, and a bot through `touch`;
 * the thief's goods are then calculated in the same way for both.
 */
function takeHome(context: Context, { playerinfo, index, rewardId, cache, finishtime }: OwnSteal): void {
  const { player } = context;
  const owner = anybody(context.server, playerinfo.dbid);
  if (!owner) return;
  // Describes the robbed crop independently of the plot, which may be empty or hold another crop
  // by the time the goods are calculated.
  const gone = { index, rewardId, curCount: 0, finishTime: 0 };
  let units = 0;
  if (isPlayed(context, owner.id)) {
    const other = context.of(owner);
    const block = other.player.land.blocks.find((one) => one.index === index);
    // If the plot no longer names this player as its robber, `units` stays 0 and the result is
    // sent without rewards.
    if (block?.robber?.dbid === player.id) units = suffer(other, block, player.id, finishtime);
  } else {
    // Computed for the end of the robbery, because the bot may have planted something else since
    // then.
    const block = farmAt(context, owner, finishtime)?.blocks.find((one) => one.index === index);
    units = Math.min(thiefShare(tablesOf(context), gone), block?.curCount ?? 0);
    // If the bot has planted anew, `touch` starts a fresh entry without a robber. The check then
    // leaves the new crop untouched.
    touch(context, owner, index, (crop) => {
      if (crop.robber?.dbid !== player.id) return;
      crop.taken += units;
      crop.robber = undefined;
    });
    const { land } = player;
    // Moves the owner to the end of the list, so the cut drops those whose robbery is longest ago.
    land.angry = [...land.angry.filter((id) => id !== owner.id), owner.id].slice(-MOST_ANGRY);
  }
  // Read again, because `suffer` may have replaced the plot with a new one.
  const after = farmOf(context, owner.id)?.blocks.find((one) => one.index === index);
  if (after) context.push('landBlock', { dbid: owner.id, block: after });
  const rewards = units > 0 ? goodsOf(context, gone, units) : [];
  if (cache) putAside(context, rewards);
  else give(context, rewards);
  if (units > 0) log(context, { type: LandLog.Loot, playerinfo, rewardId, blockId: index, count: units }, finishtime);
  context.push('landRobResult', { dbid: owner.id, index, rewards, cache });
}

/** Keeps goods until the player claims them. */
export function putAside(context: Context, goods: readonly Stack[]): void {
  const { land } = context.player;
  if (!goods.length) return;
  land.cacheOffline = mergeStacks([...land.cacheOffline, ...goods]);
  tellCaches(context);
}

/** Ends robberies on the player's own plots. */
function endRobberies(context: Context): void {
  // `clearBlock` assigns a new array instead of changing this one, so the loop is not disturbed
  // when a plot is emptied.
  for (const block of context.player.land.blocks) {
    if (!block.robber || block.finishTime > context.now) continue;
    const thief = context.server.players.get(block.robber.dbid);
    // Settling from the thief's side pays the loot and also frees this plot through `suffer`. The
    // next line therefore handles what is left, such as bots, which have no steals of their own.
    if (thief) endSteals(context.of(thief));
    if (block.robber) suffer(context, block, block.robber.dbid, block.finishTime);
  }
}

/** Chooses the next thief, preferably a bot that the player has robbed. */
function thiefFor(context: Context): string {
  const { land } = context.player;
  // Taking the bot off the list means that one entry leads to one revenge at most.
  if (land.angry.length && context.random() < REVENGE) return land.angry.shift()!;
  return pick(context.random, nearest(context, land.lv, THIEVES)).id;
}

/** Runs all thefts that are due, also those during the player's absence. */
export function letThievesCome(context: Context): void {
  const { land } = context.player;
  // After a long absence, the schedule restarts 60 × 40 minutes, or 40 hours, before now. Since
  // each pass advances by at least 40 minutes, this bounds the loop.
  land.nextThief = Math.max(land.nextThief, context.now - MOST_VISITS * PAUSE);
  while (land.nextThief <= context.now) {
    const at = land.nextThief;
    // Set before the checks below, because `continue` would otherwise repeat the same visit
    // forever.
    land.nextThief = at + PAUSE + MORE * context.random();
    // Read anew for each visit, since an earlier one may have reduced or replaced crops. If
    // nothing is worth stealing at that time, the visit is dropped.
    const worth = land.blocks.filter((block) => mayBeRobbed(context, block, at));
    if (!worth.length) continue;
    const block = pick(context.random, worth);
    const mice = 1 + Math.floor(context.random() * 2);
    const thief = thiefFor(context);
    const crop = cropOf(tablesOf(context), block)!;
    const skins = Object.keys(tablesOf(context).PlantThiefConfig).map(Number);
    invade(
      context,
      block,
      personOf(context, thief),
      mice,
      at + robberyTime(crop.stealTime, mice, 0),
      pick(context.random, skins),
    );
    // A robbery that ended in the past is settled at once, which frees the plot for later visits
    // in this loop.
    if (block.finishTime <= context.now) suffer(context, block, thief, block.finishTime);
    else tellBlock(context, block);
  }
  endRobberies(context);
}

/**
 * Mice on a robbery still count as owned: with 5 mice and robberies by 2 and 1, 2 are free.
 */
export const freeMice = (context: Context): number =>
  countOf(context, FarmItem.Mouse) - context.player.land.steals.reduce((sum, { count }) => sum + count, 0);

/** Steals a suitable crop for the absent player, if one is ripe at the given time. */
export function stealWhileAway(context: Context, at: number): void {
  // Books the loot directly, without a steal, mice or a change to the other farm. One owner is
  // drawn and the first suitable plot is used; if there is none, the attempt yields nothing.
  const { land } = context.player;
  const guild = land.auto.spareGuild ? guildOf(context, context.player.id) : undefined;
  const others = nearest(context, land.lv, THIEVES).filter(({ id }) => !guild || !memberOf(guild, id));
  if (!others.length) return;
  const owner = pick(context.random, others);
  const tables = tablesOf(context);
  const wanted = farmAt(context, owner, at)?.blocks.find(
    (block) => mayBeRobbed(context, block, at) && land.auto.filter.includes(cropOf(tables, block)!.item),
  );
  if (!wanted) return;
  const units = lootOf(context, wanted);
  land.cacheOffline = mergeStacks([...land.cacheOffline, ...goodsOf(context, wanted, units)]);
  log(
    context,
    { type: LandLog.Loot, playerinfo: whoIs(owner), rewardId: wanted.rewardId, blockId: wanted.index, count: units },
    at,
  );
}

/** Chooses eight neighbours with a similar farm level, some of them with ripe crops. */
export function chooseNeighbors(context: Context): void {
  const { land } = context.player;
  const people = nearest(context, land.lv, THIEVES).filter(({ id }) => !land.neighbors.includes(id));
  // Each person gets one random number before sorting, because a comparison that draws new numbers
  // would be inconsistent.
  const order = people.map((person) => ({ id: person.id, person, turn: context.random() }));
  order.sort((a, b) => a.turn - b.turn);
  const isWorth = ({ person }: (typeof order)[number]): boolean =>
    !!farmAt(context, person)?.blocks.some((block) => mayBeRobbed(context, block, context.now));
  const worth = order.filter(isWorth).slice(0, 3);
  // Two players, first those who are not in the list now.
  const played = context.server
    .playersOf(context.server.worldOf(context.player))
    .filter(({ id, account, land: other }) => account && id !== context.player.id && other.lv)
    .map(({ id }) => ({ id, turn: context.random() + Number(land.neighbors.includes(id)) }))
    .toSorted((a, b) => a.turn - b.turn)
    .slice(0, 2);
  // The set keeps the first appearance of each id. Up to 3 farms worth robbing and 2 players come
  // first, and the shuffled rest fills the list up to 8.
  land.neighbors = [...new Set([...worth, ...played, ...order].map(({ id }) => id))].slice(0, 8);
}

export const stealRequests: Feature['requests'] = {
  landRob(context, fields) {
    const land = landOf(context);
    // Must come first, so that a finished robbery can no longer be recalled or changed and its
    // mice are free for this one.
    endSteals(context);
    const tables = tablesOf(context);
    const [index, count] = [whole(fields.index, 0, MOST_PLOT), whole(fields.count, -1, MOST_MICE)];
    const owner = anybody(context.server, text(fields.dbid, 24));
    if (!owner || owner.id === context.player.id) return { result: NOT_POSSIBLE };
    const own = land.steals.find(({ playerinfo }) => playerinfo.dbid === owner.id);
    // A count of 0 or less recalls the mice from this owner, whatever plot the request names.
    if (count <= 0) {
      if (!own) return { result: NOT_POSSIBLE };
      land.steals = land.steals.filter((steal) => steal !== own);
      occupy(context, owner, own.index, undefined);
      return { result: 0, robInfo: { ...own, count: 0 } };
    }
    const block = farmOf(context, owner.id)?.blocks.find((one) => one.index === index);
    const crop = block && cropOf(tables, block);
    // The crop was harvested after the thief's client had loaded the farm.
    if (block && !own && (!crop || (!block.robber && block.finishTime > context.now))) return { result: GONE };
    // Mice already on this plot can be used again: with 2 free and 3 here, up to 5 are possible,
    // if the crop allows as many.
    if (!crop || count > crop.mouseMax || count > freeMice(context) + (own?.count ?? 0))
      return { result: NOT_POSSIBLE };
    if (own && own.index !== index) return { result: NOT_POSSIBLE };
    if (block.robber && block.robber.dbid !== context.player.id) return { result: GONE };
    if (!own && isSpared(tables, block)) return { result: GONE };
    if (!own && context.now < protectedUntil(tables, block)) return { result: PROTECTED };
    // Uses the tiredness before this request; the mice added now make only later robberies slower.
    const end = context.now + robberyTime(crop.stealTime, count, tiredNow(tables, land.tired, context.now));
    const steal: OwnSteal = {
      playerinfo: whoIs(owner),
      ...{ index, count, rewardId: block.rewardId, ratSkin: land.ratSkin, cache: fields.cache === true },
      // A changed number of mice begins anew, as the client announces, but additional mice never delay the robbery.
      finishtime: own && count >= own.count ? Math.min(own.finishtime, end) : end,
    };
    land.steals = [...land.steals.filter((one) => one !== own), steal];
    // Only additional mice tire: going from 2 to 5 costs three times `mouseTired`, while a
    // reduction costs and returns nothing.
    const more = count - (own?.count ?? 0);
    if (more > 0) {
      // Starts from the present value, since the stored one is only valid together with its time.
      // Both are then stored anew.
      const value = tiredNow(tables, land.tired, context.now) + more * baseOf(context).mouseTired;
      land.tired = { value: Math.min(100, value), time: context.now };
      tellMice(context);
    }
    occupy(context, owner, index, steal);
    return { result: 0, robInfo: steal };
  },
};
