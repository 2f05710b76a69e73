/*
 * Connects the farm to the server: it reacts to logins, new days, ticks, purchases and help from
 * the guild, and answers the farm requests of the client. The state is kept in
 * `context.player.land`, mostly as the times at which things end, so that nothing has to run while
 * the player is away. `goOn` catches up with what has become due since the last call, and `tick`
 * and several requests start with it. At login, `workWhileAway` must run before `land.seen` is set
 * to the present, because this field marks the start of the absence.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { records } from '../../src/core/config/rows';
import { CardPrivilege, System } from '../../src/core/ids';
import { Help } from '../../src/guild/support/rules';
import { type LandFightEntry, LandLog, type Steamer } from '../../src/modes/land/messages';
import {
  type Building,
  cropOf,
  FarmAttr,
  FarmItem,
  HASTE,
  holdingBack,
  isMagic,
  isResting,
  isRipe,
  type LandBlock,
  MOST_HOURS_AWAY,
  SEEDS,
  tiredNow,
  yieldOf,
} from '../../src/modes/land/rules';
import { Card } from '../../src/shop/shop/rows';
import { mergeStacks } from '../../src/ui/rows';
import { countAdvert } from '../adverts';
import { guildOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import { isHeld, privilegeOf } from '../cards';
import { roundByChance } from '../chance';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { amount, ids, text, whole } from '../core/fields';
import { pick } from '../core/pick';
import { sideIn } from '../equip/plans';
import { fightBetween } from '../fights';
import { countOf, give, type Stack, take } from '../items/counts';
import { boughtOf, goodsOf } from '../shop/purchases';
import { askGuild, endHelp } from '../support';
import { enemiesOf, infoOf, neighborsOf } from './info';
import { farmOf, isPlayed, touch } from './people';
import {
  addBlocks,
  attributeOf,
  baseOf,
  blockOf,
  clearBlock,
  clearUnknown,
  gainExperience,
  landOf,
  log,
  settleIn,
  tablesOf,
  tellBlock,
  tellBuildings,
  tellMice,
  untilled,
  whoIs,
} from './record';
import { chooseNeighbors, driveOff, endSteals, letThievesCome, putAside, stealRequests, stealWhileAway } from './steal';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/**
 * Upper bound for plot numbers in requests, not the number of plots that a farm has.
 */
const MOST_PLOT = 200;
const MOST_ID = 1e9;
const BUILDING_ADVERT = 5;
/** Share of the remaining time that a guild member saves. */
const HELP = 0.1;
const MOST_FIGHTS = 20;
/** Interval in ms between robberies while the player is away. */
const STEALS_EVERY = HOUR;
/**
 * Shorter absences than this bring neither buns nor stolen goods.
 */
const AWAY = 5 * MINUTE;
const GIFTS: Stack[] = [
  { id: FarmItem.Seed, count: 6 },
  { id: FarmItem.GoodSeed, count: 1 },
  { id: FarmItem.GoodFertilizer, count: 5 },
  { id: FarmItem.Mouse, count: 1 },
  { id: FarmItem.Cheese, count: 2 },
];

/** Refills the daily items. */
function restock(context: Context): void {
  // The table gives the stock to fill up to, not an amount to add. With a stock of 10, a bonus of
  // 3 seeds and 5 seeds left, the player gets 8. Whoever holds more than the stock keeps it and
  // gets nothing.
  const { dailyItems = {} } = baseOf(context);
  const more = { [FarmItem.DailySeed]: attributeOf(context, FarmAttr.DailySeeds) } as Record<number, number>;
  const missing = Object.entries(dailyItems).map(([id, count]) => ({
    id: Number(id),
    count: count + (more[Number(id)] ?? 0) - countOf(context, Number(id)),
  }));
  give(
    context,
    missing.filter(({ count }) => count > 0),
  );
}

/**
 * Raises the level of each building whose time is over and closes its request for help. The types
 * are collected before the loop, since the loop deletes from the record that is being searched.
 * Calling it again is harmless: a finished building has no end time any more.
 */
