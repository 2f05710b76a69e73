import type { Rows } from '../../../src/core/config/rows';
import type { Stack } from '../../items/counts';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';

const daysOf = ({ context, row }: Run): Rows<{ rewards: Stack[] }> => context.row('Activity999Config', row.id) ?? {};

/** Claims all reached days. */
function takeOpen(run: Run): Stack[] {
  const { score, recordList } = run.progress;
  const days = daysOf(run);
  const due = Object.keys(days)
    .map(Number)
    .filter((day) => day <= score && !recordList.includes(day));
  recordList.push(...due);
  return due.flatMap((day) => days[day]!.rewards);
}

/** Sends unclaimed rewards by mail. */
const sendRest = (run: Run): void => sendLeftovers(run, '七日充值', takeOpen(run));

/** A single payment gives a reward on each of seven days. `records` stores the payment, `score` the number of days reached. */
export const sevenDays: Kind = {
  type: 999,
  bought({ context, row, progress }, { shopId }) {
    if (progress.record || context.row('Activity999TypeConfig', row.id)?.rechargeId !== shopId) return false;
    Object.assign(progress, { record: 1, score: 1 });
    return true;
  },
  newDay({ progress }) {
    if (progress.record) progress.score++;
  },
  operate: {
    0: (run) => orRefuse(takeOpen(run)),
  },
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
