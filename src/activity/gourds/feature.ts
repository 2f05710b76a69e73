import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { activity, shopEnd, timeLeft } from '../../ui/entries/activity';
import { redOf } from '../../ui/entries/entry';
import { openWindow } from '../../ui/windows';
import { drawWaits, LOOKED, packWaits, shopWaits, taskWaits } from './dots';
import { BELL, COIN, GOURDS } from './rows';

const dot = (when: () => boolean, ...more: string[]): RedCheck => ({
  when,
  after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + GOURDS, MessageDef.ACTIVITY_INIT_DATA, ...more],
});

/** On the day after the end it leads to the shop, and counts that day down. */
export const FuluActivityIconRule = activity({
  type: GOURDS,
  window: 'FuluShopPanel',
  shown: (data) => GameModules.GameServer.serverTimeMilli < shopEnd(data),
  red: () => packWaits() || drawWaits() || shopWaits(),
  events: [
    'Recharge_Info_Update',
    'Shop_Buy_Item',
    `ITEM_UPDATE ${BELL}`,
    `ITEM_UPDATE ${COIN}`,
    'RED_POINT_UPDATE',
    `SAME_LOGIN_RECORD_UPDATE ${LOOKED}`,
  ],
  draw(rule, data) {
    if (!timeLeft(data)) rule.countTo(shopEnd(data));
  },
  tap(data) {
    if (data.checkActivityAvailable(true)) openWindow(timeLeft(data) ? 'FuluMainPanel' : 'FuluShopPanel');
  },
});

export const gourds = feature({
  red: {
    FuluActivity: redOf(FuluActivityIconRule),
    FuluGift: dot(packWaits, 'Recharge_Info_Update', 'Shop_Buy_Item'),
    FuluItem: dot(drawWaits, MessageDef.ITEM_UPDATE + BELL),
    FuluShop: dot(
      shopWaits,
      'Shop_Buy_Item',
      MessageDef.ITEM_UPDATE + COIN,
      MessageDef.SAME_LOGIN_RECORD_UPDATE + LOOKED,
    ),
    FuluTask: dot(taskWaits, 'Game_Task_Update'),
  },
  jumps: {
    5201: () => openWindow('FuluMainPanel') || openWindow('FuluShopPanel'),
    5202: () => openWindow('FuluTaskPanel'),
    5203: () => openWindow('FuluGiftPanel'),
  },
});