function endBuilding(context: Context): void {
  const { land } = context.player;
  const over = Object.keys(land.buildUpgrade)
    .map(Number)
    .filter((type) => land.buildUpgrade[type] <= context.now);
  if (!over.length) return;
  for (const type of over) {
    land.buildLv[type]++;
    delete land.buildUpgrade[type];
    endHelp(context, Help.LandBuilding, type);
  }
  tellBuildings(context);
}

/** Updates the farm to the current time. */
function goOn(context: Context): void {
  // Level 0 means that the player has no farm yet, so there is nothing to catch up with.
  const { land } = context.player;
  if (!land.lv) return;
  clearUnknown(context);
  endSteals(context);
  letThievesCome(context);
  endBuilding(context);
  for (const block of addBlocks(context)) tellBlock(context, block);
}

/**
 * A kind without a row gives no buns, so `workWhileAway` can start its loop with kind 0 for an
 * empty steamer.
 */
const bunsOf = (context: Context, kind: number): Stack[] => baseOf(context).buns[kind]?.rewards ?? [];

/** Starts a steamer with a random kind of buns. */
function cook(context: Context): Steamer {
  // Kinds are drawn in proportion to their weight. The table has seconds, the record milliseconds.
  // The steamer is only returned here; the caller has to store it.
  const { buns } = baseOf(context);
  const reward = pick(context.random, Object.keys(buns).map(Number), (kind) => buns[kind]?.weight ?? 0);
  const time = (buns[reward]?.time ?? 0) * 1000;
  return { reward, time, finishTime: context.now + time };
}

/** Cooks and steals for the absent player as long as his privilege card was active. */
function workWhileAway(context: Context): void {
  const { land, cards } = context.player;
  // Without a card this is 0, which lies before `from`, so the check below ends the method. With a
  // card that ran out during the absence, work stops at that moment.
  const until = Math.min(context.now, cards[Card.Land]?.expireTime ?? 0);
  // Counts back from the end of the work, not from the login, so an early expiry of the card does
  // not use up the allowed hours.
  const from = Math.max(land.seen, until - MOST_HOURS_AWAY * HOUR);
  if (!land.seen || until - from < AWAY) return;
  const goods: Stack[] = [];
  if (land.auto.cook)
    for (const [i, steamer] of land.steamers.entries()) {
      // A batch that is not ready by the end of the work stays as it is. The player collects it
      // himself.
      if (steamer.reward && steamer.finishTime > until) continue;
      // Plays through one batch after the other. With `from` at 0:00, `until` at 1:10 and buns
      // that take 30 minutes, an empty steamer brings batches at 0:30 and 1:00, and keeps one that
      // ends at 1:30.
      let [kind, at] = [steamer.reward, steamer.reward ? steamer.finishTime : from];
      for (let next = cook(context); at <= until; next = cook(context)) {
        goods.push(...bunsOf(context, kind));
        kind = next.reward;
        // A batch that was ready before the absence is followed by the next one at `from`, not in
        // the past. The end time from `cook` is ignored, because it counts from the login.
        at = Math.max(at, from) + next.time;
        land.steamers[i] = { reward: kind, time: next.time, finishTime: at };
      }
    }
  // The first robbery comes a full interval after the start: 3.5 hours bring three of them.
  if (land.auto.steal) for (let at = from + STEALS_EVERY; at <= until; at += STEALS_EVERY) stealWhileAway(context, at);
  // Buns wait here until `landOfflineReward` hands them out; they do not go to the items directly.
  land.cacheOffline = mergeStacks([...land.cacheOffline, ...goods]);
}

