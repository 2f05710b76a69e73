/*
 * Runs a festival with drum draws, daily tasks and boxes for the total number of draws. Draws
 * raise `progress.score`, and completed rounds wait in `progress.record` until they are claimed.
 * The `take…` functions for rewards mark what they hand out, so the player's requests and the
 * letters at the end of a day or event share them without paying twice. `dayOver` has to run
 * before `newDay`, which deletes the daily points and marks.
 */
import { taskListOf } from '../../../src/activity/base/tables';
import { Count, DRAWS, FESTIVAL, type FestivalRow, type Prize, Step } from '../../../src/activity/newYear/rows';
import {
  boxAt,
  boxesUpTo,
  dailyRows,
  isDailyTaken,
  marksFor,
  ranksLeft,
  taskRows,
} from '../../../src/activity/newYear/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { TaskStatus } from '../../../src/ui/tasks/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { give, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';

const ALL = 10_000;
const NOTHING = '暂时无法领取';

const rowOf = ({ context, row }: Run): FestivalRow => context.row('Activity43Config', row.id)!;
const taken = (goods: Stack[]): Stack[] => {
  if (!goods.length) throw new Refusal(NOTHING);
  return goods;
};

/**
 * Draws the reward of a drum beat with the probabilities shown to the player. `won` is how often the limited prize was won; `isDue`
 * guarantees it.
 */
export function beat(random: () => number, row: FestivalRow, won: number, isDue = false): Prize & { isGreat: boolean } {
  const ranks = ranksLeft(row, won);
  // The first remaining rank is both what a due draw gives and what counts as great, so a
  // guaranteed draw also resets the counter in `draw`.
  const { rank, rewards } = isDue ? ranks[0] : pick(random, ranks, ({ weight }) => weight);
  return { ...pick(random, rewards), isGreat: rank === ranks[0].rank };
}

function draw(run: Run, times: number): undefined {
  const { context, row, progress } = run;
  const festival = rowOf(run);
  const cost = festival.cost[times];
  const count = DRAWS[times];
  if (!cost || !count) throw new Refusal('参数错误');
  take(context, [cost]);
  const { records } = progress;
  const rewards = Array.from({ length: count }, () => {
    // Number of this draw since the last great one, starting at 1. With a `rewardPoolCount` of 50,
    // 49 misses leave the counter at 50, so the next draw is guaranteed.
    const nth = records[Count.Draw] ?? 1;
    // Read again for each draw, so that a limited prize won early in a series already counts for
    // the draws after it.
    const won = records[Count.Limited] ?? 0;
    const prize = beat(context.random, festival, won, nth >= festival.rewardPoolCount);
    records[Count.Draw] = prize.isGreat ? 1 : nth + 1;
    if (prize.limit) records[Count.Limited] = won + 1;
    return { id: prize.id, count: prize.count };
  });
  const rounds = (draws: number): number => Math.floor(draws / festival.loopTimes);
  // Counts the round boundaries crossed by this series, so it must run before the score is raised.
  // With `loopTimes` 10, a score of 8 and 10 draws, it adds floor(18/10) - floor(8/10) = 1 round.
  progress.record += rounds(progress.score + count) - rounds(progress.score);
  progress.score += count;
  give(context, rewards);
  const { score, record } = progress;
  context.push('newYearDraw', { id: row.id, rewards, records: { ...records }, score, record });
}

/** Claims the rewards of finished tasks. Their points count for today. */
function takeTasks({ context, row, progress }: Run): Stack[] {
  const done = (context.player.tasks[taskListOf(row.id)] ?? []).filter(({ status }) => status === TaskStatus.Done);
  const rows = taskRows(context.tables, row.id);
  return done.flatMap((task) => {
    // The new status keeps the task out of the filter on the next call, so neither its points nor
    // its rewards are given again.
    task.status = TaskStatus.Rewarded;
    context.push('task', { task });
    const { score = 0, rewards = [] } = rows.find(({ taskId }) => taskId === task.id) ?? {};
    progress.records[Count.Points] = (progress.records[Count.Points] ?? 0) + score;
    return rewards;
  });
}

function takeLoops(run: Run): Stack[] {
  const { progress } = run;
  // Has to be computed before the record is cleared. Three waiting rounds with 2 of an item each
  // give 6; without a waiting round the result is empty, not a list of zero counts.
  const goods = rowOf(run).loopRewards.map(({ id, count }) => ({ id, count: count * progress.record }));
  const wins = progress.record > 0;
  progress.record = 0;
  return wins ? goods : [];
}

function takeDaily({ context, row, progress: { records } }: Run): Stack[] {
  const reached = dailyRows(context.tables, row.id).filter(({ score }) => score <= (records[Count.Points] ?? 0));
  const due = reached.filter(({ id }) => !isDailyTaken(records[Count.Taken] ?? 0, id));
  // The marks are replaced as a whole, based on the number of reached rows. This works because
  // points don't fall within a day.
  if (due.length) records[Count.Taken] = marksFor(reached.length);
  return due.map(({ reward }) => reward);
}

function takeBox({ context, row, progress }: Run, score: number): Stack[] {
  // The required score also identifies the box in `recordList`, so each box can be taken once.
  const box = score <= progress.score && !progress.recordList.includes(score) && boxAt(context.tables, row.id, score);
  if (!box) return [];
  progress.recordList.push(score);
  return box.rewards;
}

/** Sends unclaimed rewards by mail. */
function send(run: Run, text: string, goods: readonly Stack[]): void {
  if (goods.length) sendLetter(run.context, { title: '新春庙会', text, goods: mergeStacks(goods) });
}
/**
 * The order matters: finished tasks first add their points, which may reach further daily rewards.
 * With 80 points and an unclaimed task worth 20, the reward at 100 is included.
 */
const restOfDay = (run: Run): Stack[] => [...takeTasks(run), ...takeDaily(run)];

/** A drum that gives random gifts, and tasks whose points are valid for one day. */
export const newYear: Kind = {
  type: FESTIVAL,
  // Players who already own the limited prize cannot draw it again.
  start({ context, row }) {
    const { rewardPoolShow1 = [] } = context.row('Activity43Config', row.id) ?? {};
    const limited = rewardPoolShow1.find(({ limit }) => limit);
    const isOwned = !!limited && context.player.looks.owned.includes(limited.id);
    // The win counter starts at the prize's limit, as if the player had already won it that often.
    return isOwned ? { records: { [Count.Limited]: limited.limit! } } : {};
  },
  tasks: ({ context, row }) => taskRows(context.tables, row.id).map(({ taskId }) => taskId),
  operate: {
    [Step.Draw]: draw,
    [Step.Tasks]: (run) => taken([...takeTasks(run), ...takeLoops(run)]),
    [Step.Daily]: (run) => taken(takeDaily(run)),
    [Step.Box]: (run, score) => taken(takeBox(run, score)),
  },
  finds: (run, boxes) =>
    (rowOf(run).finds ?? []).flatMap(({ id, rate }) => {
      // Each opened box rolls separately for each find. A rate of 2500 out of 10000 means a
      // quarter of the boxes on average, and finds without a hit are left out.
      const count = Array.from({ length: boxes }).filter(() => run.context.random() * ALL < rate).length;
      return count ? [{ id, count }] : [];
    }),
  dayOver: (run) => send(run, '昨天的年味还热着，你没有领取的奖励都在信中。', restOfDay(run)),
  newDay({ progress: { records } }) {
    delete records[Count.Points];
    delete records[Count.Taken];
  },
  over(run) {
    const { context, row, progress } = run;
    const boxes = boxesUpTo(context.tables, row.id, progress.score).flatMap((score) => takeBox(run, score));
    send(run, '庙会已经散场，你没有领取的奖励都在信中。', [...restOfDay(run), ...takeLoops(run), ...boxes]);
  },
};
