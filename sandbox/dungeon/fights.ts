/*
 * Checks whether a dungeon player may fight, works out the whole fight at once and shows it to
 * him, while the rewards wait until he has watched it. startFight applies the common checks and
 * hands over to one method per kind of opponent, whereas fightDuel is called on its own. Each of
 * them gets a record, builds a result for the client and passes both to show, which stores result
 * and rewards in player.dungeon.fight. payFight later empties that slot, frees or fells the
 * opponent and gives the rewards. Injuries are stored at once, but a monster or robot stays
 * engaged on the shared floor until that payment.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { FightType } from '../../src/battle/fight/fightTypes';
import { MapCellCode } from '../../src/battle/map/MapGrid';
import { Attr, type FightRecord } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { dailyLimit, kindOf, placeOf as placeIn } from '../../src/modes/dungeon/floor';
import {
  type BountyTask,
  Daily,
  type DungeonPerson,
  type DungeonResult,
  Recover,
  TaskState,
} from '../../src/modes/dungeon/messages';
import { levelOf } from '../../src/modes/dungeon/pk';
import { Find } from '../../src/modes/dungeon/things';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import type { Player } from '../core/records';
import { sideIn } from '../equip/plans';
import { fightBetween } from '../fights';
import { monsterSide, robotSide, type Side } from '../fights/contenders';
import { give, type Stack } from '../items/counts';
import { cellAt } from '../map/ground';
import { isInReach, wayOf } from '../map/reach';
import { looksOf } from '../player';
import { blessed, shownBlessing } from './blessing';
import { hurt, strikeBoss } from './boss';
import { engage, floorIn, LONGEST_FIGHT, settle } from './floors';
import {
  baseOf,
  countOf,
  counts,
  floorOf,
  isFighting,
  isJailed,
  isLying,
  mapOf,
  refresh,
  tellInfo,
  withinDay,
} from './parts';
import { soulBossFell } from './soulBoss';

/** Reasons why a fight cannot start, with the client's numbers. */
export enum Refused {
  /**
   * startFight returns one of these numbers or 0 for a fight that has begun, so no reason may be
   * 0.
   */
  Closed = 1,
  Resting = 2,
  Gone = 3,
  Peace = 6,
  Busy = 7,
  NoMore = 10,
}

/** Maximum distance in px for starting a fight. Players come as close as 150, but monsters wander. */
const REACH = 360;
/** Maximum distance in px for challenging the boss. Players can do so wherever they see him. */
const BOSS_REACH = 1000;
/**
 * Full health on the scale of player.dungeon.hp. Stored health is a share of the maximum, so it
 * stays meaningful when the maximum changes.
 */
const FULL = 10_000;
/** Time in ms after a disconnection in which a player is still told the result of his fight. */
const REMEMBERS = 600_000;
/** Guilt for attacking an innocent player, prison time per point in ms, and minimum prison time in ms. */
const [SIN, PER_POINT, SHORTEST] = [50, 1000, 180_000];

/**
 * One star brings 30 crystals and nothing else; three stars bring 90 crystals and a single dew,
 * because the dew does not grow with the stars.
 */
const bountyFor = (star: number): Stack[] => [
  { id: Find.Crystal, count: 30 * star },
  ...(star > 1 ? [{ id: Find.Dew, count: 1 }] : []),
];

/** Takes the reward for an outlaw. Only a bounty with a reward counts. */
function bounty(context: Context, star: number): Stack[] {
  // At the daily limit the fight still takes place and only the bounty stays empty.
  if (countOf(context, Daily.Bounties) >= dailyLimit(baseOf(context), Daily.Bounties)) return [];
  const rewards = withinDay(context, bountyFor(star));
  // Counted only if withinDay left something to give, so an empty reward does not use up one of
  // the day's bounties.
  if (rewards.length) counts(context, Daily.Bounties);
  return rewards;
}

export function personOf({ server }: Context, player: Player): DungeonPerson {
  const { id: dbid, name, level, power, role } = player;
  const { fashionMap = {} } = looksOf(server, player) as { fashionMap?: Record<number, number> };
  // Kinds that the player does not wear come out as undefined and are sent that way.
  const [title, avatar, avatarFrame] = [101, 102, 103].map((kind) => fashionMap[kind]);
  return { dbid, name: name || '无名修士', level, power, kungfuId: role.kungfuId, title, avatar, avatarFrame };
}