/** The fraction that the plot does not show counts as the chance of another unit. Otherwise small bonuses would bring nothing. */
function harvest(context: Context, block: LandBlock): Stack[] {
  // The caller has made sure that the plot has a crop. This method reads the block but leaves it
  // planted, so it has to be cleared afterwards.
  const crop = cropOf(tablesOf(context), block)!;
  // Bonuses of the buildings and of the card are added, not multiplied. A yield of 8 with 3 % and
  // 20 % becomes 9.84: 9 units, or 10 in 84 of 100 cases. Magic plots get neither the bonus nor
  // the chance.
  const bonus = attributeOf(context, FarmAttr.Harvest) + privilegeOf(context, CardPrivilege.Harvest);
  // The button on the plot shows the smallest possible yield.
  const units = isMagic(block.index) ? crop.count : roundByChance(context.random, yieldOf(block, bonus));
  const goods = crop.goods.map(({ id, count }) => ({ id, count: count * units }));
  const count = units * (crop.goods[0]?.count ?? 1);
  log(context, { type: LandLog.Harvest, rewardId: block.rewardId, blockId: block.index, count });
  return goods;
}

/**
 * Reads the building type of a request. The farm is updated first, so that the caller finds an
 * upgrade whose time is over already counted in `buildLv` and gone from `buildUpgrade`.
 */
function buildingIn(context: Context, field: unknown): Building {
  const type = whole(field, 1, 3) as Building;
  goOn(context);
  landOf(context);
  return type;
}

const buildings = ({ player: { land } }: Context) => ({ buildUpgrade: land.buildUpgrade, buildLv: land.buildLv });

/**
 * The client names both the plot and the thief. If another thief has taken the plot since then,
 * the result is `undefined`, and the request does not hit the wrong one.
 */
function robberOn(context: Context, fields: { index?: unknown; dbid?: unknown }): LandBlock | undefined {
  const block = blockOf(context, whole(fields.index, 0, MOST_PLOT));
  return block.robber && block.robber.dbid === text(fields.dbid, 24) ? block : undefined;
}

/** Adds a fight to the player's records. The other one may have been away. */
function noteFight(context: Context, other: Context, isWin: boolean): void {
  const { land } = context.player;
  const fighter = ({ player }: Context) => ({ ...whoIs(player), lv: player.level, power: player.power });
  const log: LandFightEntry = { playerInfos: [fighter(context), fighter(other)], time: context.now, isWin };
  // The newest fight is last, and the oldest ones drop out beyond the limit.
  land.fights = [...land.fights, log].slice(-MOST_FIGHTS);
  context.push('landFightLog', { log });
}

