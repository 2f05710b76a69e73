import { feature } from '../../core/modules/feature';
import { activity, countShopDay } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { drawWaits, exchangeWaits, goodWaits, packWaits, scoreWaits, taskWaits } from './dots';
import { BOXES } from './rules';

/** After the end it counts down to the closing of the shop, one day later. */
export const BoxDrawIconRule = activity({ type: BOXES, window: 'BoxDrawMainWin', draw: countShopDay });

export const boxes = feature({
  red: {
    BoxDrawBox: drawWaits,
    BoxDrawStageRewards: scoreWaits,
    BoxDrawTask: taskWaits,
    BoxDrawPackage: packWaits,
    BoxDrawChance: exchangeWaits,
    BoxDrawShop: goodWaits,
  },
  jumps: { 904901: () => openWindow('BoxDrawMainWin') },
});
