/*
 * Registers the suit draw event with the rest of the game: its icon, its red dots and the jump
 * that leads to its shop.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import type { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { drawWaits, giftWaits } from './dots';
import { SUIT_DRAW } from './rows';

/** Pool whose picture represents the event. */
const MAIN_POOL = 101;

export const FashionDrawActivityIconRule = activity({
  type: SUIT_DRAW,
  window: 'FashionDrawMainView',
  // The icon appears only if the data contains the main pool, as its picture comes from there.
  shown: (data: ActivityFashionDrawData) => !!data.poolOf(MAIN_POOL),
  draw: (rule, data: ActivityFashionDrawData) =>
    rule.setIcon(data.poolOf(MAIN_POOL)?.icon || 'main_icon_tianciliangyuan'),
});

/**
 * The draw dot is tied to the icon, while the shop dot has just a condition. The jump opens the
 * shop only if the main window could be opened first.
 */
export const suitDraw = feature({
  red: {
    FashionDraw: { icon: FashionDrawActivityIconRule, when: drawWaits },
    FashionDrawShop: giftWaits,
  },
  // Sources of threads lead to the shop.
  jumps: { 4001: () => openWindow('FashionDrawMainView') && openWindow('FashionDrawShop') },
});
