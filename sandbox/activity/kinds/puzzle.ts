/*
 * Gifts open when the player's tasks have completed their pieces, and `recordList` keeps the ids
 * of the gifts already handed out. `readyGifts` combines both conditions and serves the request of
 * the player as well as the end of the event, so a gift is paid by one of them only.
 */
import { taskListOf } from '../../../src/activity/base/tables';
import { type GiftRow, isGiftReady, PUZZLE } from '../../../src/activity/puzzle/rules';
import { records } from '../../../src/core/config/rows';
import { Refusal } from '../../core/Feature';
import type { Kind, Run } from '../Kind';
import { sendLeftovers, takeTaskRewards } from '../leftovers';

/** Unopened gifts whose pieces are complete. */
function readyGifts(run: Run): GiftRow[] {
  const { context, row, progress } = run;
  const pieces = context.row('Activity25Config', row.id);
  const tasks = context.player.tasks[taskListOf(row.id)] ?? [];
  return records(context.row('Activity25RewardConfig', row.id)).filter(
    (gift) => !progress.recordList.includes(gift.rewardId) && isGiftReady(gift, pieces, tasks),
  );
}

/** A picture puzzle. Each task gives a piece; certain sets of pieces open a gift. */
export const puzzle: Kind = {
  type: PUZZLE,
  tasks: (run) => records(run.context.row('Activity25Config', run.row.id)).map(({ questId }) => questId),
  operate: {
    0(run, id) {
      const gift = readyGifts(run).find(({ rewardId }) => rewardId === id);
      if (!gift) throw new Refusal('拼图还没有完成');
      // Recorded at once, so that a repeated request no longer finds the gift among the ready
      // ones.
      run.progress.recordList.push(id);
      return gift.rewards;
    },
  },
  over(run) {
    const rewards = takeTaskRewards(run);
    const gifts = readyGifts(run);
    // Marks the gifts as opened before they are mailed; another call would not collect them again.
    run.progress.recordList.push(...gifts.map(({ rewardId }) => rewardId));
    sendLeftovers(run, '山河拼图', [...rewards, ...gifts.flatMap((gift) => gift.rewards)]);
  },
};