/** The player as a fighter with his earlier injuries and the blessing of his bloodline. */
function delver(context: Context, side = 1): Side {
  const { contender, entity } = blessed(context, sideIn(context, System.Dungeon, side));
  // Turns the stored share into points: 2500 of 10000 with a maximum of 8000 gives 2000. The lower
  // bound of 1 keeps a share that rounds to nothing from starting the fight with no health.
  const hp = Math.max(1, Math.round((contender.attrs[Attr.Hp] * context.player.dungeon.hp) / FULL));
  return { contender: { ...contender, hp }, entity };
}

/** Stores the remaining health. A player without health cannot act for a while. */
function suffer(context: Context, { left = {}, win }: FightRecord, side: number): void {
  const { player, now } = context;
  // The maximum is taken without the blessing that delver adds, so the health left can exceed it.
  // Math.min below then caps the share at 10000.
  const most = sideIn(context, System.Dungeon).entity.maxHp ?? 1;
  // The record's win is seen from the attacker, who is side 1. For the defender, side -1, the same
  // win means defeat.
  const isBeaten = side > 0 ? !win : !!win;
  // With 2000 of 8000 points left the stored share becomes 2500. A side missing from the record
  // counts as having nothing left.
  player.dungeon.hp = Math.round((Math.min(most, left[side] ?? 0) / most) * FULL);
  player.underground.healsFrom = 0;
  // Both conditions are needed. A winner with 1 point of 30000 rounds to 0 but stays on his feet,
  // and a loser with health left can go on as well.
  if (isBeaten && player.dungeon.hp <= 0) {
    // reviveTime is in seconds, the stored time in ms.
    player.dungeon.rebornTime = now + 1000 * baseOf(context).reviveTime;
    context.push('dungeonReborn', { time: player.dungeon.rebornTime });
  }
}

/** Sends the fight to the client. Rewards follow when the player has seen the end. */
function show(
  context: Context,
  record: FightRecord,
  sides: { attacker: string; defender: string; bloodlineOffset?: number },
  result: DungeonResult,
  rewards: readonly Stack[] = [],
): void {
  const { player, now } = context;
  // Must come before the slot is filled again. Otherwise the rewards of an earlier fight whose end
  // was never reported would be overwritten and lost.
  payFight(context);
  const isOfFloor = [FightType.DungeonMonster, FightType.DungeonRobot].includes(result.raidType);
  const target = isOfFloor ? Number(sides.defender) : 0; // ids of players are no numbers
  // The time of the start is kept for endBrokenFight, which decides by it whether the result is
  // still worth telling.
  player.dungeon.fight = { result, rewards: [...rewards], target, at: now };
  // Upper limit in case the client never reports the end; payFight sets it back to 0 earlier.
  player.underground.fightsUntil = now + LONGEST_FIGHT;
  context.push('dungeonFight', { fightInfo: { fightResult: record, ...sides } });
}

/** Gives the rewards when the player has watched the fight or starts another action. */
export function payFight(context: Context): DungeonResult | undefined {
  const { player } = context;
  const { fight } = player.dungeon;
  if (!fight) return undefined;
  // Removed before anything is given, so a second call finds no fight and cannot pay twice.
  delete player.dungeon.fight;
  player.underground.fightsUntil = 0;
  // Only now does the opponent fall or become free for others, so the floor does not reveal the
  // outcome while the fight is being watched.
  release(context, fight.result, fight.target);
  if (fight.rewards.length) give(context, fight.rewards);
  return fight.result;
}

function tellEnd(context: Context, result: DungeonResult): void {
  const { dailyFightReward, jailFreeTime } = context.player.dungeon;
  context.push('dungeonFightEnd', { ...result, fightDailyReward: dailyFightReward, jailFreeTime });
}

export function endFight(context: Context): { won?: number } {
  // A repeated report from the client gets nothing here and ends with an empty answer, without a
  // second message.
  const result = payFight(context);
  if (!result) return {};
  tellEnd(context, result);
  return result.isWin ? { won: result.raidType } : {};
}

/** Gives the rewards after a disconnection during the fight. If the player returns soon, he is told the result. */
export function endBrokenFight(context: Context): (() => void) | undefined {
  // Has to be read before payFight, which deletes the stored fight.
  const { at = 0 } = context.player.dungeon.fight ?? {};
  const result = payFight(context);
  // The age of the fight limits only the message. The rewards have already been given on the line
  // above, however old the fight is.
  return result && context.now - at < REMEMBERS ? () => tellEnd(context, result) : undefined;
}

// ---- kinds of fights

const isDoubled = ({ player }: Context, kind: Recover): boolean => (player.dungeon.recovers[kind]?.remain ?? 0) > 0;

