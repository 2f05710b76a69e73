import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { giftWaits, nestWaits } from './dots';
import { EGGS } from './rows';

const CHANGES = [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + EGGS, MessageDef.ACTIVITY_INIT_DATA];

export const SmashEggsActivityIconRule = activity({ type: EGGS, window: 'SmashEggsSummonView' });

export const eggs = feature({
  red: {
    SmashEggs: {
      when: nestWaits,
      after: () => [...CHANGES, MessageDef.ACTIVITY_SMASH_EGGS_REFRESH, MessageDef.RED_POINT_UPDATE],
    },
    SmashEggsShop: {
      when: giftWaits,
      after: () => [...CHANGES, MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item],
    },
  },
  jumps: { 3801: ['SmashEggsSummonView'] },
});
