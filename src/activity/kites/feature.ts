import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { KiteGiftDailyTask } from './KiteGiftDailyTask';
import { KiteGiftShop } from './KiteGiftMain';
import { KiteGiftTask } from './KiteGiftTask';
import { KITES } from './rules';

export const KiteGiftIconRule = activity({
  type: KITES,
  window: 'KiteGiftMain',
  events: ['PLAYER_LEVEL_UPDATE', 'MAINPANEL_CHANGE_BUTTON_GROUP_STATE', 'Game_Task_Update'],
  draw: (rule) => rule.setIcon('entry_kite_png'),
});

const dot = (when: () => boolean, ...more: string[]): RedCheck => ({
  when,
  after: () => [
    MessageDef.ACTIVITY_INFO_UPDATE_TYPE + KITES,
    MessageDef.ACTIVITY_INIT_DATA,
    MessageDef.PLAYER_DAY_UPDATE,
    ...more,
  ],
});

/** Kites in spring. */
export const kites = feature({
  red: {
    KiteGiftTask: dot(KiteGiftTask.checkShowRedPoint, MessageDef.RED_POINT_UPDATE),
    KiteGiftDailyTask: dot(KiteGiftDailyTask.checkShowRedPoint, MessageDef.Game_Task_Update),
    KiteGiftShop: dot(KiteGiftShop.checkShowRedPoint, MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item),
  },
});
