/*
 * Connects the egg activity to the client: an icon rule, two red dot checks, and jump 3801 to the
 * window the icon opens.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { giftWaits, nestWaits } from './dots';
import { EGGS } from './rows';

export const SmashEggsActivityIconRule = activity({ type: EGGS, window: 'SmashEggsSummonView' });

export const eggs = feature({
  red: {
    SmashEggs: nestWaits,
    SmashEggsShop: giftWaits,
  },
  jumps: { 3801: ['SmashEggsSummonView'] },
});
