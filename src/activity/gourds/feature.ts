/*
 * Connects the event to its icon, red dots and jump ids. The icon shows until the shop closes and
 * gathers the dots for packs, draws, rewards and shop; the task dot is not part of it. While time
 * is left a tap leads to the main panel, afterwards to the shop.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { activity, shopEnd, timeLeft } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { drawWaits, packWaits, rewardWaits, shopWaits, taskWaits } from './dots';
import { GOURDS } from './rows';

/** On the day after the end it opens the shop and counts down to its closing. */
export const FuluActivityIconRule = activity({
  type: GOURDS,
  window: 'FuluShopPanel',
  shown: (data) => GameModules.GameServer.serverTimeMilli < shopEnd(data),
  red: () => packWaits() || drawWaits() || rewardWaits() || shopWaits(),
  draw(rule, data) {
    if (!timeLeft(data)) rule.countTo(shopEnd(data));
  },
  tap(data) {
    if (data.checkActivityAvailable(true)) openWindow(timeLeft(data) ? 'FuluMainPanel' : 'FuluShopPanel');
  },
});

export const gourds = feature({
  red: {
    FuluActivity: FuluActivityIconRule.checkShowRedPoint,
    FuluGift: packWaits,
    FuluItem: drawWaits,
    FuluShop: shopWaits,
    FuluTask: taskWaits,
  },
  jumps: {
    // The shop is tried only if opening the main panel gives a falsy result.
    5201: () => openWindow('FuluMainPanel') || openWindow('FuluShopPanel'),
    5202: () => openWindow('FuluTaskPanel'),
    5203: () => openWindow('FuluGiftPanel'),
  },
});
