/*
 * A draw checks room and cost, then opens its boats one after the other. `progress.record` is the
 * index of the chosen hero, `records[WAITED]` counts the boats since that hero last came, and
 * `progress.score` counts all boats for the rewards claimed by score. The other `records` entries
 * written here count the draws of each size.
 */
import {
  costOf,
  DRAWS,
  type DrawRow,
  drawRow,
  LIMITED,
  ranksFor,
  Step,
  type Times,
  untilSure,
  WAITED,
} from '../../../src/modes/valhalla/limited/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { countOf, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { heroRoom } from '../../valhalla';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { takeAllScores, takeScore } from '../scores';

function rowIn({ context, row }: Run): DrawRow {
  const draws = drawRow(context.tables, row.id);
  if (!draws) throw new Refusal('参数错误');
  return draws;
}

/** Draws a boat's content: first its rank, with the probabilities shown to the player, then a random reward of this rank. */
export function drawBoat(row: DrawRow, chosen: number, waited: number, random: () => number): Stack {
  const ranks = ranksFor(row, chosen);
  // When `untilSure` gives 1, this boat is the guaranteed one and takes the first rank without a
  // roll.
  const rank = untilSure(row, waited) === 1 ? ranks[0] : pick(random, ranks, ({ weight }) => weight);
  return pick(random, rank.rewards);
}

function draw(run: Run, times: number): Stack[] {
  const { context, progress } = run;
  const row = rowIn(run);
  const count = DRAWS[times as Times];
  if (!count) throw new Refusal('参数错误');
  // Checked before payment for the full count, as though each boat gave a hero.
  if (heroRoom(context) < count) throw new Refusal('英灵殿已满，请先整理');
  // `costOf` reads the number of earlier draws, so this one must be counted afterwards. Without a
  // cost the draw is free.
  const cost = costOf(row, progress.records, times, (id) => countOf(context, id));
  if (cost) take(context, [cost]);
  progress.records[times] = (progress.records[times] ?? 0) + 1;
  progress.score += count;
  return Array.from({ length: count }, () => {
    // Read anew for each boat, so the guarantee can fall due or start over in the middle of a
    // draw. After 5 boats of waiting, two misses make it 7, and a hit sets it to 0.
    const drawn = drawBoat(row, progress.record, progress.records[WAITED] ?? 0, context.random);
    const hasCome = drawn.id === row.selectRewards[progress.record].id;
    progress.records[WAITED] = hasCome ? 0 : (progress.records[WAITED] ?? 0) + 1;
    // A copy keeps later changes to the reward out of the config row.
    return { ...drawn };
  });
}

/** Folded boats that give heroes. The player can choose a hero with an increased chance. */
export const starBoats: Kind = {
  type: LIMITED,
  operate: {
    [Step.Draw]: draw,
    [Step.Claim]: (run, _index, score) => takeScore(run, score),
    [Step.Choose](run, index) {
      // Only an existing index may be stored, because `draw` uses it without another check.
      if (!rowIn(run).selectRewards[index]) throw new Refusal('参数错误');
      run.progress.record = index;
      return undefined;
    },
  },
  finds: (run, boxes) => findsIn(run, boxes, drawRow(run.context.tables, run.row.id)?.finds),
  /** Sends reached but unclaimed rewards by mail. */
  over(run) {
    const goods = takeAllScores(run);
    const text = '星河渐渐暗了，你还没有领取的星灯礼物都在信中。';
    if (goods.length) sendLetter(run.context, { title: '星河归舟', text, goods });
  },
};
