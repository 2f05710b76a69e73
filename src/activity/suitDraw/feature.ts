import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import type { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { drawWaits, giftWaits } from './dots';
import { SUIT_DRAW, THREAD } from './rows';

/** Its picture is that of the whole event. */
const MAIN_POOL = 101;
const CHANGES = [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + SUIT_DRAW, MessageDef.ACTIVITY_INIT_DATA];

export const FashionDrawActivityIconRule = activity({
  type: SUIT_DRAW,
  window: 'FashionDrawMainView',
  shown: (data: ActivityFashionDrawData) => !!data.poolOf(MAIN_POOL),
  draw: (rule, data: ActivityFashionDrawData) =>
    rule.setIcon(data.poolOf(MAIN_POOL)?.icon || 'main_icon_tianciliangyuan'),
});

export const suitDraw = feature({
  red: {
    FashionDraw: {
      when: drawWaits,
      after: () => [
        ...CHANGES,
        MessageDef.ITEM_UPDATE + THREAD,
        MessageDef.RED_POINT_UPDATE,
        MessageDef.FASHION_DRAW_UPDATE,
      ],
    },
    FashionDrawShop: {
      when: giftWaits,
      after: () => [...CHANGES, MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item],
    },
  },
  // Whoever looks for threads finds them in the shop.
  jumps: { 4001: () => openWindow('FashionDrawMainView') && openWindow('FashionDrawShop') },
});
