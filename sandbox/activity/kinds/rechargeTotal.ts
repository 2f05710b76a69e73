/*
 * Each payment adds its amount to the score, and each config row becomes a reward that needs a
 * score of `value`.
 */
import { TOTAL } from '../../../src/activity/recharge/rules';
import { records } from '../../../src/core/config/rows';
import { thanks } from '../thanks';

/** Rewards for the total amount paid. */
export const rechargeTotal = thanks(
  TOTAL,
  ({ context, row }) =>
    records(context.row('Activity2Config', row.id)).map(({ index, value, rewards }) => ({
      key: index,
      needs: value,
      rewards,
    })),
  ({ progress }, yuan) => {
    progress.score += yuan;
  },
);
