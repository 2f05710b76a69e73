import { feature } from '../../core/modules/feature';
import { DailySpecialPanel } from './DailySpecialPanel';
import { OptionalGiftPackPanel } from './OptionalGiftPackPanel';

/** Gifts that are sold in a way of their own. */
export const giftEvents = feature({
  red: {
    OptionalGiftPack: OptionalGiftPackPanel.checkShowRedPoint,
    DailySpecial: DailySpecialPanel.checkShowRedPoint,
  },
});
