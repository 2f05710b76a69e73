/*
 * Registers the red dots of both funds and the icon of the weekly one.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { type Any, table } from '../../ui/entries/questions';
import { SuperGiftFundPanel } from './SuperGiftFundPanel';

export const WeekFundIconRule = activity({
  type: 13,
  window: 'WeekFundMainView',
  // Red for non-owners who have not looked today, and for owners with an unclaimed day up to
  // today. An event without config rows has no days to claim.
  red: (data) =>
    data.isShowRedPoint() ||
    (data.isBuyWeekFund() &&
      Object.values<Any>(table('Activity13Config')[data.id] ?? {}).some(
        ({ index }) => index <= data.getOpenDay() && !data.isRecieveReward(index),
      )),
});

export const funds = feature({
  red: {
    WeekFundIcon: WeekFundIconRule.checkShowRedPoint,
    SuperGiftFund: SuperGiftFundPanel.checkFundRed,
  },
});
