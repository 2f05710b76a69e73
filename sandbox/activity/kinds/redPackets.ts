/*
 * Operation 0 pays the gift of a day on that very day of the event and once, because `recordList`
 * keeps the claimed days. A missed day cannot be claimed later.
 */
import { PACKETS } from '../../../src/activity/redPackets/rules';
import { dayOfEvent } from '../../core/days';
import { Refusal } from '../../core/Feature';
import type { Kind } from '../Kind';

/** Sends a gift by mail on certain days. */
export const redPackets: Kind = {
  type: PACKETS,
  operate: {
    0({ context, row, turn, progress }, day) {
      const letter = context.row('Activity45Config', row.id)?.[day];
      if (!letter || day !== dayOfEvent(turn.start, context.now) || progress.recordList.includes(day))
        throw new Refusal('暂时无法领取');
      progress.recordList.push(day);
      return letter.rewards;
    },
  },
};