/** Doubles the rewards if the player has recovered missed ones. */
function again(context: Context, kind: Recover, rewards: Stack[]): Stack[] {
  // Without rewards no recovered turn is used up, so a lost fight costs none.
  if (!rewards.length || !isDoubled(context, kind)) return [];
  // isDoubled has just found remain above 0, so the entry exists and cannot drop below 0. The same
  // list is returned, and callers add it to the normal rewards as a second helping.
  context.player.dungeon.recovers[kind]!.remain--;
  return rewards;
}

/** Counts a defeated monster for the first matching task. Rewards of a finished task are given immediately. */
function advanceTask(context: Context, monster: number): { taskIndex: number; task?: BountyTask; rewards: Stack[] } {
  const { tasks } = context.player.dungeon;
  const rows = context.tables.DungeonTaskConfig;
  // Only taken tasks match. Once a task is done, further kills go to the next task with the same
  // target, and its rewards cannot be paid again.
  const taskIndex = tasks.findIndex(({ id, status }) => status === TaskState.Taken && rows?.[id]?.target === monster);
  const task = tasks[taskIndex];
  // Without a match the index is -1, which yields no task, and the kill simply brings no task
  // rewards.
  if (!task) return { taskIndex, rewards: [] };
  const { num, rewards } = rows![task.id]!;
  task.progress++;
  // With num 5, the kill that raises progress from 4 to 5 finishes the task.
  if (task.progress >= num) task.status = TaskState.Done;
  context.push('dungeonTasks', { tasks });
  // The task is copied because the result waits in player.dungeon.fight; later kills must not
  // change the progress it reports.
  return { taskIndex, task: { ...task }, rewards: task.status === TaskState.Done ? rewards : [] };
}

function fightMonster(context: Context, uid: number): number {
  const { player } = context;
  const floor = floorOf(player);
  const monster = floorIn(context, floor).monsters.get(uid);
  const kind = kindOf(uid);
  const side = monsterSide(context, kind);
  if (!monster || !side || monster.status === MapEntityStatus.Dead) return Refused.Gone;
  if (!isInReach(player, [placeIn(context.tables, floor, monster)], REACH)) return Refused.Gone;
  // A monster that is neither dead nor idle is still held by another fight, since engage keeps it
  // so until release or until its time runs out.
  if (monster.status !== MapEntityStatus.None) return Refused.Busy;
  const record = fightBetween(context, FightType.DungeonMonster, delver(context), side);
  suffer(context, record, 1);
  // The monster is marked as fighting even if it has lost already. release turns this into death
  // or freedom later.
  engage(context, floor, monster);
  // A defeat must not advance a task, so the client gets index -1 and no task.
  const { rewards, ...counted } = record.win ? advanceTask(context, kind) : { taskIndex: -1, rewards: [] };
  const own = record.win ? (context.tables.DungeonMonsterTypeConfig![floor]?.[kind]?.rewards ?? []) : [];
  const fightRewards = withinDay(context, [...own, ...rewards]);
  // Only the task's rewards are doubled, not what the monster itself drops.
  const doubleRewards = again(context, Recover.Monsters, rewards);
  show(
    context,
    record,
    { attacker: player.id, defender: String(uid), bloodlineOffset: shownBlessing(context) },
    {
      raidType: FightType.DungeonMonster,
      isWin: record.win,
      attacker: true,
      fightRewards,
      doubleRewards,
      normalResult: counted,
    },
    [...fightRewards, ...doubleRewards],
  );
  return 0;
}

/** Sends a defeated player with guilt to prison. */
function jail(context: Context): void {
  const { player, now } = context;
  // Up to 180 points the minimum applies: 100 points would be 100 s but become 180 s, while 300
  // points mean 300 s.
  player.dungeon.jailFreeTime = now + Math.max(SHORTEST, player.dungeon.pkValue * PER_POINT);
  tellInfo(context);
}

