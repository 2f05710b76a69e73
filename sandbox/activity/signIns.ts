/*
 * Builds the sign-in kind of activity. Login days raise `score`, request 0 claims the next row,
 * and the end of the run sends the rest. The length of `recordList` is also the index of the next
 * row, so claims must stay in order without gaps.
 */
import type { SignInRow } from '../../src/activity/base/signIn/rules';
import { records } from '../../src/core/config/rows';
import { Refusal } from '../core/Feature';
import type { Kind, Run } from './Kind';
import { sendLeftovers } from './leftovers';
import { takesPart } from './runs';

/**
 * Rewards for each day on which the player logs in, in order. `score` counts the days, `recordList` holds the claimed ones. `reachedBy` can
 * count the days differently.
 */
export function signIn(type: 4 | 39 | 47, reachedBy = ({ progress }: Run): number => progress.score): Kind {
  const rowsOf = ({ context, row }: Run): SignInRow[] => records(context.row(`Activity${type}Config`, row.id));
  return {
    type,
    start: () => ({ score: 1 }),
    newDay(run) {
      // Days after the end do not count, and the count stops at the number of rows.
      if (run.context.now < run.turn.end) run.progress.score = Math.min(run.progress.score + 1, rowsOf(run).length);
    },
    operate: {
      0(run) {
        const { recordList } = run.progress;
        const next = rowsOf(run)[recordList.length];
        if (!next || recordList.length >= reachedBy(run)) throw new Refusal('今天已经签到');
        recordList.push(next.day);
        return next.rewards as SignInRow['rewards'];
      },
    },
    over(run) {
      const { recordList } = run.progress;
      if (!takesPart(run)) return;
      // With two rewards claimed and five days reached, this takes the third to the fifth row.
      const due = rowsOf(run).slice(recordList.length, reachedBy(run));
      recordList.push(...due.map(({ day }) => day));
      sendLeftovers(
        run,
        '签到奖励',
        due.flatMap(({ rewards }) => rewards),
      );
    },
  };
}
