import { TaskStatus, TaskType } from '../../src/shop/tasks/rules';
import type { Gamer } from './Gamer';

/** Id of the current task of the story; undefined after the last one. */
export const storyTask = (me: Gamer): number | undefined =>
  me.player.tasks[TaskType.Main]?.find(({ status }) => status !== TaskStatus.Rewarded)?.id;

/** Events claim their tasks themselves if these give points instead of a reward. */
const hasReward = ({ tables }: Gamer, id: number): boolean => !!tables.TaskConfig?.[id]?.reward?.length;

export const textOf = (me: Gamer, id: number): string =>
  me.texts[me.tables.TaskConfig?.[id]?.textId ?? 0] ?? String(id);

/** Claims the rewards of all finished tasks, and those for a day's activity. */
export function claimTasks(me: Gamer): void {
  for (const type of Object.keys(me.player.tasks).map(Number))
    me.repeat(10, () => {
      const done = me.player.tasks[type].filter(({ id, status }) => status === TaskStatus.Done && hasReward(me, id));
      const ids = done.map(({ id }) => id);
      return ids.length && me.ask('taskReward', { type, ids }, 1, 'taskReward');
    });
  for (const aps of Object.keys(me.tables.ConstConfig?.dailyReward ?? {}).map(Number))
    if (!me.player.dailyRewards.includes(aps))
      me.ask('activityDailyReward', { aps: [aps] }, 1, `daily: reward for ${aps} points`);
}
