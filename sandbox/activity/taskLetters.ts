import { taskListOf } from '../../src/activity/base/tables';
import type { TaskRow } from '../../src/shop/tasks/rules';
import { mergeStacks } from '../../src/ui/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import type { Context } from '../core/Context';
import { sendLetter } from '../mail/letters';
import type { Run } from './Kind';

/** `updateCycle` of tasks that reset every day. */
export const DAILY = 1;

/** Sends unclaimed rewards of completed tasks by mail when the tasks end. With `cycle`, only those with this `updateCycle`. */
export const sendTaskRewards = ({ context, row }: Run, title: string, cycle?: number): void =>
  sendRewardsOf(context, taskListOf(row.id), title, cycle);

/** Like `sendTaskRewards`, for any task list. */
export function sendRewardsOf(context: Context, list: number, title: string, cycle?: number): void {
  const rowOf = (id: number) => context.row<TaskRow>('TaskConfig', id);
  const done = (context.player.tasks[list] ?? []).filter(
    ({ id, status }) => status === TaskStatus.Done && (cycle === undefined || rowOf(id)?.updateCycle === cycle),
  );
  if (!done.length) return;
  for (const task of done) task.status = TaskStatus.Rewarded;
  const goods = mergeStacks(done.flatMap(({ id }) => rowOf(id)?.reward ?? []));
  sendLetter(context, { title, text: '你做完了任务却没有领取奖励，它们都在信中。', goods });
}
