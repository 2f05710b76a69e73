import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { isOpen, openWindow } from '../../ui/windows';
import { boardWaits } from './dots';
import { BOARD, CHOSEN_DIE, DIE } from './rows';

export const MonopolyIconRule = activity({ type: BOARD, window: 'MonopolyMainView' });

export const board = feature({
  red: {
    MonopolyIconRule: {
      when: boardWaits,
      after: () => [
        MessageDef.ACTIVITY_INFO_UPDATE_TYPE + BOARD,
        MessageDef.ACTIVITY_INIT_DATA,
        MessageDef.PLAYER_DAY_UPDATE,
        MessageDef.PLAYER_LEVEL_UPDATE,
        MessageDef.ITEM_UPDATE + DIE,
        MessageDef.ITEM_UPDATE + CHOSEN_DIE,
        MessageDef.Shop_Buy_Item,
      ],
    },
  },
  // Whoever looks for dice finds them in the shop.
  jumps: {
    2101: () => (isOpen('MonopolyMainView') || openWindow('MonopolyMainView')) && openWindow('MonopolyShopView'),
  },
});
