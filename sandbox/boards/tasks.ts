import { chanceOf, errandHeroes, isBusy, suits } from '../../src/modes/valhalla/boards/errands';
import { moreTasks } from '../../src/modes/valhalla/boards/knots';
import { RATE, type Task, type TaskRow, valuesOf } from '../../src/modes/valhalla/boards/rules';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, take } from '../items';
import { tablesOf } from './state';

const SECOND = 1000;
const MOST_TASKS = 99;
/** The client learns how an errand has ended just before it does, so that it never shows a wrong end. */
const AHEAD = 3 * SECOND;

const rowOf = (context: Context, { id }: Pick<Task, 'id'>): TaskRow =>
  tablesOf(context).ValhallaFormationTaskConfig![id]!;

function newTask(context: Context, pos: number, others: readonly Task[]): Task {
  const all = valuesOf(tablesOf(context).ValhallaFormationTaskConfig);
  const fresh = all.filter(({ id }) => !others.some((task) => task.id === id));
  const { id } = pick(context.random, fresh.length ? fresh : all, ({ weight }) => weight);
  return { pos, id, members: [], finishTime: 0, success: false, claimed: false };
}

/** The errands of a new day. Older ones whose heroes are out, or that wait to be claimed, stand behind them. */
export function renewTasks(context: Context): void {
  const { boards } = context.player;
  const tables = tablesOf(context);
  const left = boards.tasks.filter(({ members, claimed }) => members.length && !claimed);
  const tasks: Task[] = [];
  const count = (tables.ValhallaFormationBaseConfig?.dailyTaskNum ?? 0) + moreTasks(tables, boards);
  while (tasks.length < count) tasks.push(newTask(context, tasks.length, [...left, ...tasks]));
  boards.tasks = [...tasks, ...left.map((task, i) => ({ ...task, pos: count + i }))];
}

const isTold = ({ finishTime }: Task, now: number): boolean => finishTime <= now + AHEAD;

/** As the client may know it. */
export const shownTask = (task: Task, now: number): Task => (isTold(task, now) ? task : { ...task, success: false });

/** Tells the client of errands that are about to end. */
export function tellEnds(context: Context): void {
  const { player, now } = context;
  const tasks = player.boards.tasks.filter(
    (task) => task.finishTime && !task.claimed && isTold(task, now) && !isTold(task, now - 2 * SECOND),
  );
  if (tasks.length) context.push('errands', { tasks });
}

function taskAt({ player }: Context, pos: unknown): Task {
  const at = whole(pos, 0, MOST_TASKS);
  const task = player.boards.tasks.find((one) => one.pos === at);
  if (!task) throw new Refusal('没有这份委托');
  return task;
}

function put({ player }: Context, task: Task): Task {
  player.boards.tasks = player.boards.tasks.map((one) => (one.pos === task.pos ? task : one));
  return task;
}

export const errandStart: RequestHandler<'errandStart'> = (context, fields) => {
  const { player, now } = context;
  const tables = tablesOf(context);
  const task = taskAt(context, fields.pos);
  const row = rowOf(context, task);
  if (task.members.length) throw new Refusal('英灵已经出发了');
  const own = errandHeroes(player.valhalla.valhalla);
  const members = ids(fields.members, row.heroNum);
  const heroes = members.flatMap((id) => own.get(id) ?? []);
  if (!heroes.length || heroes.length < members.length) throw new Refusal('这名英灵已经不在了');
  if (members.some((id) => isBusy(player.boards.tasks, id))) throw new Refusal('所选英灵正在派遣中');
  const chance = chanceOf(tables, row, heroes);
  if (!suits(tables, row, heroes)) throw new Refusal('所选英灵不符合委托的要求');
  if (chance < tables.ValhallaFormationBaseConfig!.minTaskSuccess) throw new Refusal('成功率太低');
  const success = context.random() * RATE < chance;
  const started = put(context, { ...task, members, finishTime: now + row.time * SECOND, success });
  return { tasks: [shownTask(started, now)] };
};

export const errandClaim: RequestHandler<'errandClaim'> = (context, fields) => {
  const tasks = ids(fields.pos, MOST_TASKS).map((pos) => taskAt(context, pos));
  const isDone = ({ finishTime, claimed }: Task): boolean => !claimed && finishTime > 0 && finishTime <= context.now;
  if (!tasks.length || !tasks.every(isDone)) throw new Refusal('委托还没有完成');
  const goods = tasks.flatMap((task) => {
    const { successRewards, failRewards } = rowOf(context, task);
    return task.success ? successRewards : failRewards;
  });
  return { tasks: tasks.map((task) => put(context, { ...task, claimed: true })), rewardInfo: give(context, goods) };
};

export const errandRefresh: RequestHandler<'errandRefresh'> = (context, fields) => {
  const task = taskAt(context, fields.pos);
  if (task.members.length) throw new Refusal('英灵已经出发了');
  take(context, tablesOf(context).ValhallaFormationBaseConfig!.taskRefreshCosts);
  return { tasks: [put(context, newTask(context, task.pos, context.player.boards.tasks))] };
};