function fightPlayer(context: Context, id: string): number {
  const { player, now, server } = context;
  const other = anybody(server, id);
  const floor = floorOf(player);
  // Opponents without an account skip the checks for floor, lying and fighting, and later receive
  // no injuries, prison or message.
  if (!other || other === player || (other.account && floorOf(other) !== floor)) return Refused.Gone;
  if (!isInReach(player, wayOf(other), REACH)) return Refused.Gone;
  const victim = context.of(other);
  // This is the defender's cell; startFight has already checked the attacker's.
  if (cellAt(context, mapOf(floor), placeOf(other)) >= MapCellCode.safe) return Refused.Peace;
  if (other.account && (isLying(other, now) || isFighting(other, now))) return Refused.Busy;
  refresh(victim);
  const before = other.dungeon.pkValue;
  // The defender is judged by his guilt before the fight, and this level decides both the bounty
  // and whether the attack is a sin.
  const enemySinId = levelOf(context.tables, before);
  const isHunted = enemySinId >= baseOf(context).sinJudge;
  const record = fightBetween(context, FightType.DungeonPlayer, delver(context), delver(victim, -1));
  suffer(context, record, 1);
  // Beating an innocent raises guilt from 120 to 170, for instance. A lost attack or a win against
  // a hunted player adds nothing.
  const sinInc = record.win && !isHunted ? SIN : 0;
  refresh(context);
  player.dungeon.pkValue += sinInc;
  const { star = 1 } = context.tables.DungeonSinConfig?.[enemySinId] ?? {};
  const wantedRewards = record.win && isHunted ? bounty(context, star) : [];
  const doubleRewards = again(context, Recover.Bounties, wantedRewards);
  const sides = { attacker: player.id, defender: id, bloodlineOffset: shownBlessing(context, victim) };
  const common = { raidType: FightType.DungeonPlayer, fightRewards: [] };
  show(
    context,
    record,
    sides,
    {
      ...common,
      isWin: record.win,
      attacker: true,
      doubleRewards,
      pvpResult: {
        pkValue: player.dungeon.pkValue,
        enemySinId,
        sinInc,
        otherBaseInfo: personOf(context, other),
        wantedRewards,
      },
    },
    [...wantedRewards, ...doubleRewards],
  );
  // Also applies to opponents without an account, so it stands before the return below.
  if (record.win && isHunted) execute(context, victim, player.name || '无名修士');
  if (!other.account) return 0;
  suffer(victim, record, -1);
  // The time of release must be set before the end is told, because tellEnd reads it from the
  // player.
  if (record.win && isHunted) jail(victim);
  // The defender gets the same record with the outcome turned round and no rewards, even if he
  // wins. The attacker's level shown to him already includes the new guilt.
  show(victim, record, sides, {
    ...common,
    isWin: record.win ? 0 : 1,
    attacker: false,
    pvpResult: {
      pkValue: other.dungeon.pkValue,
      enemySinId: levelOf(context.tables, player.dungeon.pkValue),
      sinInc: 0,
      otherBaseInfo: personOf(context, player),
      wantedRewards: [],
    },
  });
  return 0;
}

function execute(context: Context, { player: victim }: Context, killer: string): void {
  const { executed } = floorIn(context, floorOf(context.player));
  // Newest first. The guilt is stored as a number, so the list keeps the value at the time of
  // defeat.
  executed.unshift({ ...personOf(context, victim), pkValue: victim.dungeon.pkValue, killer, monsterId: 0 });
  // Without Math.min a shorter list would be stretched to ten entries with gaps.
  executed.length = Math.min(executed.length, 10);
}

/**
 * Position of a player, with 0 for missing coordinates. The method of the same name in the floor
 * module is for monsters and is imported here as placeIn.
 */
const placeOf = ({ map: { x = 0, y = 0 } }: Player) => ({ x, y });

function fightRobot(context: Context, id: number): number {
  const { player } = context;
  const floor = floorOf(player);
  const robot = floorIn(context, floor).robots.get(id);
  const row = context.tables.DungeonSinRobotConfig![id];
  const side = row && robotSide(context, row);
  if (!robot || !side || robot.status === MapEntityStatus.Dead) return Refused.Gone;
  // Reach is measured against the whole path rather than a single point. Without a path, the
  // robot's own position stands in for it.
  const round = context.tables.DungeonRobotMoveConfig![floor]?.[row.path]?.movePoint ?? [robot];
  // The robot walks from the last point back to the first one.
  if (!isInReach(player, [...round, round[0]], REACH)) return Refused.Gone;
  if (robot.status !== MapEntityStatus.None) return Refused.Busy;
  const record = fightBetween(context, FightType.DungeonRobot, delver(context), side);
  suffer(context, record, 1);
  engage(context, floor, robot);
  const { star, robotLv: level } = row;
  // Robots pay by the stars in their row and share the daily bounty limit with hunted players.
  // Attacking them never adds guilt.
  const wantedRewards = record.win ? bounty(context, star) : [];
  const doubleRewards = again(context, Recover.Bounties, wantedRewards);
  show(
    context,
    record,
    { attacker: player.id, defender: String(id), bloodlineOffset: shownBlessing(context) },
    {
      raidType: FightType.DungeonRobot,
      isWin: record.win,
      attacker: true,
      fightRewards: [],
      doubleRewards,
      robotResult: { robotId: id, level, pkValue: player.dungeon.pkValue, sinInc: 0, wantedRewards },
    },
    [...wantedRewards, ...doubleRewards],
  );
  return 0;
}

