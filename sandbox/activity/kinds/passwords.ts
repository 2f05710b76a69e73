/*
 * Runs a daily number lottery. Players write a password for a finished task of the day, and bots
 * add generated ones. Once a day is finished, the first call that needs its result draws the
 * number and stores it with the winners in the world, so its players share one result. Each
 * player's own progress records which days were paid and announced, so letters and announcements
 * can catch up later without repeats.
 */
import { taskListOf } from '../../../src/activity/base/tables';
import type { Writer } from '../../../src/activity/passwords/messages';
import { PASSWORDS, Step } from '../../../src/activity/passwords/rows';
import {
  daysOf,
  isPassword,
  keyOf,
  lastDrawn,
  ofKey,
  rewardsOf,
  tierOf,
  type Written,
  winnersOf,
} from '../../../src/activity/passwords/rules';
import { SeededRandom } from '../../../src/core/random/SeededRandom';
import { mergeStacks } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { peopleOf } from '../../bots/people';
import { DAY, dayOfEvent, startOfDay } from '../../core/days';
import { Refusal } from '../../core/Feature';
import type { Player } from '../../core/records';
import { FIRST_HEAD } from '../../looks';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';

/** Winning number of a day. */
interface Drawn {
  number: number;
  winners: Writer[];
}

/**
 * The draws belong to the world and not to a player's progress, so everyone in it is measured
 * against the same number.
 */
declare module '../../core/records' {
  interface World {
    /** By activity id: winning numbers of its latest run, by day. */
    passwords?: Record<number, { start: number; days: Record<number, Drawn> }>;
  }
}

/** Additional stored data. */
interface Kept {
  /** When each was written. */
  at: Record<number, number>;
  /** Last day whose rewards were sent, and last day whose winner was announced. */
  paid: number;
  told: number;
}

const [HEAD, FRAME] = [102, 103];
const DIGITS = 9;
/** Number of bots per day, and maximum number of passwords per participant. */
const [WRITERS, MOST] = [60, 3];
/** Popular numbers among bots. */
const LIKED = [88888, 66666, 99999, 12345, 16888, 51888, 13579, 52113, 77777, 54321, 19999, 68686];
const LIKING = 0.45;

/**
 * Relies on `start` having filled `extra` with this shape.
 */
const kept = ({ progress }: Run): Kept => progress.extra;
const dayRows = ({ context, row }: Run) => daysOf(context.tables, row.id);
/**
 * The number of reward tiers is also the number of winners to find; a day without a row has none.
 */
const tiersOf = (run: Run, day: number): number => dayRows(run).find(({ index }) => index === day)?.rewards.length ?? 0;
const today = ({ context, turn }: Run): number => dayOfEvent(turn.start, context.now);
/** Number of finished days. When the event ends early, its last day counts as finished. */
function drawnDays(run: Run): number {
  const days = dayRows(run).length;
  // After the end, the current day itself counts as finished, but never more days than the table
  // has: on day 9 of a 7-day event the result is 7.
  return run.context.now < run.turn.end ? lastDrawn(today(run), days) : Math.min(today(run), days);
}

/**
 * Builds five digits from 1 to 9, the same form that players must use. A random value of 0.5 gives
 * 1 + floor(4.5) = 5.
 */
const anyNumber = (random: () => number): number =>
  Number(Array.from({ length: 5 }, () => 1 + Math.floor(random() * DIGITS)).join(''));

type Entry = Written & Writer;

/** Passwords submitted by bots on a day, in order of time. */
function writtenByPeople({ context, turn }: Run, day: number): Entry[] {
  const { server, player } = context;
  const world = server.worldOf(player);
  const people = peopleOf(server, world);
  // Spreads the bots over the list and shifts them daily. With 100 people, day 1 starts with
  // positions 31, 38 and 45, day 2 with 62.
  return Array.from({ length: WRITERS }, (_, i) => people[(i * 7 + day * 31) % people.length]).flatMap((person, i) => {
    // The seed depends only on the event's start, the day and the position, so each call rebuilds
    // the same passwords and none need storing. The order of the `nextVal` calls is part of this:
    // an extra call would change the values after it.
    const chance = new SeededRandom(turn.start / 1000 + 1000 * day + i + 1);
    const { id: dbid, name, level, head, kungfuId } = person;
    return Array.from({ length: chance.nextVal(1, MOST + 1) }, (): Entry => {
      const score =
        chance.nextVal() < LIKING ? LIKED[chance.nextVal(0, LIKED.length)] : anyNumber(() => chance.nextVal());
      // Places the entry at a random time within its day. On day 2, a value of 0.5 gives one and a
      // half days after the first midnight, which is noon of the second day.
      const at = startOfDay(turn.start) + (day - 1 + chance.nextVal()) * DAY;
      return { dbid, name, level, kungfuId, avatar: FIRST_HEAD + head, serverName: world.name, score, at };
    });
  });
}

