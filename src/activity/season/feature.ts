import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { timeLeft } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { activityOf, type EventName, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { drawWaits, LOOKED, packWaits, taskWaits } from './dots';
import { DEW, DRAW, EXCHANGE, WEEK } from './rows';
import { SeasonalWeekReward } from './SeasonalWeekReward';

const kinds = [DRAW, WEEK, EXCHANGE];

const dot = (type: number, when: () => boolean, ...more: string[]): RedCheck => ({
  when,
  after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + type, MessageDef.ACTIVITY_INIT_DATA, ...more],
});

/** Its icon stays as long as any part of the season, and counts down the last days of the shop. */
export const SeasonalActivitiesIconRule = Type()(
  entry({
    window: 'SeasonalActivitiesMainWin',
    shown: () => kinds.some(activityOf),
    red: () => false,
    events: [
      ...kinds.map((type): EventName => `ACTIVITY_INFO_UPDATE_TYPE ${type}`),
      'ACTIVITY_INIT_DATA',
      'Game_Task_Update',
      'RED_POINT_UPDATE',
    ],
    draw(rule) {
      rule.setIcon('main_icon_jijiehuodong_1');
      const [draw, shop] = [activityOf(DRAW), activityOf(EXCHANGE)];
      if (shop && (!draw || !timeLeft(draw)) && table('ActivityConfig')[shop.id]) rule.countTo(shop.endTime);
    },
  }),
);

export const season = feature({
  red: {
    SeasonalDraw: dot(
      DRAW,
      drawWaits,
      MessageDef.ITEM_UPDATE + DEW,
      MessageDef.SAME_LOGIN_RECORD_UPDATE + LOOKED,
      MessageDef.RED_POINT_UPDATE,
    ),
    SeasonalPack: dot(DRAW, packWaits, 'Recharge_Info_Update', 'Shop_Buy_Item'),
    SeasonalTask: dot(DRAW, taskWaits, 'Game_Task_Update'),
    SeasonalWeekReward: dot(WEEK, SeasonalWeekReward.checkShowRedPoint, MessageDef.PLAYER_DAY_UPDATE),
  },
  jumps: {
    4601: () => openWindow('SeasonalActivitiesMainWin'),
    4801: () => openWindow('SeasonalExchangeShopPanel'),
  },
});
