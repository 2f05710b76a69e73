import { taskListOf } from '../../../src/activity/base/tables';
import { LOOP, type LoopRow } from '../../../src/activity/loop/rows';
import type { Stack } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal } from '../../core/Feature';
import { scoresOf } from '../../ladders';
import { endTasks } from '../../tasks';
import type { Kind, Run } from '../Kind';
import { rewardPlace, tellRanking } from '../rankings';

/** What the ranking counts. */
const BOXES = 1;

const rowOf = ({ context, row }: Run): Partial<LoopRow> => context.row<LoopRow>('Activity6Config', row.id) ?? {};
/** Nobody begins with points; the people of the world open boxes too. */
const ladderOf = ({ context, row, turn }: Run) =>
  scoresOf(context, `loop${row.id}-${turn.start}`, (level) => level * level);

/** All tasks of the round are rewarded: its reward, and the tasks anew. */
function endRound(run: Run): readonly Stack[] {
  const { context, row, progress } = run;
  const { turns = 0, rewards = [] } = rowOf(run);
  const tasks = context.player.tasks[taskListOf(row.id)] ?? [];
  if (progress.score >= turns || tasks.some(({ status }) => status !== TaskStatus.Rewarded))
    throw new Refusal('还有任务没有完成');
  progress.score++;
  endTasks(context, taskListOf(row.id));
  return rewards;
}

/** Rounds of tasks, and a ranking whose rewards come by letter. Some only sell their gifts. */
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
    if (run.progress.record) rewardPlace(run, ladderOf(run), 'Activity6RankConfig');
  },
};