function writtenBy(player: Player, { row, turn, context }: Run, day: number): Entry[] {
  const progress = player.activities[row.id];
  // Other players may have no progress here, or progress from an earlier run of the same activity;
  // neither may enter this draw.
  if (progress?.startTime !== turn.start) return [];
  const { id: dbid, name, level, role, fashion } = player;
  return Object.entries(progress.records).flatMap(([key, score]) => {
    if (ofKey(Number(key)).day !== day) return [];
    const looks = { kungfuId: role.kungfuId, avatar: fashion[HEAD], avatarFrame: fashion[FRAME] };
    const serverName = context.server.worldOf(player).name;
    return [{ dbid, name, level, ...looks, serverName, score, at: progress.extra.at[key] ?? 0 }];
  });
}

/** All passwords of a day submitted so far. */
function written(run: Run, day: number): Entry[] {
  const { server, player, now } = run.context;
  const players = server.playersOf(server.worldOf(player)).flatMap((one) => writtenBy(one, run, day));
  // Bots' passwords exist for the whole day from the beginning, so those with a later time are
  // hidden until it has come.
  return [...players, ...writtenByPeople(run, day).filter(({ at }) => at <= now)];
}

/**
 * Drops the time, which is needed for ordering and filtering but isn't part of what is stored or
 * sent.
 */
const shown = ({ at: _at, ...writer }: Entry): Writer => writer;

/** Winning numbers of the finished days. Draws missing ones on the first request. */
function drawn(run: Run): Record<number, Drawn> {
  const { context, row, turn } = run;
  const { world } = context;
  world.passwords ??= {};
  // A different start time means a new run, whose draws must not mix with the numbers of the last
  // one.
  if (world.passwords[row.id]?.start !== turn.start) world.passwords[row.id] = { start: turn.start, days: {} };
  const { days } = world.passwords[row.id];
  for (let day = 1; day <= drawnDays(run); day++) {
    // A drawn number is final. Drawing again would change winners who may already have been paid.
    if (days[day]) continue;
    const number = anyNumber(context.random);
    days[day] = { number, winners: winnersOf(number, written(run, day), tiersOf(run, day)).map(shown) };
  }
  return days;
}

/** Tells the player how many participants submitted the same passwords. */
function tellCounts(run: Run): void {
  const { context, row, progress } = run;
  const byDay = new Map<number, Entry[]>();
  const count = (key: number, password: number): number => {
    const { day } = ofKey(key);
    // Collecting a day's passwords goes through all players and rebuilds the bots, so days with
    // several of the player's passwords do it once.
    if (!byDay.has(day)) byDay.set(day, written(run, day));
    // Counts people, not entries: if one person wrote 66666 twice and another once, the result is
    // 2. The player is included.
    return new Set(byDay.get(day)!.flatMap(({ score, dbid }) => (score === password ? [dbid] : []))).size;
  };
  const numCount = Object.fromEntries(
    Object.entries(progress.records).map(([key, password]) => [key, count(Number(key), password)]),
  );
  context.push('treasureCounts', { id: row.id, numCount });
}

/** Sends the rewards for winning passwords of finished days. */
function pay(run: Run): void {
  const { context, progress } = run;
  // Must run before the loop, since it fills in the finished days that the loop reads.
  const days = drawn(run);
  // Catches up on missed days: with `paid` at 2 and five finished days, days 3, 4 and 5 are
  // handled, each with its own letter.
  for (let day = kept(run).paid + 1; day <= drawnDays(run); day++) {
    const row = dayRows(run).find(({ index }) => index === day);
    const mine = Object.entries(progress.records).filter(([key]) => ofKey(Number(key)).day === day);
    // Set before the checks below, so days without a password are also settled. It also keeps the
    // three hooks that call this function from paying a day twice.
    kept(run).paid = day;
    if (!row || !mine.length) continue;
    const { number, winners } = days[day];
    // Each password is ranked on its own, and the rewards of all of them go into one letter. The
    // text names only the best place: tiers 2 and 5 with three winners mention place 2, whereas a
    // best tier of 4 gets the consolation text.
    const tiers = mine.map(([, password]) => tierOf(winners, context.player.id, password));
    const goods = mergeStacks(tiers.flatMap((tier) => rewardsOf(row)[tier] ?? []));
    const best = Math.min(...tiers);
    const luck = best > winners.length ? '这次离宝藏还差一点，' : `你的口令离宝藏很近，排在第${best}位！`;
    const text = `第${day}天的秘藏口令是${number}。${luck}这是你的奖励。`;
    sendLetter(context, { title: '秘藏口令', text, goods });
  }
}

