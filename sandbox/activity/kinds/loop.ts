import { taskListOf } from '../../../src/activity/base/tables';
import { LOOP, type LoopRankRow, type LoopRow } from '../../../src/activity/loop/rows';
import type { Stack } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal } from '../../core/Feature';
import { entryOf, scoresOf } from '../../ladders';
import { sendLetter } from '../../mail/letters';
import { endTasks } from '../../tasks';
import type { Kind, Run } from '../Kind';

/** What the ranking counts. */
const BOXES = 1;
const [LISTED, PODIUM] = [50, 3];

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

function tellRanking(run: Run): undefined {
  const { context, row } = run;
  const ladder = ladderOf(run);
  const ranklist = ladder
    .standings()
    .filter(({ score }) => score > 0)
    .slice(0, LISTED)
    .flatMap(({ id, score }) => entryOf(context, id, { score }) ?? []);
  const toplist = ranklist.slice(0, PODIUM);
  context.push('activityRank', { id: row.id, rank: ladder.rankOf(context.player.id), ranklist, toplist });
}

/** Rounds of tasks, and a ranking whose rewards come by letter. Some only sell their gifts. */
export const loop: Kind = {
  type: LOOP,
  tasks: (run) => rowOf(run).taskIds ?? [],
  operate: { 0: endRound, 1: tellRanking },
  answered(run, name, { boxes }) {
    if (name !== 'openBox' || !boxes || rowOf(run).type !== BOXES) return false;
    run.progress.record = ladderOf(run).add(run.context.player.id, boxes);
    return true;
  },
  ended(run) {
    const { context, row } = run;
    if (!run.progress.record) return;
    const rank = ladderOf(run).rankOf(context.player.id);
    const rows: LoopRankRow[] = Object.values(context.row('Activity6RankConfig', row.id) ?? {});
    const won = rows.findLast(({ rankMin, rankMax = Number.POSITIVE_INFINITY }) => rankMin <= rank && rank <= rankMax);
    if (won) sendLetter(context, { title: '活动排行奖励', text: `恭喜你获得第${rank}名！`, goods: won.rewards });
  },
};