/** Farms whose crops also grow while the player is offline, and bots that steal them. */
export const land: Feature = {
  prepare(player) {
    // Stored values win over the defaults, which fill in fields that the stored record lacks. This
    // works on the top level only: nested objects are taken as they were stored.
    player.land = { ...untilled(), ...player.land };
  },
  entered(context) {
    if (settleIn(context)) {
      give(context, GIFTS);
      restock(context);
    }
    const { land } = context.player;
    if (!land.lv) return;
    workWhileAway(context);
    goOn(context);
    if (!land.neighbors.length) chooseNeighbors(context);
    land.seen = context.now;
    context.push('land', infoOf(context));
  },
  answered(context, name) {
    // Covers a farm that is unlocked during a session, when `entered` has already run. If
    // `settleIn` reports nothing new, the gifts are not given again.
    if (name !== 'unlockSystem' || !settleIn(context)) return;
    give(context, GIFTS);
    restock(context);
    chooseNeighbors(context);
    context.push('land', infoOf(context));
  },
  newDay(context) {
    if (context.player.land.lv) {
      // A building that was finished while the player was away already counts.
      endBuilding(context);
      restock(context);
      // The count is set, not added to, so unused attempts do not carry over to the next day.
      context.player.land.driveAway = baseOf(context).driveAwayCount;
      tellMice(context);
    }
    return undefined;
  },
  tick(context) {
    const { lv, seen, steals, nextThief, blocks, buildUpgrade } = context.player.land;
    if (!lv) return;
    const { now } = context;
    // Keeps the start of a possible absence up to date, but changes the record at most about once
    // a minute.
    if (now - seen > MINUTE) context.player.land.seen = now;
    // Compares stored times only, so that the full update runs just when something is due. A ripe
    // crop without a robber is not a reason, as it simply waits for the harvest.
    const isDue =
      nextThief <= now ||
      steals.some(({ finishtime }) => finishtime <= now) ||
      blocks.some(({ robber, finishTime }) => robber && finishTime <= now) ||
      Object.values(buildUpgrade).some((end) => end <= now);
    if (isDue) goOn(context);
  },
  bought(context, { shopId }) {
    if (shopId !== Card.Land) return;
    // The gift is found by its content, not by a fixed shop id. A player who already has a
    // purchase of it on record gets nothing.
    const costume = records(context.tables.ShopConfig).find(({ rewards }) =>
      rewards?.some(({ id }) => id === FarmItem.GoldMouse),
    );
    if (!costume || boughtOf(context, costume.id)) return;
    // The client adds this gift of the card to the rewards that it shows.
    give(context, goodsOf(context, costume, 1));
    context.push('buyCounts', { records: { [costume.id]: 1 } });
  },
  helped: {
    [Help.LandBuilding](context, type) {
      const { land } = context.player;
      const end = land.buildUpgrade[type] ?? 0;
      if (end <= context.now) return;
      // The share is taken from what is left now, so each further help saves less: 10 hours become
      // 9, then 8.1.
      land.buildUpgrade[type] = Math.floor(end - HELP * (end - context.now));
      tellBuildings(context);
    },
    [Help.Robber](context, index) {
      // The robber is read before he is driven off, because the message still has to name him.
      const robber = context.player.land.blocks.find((block) => block.index === index)?.robber;
      if (!robber) return;
      driveOff(context, index);
      context.push('guildLandFight', { isWon: true, robber: { ...robber, avatar: robber.avatar ?? 0 } });
    },
  },
  requests: {
    ...stealRequests,
    landCheck(context) {
      goOn(context);
      return {};
    },
    landPlant(context, fields) {
      const block = blockOf(context, whole(fields.index, 0, MOST_PLOT));
      const seed = whole(fields.itemId, 1, MOST_ID);
      const { PlantSeedConfig, PlantConfig } = tablesOf(context);
      const crops = PlantSeedConfig[seed]?.crops;
      // Refuses unknown seeds, magic plots and plots that already have a crop, before a seed is
      // used up.
      if (!crops || isMagic(block.index) || block.rewardId > 0 || !(SEEDS as readonly number[]).includes(seed))
        return { result: 1 };
      take(context, [{ id: seed, count: 1 }]);
      // The values of `crops` are the weights of the draw.
      const first = pick(context.random, Object.keys(crops).map(Number), (id) => crops[id]);
      const better = PlantConfig[first]?.better;
      // Luck counts in 1/10000: a value of 500 replaces 5 of 100 crops by their better kind. Crops
      // without a better kind never draw.
      const isLucky = !!better && context.random() * 10_000 < attributeOf(context, FarmAttr.Luck);
      const row = PlantConfig[isLucky ? better : first]!;
      Object.assign(block, { rewardId: row.id, curCount: row.count, finishTime: context.now + row.growTime * 1000 });
      // Remembers which crop was replaced. Without luck the field must go, or the value of an
      // earlier planting would remain.
      if (isLucky) block.oldRewardId = first;
      else delete block.oldRewardId;
      return { result: 0, block };
    },
    landHarvest(context) {
      goOn(context);
      // A plot with a robber is left out even when its crop is ripe; the thief has to be driven
      // off first.
      const ripe = landOf(context).blocks.filter(
        (block) => isRipe(block, context.now) && !block.robber && cropOf(tablesOf(context), block),
      );
      const exp = ripe.reduce((sum, block) => sum + cropOf(tablesOf(context), block)!.exp, 0);
      // All goods are collected before any plot is cleared, since `harvest` needs the crop.
      // Experience counts twice: crops with 10 and 15 bring 25 building points as an item and 25
      // experience for the farm.
      const goods = ripe.flatMap((block) => harvest(context, block));
      if (ripe.length) goods.push({ id: FarmItem.BuildingPoints, count: exp });
      const blocks = ripe.map((block) => clearBlock(context, block));
      const rewardInfo = give(context, mergeStacks(goods));
      if (exp) gainExperience(context, exp);
      return { rewardInfo, blocks };
    },
    landSpeedUp(context, fields) {
      landOf(context);
      const index = whole(fields.index, 0, MOST_PLOT);
      const [item, count] = [whole(fields.itemId, 1, MOST_ID), amount(fields.count)];
      const owner = anybody(context.server, text(fields.dbid, 24));
      const block = owner && farmOf(context, owner.id)?.blocks.find((one) => one.index === index);
      const seconds = baseOf(context).plantFoodId[item];
      const isOwn = owner?.id === context.player.id;
      // The last condition covers two cases: the fertilizer for friends is refused on the own
      // farm, and all others are refused on a foreign one.
      if (!block || !seconds || isOwn === (item === FarmItem.FriendFertilizer)) return { result: 1 };
      const isGrowing = block.rewardId > 0 && !block.robber && block.finishTime > context.now;
      if (!isGrowing || isResting(tablesOf(context), block, context.now)) return { result: 1 };
      // Uses no more items than needed. With 25 minutes left and 10 minutes for each item, 3 of 5
      // offered are taken, and `saved` is cut from 30 to 25 minutes.
      const used = Math.min(count, Math.ceil((block.finishTime - context.now) / 1000 / seconds));
      take(context, [{ id: item, count: used }]);
      const saved = Math.min(block.finishTime - context.now, used * seconds * 1000);
      // For a farm that nobody plays, the saved time is noted through `touch`, and the answer
      // shows it on a copy of the block.
      if (!isPlayed(context, owner.id)) {
        touch(context, owner, index, (crop) => {
          crop.hasted += saved;
        });
        return { result: 0, block: { ...block, finishTime: block.finishTime - saved } };
      }
      const other = context.of(owner);
      const real = blockOf(other, index);
      real.finishTime -= saved;
      // On the own farm the answer already contains the block, so no further message is needed.
      if (!isOwn) tellBlock(other, real);
      return { result: 0, block: real };
    },
    landDetail: farm,
    landDetailAuto: farm,
    landNeighbors(context) {
      const { land } = context.player;
      if (land.lv && !land.neighbors.length) chooseNeighbors(context);
      return { neighbors: neighborsOf(context), enemys: enemiesOf(context) };
    },
    landNeighborRefresh(context) {
      const land = landOf(context);
      if (land.refreshtime > context.now) return { result: 1 };
      chooseNeighbors(context);
      land.refreshtime = context.now + baseOf(context).neighborCd * 1000;
      return { result: 0, ...neighborsOf(context) };
    },
    landFight(context, fields) {
      goOn(context);
      const block = robberOn(context, fields);
      const thief = block && anybody(context.server, block.robber!.dbid);
      const { land } = context.player;
      if (!thief) throw new Refusal('小偷已经跑了');
      // A defeat blocks another try against the same thief on this plot. A different thief there
      // can be fought.
      if (land.lost[block.index] === thief.id) throw new Refusal('你不是他的对手，可请盟友相助');
      const other = context.of(thief);
      const fightResult = fightBetween(
        context,
        FightType.LandRobber,
        sideIn(context, System.Farm),
        sideIn(other, System.Farm, -1),
      );
      const isWin = fightResult.win === 1;
      noteFight(context, other, isWin);
      // Both records get the same fight, each from its owner's side, so the result is reversed for
      // the thief. One without an account gets no record.
      if (thief.account) noteFight(other, context, !isWin);
      if (isWin) driveOff(context, block.index);
      else land.lost[block.index] = thief.id;
      return { fightResult };
    },
    landFightHelp(context, fields) {
      const guild = guildOf(context, context.player.id);
      const block = robberOn(context, fields);
      if (!guild) throw new Refusal('还没有加入仙盟');
      if (!block) throw new Refusal('小偷已经跑了');
      const fightInfo = { index: block.index, playerId: block.robber!.dbid, list: [] };
      if (!askGuild(context, guild, context.player, { type: Help.Robber, fightInfo }))
        throw new Refusal('已经求助过了');
      return {};
    },
    landDriveAway(context, fields) {
      const block = robberOn(context, fields);
      const { land } = context.player;
      if (!block) return { result: 1 };
      if (!isHeld(context, Card.Land)) throw new Refusal('需要灵田卡');
      if (land.driveAway <= 0) throw new Refusal('今日次数已用完');
      // Counted only after all checks, so a refusal costs no attempt.
      land.driveAway--;
      driveOff(context, block.index);
      tellMice(context);
      return { result: 0 };
    },
    landRatSkin(context, fields) {
      const id = whole(fields.id, 0, MOST_ID);
      // Id 0 needs no item, but like the others it needs a row in the table.
      if (!tablesOf(context).PlantThiefConfig[id] || (id && !countOf(context, id))) return { result: 1 };
      landOf(context).ratSkin = id;
      return { result: 0, ratSkin: id };
    },
    landCheese(context) {
      const land = landOf(context);
      const now = tiredNow(tablesOf(context), land.tired, context.now);
      if (!now) return { result: 1 };
      take(context, [{ id: FarmItem.Cheese, count: 1 }]);
      // Tiredness changes with time, so the new value is stored together with the moment for which
      // it holds. With 50 now and cheese worth 30, 20 remain; with 20 now, 0.
      land.tired = { value: Math.max(0, now - baseOf(context).cheese), time: context.now };
      tellMice(context);
      return { result: 0 };
    },
    landOfflineReward(context) {
      const land = landOf(context);
      // Takes both stores at once and empties them, so that a second request finds nothing.
      // `landCacheReward` shows the same stores without emptying them.
      const goods = [...land.cacheOffline, ...land.cacheRecover];
      land.cacheOffline = [];
      land.cacheRecover = [];
      return { rewardInfo: give(context, mergeStacks(goods)) };
    },
    landCacheReward({ player: { land } }) {
      return { cacheOffline: land.cacheOffline, cacheRecover: land.cacheRecover };
    },
    landAutoRecord(context, fields) {
      context.player.land.auto = {
        steal: fields.steal === true,
        cook: fields.cook === true,
        filter: ids(fields.filter, 100),
        spareGuild: fields.spareGuild === true,
      };
      return {};
    },
    landBuild(context, fields) {
      const type = buildingIn(context, fields.index);
      const { land } = context.player;
      const { PlantBuildConfig } = tablesOf(context);
      // The row of the current level holds the price and time of the next one. A building of level
      // 3 pays by row 3, and row 4 must exist.
      const row = PlantBuildConfig[type]?.[land.buildLv[type]];
      const isLast = !PlantBuildConfig[type]?.[land.buildLv[type] + 1];
      if (!row || isLast || land.buildUpgrade[type] || holdingBack(tablesOf(context), land.buildLv, type).length)
        return { result: 1 };
      take(context, row.consumes);
      land.buildUpgrade[type] = context.now + row.levelUpTime * 1000;
      return { result: 0, ...buildings(context) };
    },
    landBuildSpeedUp(context, fields) {
      const type = buildingIn(context, fields.index);
      const { land } = context.player;
      const left = (land.buildUpgrade[type] ?? 0) - context.now;
      if (left <= 0) return { result: 1 };
      let saved = 0;
      if (whole(fields.ad, 0, 1)) saved = (countAdvert(context, BUILDING_ADVERT).rewardTime ?? 0) * 1000;
      else {
        // Rounded up, so 2.5 times `HASTE` takes 3 items. The end then lies in the past, and
        // `endBuilding` below completes the upgrade at once.
        const count = Math.min(amount(fields.count), Math.ceil(left / HASTE));
        take(context, [{ id: FarmItem.Haste, count }]);
        saved = count * HASTE;
      }
      land.buildUpgrade[type] -= saved;
      endBuilding(context);
      return { result: 0, ...buildings(context) };
    },
    landBuildHelp(context, fields) {
      const type = buildingIn(context, fields.index);
      const { land } = context.player;
      const guild = guildOf(context, context.player.id);
      if (!guild) throw new Refusal('还没有加入仙盟');
      if (!land.buildUpgrade[type]) throw new Refusal('这座建筑没有在升级');
      const plantBuildInfo = { index: type, lv: land.buildLv[type], list: [] };
      if (!askGuild(context, guild, context.player, { type: Help.LandBuilding, plantBuildInfo }))
        throw new Refusal('已经求助过了');
      return {};
    },
    landCook(context, fields) {
      const land = landOf(context);
      const index = whole(fields.index, 0, 1);
      // A finished batch also occupies its steamer until it is collected.
      if (land.steamers[index].reward) throw new Refusal('蒸笼正在使用');
      if (index && !isHeld(context, Card.Land)) throw new Refusal('需要灵田卡');
      const steamer = cook(context);
      land.steamers[index] = steamer;
      return { cookFinishTime: steamer.finishTime, cookReward: steamer.reward, cookTime: steamer.time };
    },
    landCookReward(context, fields) {
      const land = landOf(context);
      const index = whole(fields.index, 0, 1);
      const { reward, finishTime } = land.steamers[index];
      if (!reward || finishTime > context.now) throw new Refusal('还没有蒸好');
      land.steamers[index] = { finishTime: 0, reward: 0, time: 0 };
      const rewards = bunsOf(context, reward);
      // With `cache`, the buns are put aside instead of going to the items. The answer lists them
      // in both cases.
      if (fields.cache === true) putAside(context, rewards);
      else give(context, rewards);
      return { rewards };
    },
  },
  gm: {
    /** GM command: `farm sown` plants all plots, `farm ripe` ripens them, `farm thief` sends a thief, `farm 10` sets the farm level. */
    farm(context, what = 'ripe') {
      const land = landOf(context);
      if (what === 'thief') land.nextThief = context.now;
      else if (what === 'sown') {
        const crops = Object.values(tablesOf(context).PlantConfig);
        for (const [i, block] of land.blocks.entries()) {
          const crop = crops[i % crops.length];
          if (!crop || isMagic(block.index) || block.rewardId > 0) continue;
          // Plots get different stages: the first has its full time ahead, the third 70 % of it,
          // and from the eighth on crops are already ripe.
          const finishTime = context.now + crop.growTime * 1000 * (1 - 0.15 * i);
          Object.assign(block, { rewardId: crop.id, curCount: crop.count, finishTime });
        }
      } else if (what === 'ripe') {
        // Goes back by the protection time as well, so that the crops count as ripe for that long.
        // Crops that ripened earlier keep their time.
        const ripe = context.now - 1000 * baseOf(context).protectTime;
        for (const block of land.blocks)
          if (block.rewardId > 0 && !block.robber) block.finishTime = Math.min(block.finishTime, ripe);
      } else {
        land.lv = whole(Number(what), 1, 100);
        gainExperience(context, 0);
      }
      // Makes the change take effect at once, such as a thief who has just become due.
      goOn(context);
      context.push('land', infoOf(context));
    },
  },
};

/**
 * Answers both detail requests, for the own farm as well as for those of other players and bots.
 */
function farm(context: Context, fields: { dbid?: unknown }) {
  const dbid = text(fields.dbid, 24);
  const found = farmOf(context, dbid);
  if (!found) return { result: 1 as const };
  return { result: 0 as const, dbid, lv: found.lv, buildLv: found.buildLv, blockInfo: found.blocks };
}
