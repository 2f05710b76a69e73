import { taskListOf } from '../../../src/activity/base/tables';
import { LOOP, type LoopRow } from '../../../src/activity/loop/rows';
import type { Stack } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal } from '../../core/Feature';
import { scoresOf } from '../../ladders';
import { endTasks } from '../../tasks';
import type { Kind, Run } from '../Kind';
import { sendLeftovers, takeTaskRewards } from '../leftovers';
import { rewardPlace, tellRanking } from '../rankings';

/** Ranking type that counts opened boxes. */
const BOXES = 1;

const rowOf = ({ context, row }: Run): Partial<LoopRow> => context.row<LoopRow>('Activity6Config', row.id) ?? {};
/** Players start with 0 points; bots gain points as if they opened boxes. */
const ladderOf = ({ context, row, turn }: Run) =>
  scoresOf(context, `loop${row.id}-${turn.start}`, (level) => level * level);

/** A round is done when all of its tasks are rewarded. */
function isRoundDone(run: Run): boolean {
  const { context, row, progress } = run;
  const tasks = context.player.tasks[taskListOf(row.id)] ?? [];
  return progress.score < (rowOf(run).turns ?? 0) && tasks.every(({ status }) => status === TaskStatus.Rewarded);
}

/** Gives the reward of a finished round and resets its tasks. */
function endRound(run: Run): readonly Stack[] {
  if (!isRoundDone(run)) throw new Refusal('还有任务没有完成');
  run.progress.score++;
  endTasks(run.context, taskListOf(run.row.id));
  return rowOf(run).rewards ?? [];
}

/** Rounds of tasks, and a ranking with rewards by mail. Some activities of this kind only sell gifts. */
export const loop: Kind = {
  type: LOOP,
  tasks: (run) => rowOf(run).taskIds ?? [],
  operate: { 0: endRound, 1: (run) => tellRanking(run, ladderOf(run)) },
  answered(run, name, { boxes }) {
    if (name !== 'openBox' || !boxes || rowOf(run).type !== BOXES) return false;
    run.progress.record = ladderOf(run).add(run.context.player.id, boxes);
    return true;
  },
  ended(run) {
    const earned = takeTaskRewards(run);
    // Players below the required level have no tasks.
    const hasTasks = !!run.context.player.tasks[taskListOf(run.row.id)]?.length;
    const round = hasTasks && isRoundDone(run) ? (rowOf(run).rewards ?? []) : [];
    sendLeftovers(run, '开箱大会', [...earned, ...round]);
    if (run.progress.record) rewardPlace(run, ladderOf(run), 'Activity6RankConfig');
  },
};
