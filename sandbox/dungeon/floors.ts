import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { isSoulBoss, placeOf, uidOf } from '../../src/modes/dungeon/floor';
import {
  BoxState,
  Daily,
  type DungeonBoxState,
  type DungeonMonsterState,
  type DungeonRobotState,
  type FloorChange,
  type WantedInfo,
} from '../../src/modes/dungeon/messages';
import type { Context, WorldContext } from '../core/Context';
import { startOfDay } from '../core/days';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { give } from '../items/counts';
import { passersBy } from '../map';
import type { Encounter } from './catches';
import { baseOf, counts, floorOf, isLying, mapOf } from './parts';

/** State of a floor, shared by all players of a world. Reset at each server start. */
export interface Floor {
  monsters: Map<number, DungeonMonsterState & { until: number }>;
  /** `freeAt`: time in ms at which others can dig up an interrupted box. */
  boxes: Map<number, DungeonBoxState & { freeAt?: number }>;
  robots: Map<number, DungeonRobotState & { until: number }>;
  /** Soul uid → player who tries to catch it. */
  catches: Map<number, Encounter>;
  executed: WantedInfo['executedList'];
  boxCount: number;
  /** Time of the last appearance of boxes, in ms. */
  boxesAt: number;
}

export const FLOORS = [1, 2];
/** Number of boxes per floor, and time in ms for which an interrupted box is reserved. */
const [MOST_BOXES, KEPT] = [6, 10_000];
/** Times in ms: rest of defeated monsters, and rest of robots. */
export const MONSTER_RESTS = 20_000;
const ROBOT_RESTS = 120_000;
/**
 * Time in ms after which a fighter is free again, even if the client has not reported the end. At normal speed, fights between players take up
 * to 90 s.
 */
export const LONGEST_FIGHT = 120_000;
/** Time in ms for which a defeated soul can be caught. */
const STUNNED = 30_000;
/** Probability per second that a bot digs up a box. */
const DIGS = 0.01;
const FULL = 10_000;

const known = new WeakMap<Server, Map<string, Floor>>();

function newFloor(context: WorldContext, number: number): Floor {
  const { DungeonMonsterTypeConfig, DungeonSinRobotConfig } = context.tables;
  const monsters = Object.entries(DungeonMonsterTypeConfig?.[number] ?? {}).flatMap(([id, row]) =>
    (row?.position ?? []).map((_, place) => uidOf(Number(id), place)),
  );
  const robots = Object.entries(DungeonSinRobotConfig ?? {}).filter(([, row]) => row?.floor === number);
  // The soul boss appears later, on its own schedule.
  const statusOf = (uid: number) => (isSoulBoss(context.tables, uid) ? MapEntityStatus.Dead : MapEntityStatus.None);
  return {
    monsters: new Map(monsters.map((uid) => [uid, { uid, status: statusOf(uid), until: 0 }])),
    catches: new Map(),
    boxes: new Map(),
    robots: new Map(robots.map(([id]) => [Number(id), newRobot(context, number, Number(id))])),
    executed: [],
    boxCount: 0,
    boxesAt: 0,
  };
}

function newRobot(
  context: WorldContext,
  floor: number,
  id: number,
): Floor['robots'] extends Map<number, infer R> ? R : never {
  const { DungeonSinRobotConfig, DungeonRobotMoveConfig } = context.tables;
  const { path, robotLv, combatPower } = DungeonSinRobotConfig![id]!;
  const [start = { x: 0, y: 0 }] = DungeonRobotMoveConfig?.[floor]?.[path]?.movePoint ?? [];
  return {
    ...start,
    id,
    status: MapEntityStatus.None,
    pathId: path,
    pathIndex: 0,
    time: context.now,
    level: robotLv,
    power: combatPower!,
    bloodPer: FULL,
    until: 0,
  };
}

/** Returns a floor of the world. It is created when it is first needed. */
export function floorIn(context: WorldContext, number: number): Floor {
  const floors = known.get(context.server) ?? new Map<string, Floor>();
  known.set(context.server, floors);
  const key = `${context.worldId}_${number}`;
  const floor = floors.get(key) ?? newFloor(context, number);
  floors.set(key, floor);
  // The catches and boxes on it bring rewards.
  context.server.stores.protect(floor);
  return floor;
}

/** Online players on a floor. */
export const visitors = ({ playing }: WorldContext, floor: number): Player[] =>
  playing.filter((player) => floorOf(player) === floor);

export const tellFloor = (context: WorldContext, floor: number, change: FloorChange): void =>
  context.tell(visitors(context, floor), 'dungeonFloorChange', change);

// ---- monsters and robots

/** Marks an opponent as fighting, so that other players cannot attack it. */
export function engage(context: WorldContext, floor: number, one: { status: MapEntityStatus; until: number }): void {
  Object.assign(one, { status: MapEntityStatus.Battle, until: context.now + LONGEST_FIGHT });
  tellFloor(context, floor, changeOf(one));
}

/** Updates an opponent after a fight. */
export function settle(
  context: WorldContext,
  floor: number,
  one: { status: MapEntityStatus; until: number },
  isDead: boolean,
): void {
  const monster = 'uid' in one ? (one as DungeonMonsterState) : undefined;
  const isSoul = !!monster && placeOf(context.tables, floor, monster).petSoulID > 0;
  const rests = isSoul ? STUNNED : monster ? MONSTER_RESTS : ROBOT_RESTS;
  if (isDead) Object.assign(one, { status: MapEntityStatus.Dead, until: context.now + rests });
  if (isDead && isSoul) Object.assign(one, { catchable: 1, catchList: [] });
  if (!isDead) Object.assign(one, { status: MapEntityStatus.None, until: 0 });
  tellFloor(context, floor, changeOf(one));
}

