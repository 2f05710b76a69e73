import { feature } from '../../core/modules/feature';
import { activity, countShopDay, timeLeft } from '../../ui/entries/activity';
import { holds, seen } from '../../ui/entries/questions';

const VORTEX_ICONS: Record<number, string> = { 1: 'main_icon_ylwq', 2: 'main_icon_ywzb', 3: 'main_icon_ptlq' };

export const VortexFishIconRule = activity({
  type: 33,
  window: 'VortexFishActivityPopPanel',
  shown: timeLeft,
  red: (data) => timeLeft(data) && !seen('VortexFishActivityPop'),
  draw: (rule, data) => rule.setIcon(VORTEX_ICONS[data.getConfig().type]),
});

export const VortexFishShopIconRule = activity({
  type: 33,
  window: 'VortexFishShopPanel',
  shown: (data) => !timeLeft(data),
  red: (data) => !timeLeft(data) && holds(119),
  draw: countShopDay,
});

/** The fishing event. */
export const vortex = feature({
  jumps: { 903301: ['VortexFishActivityPopPanel'] },
  red: {
    VortexFish: VortexFishIconRule.checkShowRedPoint,
    VortexFishShop: VortexFishShopIconRule.checkShowRedPoint,
  },
});
