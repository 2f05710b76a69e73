import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { activity, countShopDay, shopEnd, timeLeft } from '../../ui/entries/activity';
import { holds } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { drawWaits, giftWaits, taskWaits } from './dots';
import { CORAL, HUNT, PEARL, SEAL } from './rows';

const CHANGES = [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + HUNT, MessageDef.ACTIVITY_INIT_DATA];

export const TreasureHuntActivityIconRule = activity({ type: HUNT, window: 'TreasureHuntMainView', shown: timeLeft });

/** On the day after, coral can still be spent. */
export const TreasureHuntExchangeIconRule = activity({
  type: HUNT,
  window: 'TreasureHuntExchangeView',
  shown: (data: ActivityTreasureHuntData) => !timeLeft(data),
  draw: countShopDay,
  tap: (data: ActivityTreasureHuntData) => openWindow('TreasureHuntExchangeView', shopEnd(data)),
});

const coralWaits = (): boolean => {
  const data = ActivityTreasureHuntData.getActivityData();
  return !!data && !timeLeft(data) && (holds(CORAL) || holds(SEAL));
};

export const hunt = feature({
  red: {
    TreasureHunt: {
      when: drawWaits,
      after: () => [...CHANGES, MessageDef.ITEM_UPDATE + PEARL, MessageDef.RED_POINT_UPDATE],
    },
    TreasureHuntShop: {
      when: giftWaits,
      after: () => [...CHANGES, MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item],
    },
    TreasureHuntTask: {
      when: taskWaits,
      after: () => [...CHANGES, MessageDef.Game_Task_Update],
    },
    TreasureHuntExchange: {
      when: coralWaits,
      after: () => [...CHANGES, ...[CORAL, SEAL].map((id) => MessageDef.ITEM_UPDATE + id)],
    },
  },
  jumps: { 904101: ['TreasureHuntMainView'] },
});