/** Players get passwords for finished tasks. At midnight a number is drawn, and the nearest passwords win. */
export const passwords: Kind = {
  type: PASSWORDS,
  // The last winning number stays visible.
  staysOpen: true,
  start: () => ({ extra: { at: {}, paid: 0, told: 0 } satisfies Kept }),
  // Only today's tasks are offered; on a day without a row the list is empty.
  tasks: (run) =>
    dayRows(run).flatMap(({ index, task, rechargeTask }) => (index === today(run) ? [...task, ...rechargeTask] : [])),
  operate: {
    [Step.Counts](run) {
      tellCounts(run);
      return undefined;
    },
    [Step.Enter](run, task, password) {
      const { context, row, progress } = run;
      const day = today(run);
      const list = context.player.tasks[taskListOf(row.id)] ?? [];
      // Statuses above `Done` also count, so claiming the task's own reward first doesn't cost the
      // player the password.
      const isDone = list.some(({ id, status }) => id === task && status >= TaskStatus.Done);
      const ofToday = dayRows(run).find(({ index }) => index === day);
      if (!ofToday || ![...ofToday.task, ...ofToday.rechargeTask].includes(task)) throw new Refusal('今天已经不能写了');
      if (!isDone) throw new Refusal('任务还没有完成');
      if (!isPassword(password)) throw new Refusal('口令由五个1到9的数字组成');
      // The key joins task and day, so the same task gives a new slot on another day. A filled
      // slot can't be changed.
      const key = keyOf(task, day);
      if (progress.records[key]) throw new Refusal('这个口令已经写好了');
      progress.records[key] = password;
      // Uses the same key as the password, because `writtenBy` looks the time up by it.
      kept(run).at[key] = context.now;
      tellCounts(run);
      return undefined;
    },
    [Step.Same](run, key) {
      const { context, row, progress } = run;
      const password = progress.records[key];
      // The player has to have a password under this key; otherwise the list sent is empty.
      const same = password ? written(run, ofKey(key).day).filter(({ score }) => score === password) : [];
      // Keeps the first entry of each person, so someone who wrote the same number several times
      // is listed once.
      const someList = same.filter(({ dbid }, i) => same.findIndex((one) => one.dbid === dbid) === i).map(shown);
      context.push('treasureCounts', { id: row.id, someList });
      return undefined;
    },
    [Step.Winners](run) {
      const { context, row } = run;
      const days = Object.entries(drawn(run));
      const rankRecord = Object.fromEntries(days.map(([day, { number }]) => [day, [{ value: number }]]));
      context.push('treasureRecord', { id: row.id, rankRecord });
      const rankMap = Object.fromEntries(days.map(([day, { winners }]) => [day, winners]));
      context.push('treasureRank', { id: row.id, rankMap });
      tellCounts(run);
      return undefined;
    },
    [Step.Announce](run) {
      const { context, row } = run;
      const day = drawnDays(run);
      const winner = drawn(run)[day]?.winners[0];
      // Announces only the latest finished day, and once per player. With `told` at 1 and four
      // finished days, only day 4 is shown. Before the first draw there is no winner, so nothing
      // is sent.
      if (!winner || kept(run).told >= day) return undefined;
      kept(run).told = day;
      context.push('treasureResult', { id: row.id, winner });
      return undefined;
    },
  },
  /** Removes tasks that were not completed in time. */
  dayOver({ context, row }) {
    for (const task of context.player.tasks[taskListOf(row.id)] ?? []) {
      // Tasks that are already done keep their status; only those still running are withdrawn, and
      // the client is told about each.
      if (task.status !== TaskStatus.Running) continue;
      task.status = 0 as TaskStatus;
      context.push('task', { task });
    }
  },
  newDay: pay,
  over: pay,
  ended: pay,
};
