import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity, countShopDay } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { drawWaits, exchangeWaits, goodWaits, packWaits, scoreWaits, taskWaits } from './dots';
import { BOXES, PEARL, TICKET, VOUCHER } from './rules';

const dot = (when: () => boolean, ...more: string[]): RedCheck => ({
  when,
  after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + BOXES, MessageDef.ACTIVITY_INIT_DATA, ...more],
});
const { RED_POINT_UPDATE, ITEM_UPDATE, PLAYER_DAY_UPDATE, Game_Task_Update } = MessageDef;
const purchases = ['Recharge_Info_Update', 'Shop_Buy_Item'];

/** After the end it counts down the day on which its shop is still open. */
export const BoxDrawIconRule = activity({ type: BOXES, window: 'BoxDrawMainWin', draw: countShopDay });

export const boxes = feature({
  red: {
    BoxDrawBox: dot(drawWaits, RED_POINT_UPDATE, ITEM_UPDATE + TICKET),
    BoxDrawStageRewards: dot(scoreWaits),
    BoxDrawTask: dot(taskWaits, Game_Task_Update),
    BoxDrawPackage: dot(packWaits, ...purchases, PLAYER_DAY_UPDATE),
    BoxDrawChance: dot(exchangeWaits, RED_POINT_UPDATE, ITEM_UPDATE + VOUCHER),
    BoxDrawShop: dot(goodWaits, RED_POINT_UPDATE, ...purchases, PLAYER_DAY_UPDATE, ITEM_UPDATE + PEARL),
  },
  jumps: { 904901: () => openWindow('BoxDrawMainWin') },
});
