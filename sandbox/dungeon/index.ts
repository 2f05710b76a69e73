/*
 * Connects a player's requests, map changes and ticks to the rules of a dungeon with two shared
 * floors. Stored progress sits in `player.dungeon`, data of the current visit in
 * `player.underground`, and what players share, such as boxes, on the floor object from `floorIn`.
 * Guilt, health, jail and rest depend on time but have no timers of their own: `refresh` brings
 * them up to date, so it has to run before code that tests them. A request is turned down either
 * with a numeric `result` or with a thrown `Refusal`. The player's tick reports changes to the
 * floor and moves him into or out of prison, while the world's tick drives what belongs to nobody
 * in particular.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { MapCellCode } from '../../src/battle/map/MapGrid';
import { BoxState, Daily, type DungeonBoxState, type Recover, TaskState } from '../../src/modes/dungeon/messages';
import { Find } from '../../src/modes/dungeon/things';
import type { Context } from '../core/Context';
import { startOfDay } from '../core/days';
import { type Feature, type Fields, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, take } from '../items/counts';
import { enter, passersBy } from '../map';
import { cellAt } from '../map/ground';
import { bossesFor, bossFor, fullRanking, watchBoss } from './boss';
import { catchesOn, enterCatch, leaveCatch, throwGourd, watchCatches } from './catches';
import { answerDuel, askForDuel, watchDuels, withdraw } from './duels';
import { endBrokenFight, endFight, personOf, startFight } from './fights';
import { boxOf, floorIn, leaveBox, liveOn, startBox, visitors } from './floors';
import {
  baseOf,
  countOf,
  floorOf,
  isFighting,
  isJailed,
  isLying,
  mapOf,
  mayEnter,
  newDungeonDay,
  newTask,
  newTasks,
  preparePart,
  refresh,
  stateOf,
  tellInfo,
} from './parts';
import { soulBossFor, watchSoulBoss } from './soulBoss';
import { turnReel } from './stars';

const MOST_ID = 2 ** 31;
const FULL = 10_000;
const MOST_RANKED = 3;
/**
 * Both floors use this point. It has to lie on a `prison` cell of each map, or `tick` would find a
 * jailed player outside the prison and move him here again every time.
 */
const PRISON = { x: 1920, y: 430 };
/** Maximum distance in px for digging. */
const REACH = 260;

/** Whether the dungeon is open. On some days it has limited hours. */
function isOpen(context: Pick<Context, 'now' | 'tables'>): boolean {
  const { dungeonMondayOpenTime, dungeonDailyOpenTime } = baseOf(context);
  // Adding eight hours before reading the UTC weekday gives the weekday in UTC+8, whatever the
  // time zone of the machine. At 17:00 UTC on a Sunday it is already 01:00 on Monday there, so the
  // Monday hours apply.
  const isMonday = new Date(context.now + 8 * 3_600_000).getUTCDay() === 1;
  const [from, to] = isMonday ? dungeonMondayOpenTime : dungeonDailyOpenTime;
  const seconds = (context.now - startOfDay(context.now)) / 1000;
  // The opening second is included and the closing one is not: with hours of [3600, 7200] the
  // dungeon is open at 3600 and closed at 7200.
  return seconds >= from && seconds < to;
}

/**
 * Pushes only on a change. `underground.isOpen` holds what the client was last told; while it is
 * undefined it equals neither true nor false, so the first call after `entered` sends the status
 * in any case.
 */
function tellStatus(context: Context): void {
  const { underground } = context.player;
  const now = isOpen(context);
  if (underground.isOpen === now) return;
  context.server.stores.protect(underground);
  context.push('dungeonStatus', { status: now ? 1 : 0 });
  underground.isOpen = now;
}

/** Sends the player's health, status and guilt to everyone on the floor. */
function tellState(context: Context, floor: number): void {
  const { player, now } = context;
  // The old `shown` is read before it is replaced below, because the three comparisons need the
  // values that were sent last time.
  const { shown, healsFrom } = player.underground;
  // During a fight `stateOf` repeats the health already shown, so a loss goes out with the first
  // call after the fight is over.
  const state = stateOf(player, now);
  const { status, bloodPer, pkValue } = state;
  const who = { mapId: mapOf(floor), id: player.id };
  const here = visitors(context, floor);
  context.server.stores.protect(player.underground);
  player.underground.shown = state;
  // The client of a healing player calculates the health itself.
  const readers = healsFrom ? here.filter((one) => one !== player) : here;
  if (bloodPer !== shown.bloodPer) context.tell(readers, 'mapPlayerUpdate', { ...who, bloodPer });
  if (status !== shown.status) context.tell(here, 'mapPlayerStatus', { ...who, status });
  if (pkValue !== shown.pkValue) context.tell(here, 'mapPlayerKills', { ...who, value: pkValue });
}

