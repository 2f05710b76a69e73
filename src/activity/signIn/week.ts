/*
 * Adds two seven-day sign-in activities on top of the shared sign-in code. Each gets typed reward
 * tables, a data class registered under its type number, and a window for the same number.
 */
import type { Rows } from '../../core/config/rows';
import { say } from '../../core/text/say';
import { ActivitySignInData, BaseActivityData, signInWindow } from '../base';
import type { SignInRow } from '../base/signIn/rules';

/**
 * Merges into the existing interface, which types the table access and adds no runtime code.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/signIn': {
      /** By activity, then by day. */
      Activity4Config: Rows<Rows<SignInRow>>;
      Activity39Config: Rows<Rows<SignInRow>>;
    };
  }
}

const [WEEK, LINKAGE] = [4, 39];

/** Rewards for a player's first seven days. */
export class ActivityLoginData extends ActivitySignInData {
  override activityType = WEEK;
}
BaseActivityData.Type(WEEK)(ActivityLoginData);

/** Rewards for seven days during a crossover event. */
export class ActivityLinkageWeekRewardData extends ActivitySignInData {
  override activityType = LINKAGE;
}
BaseActivityData.Type(LINKAGE)(ActivityLinkageWeekRewardData);

/**
 * The title is a function, so `say` does not run while the module loads.
 */
export const WeekRewardView = signInWindow({ type: WEEK, title: () => say('七日好礼') });
export const LinkageWeekRewardView = signInWindow({ type: LINKAGE, title: () => say('云聚佳节'), isFestive: true });
