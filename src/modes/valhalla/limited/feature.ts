import { feature } from '../../../core/modules/feature';
import { activity } from '../../../ui/entries/activity';
import type { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
import { LIMITED } from './rules';

/** A draw needs no jade, or a mark is reached. */
const waits = (data: ActivityLimitValhallaData): boolean => data.hasDraw || data.hasMark;

export const LimitValhallaIconRule = activity({
  type: LIMITED,
  window: 'LimitValhallaView',
  red: waits,
});

/** A limited event in which boats bring heroes. */
export const limitedHeroes = feature({
  red: { LimitValhallaIcon: LimitValhallaIconRule.checkShowRedPoint },
  jumps: { 2201: ['LimitValhallaView'] },
});
