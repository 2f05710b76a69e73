import { DAYS } from '../../../src/activity/recharge/rules';
import { records } from '../../../src/core/config/rows';
import { dayOf } from '../../core/days';
import { thanks } from '../thanks';

/** Index of the day of the last payment. */
const PAID_ON = 1;

/** Rewards for the number of days with a payment. */
export const rechargeDays = thanks(
  DAYS,
  ({ context, row }) =>
    records(context.row('Activity3Config', row.id)).map(({ day, rewards }) => ({ key: day, needs: day, rewards })),
  ({ progress }, _yuan, at) => {
    const day = dayOf(at);
    if ((progress.records[PAID_ON] ?? 0) >= day) return;
    progress.records[PAID_ON] = day;
    progress.score++;
  },
);