/** Sends everything on the floor to a player who enters it. */
function tellFloor(context: Context): void {
  const floor = floorOf(context.player);
  // `answered` also calls this after the player has entered an ordinary map, where the floor is 0
  // and there is nothing to send.
  if (!floor) return;
  const here = floorIn(context, floor);
  const { monsters, boxes, robots } = here;
  // Spreading `false` adds no keys, so on the first floor the message has no `petSoulBoss` at all.
  context.push('dungeonFloor', {
    floor,
    floorInfo: {
      monsters: [...monsters.values()],
      boxes: [...boxes.values()],
      robots: [...robots.values()],
      catches: catchesOn(here),
      ...bossFor(context, floor),
      ...(floor === 2 && { petSoulBoss: soulBossFor(context) }),
    },
  });
  const { rebornTime } = context.player.dungeon;
  if (rebornTime > context.now) context.push('dungeonReborn', { time: rebornTime });
}

/** Players on a floor, strongest first. */
const strongestOn = (context: Context, floor: number) =>
  [...visitors(context, floor), ...passersBy(context, mapOf(floor))]
    .sort((a, b) => b.power - a.power)
    .slice(0, MOST_RANKED)
    .map((player) => personOf(context, player));

/**
 * Coordinates that are not set count as 0. A box 180 px to the side and 180 px down is about 255
 * px away and within reach; one at exactly 260 px is not.
 */
const isNear = ({ map: { x = 0, y = 0 } }: Context['player'], box: DungeonBoxState): boolean =>
  Math.hypot(box.x - x, box.y - y) < REACH;

/** Returns the box of a request, if the player is able to act. */
function boxFor(context: Context, { boxId }: Fields): DungeonBoxState | undefined {
  // Without this, a rest or jail term that has just run out would still be stored when the callers
  // look at the player.
  refresh(context);
  return boxOf(context, floorOf(context.player), whole(boxId, 1, MOST_ID));
}

/**
 * The order of the checks decides which reason the client gets: a player at the daily limit who
 * also stands too far away receives 1, not 5. Each answer except 2 also carries the box.
 */
function openBox(context: Context, fields: Fields): { result: number; box?: DungeonBoxState } {
  const { player, now } = context;
  const box = boxFor(context, fields);
  if (!box) return { result: 2 };
  if (countOf(context, Daily.Boxes) >= baseOf(context).boxMaxPerDay) return { result: 1, box };
  if (isFighting(player, now)) return { result: 4, box };
  if (isLying(player, now) || isJailed(player, now)) return { result: 6, box };
  if (!isNear(player, box)) return { result: 5, box };
  // A box that is not closed belongs to its `playerId`. The owner may start on it again, but while
  // it is being dug up nobody can, not even he.
  const isOthers = box.status !== BoxState.Closed && box.playerId !== player.id;
  if (isOthers || box.status === BoxState.Opening) return { result: 3, box };
  startBox(context, floorOf(player), box, player);
  return { result: 0, box };
}

/** Fights the player who is digging up a box for it. */
function robBox(context: Context, fields: Fields): { result: number } {
  const { player, now } = context;
  const box = boxFor(context, fields);
  // One code covers a missing box, a box that nobody is digging up and the player's own digging,
  // since none of them offers an opponent.
  if (!box || box.status !== BoxState.Opening || box.playerId === player.id) return { result: 3 };
  if (isFighting(player, now)) return { result: 4 };
  if (isLying(player, now) || isJailed(player, now)) return { result: 2 };
  if (!isNear(player, box)) return { result: 5 };
  const result = startFight(context, FightType.DungeonPlayer, box.playerId);
  // 0 means that the fight has started. Code 7 is translated into this request's own code 3; the
  // others pass unchanged.
  if (result) return { result: result === 7 ? 3 : result };
  // The result is known as soon as `startFight` returns, so the box changes hands before the
  // player has watched the fight. The loser's digging ends first, then the winner's begins. After
  // a defeat the box stays with its digger.
  if (player.dungeon.fight?.result.isWin) {
    leaveBox(context, floorOf(player), box);
    startBox(context, floorOf(player), box, player);
  }
  return { result: 0 };
}