const changeOf = (one: object): FloorChange =>
  'uid' in one ? { monsters: [one as DungeonMonsterState] } : { robots: [one as DungeonRobotState] };

function wake(context: WorldContext, number: number, floor: Floor): void {
  const isDue = ({ until }: { until: number }) => until > 0 && until <= context.now;
  const monsters = [...floor.monsters.values()].filter(isDue);
  for (const monster of monsters) {
    const status = isSoulBoss(context.tables, monster.uid) ? MapEntityStatus.Dead : MapEntityStatus.None;
    Object.assign(monster, { status, until: 0, catchable: 0, catchList: [] });
  }
  const robots = [...floor.robots.values()].filter(isDue).map(({ id }) => newRobot(context, number, id));
  for (const robot of robots) floor.robots.set(robot.id, robot);
  if (monsters.length || robots.length) tellFloor(context, number, { monsters, robots });
}

// ---- boxes

/** Last scheduled appearance of boxes, in ms. */
function boxesDue(context: WorldContext): number {
  const day = startOfDay(context.now);
  const moments = baseOf(context).boxRefreshTime.map((seconds) => day + 1000 * seconds);
  return moments.findLast((moment) => moment <= context.now) ?? day;
}

function layBoxes(context: WorldContext, number: number, floor: Floor): void {
  const due = boxesDue(context);
  if (floor.boxesAt >= due) return;
  floor.boxesAt = due;
  const { boxPosition = [] } = context.tables.DungeonFloorConfig![number] ?? {};
  const taken = [...floor.boxes.values()];
  const free = boxPosition.filter((place) => taken.every(({ x, y }) => x !== place.x || y !== place.y));
  for (let left = MOST_BOXES - taken.length; left > 0 && free.length; left--) {
    const [place] = free.splice(Math.floor(context.random() * free.length), 1);
    const { boxOpenTime: openTime } = baseOf(context);
    const box = { ...place, id: ++floor.boxCount, status: BoxState.Closed, playerId: '', name: '', time: 0, openTime };
    floor.boxes.set(box.id, box);
    context.tell(visitors(context, number), 'dungeonBox', { box });
  }
}

export function changeBox(
  context: WorldContext,
  floor: number,
  box: DungeonBoxState,
  change: Partial<DungeonBoxState>,
): void {
  Object.assign(box, change);
  tellFloor(context, floor, { boxes: [box] });
}

/** A player starts digging. He continues an interrupted box where he stopped. */
export function startBox(context: WorldContext, floor: number, box: DungeonBoxState, who: Player): void {
  const isOwn = box.status === BoxState.Interrupted && box.playerId === who.id;
  const name = who.name || '无名修士';
  const time = context.now + (isOwn ? box.time : 1000 * box.openTime);
  changeBox(context, floor, box, { status: BoxState.Opening, playerId: who.id, name, time });
}

export function leaveBox(context: WorldContext, floor: number, box: DungeonBoxState): void {
  changeBox(context, floor, box, { status: BoxState.Interrupted, time: Math.max(0, box.time - context.now) });
  Object.assign(box, { freeAt: context.now + KEPT });
}

function openBox(context: WorldContext, number: number, floor: Floor, box: DungeonBoxState): void {
  changeBox(context, number, box, { status: BoxState.Opened });
  floor.boxes.delete(box.id);
  const player = context.server.players.get(box.playerId);
  if (!player) return;
  const finder = context.of(player);
  if (!counts(finder, Daily.Boxes)) return;
  const rewardInfo = give(finder, context.tables.DungeonFloorConfig![number]?.boxRewards ?? []);
  finder.push('dungeonBoxReward', { rewardInfo });
}

function watchBoxes(context: WorldContext, number: number, floor: Floor): void {
  const { now } = context;
  for (const box of [...floor.boxes.values()]) {
    const who = context.server.players.get(box.playerId);
    const isAway = !!who && (!visitors(context, number).includes(who) || isLying(who, now));
    if (box.status === BoxState.Opening && isAway) leaveBox(context, number, box);
    else if (box.status === BoxState.Opening && box.time <= now) openBox(context, number, floor, box);
    else if (box.status === BoxState.Interrupted && (box.freeAt ?? 0) <= now)
      changeBox(context, number, box, { status: BoxState.Closed, playerId: '', name: '', time: 0 });
  }
}

/** Sometimes lets a bot dig up a box, as competition. */
function letOthersDig(context: WorldContext, number: number, floor: Floor): void {
  if (context.random() >= DIGS) return;
  const busy = new Set([...floor.boxes.values()].map(({ playerId }) => playerId));
  const digger = passersBy(context, mapOf(number)).find(
    ({ id, map }) => !busy.has(id) && (map.busyUntil ?? 0) <= context.now,
  );
  const box = [...floor.boxes.values()].find(({ status }) => status === BoxState.Closed);
  if (!digger || !box) return;
  const place = { x: box.x + 60, y: box.y };
  Object.assign(digger.map, place, { busyUntil: context.now + 1000 * (box.openTime + 5) });
  const here = visitors(context, number);
  context.tell(here, 'mapPlayerMoves', { mapId: mapOf(number), id: digger.id, ...place, type: 1 });
  startBox(context, number, box, digger);
}

/** Updates all floors, once per second. Empty floors process only scheduled events. */
export function liveOn(context: WorldContext): void {
  for (const number of FLOORS) {
    const floor = floorIn(context, number);
    wake(context, number, floor);
    layBoxes(context, number, floor);
    watchBoxes(context, number, floor);
    if (visitors(context, number).length) letOthersDig(context, number, floor);
  }
}

export const boxOf = (context: Context, floor: number, id: number): DungeonBoxState | undefined =>
  floorIn(context, floor).boxes.get(id);
