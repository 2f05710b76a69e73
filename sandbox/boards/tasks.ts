import { moreTasks } from '../../src/modes/valhalla/boards/knots';
import { RATE, type Task, type TaskRow, valuesOf } from '../../src/modes/valhalla/boards/rules';
import { chanceOf, helpersOf, isDone, Refused, refusalOf } from '../../src/modes/valhalla/dispatch/choosing';
import type { Context } from '../core/Context';
import { type Fields, Refusal, type RequestHandler } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** The client knows the results of tasks that end before this time. */
    errandsTold?: number;
  }
}

const SECOND = 1000;
const MOST_TASKS = 99;
/** The client receives a task's result shortly before the end, so that it never shows a wrong one. */
const AHEAD = 3 * SECOND;

const rowOf = (context: Context, { id }: Pick<Task, 'id'>): TaskRow => context.tables.ValhallaFormationTaskConfig![id]!;

function newTask(context: Context, pos: number, others: readonly Task[]): Task {
  const all = valuesOf(context.tables.ValhallaFormationTaskConfig);
  const fresh = all.filter(({ id }) => !others.some((task) => task.id === id));
  const { id } = pick(context.random, fresh.length ? fresh : all, ({ weight }) => weight);
  return { pos, id, members: [], finishTime: 0, success: false, claimed: false };
}

/**
 * Creates the tasks of a new day. Older tasks in progress or unclaimed move to positions below 0, since positions from `dailyTaskNum` mark
 * extra tasks.
 */
export function renewTasks(context: Context): void {
  const { boards } = context.player;
  const tables = context.tables;
  const left = boards.tasks.filter(({ members, claimed }) => members.length && !claimed);
  const tasks: Task[] = [];
  const count = (tables.ValhallaFormationBaseConfig?.dailyTaskNum ?? 0) + moreTasks(tables, boards);
  while (tasks.length < count) tasks.push(newTask(context, tasks.length, [...left, ...tasks]));
  boards.tasks = [...tasks, ...left.map((task, i) => ({ ...task, pos: -1 - i }))];
}

const isTold = ({ finishTime }: Task, now: number): boolean => finishTime <= now + AHEAD;

/** A task without its result, if the client must not know it yet. */
export const shownTask = (task: Task, now: number): Task => (isTold(task, now) ? task : { ...task, success: false });

/** Notifies the client once of each errand that is about to end. */
export function tellEnds(context: Context): void {
  const { player, now } = context;
  const told = player.errandsTold ?? 0;
  const tasks = player.boards.tasks.filter((task) => task.finishTime > told && !task.claimed && isTold(task, now));
  if (!tasks.length) return;
  player.errandsTold = now + AHEAD;
  context.push('errands', { tasks });
}

function taskAt({ player }: Context, pos: unknown): Task {
  const at = whole(pos, -MOST_TASKS, MOST_TASKS);
  const task = player.boards.tasks.find((one) => one.pos === at);
  if (!task) throw new Refusal('没有这份委托');
  return task;
}

function put({ player }: Context, task: Task): Task {
  player.boards.tasks = player.boards.tasks.map((one) => (one.pos === task.pos ? task : one));
  return task;
}

/** The task at a position, if it is still the one the player saw and has not started. */
function waitingTask(context: Context, { pos, id }: Fields): Task {
  const task = taskAt(context, pos);
  if (task.id !== id) throw new Refusal('委托已经更换，请再看一看');
  if (task.members.length) throw new Refusal('英灵已经出发了');
  return task;
}

export const errandStart: RequestHandler<'errandStart'> = (context, fields) => {
  const { player, now } = context;
  const tables = context.tables;
  const task = waitingTask(context, fields);
  const row = rowOf(context, task);
  const members = ids(fields.members, row.heroNum);
  const own = helpersOf(tables, player.valhalla.valhalla, player.boards.tasks);
  const team = own.filter(({ id }) => members.includes(id));
  if (team.length < members.length) throw new Refusal('这名英灵已经不在了');
  const refused = refusalOf(row, team, tables.ValhallaFormationBaseConfig!.minTaskSuccess);
  if (refused) throw new Refusal(refused === Refused.Hopeless ? '成功率太低' : '所选英灵不符合委托的要求');
  const success = context.random() * RATE < chanceOf(row, team);
  const started = put(context, { ...task, members, finishTime: now + row.time * SECOND, success });
  return { tasks: [shownTask(started, now)] };
};

export const errandClaim: RequestHandler<'errandClaim'> = (context, fields) => {
  const tasks = ids(fields.pos, MOST_TASKS).map((pos) => taskAt(context, pos));
  if (!tasks.length || !tasks.every((task) => isDone(task, context.now))) throw new Refusal('委托还没有完成');
  const goods = tasks.flatMap((task) => {
    const { successRewards, failRewards } = rowOf(context, task);
    return task.success ? successRewards : failRewards;
  });
  return { tasks: tasks.map((task) => put(context, { ...task, claimed: true })), rewardInfo: give(context, goods) };
};

export const errandRefresh: RequestHandler<'errandRefresh'> = (context, fields) => {
  const task = waitingTask(context, fields);
  take(context, context.tables.ValhallaFormationBaseConfig!.taskRefreshCosts);
  return { tasks: [put(context, newTask(context, task.pos, context.player.boards.tasks))] };
};
