/*
 * Handles an attempt to make mooncakes of a style that is on offer today. An unknown style needs a
 * guessed formula, a known one uses its configured recipe. The ingredients are taken first, then
 * the attempt is judged and stored; a failure may be refunded, while a success marks the style as
 * known and pays rewards.
 */
import { hasSide, PassRewardType } from '../../src/activity/base/passes/rules';
import {
  costOf,
  type FestivalRow,
  type Formula,
  faultOf,
  isKnown,
  judge,
  Made,
  MOONCAKES,
  mooncakePassOf,
  REFUNDS,
  withStyle,
} from '../../src/activity/mooncakes/rules';
import type { Run } from '../activity/Kind';
import { isOpen, runById } from '../activity/runs';
import { type Feature, Refusal } from '../core/Feature';
import { amount, fieldsOf, whole } from '../core/fields';
import { give, type Reward, take } from '../items/counts';
import { styleToday } from './styles';

const MOST_ID = 2 ** 31;
const MOST_FILLINGS = 99;
/** Number of stored attempts. */
const REMEMBERED = 100;

function guessOf(value: unknown, { material }: FestivalRow): Formula {
  const fields = fieldsOf(value);
  // Reads only the materials of this festival and leaves out those with no amount, so other ids in
  // the request have no effect.
  return Object.fromEntries(material.flatMap((id) => (fields[id] ? [[id, whole(fields[id], 1, MOST_FILLINGS)]] : [])));
}

/** Refunds a failed attempt if the player owns the event pass, at most `redressTimes` times. */
function refund(
  { context, row, progress }: Run,
  { redressTimes }: FestivalRow,
  costs: Reward['items'],
): Reward | undefined {
  const used = progress.records[REFUNDS] ?? 0;
  const pass = mooncakePassOf(context.tables, row.id)!;
  // With redressTimes 3, the used counts 0, 1 and 2 still pass and the fourth failure gets nothing
  // back.
  if (!hasSide(pass, progress, PassRewardType.Sueper) || used >= redressTimes) return undefined;
  progress.records[REFUNDS] = used + 1;
  return give(context, costs ?? []);
}

/** Making mooncakes: players have to guess the formulas. */
export const mooncakes: Feature = {
  requests: {
    makeMooncake(context, fields) {
      const run = runById(context, whole(fields.id, 1, MOST_ID));
      if (run?.row.activityType !== MOONCAKES || !isOpen(run)) throw new Refusal('活动已结束');
      const { progress } = run;
      const festival = context.row('Activity51Config', run.row.id)!;
      const style = styleToday(run, whole(fields.index, 1, MOST_ID));
      const count = amount(fields.count);
      // Read before the style is recorded below, because the first reward depends on the state
      // before this attempt.
      const wasKnown = isKnown(progress.record, style.styleId);
      const formula = wasKnown ? style.consume : guessOf(fields.consumes, festival);
      if (faultOf(style, formula)) throw new Refusal('配料不对');
      const costs = costOf(style, formula, count);
      take(context, costs);
      const result = judge(style, formula);
      const attempt = { style: style.styleId, count, result, consumes: wasKnown ? null : formula };
      // The negative slice keeps the newest attempts and drops the oldest.
      progress.extra.list = [...progress.extra.list, attempt].slice(-REMEMBERED);
      if (result !== Made.Well) return { result, rewardInfo: refund(run, festival, costs) };
      progress.record = withStyle(progress.record, style.styleId);
      // Normal rewards grow with the batch: 2 per cake and a count of 3 give 6. The first reward
      // is added once, whatever the count.
      const rewards = style.reward.map(({ id, count: each }) => ({ id, count: each * count }));
      return { result, rewardInfo: give(context, wasKnown ? rewards : [...rewards, ...style.firstReward]) };
    },
  },
};
