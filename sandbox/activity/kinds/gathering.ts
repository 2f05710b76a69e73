import { taskListOf } from '../../../src/activity/base/tables';
import { isLineBought, type LineRow, TREASURES } from '../../../src/activity/gathering/rules';
import { records } from '../../../src/core/config/rows';
import { mergeStacks } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal } from '../../core/Feature';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';

/** Purchased lines whose reward is unclaimed. */
const openLines = (run: Run): LineRow[] =>
  records(run.context.row('Activity20Config', run.row.id)).filter(
    (line) => isLineBought(line, run.progress.buyRecords) && !run.progress.recordList.includes(line.taskId),
  );

/** Sends the reward of every purchased line by mail, even if its task was not completed in time. */
function sendRest(run: Run): void {
  const lines = openLines(run);
  run.progress.recordList.push(...lines.map(({ taskId }) => taskId));
  const goods = mergeStacks(lines.flatMap(({ rewards }) => rewards));
  const words = { title: '聚宝盆', text: '活动已经结束，盆中尚未领取的宝物都在信中。' };
  if (goods.length) sendLetter(run.context, { ...words, goods });
}

/** Tasks with a large reward for players who purchased their line. */
export const gathering: Kind = {
  type: TREASURES,
  tasks: (run) => records(run.context.row('Activity20Config', run.row.id)).map(({ taskId }) => taskId),
  operate: {
    0(run, taskId) {
      const { context, row, progress } = run;
      const line = openLines(run).find((one) => one.taskId === taskId);
      const task = context.player.tasks[taskListOf(row.id)]?.find(({ id }) => id === taskId);
      if (!line || !task || task.status === TaskStatus.Running) throw new Refusal('暂时无法领取');
      progress.recordList.push(taskId);
      task.status = TaskStatus.Rewarded;
      context.push('task', { task });
      return line.rewards;
    },
  },
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
