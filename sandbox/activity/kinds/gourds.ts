/*
 * Pays for a draw, picks a pattern, and turns it into items plus coins for the gourds of the
 * player's chosen colour. `record` is that colour and `score` the draws since the best pattern,
 * which decides when a draw is guaranteed; the score moves to the player when a run ends and back
 * when the next one starts. `records` counts the draws of the run and the rewards claimed for
 * them, from which `waiting` works out what is still due, both for a claim and for the final
 * letter.
 */
import {
  type Arrangement,
  CLAIMED,
  COIN,
  COLORS,
  DRAWS,
  GOURDS,
  type GourdEvent,
  MULTIPLES,
  Step,
} from '../../../src/activity/gourds/rows';
import { arrangementsOf, coinsFrom, gourdsFor, ownColor } from '../../../src/activity/gourds/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { give, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { DAILY, sendTaskRewards } from '../taskLetters';

declare module '../../core/records' {
  interface Player {
    /** Draws in earlier runs since the last best pattern. */
    gourdDraws?: number;
  }
}

/** Maximum number of gourds with a hidden colour. */
const MOST_SPECIAL = 3;
const TITLE = '天降福禄';
const rowOf = ({ context, row }: Run): GourdEvent => context.row('Activity52Config', row.id)!;
const times = (stacks: readonly Stack[], factor: number): Stack[] =>
  stacks.map(({ id, count }) => ({ id, count: count * factor }));

function select({ progress }: Run, color: number): undefined {
  if (!COLORS.some((one) => one === color)) throw new Refusal('没有这个葫芦');
  progress.record = color;
}

/** Draws a pattern with the probabilities shown to the player. After many draws without the best one, it is guaranteed. */
function patternFor(run: Run, isCertain: boolean): Arrangement {
  const rows = arrangementsOf(run.context.tables, run.row.id);
  // The lowest `prize` is the best; on a tie the earlier row wins.
  const best = rows.reduce((a, b) => (b.prize < a.prize ? b : a));
  return isCertain ? best : pick(run.context.random, rows, ({ showRate }) => showRate);
}

function draw(run: Run, multiple: number): undefined {
  const { context, row, progress } = run;
  const { consume, guaranteedTimes } = rowOf(run);
  if (!MULTIPLES.some((one) => one === multiple)) throw new Refusal('参数错误');
  // The score is checked before this draw is added: with a guarantee at 100, a draw at 99 is still
  // random, and if it misses, the next one is certain.
  const isCertain = progress.score >= guaranteedTimes;
  // The multiple applies to all rewards, so a larger one would also multiply the guaranteed best
  // pattern.
  if (isCertain && multiple > 1) throw new Refusal('这一次只能单倍摇藤');
  take(context, [{ id: consume, count: multiple }]);
  const pattern = patternFor(run, isCertain);
  const colorCount = gourdsFor(pattern.type, context.random);
  const coins = coinsFrom(pattern) * (colorCount[ownColor(progress.record)] ?? 0);
  // Coins are multiplied with the rest: 20 per gourd, 3 gourds of the chosen colour and a multiple
  // of 2 give 120.
  const rewards = times([...pattern.rewards, ...(coins ? [{ id: COIN, count: coins }] : [])], multiple);
  give(context, rewards);
  progress.score = pattern.prize === 1 ? 0 : progress.score + multiple;
  progress.records[DRAWS] = (progress.records[DRAWS] ?? 0) + multiple;
  // After the guaranteed draw, the previous multiplier is restored.
  if (!isCertain) progress.extra = { currentMultiple: multiple };
  context.push('gourdDraw', {
    id: row.id,
    rewards,
    colorCount,
    score: progress.score,
    special: Math.floor(context.random() * (MOST_SPECIAL + 1)),
    records: progress.records,
  });
}

/** Number of unclaimed rewards for draws. */
function waiting(run: Run): number {
  const { times: each, triggerTimes } = rowOf(run);
  const { [DRAWS]: draws = 0, [CLAIMED]: claimed = 0 } = run.progress.records;
  // With a reward per 10 draws and `triggerTimes` 3, 47 draws and 1 claim leave min(4, 3) - 1 = 2.
  // A `triggerTimes` of 0 counts as 1.
  return Math.min(Math.floor(draws / each), triggerTimes || 1) - claimed;
}

function claim(run: Run): Stack[] {
  const { records } = run.progress;
  if (waiting(run) <= 0) throw new Refusal('暂时无法领取');
  records[CLAIMED] = (records[CLAIMED] ?? 0) + 1;
  return rowOf(run).rewards;
}

/** Gourds fall from the vine and form patterns. */
export const gourds: Kind = {
  type: GOURDS,
  start: ({ context }) => ({ score: context.player.gourdDraws ?? 0, extra: {} }),
  operate: { [Step.Select]: select, [Step.Draw]: draw, [Step.Reward]: claim },
  tasks: (run) => rowOf(run).taskIds,
  finds: (run, boxes) => findsIn(run, boxes, rowOf(run).finds),
  dayOver: (run) => sendTaskRewards(run, TITLE, DAILY),
  over(run) {
    sendTaskRewards(run, TITLE);
    const count = waiting(run);
    if (count <= 0) return;
    // Marks all of them at once, since the letter holds the rewards `count` times.
    run.progress.records[CLAIMED] = (run.progress.records[CLAIMED] ?? 0) + count;
    sendLetter(run.context, {
      title: TITLE,
      text: '活动已经结束，你尚未领取的摇藤奖励都在信中。',
      goods: mergeStacks(times(rowOf(run).rewards, count)),
    });
  },
  ended({ context, progress }) {
    context.player.gourdDraws = progress.score;
  },
};
