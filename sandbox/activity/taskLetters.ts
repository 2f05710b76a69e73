import { taskListOf } from '../../src/activity/base/tables';
import { Item } from '../../src/core/ids';
import { GUILD_POINTS } from '../../src/guild/daily/rules';
import { mergeStacks, type Stack } from '../../src/ui/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import type { Context } from '../core/Context';
import { sendLetter } from '../mail/letters';
import type { Run } from './Kind';

/** `updateCycle` of tasks that reset every day. */
export const DAILY = 1;
/** Points of the player and of his guild. */
const DAY_POINTS: readonly number[] = [Item.ActivityPoints, GUILD_POINTS];

/** Sends unclaimed rewards of completed tasks by mail when the tasks end. With `cycle`, only those with this `updateCycle`. */
export const sendTaskRewards = ({ context, row }: Run, title: string, cycle?: number): void =>
  sendRewardsOf(context, taskListOf(row.id), title, cycle);

/** Like `sendTaskRewards`, for any task list. */
export const sendRewardsOf = (context: Context, list: number, title: string, cycle?: number): void =>
  sendForgotten(context, title, takeRewardsOf(context, list, cycle));

/** Marks completed tasks as rewarded, and returns their rewards. With `cycle`, only those with this `updateCycle`. */
export function takeRewardsOf(context: Context, list: number, cycle?: number): Stack[] {
  const rowOf = (id: number) => context.row('TaskConfig', id);
  const done = (context.player.tasks[list] ?? []).filter(
    ({ id, status }) => status === TaskStatus.Done && (cycle === undefined || rowOf(id)?.updateCycle === cycle),
  );
  for (const task of done) task.status = TaskStatus.Rewarded;
  return mergeStacks(done.flatMap(({ id }) => rowOf(id)?.reward ?? []));
}

/** Sends unclaimed rewards of tasks by mail, without the points of the past day, which would count for the next one. */
export function sendForgotten(context: Context, title: string, rewards: readonly Stack[]): void {
  const goods = mergeStacks(rewards.filter(({ id }) => !DAY_POINTS.includes(id)));
  if (goods.length) sendLetter(context, { title, text: '你做完了任务却没有领取奖励，它们都在信中。', goods });
}
