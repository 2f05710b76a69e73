/*
 * Turns spent jade into points and exchanges points for rewards. `score` holds the points,
 * `record` the jade that has not yet made a full point, and `records` the exchanges done for each
 * reward.
 */
import { BOUNTY, mostExchanges } from '../../../src/activity/bounty/rules';
import { Item } from '../../../src/core/ids';
import { Refusal } from '../../core/Feature';
import type { Kind } from '../Kind';

/** Spent jade gives points, and points give rewards, which can also be claimed on the day after the end. */
export const bounty: Kind = {
  type: BOUNTY,
  staysOpen: true,
  taken({ context, row, progress }, items) {
    const spent = items.reduce((sum, { id, count }) => sum + (id === Item.Jade ? count : 0), 0);
    const price = context.row('Activity12TypeConfig', row.id)?.scorePrice;
    if (!spent || !price) return false;
    // With a price of 100, 70 jade left over and 250 spent, the sum is 320: three points are added
    // and 20 jade is carried on.
    const sum = progress.record + spent;
    progress.score += Math.floor(sum / price);
    progress.record = sum % price;
    return true;
  },
  operate: {
    0({ context, row, progress }, index, count) {
      const reward = context.row('Activity12Config', row.id)?.[index];
      const done = progress.records[index] ?? 0;
      if (!reward || count < 1 || count > mostExchanges(reward, done, progress.score)) throw new Refusal('积分不足');
      progress.records[index] = done + count;
      progress.score -= count * reward.score;
      return reward.rewards.map((one) => ({ id: one.id, count: one.count * count }));
    },
  },
};
