import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity, countShopDay } from '../../ui/entries/activity';
import { beastWaits, drawWaits, packWaits, shopWaits, taskWaits } from './dots';
import { BEAST, COUPON, CRACKER, DRUMSTICK, FESTIVAL } from './rows';

const dot =
  (type: number) =>
  (when: () => boolean, ...more: string[]): RedCheck => ({
    when,
    after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + type, MessageDef.ACTIVITY_INIT_DATA, ...more],
  });
const ofFair = dot(FESTIVAL);

export const NewYearIconRule = activity({
  type: FESTIVAL,
  window: 'NewYearMainPanel',
  draw(rule, data) {
    rule.setIcon('entry_new_year');
    countShopDay(rule, data);
  },
});

/** The fair at new year, and the beast that noise drives away. */
export const newYear = feature({
  red: {
    NewYearPack: ofFair(packWaits, MessageDef.Recharge_Info_Update, MessageDef.Shop_Buy_Item),
    NewYearDraw: ofFair(drawWaits, MessageDef.ITEM_UPDATE + DRUMSTICK, MessageDef.NEWYEAR_DRAW_UPDATE),
    NewYearTask: ofFair(taskWaits, MessageDef.Game_Task_Update, MessageDef.NEWYEAR_DRAW_UPDATE),
    NewYearShop: ofFair(shopWaits, MessageDef.ITEM_UPDATE + COUPON),
    NewYearMonster: dot(BEAST)(beastWaits, MessageDef.ITEM_UPDATE + CRACKER),
  },
  jumps: { 4301: ['NewYearPackagePanel'], 4302: ['NewYearDailyTaskPanel'], 4401: ['NewYearDriveAwayPanel'] },
});