/**
 * Buys back all missed attempts of one kind at once: with 3 missed and a cost of 20, it takes 60.
 * Rows of type 1 pay out nothing now but store the attempts in `remain`, from which
 * `newDungeonDay` refunds what is left over. Other rows give their rewards immediately.
 */
function recover(context: Context, id: number) {
  const { recovers } = context.player.dungeon;
  const row = context.tables.DungeonRewardRecoverConfig![id];
  const { times = 0 } = recovers[id as Recover] ?? {};
  if (!row || times <= 0) throw new Refusal('没有可以找回的奖励');
  const all = (goods: typeof row.cost) => goods.map(({ id, count }) => ({ id, count: count * times }));
  take(context, all(row.cost));
  const isLater = row.type === 1;
  // The new entry has no `times`, which reads as 0 above, so the same kind cannot be bought again
  // until `newDungeonDay` fills it.
  recovers[id as Recover] = { remain: isLater ? times : 0 };
  const rewardInfo = isLater ? undefined : give(context, all(row.rewards));
  tellInfo(context);
  return rewardInfo ? { rewardInfo } : {};
}

/** The task in a slot, if it is the one that the player saw. */
function taskAt(context: Context, { index, taskId }: Fields) {
  const { tasks } = context.player.dungeon;
  const at = whole(index, 0, tasks.length - 1);
  // A slot can hold another task by the time the request arrives, after a refresh or a new day.
  // Comparing the id keeps the player from paying for or accepting a task he has not seen.
  if (tasks[at].id !== taskId || tasks[at].status !== TaskState.Offered) throw new Refusal('悬赏已经变了');
  return { tasks, at };
}

