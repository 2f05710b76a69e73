import { taskListOf } from '../../src/activity/base/tables';
import type { Task } from '../../src/shop/tasks/rules';
import { TaskStatus } from '../../src/ui/tasks/rules';
import type { Run } from './Kind';

/** Claims the rewards of all finished tasks, for kinds whose tasks give points. Returns these tasks. */
export function takeDoneTasks({ context, row }: Run): Task[] {
  const tasks = context.player.tasks[taskListOf(row.id)] ?? [];
  const done = tasks.filter(({ status }) => status === TaskStatus.Done);
  for (const task of done) {
    task.status = TaskStatus.Rewarded;
    context.push('task', { task });
  }
  return done;
}
