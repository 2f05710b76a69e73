import { taskListOf } from '../../src/activity/base/tables';
import { mergeStacks } from '../../src/ui/rows';
import { TaskStatus } from '../../src/ui/tasks/rules';
import type { Stack } from '../items/counts';
import { sendLetter } from '../mail/letters';
import type { Run } from './Kind';

/** Claims the rewards of all finished tasks of an event that has ended. */
export function takeTaskRewards({ context, row }: Run): Stack[] {
  const done = (context.player.tasks[taskListOf(row.id)] ?? []).filter(({ status }) => status === TaskStatus.Done);
  return done.flatMap((task) => {
    task.status = TaskStatus.Rewarded;
    return context.row('TaskConfig', task.id)?.reward ?? [];
  });
}

/** Sends unclaimed rewards by mail. */
export function sendLeftovers({ context }: Run, title: string, left: readonly Stack[]): void {
  const goods = mergeStacks(left);
  if (goods.length) sendLetter(context, { title, text: '活动已经结束，你尚未领取的奖励都在信中。', goods });
}