/** The dungeon: underground floors shared by all players of a world. */
export const dungeon: Feature = {
  prepare: preparePart,
  entered(context) {
    if (!baseOf(context)) return;
    // `preparePart` leaves the list empty for a new player; later entries keep the tasks they
    // find.
    if (!context.player.dungeon.tasks.length) newTasks(context);
    // An unfinished fight is dealt with before the player's data go out. The message about it, if
    // there is one, is held back until the client has everything else.
    const tellFight = endBrokenFight(context);
    context.player.underground.isOpen = undefined;
    tellStatus(context);
    tellInfo(context);
    context.push('dungeonTasks', { tasks: context.player.dungeon.tasks });
    context.push('dungeonBosses', bossesFor(context));
    tellFight?.();
  },
  newDay(context) {
    if (!baseOf(context)) return undefined;
    newDungeonDay(context);
    tellInfo(context);
    context.push('dungeonTasks', { tasks: context.player.dungeon.tasks });
    return undefined;
  },
  entersMap(context, mapId) {
    // The player is not on the new map yet, so `floorOf` gets a copy of him that is.
    const floor = floorOf({ ...context.player, map: { mapId } });
    if (!floor) return undefined;
    if (!mayEnter(context.player, floor) || !isOpen(context)) throw new Refusal('地宫尚未开放');
    refresh(context);
    // Makes the present state the starting point: `onMap` describes the player with it, and
    // `tellState` later sends only what differs from it.
    context.player.underground.shown = stateOf(context.player, context.now);
    return isJailed(context.player, context.now) ? PRISON : undefined;
  },
  // Status and health are those last shown, so a running fight does not reveal its losses, but
  // guilt comes from the stored data.
  onMap: (player, mapId) =>
    floorOf({ ...player, map: { mapId } }) ? { ...player.underground.shown, pkValue: player.dungeon.pkValue } : {},
  answered(context, name) {
    // A transfer counts as an entry too, because it moves the player without an `enterMap`
    // request.
    if (name === 'enterMap' || name === 'dungeonTransfer') tellFloor(context);
    // Moving interrupts digging.
    const isWalking = name === 'mapMove' || name === 'mapRoadPath';
    // Floor 0 for all other requests skips the search below, so they leave the digging alone.
    const floor = isWalking ? floorOf(context.player) : 0;
    if (!floor) return;
    const own = [...floorIn(context, floor).boxes.values()].find(
      ({ status, playerId }) => status === BoxState.Opening && playerId === context.player.id,
    );
    if (own) leaveBox(context, floor, own);
  },
  tick(context) {
    tellStatus(context);
    const { player, now } = context;
    const floor = floorOf(player);
    if (!floor) return;
    // Has to be read before `refresh`, which sets the time to 0 when the term is over. Afterwards
    // a released player looks like one who was never jailed.
    const wasJailed = player.dungeon.jailFreeTime > 0;
    refresh(context);
    tellState(context, floor);
    const isIn = cellAt(context, mapOf(floor), { x: player.map.x ?? 0, y: player.map.y ?? 0 }) === MapCellCode.prison;
    const place = isJailed(player, now) ? PRISON : context.tables.DungeonFloorConfig![floor]?.portal;
    // Move the player into or out of the prison.
    if (!place || isJailed(player, now) === isIn) return;
    Object.assign(player.map, place);
    context.tell(visitors(context, floor), 'mapPlayerFlies', {
      mapId: mapOf(floor),
      id: player.id,
      ...place,
      dest: place,
      nodes: [],
    });
    // `refresh` also clears the guilt at the end of a jail term, so the client needs the new
    // numbers.
    if (wasJailed) tellInfo(context);
  },
  tickWorld(context) {
    liveOn(context);
    watchDuels(context);
    watchBoss(context);
    watchCatches(context);
    watchSoulBoss(context);
  },
  requests: {
    dungeonStart: (context, { type, targetId }) => ({
      result: startFight(context, whole(type, 1, 100), text(targetId, 24)),
    }),
    dungeonFinishFight: endFight,
    dungeonTransfer(context, { mapId }) {
      const { x = 0, y = 0 } = context.player.map;
      const floor = floorOf(context.player);
      // Outside the dungeon the floor is 0, and the request is refused before a cell is looked up.
      if (!floor || cellAt(context, mapOf(floor), { x, y }) !== MapCellCode.safe) throw new Refusal('请先回到营地');
      enter(context, whole(mapId, 1, MOST_ID));
      return {};
    },
    dungeonDuel(context, { launch, targetId }) {
      if (launch === true) return { result: askForDuel(context, text(targetId, 24)) };
      withdraw(context);
      return { result: 0 };
    },
    dungeonAcceptDuel(context, { accept, remember }) {
      answerDuel(context, accept === true, remember === true);
      return {};
    },
    dungeonOpenBox: openBox,
    dungeonRobBox: robBox,
    dungeonCancelBox(context, fields) {
      const box = boxFor(context, fields);
      // A cancellation that comes after the box was opened or lost to a robber changes nothing and
      // is no error.
      const isOwn = box?.status === BoxState.Opening && box.playerId === context.player.id;
      if (isOwn) leaveBox(context, floorOf(context.player), box);
      return {};
    },
    dungeonBossReward(context, { id }) {
      const { bossBoxes, records } = context.player.dungeon;
      const trophy = whole(id, 1, MOST_ID);
      const row = context.tables.DungeonBossTrophyConfig![trophy];
      // `bossBoxes` counts unopened boxes by trophy. Missing and 0 are both refused, so the count
      // cannot fall below 0.
      if (!row || !bossBoxes[trophy]) throw new Refusal('没有这只匣子');
      if (countOf(context, Daily.Trophies) >= baseOf(context).bossTrophyRewardTimePerDay)
        throw new Refusal('今日开启次数已用完');
      // Payment comes before the box is used up, so a throw here costs the player no box.
      take(context, [{ id: Find.SealKey, count: 1 }]);
      bossBoxes[trophy]--;
      records[Daily.Trophies] = countOf(context, Daily.Trophies) + 1;
      const prize = pick(context.random, row.rewards, ({ weight }) => weight);
      return { rewardInfo: give(context, [{ id: prize.id, count: prize.count }]) };
    },
    dungeonBossRank: fullRanking,
    dungeonWanted(context) {
      const { sinBoardThreshold } = baseOf(context);
      const wantedList = context.playing
        .filter(({ dungeon }) => dungeon.pkValue >= sinBoardThreshold)
        .map((player) => ({ ...personOf(context, player), pkValue: player.dungeon.pkValue }));
      // A player outside the dungeon sees the executed list of the first floor.
      return { wantedList, executedList: floorIn(context, floorOf(context.player) || 1).executed };
    },
    dungeonTaskRefresh(context, fields) {
      const { tasks, at } = taskAt(context, fields);
      take(context, [baseOf(context).taskRefreshCost]);
      // The old task is still in its slot during the draw, so the new one differs from it as well
      // as from the others.
      tasks[at] = newTask(context);
      context.push('dungeonTasks', { tasks });
      return {};
    },
    dungeonTaskReceive(context, fields) {
      const { tasks, at } = taskAt(context, fields);
      // `taskAt` accepts offered tasks only, so from now on this one can be neither taken again
      // nor exchanged.
      tasks[at].status = TaskState.Taken;
      context.push('dungeonTasks', { tasks });
      return {};
    },
    dungeonStarDraw: (context, { id }) => turnReel(context, whole(id, 1, 99)),
    dungeonRecover: (context, { id }) => recover(context, whole(id, 1, 10)),
    dungeonUseItem(context, { id, count }) {
      refresh(context);
      const { dungeon } = context.player;
      const item = whole(id, 1, MOST_ID);
      const washes = baseOf(context).sinWash[item];
      if (!washes || dungeon.pkValue <= 0 || isJailed(context.player, context.now)) throw new Refusal('现在用不上');
      // Allows no more items than are needed to reach 0. With 250 guilt and 100 per item the limit
      // is 3, and the subtraction below turns the resulting -50 into 0.
      const uses = whole(count, 1, Math.ceil(dungeon.pkValue / washes));
      take(context, [{ id: item, count: uses }]);
      dungeon.pkValue = Math.max(0, dungeon.pkValue - uses * washes);
      refresh(context);
      return { pkValue: dungeon.pkValue, nextPKValueReduceTime: dungeon.nextPkValueReduceTime };
    },
    dungeonEnterCatch: (context, { uid }) => enterCatch(context, whole(uid, 1, Number.MAX_SAFE_INTEGER)),
    dungeonStartCatch: (context, { itemId }) => throwGourd(context, whole(itemId, 1, MOST_ID)),
    dungeonLeaveCatch(context) {
      leaveCatch(context);
      return {};
    },
    dungeonFloorRank: (context, { floor }) => ({ ranklist: strongestOn(context, whole(floor, 1, 2)) }),
    /** Send the countdown again if the request is refused. */
    dungeonReborn(context) {
      const { dungeon } = context.player;
      refresh(context);
      const { reviveCost, sinBoardThreshold } = baseOf(context);
      // After `refresh` a time other than 0 means that the player is still lying. With guilt at
      // the threshold or above he cannot pay and has to wait.
      if (dungeon.rebornTime && dungeon.pkValue < sinBoardThreshold) {
        take(context, [reviveCost]);
        Object.assign(dungeon, { rebornTime: 0, hp: FULL });
      }
      context.push('dungeonReborn', { time: dungeon.rebornTime });
      return {};
    },
    dungeonStartHealing(context) {
      const { player, now } = context;
      // Credits the seconds of a healing that is already running; they would be lost when
      // `healsFrom` is set to now.
      refresh(context);
      const floor = floorOf(player);
      const { x = 0, y = 0 } = player.map;
      const isSafe = floor > 0 && cellAt(context, mapOf(floor), { x, y }) === MapCellCode.safe;
      if (!isSafe || player.dungeon.pkValue >= baseOf(context).sinBoardThreshold) throw new Refusal('这里不能疗伤');
      // Only the start is stored, and `refresh` turns the time into health. At 50 per second, 4.6
      // seconds give 200, and `healsFrom` moves on by 4 seconds so that the rest counts next time.
      player.underground.healsFrom = now;
      return { time: now };
    },
    dungeonStopHealing(context) {
      // Must come before the reset, since without a start time the seconds up to now no longer
      // count.
      refresh(context);
      context.player.underground.healsFrom = 0;
      return {};
    },
  },
  gm: {
    /** Makes the player guilty: "sin 300". */
    sin(context, value) {
      // Replaces the present guilt and does not add to it.
      context.player.dungeon.pkValue = whole(Number(value), 0, MOST_ID);
      tellInfo(context);
    },
  },
};
