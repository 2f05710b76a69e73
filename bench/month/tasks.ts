import { TaskStatus, TaskType } from '../../src/shop/tasks/rules';
import type { Gamer } from './Gamer';

/** Id of the current task of the story; undefined after the last one. */
export const storyTask = (me: Gamer): number | undefined =>
  me.player.tasks[TaskType.Main]?.find(({ status }) => status !== TaskStatus.Rewarded)?.id;

export const textOf = (me: Gamer, id: number): string =>
  me.texts[me.tables.TaskConfig?.[id]?.textId ?? 0] ?? String(id);

/** Claims the rewards of all finished tasks, and those for a day's activity. */
export function claimTasks(me: Gamer): void {
  for (const type of Object.keys(me.player.tasks).map(Number))
    me.repeat(10, () => {
      // The server leaves out tasks that only their event claims.
      const ids = me.player.tasks[type].flatMap(({ id, status }) => (status === TaskStatus.Done ? [id] : []));
      return ids.length && me.ask('taskReward', { type, ids }, 1, 'taskReward');
    });
  for (const aps of Object.keys(me.tables.ConstConfig?.dailyReward ?? {}).map(Number))
    if (!me.player.dailyRewards.includes(aps))
      me.ask('activityDailyReward', { aps: [aps] }, 1, `daily: reward for ${aps} points`);
}
