import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { table } from '../../ui/entries/questions';

export const LoginPrivilegesIconRule = activity({
  type: 9,
  window: 'LoginPrivilegesMainWin',
  red: (data) => Object.keys(table('Activity9Config')[data.id] ?? {}).some((day) => data.isHaveReward(Number(day))),
});

export const MonthBlessIconRule = activity({ type: 24, window: 'MonthBlessMain' });

/** Daily login gifts and the monthly blessing. */
export const privileges = feature({
  red: {
    ActivityLoginPrivileges: LoginPrivilegesIconRule.checkShowRedPoint,
    MonthBlessIcon: MonthBlessIconRule.checkShowRedPoint,
  },
});
