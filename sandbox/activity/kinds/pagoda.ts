/*
 * Lets the player open boxes on the layers of a pagoda. `progress.record` is the current layer,
 * `records` counts how often each reward was drawn, and `score` counts all opened boxes. A draw
 * pays first, then opens the boxes one after another, each from the layer the previous one led to.
 * Score rewards not claimed by the end are sent as leftovers.
 */
import { ONCE, PAGODA, type PagodaRow, Step, TEN, TICKET } from '../../../src/activity/pagoda/rows';
import { type Chance, chancesOf, costsOf, layersOf, nextLayer } from '../../../src/activity/pagoda/rules';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { countOf, type Stack, take } from '../../items/counts';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { takeAllScores, takeScore } from '../scores';

const rowOf = ({ context, row }: Run): PagodaRow => context.row('Activity23TypeConfig', row.id)!;

/** Draws a box with the probabilities shown in its window. */
export function openBox(random: () => number, chances: readonly Chance[]): Chance {
  // Boxes without weight are removed first, so an empty layer is refused with a clear message
  // instead of reaching `pick`.
  const left = chances.filter(({ weight }) => weight > 0);
  if (!left.length) throw new Refusal('这一层的宝箱都空了');
  return pick(random, left, ({ weight }) => weight);
}

function draw(run: Run, draws: number): Stack[] {
  const { context, row, progress } = run;
  if (draws !== ONCE && draws !== TEN) throw new Refusal('参数错误');
  const pagodaRow = rowOf(run);
  const layers = layersOf(context.tables, row.id);
  take(context, costsOf(draws, pagodaRow, countOf(context, TICKET)));
  return Array.from({ length: draws }, () => {
    // The chances are computed anew for each box from the updated counts and layer, so a series of
    // ten respects limits reached within it. Layers count from 1, the array from 0.
    const { key, id, count } = openBox(
      context.random,
      chancesOf(layers[progress.record - 1], pagodaRow.itemCount, progress.records),
    );
    progress.records[key] = (progress.records[key] ?? 0) + 1;
    progress.record = nextLayer(progress.record, layers.length, pagodaRow, context.random);
    progress.score++;
    return { id, count };
  });
}

/** Limits for outfits that the player already owns, so that they are not drawn again. */
function known({ context, row }: Run): Record<number, number> {
  const limits = context.row('Activity23TypeConfig', row.id)?.itemCount ?? {};
  const rewards = layersOf(context.tables, row.id).flatMap((layer) => Object.entries(layer.rewards));
  const owned = rewards.filter(([, reward]) => context.player.looks.owned.includes(reward!.id));
  // Starts the counter of an owned outfit at its limit: one with a limit of 1 begins as drawn
  // once.
  return Object.fromEntries(owned.map(([key]) => [key, limits[Number(key)] ?? 0]));
}

/** Boxes on five layers. Each box moves the player one layer up or back to the bottom. */
export const pagoda: Kind = {
  type: PAGODA,
  start: (run) => ({ record: 1, records: known(run) }),
  operate: { [Step.Claim]: takeScore, [Step.Draw]: draw },
  finds: (run, boxes) => findsIn(run, boxes, rowOf(run).finds),
  over: (run) => sendLeftovers(run, '玲珑宝塔', takeAllScores(run)),
};
