import { BOUNTY, type BountyRow, mostExchanges } from '../../../src/activity/bounty/rules';
import { Refusal } from '../../core/Feature';
import { countOf } from '../../items';
import type { Kind, Run } from '../Kind';

const JADE = 1;
const jadeOf = ({ context }: Run): number => countOf(context, JADE);

/** Spent jade becomes points, and points rewards, also on the day after the end. */
export const bounty: Kind = {
  type: BOUNTY,
  staysOpen: true,
  start: (run) => ({ extra: { jade: jadeOf(run) } }),
  answered(run) {
    const { context, row, progress } = run;
    const jade = jadeOf(run);
    const spent = progress.extra.jade - jade;
    progress.extra.jade = jade;
    const price = context.row<{ scorePrice: number }>('Activity12TypeConfig', row.id)?.scorePrice;
    if (spent <= 0 || !price) return false;
    const sum = progress.record + spent;
    progress.score += Math.floor(sum / price);
    progress.record = sum % price;
    return true;
  },
  operate: {
    0({ context, row, progress }, index, count) {
      const reward = context.row<Record<number, BountyRow>>('Activity12Config', row.id)?.[index];
      const done = progress.records[index] ?? 0;
      if (!reward || count < 1 || count > mostExchanges(reward, done, progress.score)) throw new Refusal('积分不足');
      progress.records[index] = done + count;
      progress.score -= count * reward.score;
      return reward.rewards.map((one) => ({ id: one.id, count: one.count * count }));
    },
  },
};
