import { taskListOf } from '../../../src/activity/base/tables';
import { LOOP, type LoopRow } from '../../../src/activity/loop/rows';
import type { CatchResult } from '../../../src/modes/fishing/rules';
import type { RequestName } from '../../../src/net/protocol/messages';
import type { Stack } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal, type Reply } from '../../core/Feature';
import { scoresOf } from '../../ladders';
import { endTasks } from '../../tasks';
import type { Kind, Run } from '../Kind';
import { sendLeftovers, takeTaskRewards } from '../leftovers';
import { rewardPlace, tellRanking } from '../rankings';

/** Ranking types: opened boxes, and the total weight of the catches in 1/10000 jin. */
const [BOXES, FISH] = [1, 6];

const rowOf = ({ context, row }: Run): Partial<LoopRow> => context.row('Activity6Config', row.id) ?? {};
/** Points of a bot: about 1600 boxes or 250 casts for the best one, which a player can reach during the event. */
const ladderOf = (run: Run) => {
  const { context, row, turn } = run;
  const each = rowOf(run).type === FISH ? 1300 : 0.2;
  return scoresOf(context, `loop${row.id}-${turn.start}`, (level) => Math.floor(each * level * level));
};

const weightOf = ({ context }: Run, { fishInfos }: CatchResult): number =>
  fishInfos.reduce((sum, { id, multi }) => sum + multi * (context.tables.FishConfig?.[id]?.minKg ?? 0), 0);

/** The points that a request adds to the ranking. */
function gained(run: Run, name: RequestName, { boxes = 0, fishResult }: Reply): number {
  const { type } = rowOf(run);
  if (type === BOXES && name === 'openBox') return boxes;
  return type === FISH && name === 'fishCast' && fishResult ? Math.round(weightOf(run, fishResult)) : 0;
}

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
  answered(run, name, reply) {
    const gain = gained(run, name, reply);
    if (gain) run.progress.record = ladderOf(run).add(run.context.player.id, gain);
    return gain > 0;
  },
  over(run) {
    const earned = takeTaskRewards(run);
    // Players below the required level have no tasks.
    const hasTasks = !!run.context.player.tasks[taskListOf(run.row.id)]?.length;
    const round = hasTasks && isRoundDone(run) ? endRound(run) : [];
    sendLeftovers(run, rowOf(run).type === FISH ? '垂钓大会' : '开箱大会', [...earned, ...round]);
    if (run.progress.record) rewardPlace(run, ladderOf(run), 'Activity6RankConfig');
  },
};
