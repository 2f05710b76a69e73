/*
 * Draws pay a cost, give prizes and count towards petals, and enough petals spin the wheel. The
 * wheel's prizes wait in `recordList`, where they block further draws until `select` takes one of
 * them. `progress.score` holds the draws since the last petal and `progress.record` all draws of
 * the event. Since `select` and `over` may spin the wheel again, leftover petals lead to further
 * choices.
 */
import { type Chances, DRAW, type DrawRow, type HighPrizeRow, Step } from '../../../src/activity/season/rows';
import { type DrawExtra, type DrawLog, highPrizesOf, prizesOf, qualitiesOf } from '../../../src/activity/season/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { countOf, give, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { DAILY, sendTaskRewards } from '../taskLetters';

declare module '../../core/records' {
  interface Player {
    /** Draws since the last petal. The next season continues the count. */
    seasonDraws?: number;
  }
}

const TEN = 10;
const MOST_LOGS = 50;
/**
 * Stands in the `count` field of a log entry for a prize chosen from the wheel. Entries of draws
 * hold the number of petals there, which is zero or more.
 */
const CHOSEN = -1;
/** Title of letters with rewards of tasks. */
const TASKS = '花农手记';

const rowOf = ({ context, row }: Run): DrawRow => context.row('Activity46Config', row.id)!;
const highRow = ({ context, row }: Run, id: number): HighPrizeRow =>
  context.row('Activity46HighRewardConfig', row.id)![id]!;

/**
 * The percentages serve as weights, and the first part of the picked pair is the quality.
 */
const qualityBy = ({ context }: Run, chances: Chances): number =>
  pick(context.random, qualitiesOf(chances), ([, percent]) => percent)[0];

function log({ progress, context }: Run, count: number, rewards: number[]): void {
  const { drawLogs }: DrawExtra = progress.extra;
  const entry: DrawLog = { time: context.now, count, rewards };
  // The newest entry comes first and the oldest ones drop out. `extra` is replaced as a whole, so
  // another field added to it would be lost here.
  progress.extra = { drawLogs: [entry, ...drawLogs].slice(0, MOST_LOGS) };
}

/** Spins the wheel if the player has enough petals: draws a quality, then several rewards of it. */
function turnWheel(run: Run): void {
  const { context, row, progress } = run;
  const { timePuzzleItem: id, timePuzzleNeed: count, highRewardWeight, choices } = rowOf(run);
  // Prizes that still wait must not be mixed with those of a new spin.
  if (progress.recordList.length || countOf(context, id) < count) return;
  take(context, [{ id, count }]);
  // One quality is drawn for the whole spin, so its prizes share it.
  let left = highPrizesOf(context.tables, row.id, qualityBy(run, highRewardWeight));
  while (left.length && progress.recordList.length < choices) {
    const prize = pick(context.random, left, ({ weight }) => weight);
    progress.recordList.push(prize.id);
    // No prize is offered twice. If the quality has fewer prizes than `choices`, all of them are
    // offered.
    left = left.filter((one) => one !== prize);
  }
}

function draw(run: Run, count: number): Stack[] {
  const { context, row, progress } = run;
  const { cost, baseCount, baseRewardWeight, timePuzzleItem } = rowOf(run);
  if (count !== 1 && count !== TEN) throw new Refusal('参数错误');
  // Refused before the cost is taken.
  if (progress.recordList.length) throw new Refusal('请先选择转盘奖励');
  take(context, [{ id: cost.id, count: cost.count * count }]);
  // Each prize rolls its own quality.
  const prizes = Array.from({ length: count }, () =>
    pick(context.random, prizesOf(context.tables, row.id, qualityBy(run, baseRewardWeight)), ({ weight }) => weight),
  );
  progress.record += count;
  const counted = progress.score + count;
  const petals = Math.floor(counted / baseCount);
  // With a score of 7, ten draws and a `baseCount` of 5, 17 draws are counted: they give 3 petals
  // and leave 2. The remainder is also kept on the player, where `start` of the next season picks
  // it up.
  progress.score = context.player.seasonDraws = counted % baseCount;
  log(
    run,
    petals,
    prizes.map(({ id }) => id),
  );
  // The petals must arrive before `turnWheel` counts them.
  if (petals) give(context, [{ id: timePuzzleItem, count: petals }]);
  turnWheel(run);
  return prizes.map(({ reward }) => reward);
}

function select(run: Run, index: number): Stack[] {
  const { progress } = run;
  const id = progress.recordList[index];
  // An index outside the offered prizes, or an empty list, ends here.
  if (!id) throw new Refusal('暂时无法领取');
  // Must be emptied before `turnWheel`, which does nothing while prizes wait.
  progress.recordList = [];
  log(run, CHOSEN, [id]);
  turnWheel(run);
  return [highRow(run, id).reward];
}

/** Draws that can give petals, and a wheel that needs petals to spin. */
export const seasonDraw: Kind = {
  type: DRAW,
  start: ({ context }) => ({ score: context.player.seasonDraws ?? 0, extra: { drawLogs: [] } }),
  operate: { [Step.Draw]: draw, [Step.Select]: select },
  tasks: (run) => rowOf(run)?.taskIds ?? [],
  finds: (run, boxes) => findsIn(run, boxes, rowOf(run).finds),
  dayOver: (run) => sendTaskRewards(run, TASKS, DAILY),
  /** If the player has not chosen a reward in time, sends the most popular one by mail. */
  over(run) {
    const { context, progress } = run;
    const { owned } = context.player.looks;
    // Remaining petals can spin the wheel again, so each round settles one set of prizes until no
    // spin follows.
    while (progress.recordList.length) {
      const offered = progress.recordList.map((id) => highRow(run, id));
      // Prefers a high reward whose item the player does not own, then a prize that is not a high
      // reward, then the first one.
      const best = offered.find((one) => one.isHighReward && !owned.includes(one.reward.id));
      const chosen = best ?? offered.find((one) => !one.isHighReward) ?? offered[0];
      sendLetter(context, {
        title: '四时轮',
        text: '花会已经结束，你还没有挑选的转盘奖励在信中。',
        goods: [chosen.reward],
      });
      progress.recordList = [];
      turnWheel(run);
    }
    sendTaskRewards(run, TASKS);
  },
};
