import { TOTAL, type TotalRow } from '../../../src/activity/recharge/rules';
import { rowsOf, thanks } from '../thanks';

/** Rewards for the total amount paid. */
export const rechargeTotal = thanks(
  TOTAL,
  (run) =>
    rowsOf<TotalRow>(run, 'Activity2Config').map(({ index, value, rewards }) => ({
      key: index,
      needs: value,
      rewards,
    })),
  ({ progress }, yuan) => {
    progress.score += yuan;
  },
);