function fightBoss(context: Context): number {
  const { player } = context;
  const place = context.tables.DungeonFloorConfig![1]?.bossPosition;
  const isBeside = floorOf(player) === 1 && !!place && isInReach(player, [place], BOSS_REACH);
  // The boss is struck only when the player is on floor 1 and close enough, so a refused challenge
  // does no damage.
  const struck = isBeside ? strikeBoss(context) : undefined;
  if (!struck) return Refused.Gone;
  // Attacks beyond the daily number still do damage but bring no reward.
  const isPaid = countOf(context, Daily.BossFights) < baseOf(context).bossAttackRewardTimePerDay;
  if (isPaid) counts(context, Daily.BossFights);
  const rewards = isPaid ? (context.tables.DungeonFloorConfig![1]?.bossAttackRewards ?? []) : [];
  const fightRewards = withinDay(context, rewards);
  show(
    context,
    struck.record,
    { attacker: player.id, defender: '', bloodlineOffset: shownBlessing(context) },
    {
      raidType: FightType.DungeonBoss,
      isWin: 1,
      attacker: true,
      fightRewards,
      bossResult: { damage: struck.damage },
    },
    fightRewards,
  );
  // For the final attack, show the fight before the rewards.
  hurt(context, player.id, struck.damage);
  return 0;
}

/** A friendly duel without losses. */
export function fightDuel(context: Context, other: Player): void {
  const { player } = context;
  const rival = context.of(other);
  // Both sides come from sideIn instead of delver, so earlier injuries and blessings play no part,
  // and suffer is not called afterwards.
  const record = fightBetween(
    context,
    FightType.DungeonDuel,
    sideIn(context, System.Dungeon),
    sideIn(rival, System.Dungeon, -1),
  );
  const sides = { attacker: player.id, defender: other.id };
  // show still stores a fight for each player with an account, so duellists are occupied until the
  // end is reported. Each gets isWin 1 exactly when his role matches the winner's: the rival wins
  // if the record has no win.
  const common = { raidType: FightType.DungeonDuel, fightRewards: [] };
  for (const [one, opponent, isFirst] of [
    [context, other, true],
    [rival, player, false],
  ] as const)
    if (one.player.account)
      show(one, record, sides, {
        ...common,
        isWin: isFirst === !!record.win ? 1 : 0,
        attacker: isFirst,
        duelResult: { otherBaseInfo: personOf(context, opponent) },
      });
}

/** Starts a fight, or returns the reason why it is not possible. */
export function startFight(context: Context, type: number, target: string): number {
  const { player, now } = context;
  refresh(context);
  const floor = floorOf(player);
  if (!floor) return Refused.Closed;
  // The order of these checks decides which reason the client sees when several apply.
  if (isLying(player, now)) return Refused.Resting;
  if (isFighting(player, now)) return Refused.Busy;
  if (isJailed(player, now)) return Refused.Peace;
  // Cells with this code or a higher one are peaceful. They only prevent attacks on players;
  // monsters, robots and the boss can be fought from there.
  const isPeaceful = cellAt(context, mapOf(floor), placeOf(player)) >= MapCellCode.safe;
  if (isPeaceful && type === FightType.DungeonPlayer) return Refused.Peace;
  if (type === FightType.DungeonMonster) return fightMonster(context, Number(target));
  if (type === FightType.DungeonPlayer) return fightPlayer(context, target);
  if (type === FightType.DungeonBoss) return fightBoss(context);
  // Types not handled here, duels among them, are refused as if the target were gone.
  return type === FightType.DungeonRobot ? fightRobot(context, Number(target)) : Refused.Gone;
}

/** Frees the defender after a fight, or lets him lie defeated. */
function release(context: Context, { raidType, isWin }: DungeonResult, defender: number): void {
  const floor = floorOf(context.player);
  // If the player is on no floor any more, the opponent is left alone and wakes by itself when its
  // time runs out.
  if (!floor) return;
  const { monsters, robots } = floorIn(context, floor);
  const one = raidType === FightType.DungeonMonster ? monsters.get(defender) : robots.get(defender);
  // An opponent that has already been freed by its time limit may be idle or in use again, so a
  // late report must not fell it while it is not fighting.
  if (one?.status !== MapEntityStatus.Battle) return;
  // Sets the time of rest as well: a defeated robot returns after 120 s, an ordinary monster after
  // 20 s.
  settle(context, floor, one, !!isWin);
  if (isWin && raidType === FightType.DungeonMonster) soulBossFell(context, defender);
}
