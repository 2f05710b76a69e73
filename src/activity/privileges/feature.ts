/*
 * Declares the icons of the two events with their types and windows, and publishes their red point
 * checks as one feature. The login icon lights up as soon as one of its days has an open side.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import type { ActivityLoginPrivilegesData } from './LoginPrivileges';

export const LoginPrivilegesIconRule = activity({
  type: 9,
  window: 'LoginPrivilegesMainWin',
  red: (data: ActivityLoginPrivilegesData) => data.days.some(({ day }) => data.isHaveReward(day)),
});

export const MonthBlessIconRule = activity({ type: 24, window: 'MonthBlessMain' });

/** Daily login gifts and the monthly blessing. */
export const privileges = feature({
  red: {
    ActivityLoginPrivileges: LoginPrivilegesIconRule.checkShowRedPoint,
    MonthBlessIcon: MonthBlessIconRule.checkShowRedPoint,
  },
});
