/*
 * Ties the season into the main screen: it defines the entry icon, the red dot conditions and the
 * jump targets that open windows. The dot conditions are handed over as functions, not as results,
 * because their answers change with the player's items, tasks and purchases.
 */
import { feature } from '../../core/modules/feature';
import { timeLeft } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { activityOf, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { drawWaits, isSeason, packWaits, taskWaits } from './dots';
import { DRAW, EXCHANGE } from './rows';
import { SeasonalWeekReward } from './SeasonalWeekReward';

/** Visible as long as any part of the season runs. Counts down the last days of the shop. */
export const SeasonalActivitiesIconRule = Type()(
  entry({
    window: 'SeasonalActivitiesMainWin',
    shown: isSeason,
    red: () => false,
    draw(rule) {
      rule.setIcon('main_icon_jijiehuodong_1');
      const [draw, shop] = [activityOf(DRAW), activityOf(EXCHANGE)];
      // While the draws have time left, no countdown is set; once they are over or absent, it runs
      // to the end of the shop.
      if (shop && (!draw || !timeLeft(draw)) && table('ActivityConfig')[shop.id]) rule.countTo(shop.endTime);
    },
  }),
);

export const season = feature({
  red: {
    SeasonalDraw: drawWaits,
    SeasonalPack: packWaits,
    SeasonalTask: taskWaits,
    SeasonalWeekReward: SeasonalWeekReward.checkShowRedPoint,
  },
  jumps: {
    4601: () => openWindow('SeasonalActivitiesMainWin'),
    4801: () => openWindow('SeasonalExchangeShopPanel'),
  },
});
