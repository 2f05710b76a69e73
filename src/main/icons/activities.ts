/*
 * Declares entry rules for activities by giving a type and a window, plus conditions for
 * visibility, red dot, picture or tap where they are needed. The callbacks get the activity's data
 * object, and its id often picks the row in a config table. Small helpers in front answer what
 * several rules ask: whether a gift is free, whether it can still be taken and whether days are
 * left.
 */
import { activity, countShopDay, timeLeft } from '../../ui/entries/activity';
import { type Any, holds, inReview, seen, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// The activities whose icon needs no more than a few words. Others have files of their own.

const WEEK = 7;

/** Whether one of these gifts can still be taken without paying. */
function isFree({ shopId }: Any): boolean {
  // A missing row is not free, because undefined is not 0. A row with payId 0 may still have a
  // cost, so that list must be empty or absent too.
  const row = table('ShopConfig')[shopId];
  return row?.payId === 0 && !row.cost?.length;
}
/**
 * A gift without a record counts as bought 0 times. With a limit of 2 and 1 bought, 1 is left;
 * with 2 bought the result is false.
 */
const isLeft = ({ shopId, limit }: Any, data: Any): boolean => limit - (data.buyRecords[shopId] ?? 0) > 0;
const freeGiftLeft = (rows: Record<number, Any>, data: Any): boolean =>
  Object.values(rows).some((row) => isFree(row) && isLeft(row, data));

/**
 * 6 received days still show the icon, 7 do not.
 */
const daysLeft = (data: Any): boolean => data.getWeekRewardReceiveDays() < WEEK;

export const TotalRechargeIconRule = activity({ type: 2, window: 'TotalRechargePanel' });
export const TotalDayIconRule = activity({ type: 3, window: 'TotalDayPanel', shown: () => !inReview() });
export const WeekRewardIconRule = activity({ type: 4, window: 'WeekRewardView', shown: daysLeft });

export const OrdinaryLoopIconRule = activity({
  type: 6,
  window: 'OrdinaryLoopMain',
  // One without rounds only sells its gifts.
  shown: (data) => timeLeft(data) && table('Activity6Config')[data.id]?.turns,
  draw: (rule, data) => rule.setIcon(table('Activity6Config')[data.id]?.icon ?? ''),
});

/** Nobody sees it: the way to its goods leads through the shop. */
export const OrdinaryLoopExchangeIconRule = activity({
  type: 6,
  window: 'OrdinaryLoopMain',
  shown: () => false,
  tap: () => openWindow('ShopMainWindow', 4),
});

export const LoginPrivilegesIconRule = activity({
  type: 9,
  window: 'LoginPrivilegesMainWin',
  // Object keys are strings, so each day is converted to a number before the data is asked.
  red: (data) => Object.keys(table('Activity9Config')[data.id] ?? {}).some((day) => data.isHaveReward(Number(day))),
});

export const MysteriousGiftIconRule = activity({
  type: 10,
  window: 'MysteriousGiftPanel',
  red: (data) => data.hasRedPoint(),
});

export const OptionalGiftPackIconRule = activity({ type: 11, window: 'OptionalGiftPackPanel' });
export const BountyWelfareIconRule = activity({ type: 12, window: 'BountyWelfarePanel' });

export const WeekFundIconRule = activity({
  type: 13,
  window: 'WeekFundMainView',
  // Two separate reasons light the dot. The second needs a bought fund: on open day 3 the rewards
  // up to index 3 are checked, while 4 has to wait.
  red: (data) =>
    data.isShowRedPoint() ||
    (data.isBuyWeekFund() &&
      Object.values<Any>(table('Activity13Config')[data.id] ?? {}).some(
        ({ index }) => index <= data.getOpenDay() && !data.isRecieveReward(index),
      )),
});

export const ChallengeRankIconRule = activity({
  type: 14,
  window: 'ChallengeRankMainView',
});

export const LevelChallengeBuffIconRule = activity({
  type: 15,
  window: 'LevelChallengeBuffPanel',
  shown: () => !inReview(),
});

export const GatheringTreasuresIconRule = activity({ type: 20, window: 'GatheringTreasuresView' });

export const MonthBlessIconRule = activity({ type: 24, window: 'MonthBlessMain' });

export const PuzzleIconRule = activity({
  type: 25,
  window: 'PuzzlePanel',
  red: (data) => data.isShowRedPoint(),
});

export const MultiGiftIconRule = activity({
  type: 31,
  window: 'MultiGiftMainView',
  // Only the first free gift counts.
  red(data) {
    // Integer keys come in ascending order, so this is the free gift with the lowest key; paid
    // ones before it are skipped.
    const first = Object.values(table('Activity31GiftConfig')[data.id] ?? {}).find(isFree);
    return first && isLeft(first, data);
  },
});

const VORTEX_ICONS: Record<number, string> = { 1: 'main_icon_ylwq', 2: 'main_icon_ywzb', 3: 'main_icon_ptlq' };
export const VortexFishIconRule = activity({
  type: 33,
  window: 'VortexFishActivityPopPanel',
  shown: timeLeft,
  red: (data) => timeLeft(data) && !seen('VortexFishActivityPop'),
  draw: (rule, data) => rule.setIcon(VORTEX_ICONS[data.getConfig().type]),
});

export const VortexFishShopIconRule = activity({
  type: 33,
  window: 'VortexFishShopPanel',
  // Same type as VortexFishIconRule but the opposite time condition, so the two icons take turns.
  shown: (data) => !timeLeft(data),
  red: (data) => !timeLeft(data) && holds(119),
  draw: countShopDay,
});

export const AlchemyActivityIconRule = activity({
  type: 34,
  window: 'AlchemyActivityShowPanel',
  tap: (data) => data.checkActivityAvailable(true) && openWindow('AlchemyActivityShowPanel'),
});

export const LinkageWeekRewardActivityIconRule = activity({
  type: 39,
  window: 'LinkageWeekRewardView',
  shown: daysLeft,
});

export const SelectionPackageIconRule = activity({
  type: 42,
  window: 'SelectionPackageView',
  // The empty object stands in for a missing row, because Object.values would throw on undefined.
  red: (data) => freeGiftLeft(table('ActivityShopConfig')[data.id] ?? {}, data),
});
