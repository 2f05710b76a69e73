/*
 * Declares the icons of the two payment events and takes their red points from the panels' own
 * checks, so icon and window agree.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { inReview } from '../../ui/entries/questions';
import { TotalDayPanel } from './TotalDayPanel';
import { TotalRechargePanel } from './TotalRechargePanel';

export const TotalRechargeIconRule = activity({ type: 2, window: 'TotalRechargePanel' });

/**
 * The extra condition is a function, so it can be evaluated later than at loading.
 */
export const TotalDayIconRule = activity({ type: 3, window: 'TotalDayPanel', shown: () => !inReview() });

/** Activities with rewards for payments. */
export const rechargeEvents = feature({
  red: {
    TotalRecharge: TotalRechargePanel.checkShowRedPoint,
    TotalDay: TotalDayPanel.checkShowRedPoint,
  },
});
