/*
 * Handles the purchase of a pack. One roll decides whether the whole purchase is multiplied, the
 * resulting points feed the luck level, and goods and outcome are then sent to the player.
 */
import { CERTAIN, grownLuck, LUCKY, LUCKY_FACTOR } from '../../../src/activity/packShops/rules';
import { give } from '../../items/counts';
import type { Kind } from '../Kind';
import { recordOf } from '../runs';

/** Packs with a chance of double contents. The other packs give points that increase this chance. */
export const luckyPacks: Kind = {
  type: LUCKY,
  start: () => ({ score: 1 }),
  bought(run, { shopId, count }) {
    const { context, row, progress } = run;
    const pack = context.row('Activity31GiftConfig', row.id)?.[shopId];
    const levels = context.row('Activity31Config', row.id) ?? {};
    if (!pack) return false;
    // The roll uses the level held before this purchase, because `grownLuck` updates it only
    // below. A level without a row has chance 0 and can't win.
    const isLucky = context.random() * CERTAIN < (levels[progress.score]?.rewards ?? 0);
    const multi = isLucky ? LUCKY_FACTOR : 1;
    const times = count * multi;
    const addRecord = pack.score * times;
    [progress.score, progress.record] = grownLuck(levels, progress.score, progress.record + addRecord);
    const rewardInfo = give(
      context,
      pack.rewards.map((one) => ({ id: one.id, count: one.count * times })),
    );
    context.push('multiGift', { data: recordOf(run), rewardInfo, addRecord, multi });
    return true;
  },
};
