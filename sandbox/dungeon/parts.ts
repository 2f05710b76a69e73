import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { System } from '../../src/core/ids';
import { dailyLimit, floorWith } from '../../src/modes/dungeon/floor';
import {
  type BountyTask,
  Daily,
  type DungeonInfo,
  type DungeonResult,
  Recover,
  TaskState,
} from '../../src/modes/dungeon/messages';
import { forgiven } from '../../src/modes/dungeon/pk';
import type { DungeonBase } from '../../src/modes/dungeon/tables';
import { Find } from '../../src/modes/dungeon/things';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { givePassing, type Player } from '../core/records';
import type { Stack } from '../items/counts';
import { weekOf } from '../ladders';
import { sendLetter } from '../mail';

/** Stored dungeon data of a player. */
interface DungeonPart extends Omit<DungeonInfo, 'stars'> {
  /** Health in 1/10000, and time of the revival after a defeat. */
  hp: number;
  rebornTime: number;
  tasks: BountyTask[];
  /** The player's last day in the game, on which the tasks and `records` count. */
  day: number;
  /** Week, number of rounds and the digits of the reels in the current round. */
  stars: { week: number; rounds: number; digits: Record<number, number> };
  /** Loyalty of wild souls by kind. It remains for the next encounter. */
  loyalty?: Record<number, number>;
  /** A fight that the player has not watched to the end. The rewards are given then. */
  fight?: { result: DungeonResult; rewards: Stack[]; target: number; at?: number };
}

declare module '../core/records' {
  interface Player {
    dungeon: DungeonPart;
    /** Data of the current visit: start of healing, end of the current fight, and time until which duels are refused. */
    underground: {
      healsFrom: number;
      fightsUntil: number;
      refusesUntil: number;
      /** Whether the client knows that the dungeon is open. */
      isOpen?: boolean;
      /** Status last sent to other players on the floor. */
      shown: { status: MapEntityStatus; bloodPer: number; pkValue: number };
    };
  }
}

const FULL = 10_000;
/** A new player has missed nothing. */
const NOTHING = { times: 0, remain: 0 };
const MAPS = 20_000;

export const baseOf = (context: Pick<WorldContext, 'tables'>): DungeonBase => context.tables.DungeonBaseConfig!;

export function preparePart(player: Player): void {
  player.dungeon ??= {
    pkValue: 0,
    nextPkValueReduceTime: 0,
    jailFreeTime: 0,
    dailyFightReward: {},
    bossBoxes: {},
    records: {},
    recovers: { 1: NOTHING, 2: NOTHING, 3: NOTHING, 4: NOTHING },
    hp: FULL,
    rebornTime: 0,
    tasks: [],
    day: player.day,
    stars: { week: 0, rounds: 0, digits: {} },
  };
  givePassing(player, 'underground', {
    healsFrom: 0,
    fightsUntil: 0,
    refusesUntil: 0,
    shown: { status: MapEntityStatus.None, bloodPer: player.dungeon.hp, pkValue: player.dungeon.pkValue },
  });
}

/** The player's floor; 0 outside the dungeon. */
export const floorOf = ({ map }: Player): number => {
  const floor = (map.mapId ?? 0) - MAPS;
  return floor === 1 || floor === 2 ? floor : 0;
};
export const mapOf = (floor: number): number => MAPS + floor;

export const mayEnter = ({ unlock }: Player, floor = 1): boolean =>
  unlock.unlocked.includes(floor === 2 ? System.SecondDungeon : System.Dungeon);

export const isJailed = ({ dungeon }: Player, now: number): boolean => dungeon.jailFreeTime > now;
export const isLying = ({ dungeon }: Player, now: number): boolean => dungeon.rebornTime > now;
export const isFighting = ({ underground }: Player, now: number): boolean => underground.fightsUntil > now;

/** The player's status as seen by others. Losses in a fight become visible when it is over. */
export function stateOf(player: Player, now: number): Player['underground']['shown'] {
  const { dungeon, underground } = player;
  const { hp: bloodPer, pkValue } = dungeon;
  if (isFighting(player, now)) return { ...underground.shown, status: MapEntityStatus.Battle, pkValue };
  return { status: isLying(player, now) ? MapEntityStatus.Dead : MapEntityStatus.None, bloodPer, pkValue };
}

/** Updates everything that changes with time: guilt, health, and the end of imprisonment and rest. */
export function refresh({ player, now, tables }: Context): void {
  const { dungeon, underground } = player;
  const base = baseOf({ tables });
  if (dungeon.rebornTime && dungeon.rebornTime <= now) Object.assign(dungeon, { rebornTime: 0, hp: FULL });
  if (dungeon.jailFreeTime && dungeon.jailFreeTime <= now)
    Object.assign(dungeon, { jailFreeTime: 0, pkValue: 0, nextPkValueReduceTime: 0 });
  if (!dungeon.jailFreeTime) Object.assign(dungeon, forgiven(dungeon, now, base));
  if (!underground.healsFrom) return;
  const seconds = Math.floor((now - underground.healsFrom) / 1000);
  dungeon.hp = Math.min(FULL, dungeon.hp + seconds * base.hpRecover[1]);
  underground.healsFrom += seconds * 1000;
}

