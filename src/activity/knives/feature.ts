/*
 * Decides when the two icons of the knife event are shown and when they get a red point.
 * `timeLeft` separates them, so the shop icon takes over once the main one disappears.
 */
import { feature } from '../../core/modules/feature';
import { activity, countShopDay, timeLeft } from '../../ui/entries/activity';
import { holds } from '../../ui/entries/questions';
import { KNIFE, KNIVES, PLAQUE } from './rows';

export const KnifeRewardIconRule = activity({
  type: KNIVES,
  window: 'KnifeRewardMainPanel',
  shown: timeLeft,
  red: (data) => timeLeft(data) && holds(KNIFE),
});

export const KnifeRewardShopIconRule = activity({
  type: KNIVES,
  window: 'KnifeRewardShopPanel',
  shown: (data) => !timeLeft(data),
  // Unspent plaques are pointed out only after throwing has ended.
  red: (data) => !timeLeft(data) && holds(PLAQUE),
  draw: countShopDay,
});

export const knives = feature({
  red: {
    KnifeReward: () => KnifeRewardIconRule.checkShowRedPoint(),
    KnifeRewardShop: () => KnifeRewardShopIconRule.checkShowRedPoint(),
  },
  jumps: { 902701: ['KnifeRewardMainPanel'] },
});
