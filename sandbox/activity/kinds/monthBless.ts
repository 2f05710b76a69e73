/*
 * Gives a gift for the current event day and, after the payment, the gifts of the bought days.
 * Claims of today's gift are kept per key in `progress.records`, while `progress.score` holds the
 * highest bought day already taken. Missed free gifts lapse; bought ones can still be claimed
 * after the end and are otherwise mailed.
 */
import { BLESS, BLESSED_CURIO, type BlessDay, CURIO, DAILY } from '../../../src/activity/privileges/rules';
import { records } from '../../../src/core/config/rows';
import { mergeStacks } from '../../../src/ui/rows';
import { dayOfEvent } from '../../core/days';
import { ownsCurio } from '../../curios';
import type { Stack } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { boughtOnce, orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { isOpen } from '../runs';

const payOf = ({ context, row }: Run): number | undefined => context.row('Activity24TypeConfig', row.id)?.rechargeId;

const daysOf = ({ context, row }: Run): BlessDay[] => records(context.row('Activity24Config', row.id));

const isBought = (run: Run): boolean => run.progress.recordList.includes(payOf(run) ?? 0);

/** After the end, all days count as reached. */
const LAST = Number.POSITIVE_INFINITY;

/** Today's gift, including the addition from the treasure. */
function takeToday(run: Run): Stack[] {
  const { context, turn, progress } = run;
  const day = dayOfEvent(turn.start, context.now);
  const row = daysOf(run).find(({ index }) => index === day);
  const hasCurio = isBought(run) && ownsCurio(context, BLESSED_CURIO);
  // Stores the last claimed day per key, so a second call on the same day returns nothing. The two
  // keys are independent: a player who gains the treasure after taking the daily gift can still
  // take its addition that day.
  const take = (key: number, rewards: readonly Stack[] = []): readonly Stack[] => {
    if ((progress.records[key] ?? 0) >= day) return [];
    progress.records[key] = day;
    return rewards;
  };
  return [...take(DAILY, row?.rewards), ...(hasCurio ? take(CURIO, row?.curiosRewards) : [])];
}

/** Claims all bought days up to `until`. */
function takeBought(run: Run, until: number): Stack[] {
  if (!isBought(run)) return [];
  const { progress } = run;
  const due = daysOf(run).filter(({ index, pRewards }) => pRewards?.length && index > progress.score && index <= until);
  // Relies on rows in ascending order of `index`. With score 3 and `until` 6, days 4 to 6 are paid
  // and the score becomes 6; if nothing is due, it stays.
  progress.score = due.at(-1)?.index ?? progress.score;
  return due.flatMap(({ pRewards = [] }) => pRewards);
}

/** A free gift for each day of a month, and more after a single payment. */
export const monthBless: Kind = {
  type: BLESS,
  staysOpen: true,
  operate: {
    0: (run) => orRefuse(takeToday(run)),
    1: (run) => orRefuse(takeBought(run, isOpen(run) ? dayOfEvent(run.turn.start, run.context.now) : LAST)),
  },
  bought: boughtOnce(payOf),
  ended(run) {
    const goods = mergeStacks(takeBought(run, LAST));
    const words = { title: '月度祝福', text: '本月祝福已经结束，你尚未领取的赠礼都在信中。' };
    if (goods.length) sendLetter(run.context, { ...words, goods });
  },
};