export function infoOf(context: Context): DungeonInfo {
  refresh(context);
  const { pkValue, nextPkValueReduceTime, jailFreeTime, dailyFightReward, bossBoxes, records, recovers, stars } =
    context.player.dungeon;
  return {
    pkValue,
    nextPkValueReduceTime,
    jailFreeTime,
    dailyFightReward,
    bossBoxes,
    records,
    recovers,
    stars: { rounds: stars.rounds, digits: stars.digits },
  };
}

export const tellInfo = (context: Context): void => context.push('dungeonInfo', infoOf(context));

export const countOf = ({ player }: Context, kind: Daily): number => player.dungeon.records[kind] ?? 0;

/** Counts a daily activity. Returns false if its limit is reached and it gives no more rewards. */
export function counts(context: Context, kind: Daily): boolean {
  if (countOf(context, kind) >= dailyLimit(baseOf(context), kind)) return false;
  context.player.dungeon.records[kind] = countOf(context, kind) + 1;
  return true;
}

/** Crystals of the day: no more than a day has. */
export function withinDay(context: Context, goods: readonly Stack[]): Stack[] {
  const { dailyFightReward } = context.player.dungeon;
  return goods.flatMap(({ id, count }) => {
    if (id !== Find.Crystal) return [{ id, count }];
    const before = dailyFightReward[id] ?? 0;
    const fits = Math.min(count, baseOf(context).activeMaxPerDay - before);
    if (fits <= 0) return [];
    dailyFightReward[id] = before + fits;
    return [{ id, count: fits }];
  });
}

/** Draws a task that differs from the current ones and from yesterday's. */
export function newTask(context: Context): BountyTask {
  const { player, random } = context;
  const taken = new Set(player.dungeon.tasks.map(({ id }) => id));
  const tables = context.tables;
  const isNear = (target: number) => floorWith(tables, target) !== 2 || mayEnter(player, 2);
  const free = Object.entries(tables.DungeonTaskConfig ?? {})
    .filter(([id, row]) => row && !taken.has(Number(id)) && isNear(row.target))
    .map(([id]) => Number(id));
  return { id: free[Math.floor(random() * free.length)], status: TaskState.Offered, progress: 0 };
}

export function newTasks(context: Context): void {
  const { dungeon } = context.player;
  dungeon.tasks = [];
  for (let i = 0; i < baseOf(context).taskNumber; i++) dungeon.tasks.push(newTask(context));
}

/** Returns the price of doubled rewards that the player has bought but not used. */
function returnUnused(context: Context): void {
  const goods = Object.entries(context.player.dungeon.recovers).flatMap(([id, { remain }]) =>
    remain
      ? (context.tables.DungeonRewardRecoverConfig?.[id]?.cost ?? []).map(({ id, count }) => ({
          id,
          count: count * remain,
        }))
      : [],
  );
  if (goods.length) sendLetter(context, { title: '地宫奖励找回', text: '昨日没有用完的加倍次数，已退还所付。', goods });
}

/** Starts a new day. Yesterday's unused attempts can be recovered. */
export function newDungeonDay(context: Context): void {
  const { dungeon } = context.player;
  // Players without access have missed nothing.
  const isOpen = context.player.unlock.unlocked.includes(System.Dungeon);
  const today = dayOf(context.now);
  // If he was away yesterday, he has done nothing on that day.
  if (dungeon.day < today - 1) {
    dungeon.records = {};
    newTasks(context);
  }
  const left = (kind: Daily) => (isOpen ? dailyLimit(baseOf(context), kind) - countOf(context, kind) : 0);
  const undone = isOpen ? dungeon.tasks.filter(({ status }) => status !== TaskState.Done).length : 0;
  const missed: Record<Recover, number> = {
    [Recover.Monsters]: undone,
    [Recover.Bounties]: left(Daily.Bounties),
    [Recover.Bosses]: left(Daily.BossFights),
    [Recover.Boxes]: left(Daily.Boxes),
  };
  returnUnused(context);
  dungeon.recovers = Object.fromEntries(
    Object.entries(missed).map(([id, times]) => [id, { times: Math.max(0, times), remain: 0 }]),
  );
  Object.assign(dungeon, { day: today, records: {}, dailyFightReward: {} });
  newTasks(context);
  const week = weekOf(today);
  if (dungeon.stars.week !== week) Object.assign(dungeon.stars, { week, rounds: 0 });
}
