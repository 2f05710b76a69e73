/*
 * Registers the entry icons of two sign-in activities, types 4 and 39, and their red point checks.
 * Both icons share one rule, `daysLeft`.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import type { Any } from '../../ui/entries/questions';

const WEEK = 7;

/**
 * With 6 days received the result is still true; from 7 on it is false.
 */
const daysLeft = (data: Any): boolean => data.getWeekRewardReceiveDays() < WEEK;

export const WeekRewardIconRule = activity({ type: 4, window: 'WeekRewardView', shown: daysLeft });

export const LinkageWeekRewardActivityIconRule = activity({
  type: 39,
  window: 'LinkageWeekRewardView',
  shown: daysLeft,
});

/** Weeks of gifts for signing in. */
export const signIn = feature({
  red: {
    WeekReward: WeekRewardIconRule.checkShowRedPoint,
    LinkageWeekReward: LinkageWeekRewardActivityIconRule.checkShowRedPoint,
  },
});
