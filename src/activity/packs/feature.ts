/*
 * Defines the entries of activity types 10 and 11, and registers the red dot checks of three gift
 * activities as one feature.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { DailySpecialPanel } from './DailySpecialPanel';
import { OptionalGiftPackPanel } from './OptionalGiftPackPanel';

export const MysteriousGiftIconRule = activity({
  type: 10,
  window: 'MysteriousGiftPanel',
  red: (data) => data.hasRedPoint(),
});

/**
 * Passes no red dot rule; giftEvents takes that check from the panel.
 */
export const OptionalGiftPackIconRule = activity({ type: 11, window: 'OptionalGiftPackPanel' });

/** Activities that sell packs in special ways. */
export const giftEvents = feature({
  red: {
    ActivityMysteriousGift: MysteriousGiftIconRule.checkShowRedPoint,

    OptionalGiftPack: OptionalGiftPackPanel.checkShowRedPoint,
    DailySpecial: DailySpecialPanel.checkShowRedPoint,
  },
});
