/*
 * Gives the event two icons that take turns: one for the shells while time is left, and one for
 * the exchange after the end. The red dots follow the same split, as coral and seals count only
 * when the time is over.
 */
import { feature } from '../../core/modules/feature';
import { activity, countShopDay, shopEnd, timeLeft } from '../../ui/entries/activity';
import { holds } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { drawWaits, giftWaits, taskWaits } from './dots';
import { CORAL, HUNT, SEAL } from './rows';

export const TreasureHuntActivityIconRule = activity({ type: HUNT, window: 'TreasureHuntMainView', shown: timeLeft });

/** After the end the shop for coral stays open for a day. */
export const TreasureHuntExchangeIconRule = activity({
  type: HUNT,
  window: 'TreasureHuntExchangeView',
  shown: (data: ActivityTreasureHuntData) => !timeLeft(data),
  draw: countShopDay,
  // The event's own end has passed by now, so the window is given the end of the shop instead.
  tap: (data: ActivityTreasureHuntData) => openWindow('TreasureHuntExchangeView', shopEnd(data)),
});

const coralWaits = (): boolean => {
  const data = ActivityTreasureHuntData.getActivityData();
  return !!data && !timeLeft(data) && (holds(CORAL) || holds(SEAL));
};

export const hunt = feature({
  red: {
    TreasureHunt: drawWaits,
    TreasureHuntShop: giftWaits,
    TreasureHuntTask: taskWaits,
    TreasureHuntExchange: coralWaits,
  },
  jumps: { 904101: ['TreasureHuntMainView'] },
});
