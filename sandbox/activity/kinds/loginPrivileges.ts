import { LOGIN, type LoginDay, openSides, Side } from '../../../src/activity/privileges/rules';
import { records } from '../../../src/core/config/rows';
import { mergeStacks } from '../../../src/ui/rows';
import type { Stack } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import { boughtOnce, orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { takesPart } from '../runs';

const payOf = ({ context, row }: Run): number | undefined => context.row('Activity9TypeConfig', row.id)?.rechargeId;

const daysOf = ({ context, row }: Run): LoginDay[] => records(context.row('Activity9Config', row.id));

/** Claims all available rewards, free and purchased. */
function takeOpen(run: Run): Stack[] {
  const { score, records, recordList } = run.progress;
  const isBought = recordList.includes(payOf(run) ?? 0);
  return daysOf(run).flatMap((row) => {
    const { day, rewards, pRewards } = row;
    return openSides(row, score, records[day], isBought).flatMap((side) => {
      records[day] = (records[day] ?? 0) | side;
      return side === Side.Free ? rewards : pRewards;
    });
  });
}

/** Sends unclaimed gifts by mail. */
function sendRest(run: Run): void {
  if (!takesPart(run) && !run.progress.recordList.length) return;
  const goods = mergeStacks(takeOpen(run));
  const words = { title: '登录有礼', text: '活动已经结束，你尚未领取的赠礼都在信中。' };
  if (goods.length) sendLetter(run.context, { ...words, goods });
}

/** Gifts for each day on which the player logs in, with additional ones after a single payment. */
export const loginPrivileges: Kind = {
  type: LOGIN,
  start: () => ({ score: 1 }),
  newDay(run) {
    if (run.context.now < run.turn.end) run.progress.score = Math.min(run.progress.score + 1, daysOf(run).length);
  },
  operate: {
    0: (run) => orRefuse(takeOpen(run)),
  },
  bought: boughtOnce(payOf),
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
