/*
 * Registers the icon of the board event with its red dot, and a jump that brings the player to the
 * dice shop.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { isOpen, openWindow } from '../../ui/windows';
import { boardWaits } from './dots';
import { BOARD } from './rows';

export const MonopolyIconRule = activity({ type: BOARD, window: 'MonopolyMainView' });

export const board = feature({
  red: {
    MonopolyIconRule: { icon: MonopolyIconRule, when: boardWaits },
  },
  // Sources of dice lead to the shop.
  jumps: {
    // The shop is opened only if the main window is already open or its opening succeeds.
    2101: () => (isOpen('MonopolyMainView') || openWindow('MonopolyMainView')) && openWindow('MonopolyShopView'),
  },
});
