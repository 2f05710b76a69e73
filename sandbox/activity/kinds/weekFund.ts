import { WEEK_FUND } from '../../../src/activity/funds/rules';
import { records } from '../../../src/core/config/rows';
import { mergeStacks } from '../../../src/ui/rows';
import { dayOfEvent } from '../../core/days';
import type { Stack } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';

/** Claims all unclaimed days up to today if the player has purchased the fund. */
function takeOpen(run: Run): Stack[] {
  const { context, turn, progress } = run;
  if (!Object.keys(progress.buyRecords).length) return [];
  const today = dayOfEvent(turn.start, context.now);
  const open = records(run.context.row('Activity13Config', run.row.id)).filter(
    ({ index }) => index <= today && !progress.recordList.includes(index),
  );
  progress.recordList.push(...open.map(({ index }) => index));
  return open.flatMap(({ rewards }) => rewards);
}

/** Sends purchased but unclaimed rewards by mail. */
function sendRest(run: Run): void {
  const goods = mergeStacks(takeOpen(run));
  const words = { title: '七日基金', text: '基金已经到期，你尚未领取的收益都在信中。' };
  if (goods.length) sendLetter(run.context, { ...words, goods });
}

/** A single payment gives a reward on each day of a week. */
export const weekFund: Kind = {
  type: WEEK_FUND,
  operate: {
    1: (run) => orRefuse(takeOpen(run)),
  },
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
