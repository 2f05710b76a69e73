import { DAYS, type DayRow } from '../../../src/activity/recharge/rules';
import { dayOf } from '../../core/days';
import { rowsOf, thanks } from '../thanks';

/** Where the day of the last payment stands. */
const PAID_ON = 1;

/** For the days on which something was paid. */
export const rechargeDays = thanks(
  DAYS,
  (run) => rowsOf<DayRow>(run, 'Activity3Config').map(({ day, rewards }) => ({ key: day, needs: day, rewards })),
  ({ context, progress }) => {
    const today = dayOf(context.now);
    if (progress.records[PAID_ON] === today) return;
    progress.records[PAID_ON] = today;
    progress.score++;
  },
);
