/*
 * Builds two entry icons for activity type 33 and registers them with their red points and a
 * window jump. `timeLeft` divides them: the first icon shows while it is truthy, the shop icon
 * while it is falsy.
 */
import { feature } from '../../core/modules/feature';
import { say } from '../../core/text/say';
import { activity, countShopDay, timeLeft } from '../../ui/entries/activity';
import { holds, seen } from '../../ui/entries/questions';

/** Picture and name of the entry in each edition. */
const editions: Record<number, [picture: string, name: () => string]> = {
  1: ['main_icon_ylwq', () => say('渔场奇遇')],
  2: ['main_icon_ywzb', () => say('鱼王争霸')],
  3: ['main_icon_ptlq', () => say('漂流瓶')],
};

export const VortexFishIconRule = activity({
  type: 33,
  window: 'VortexFishActivityPopPanel',
  shown: timeLeft,
  red: (data) => timeLeft(data) && !seen('VortexFishActivityPop'),
  draw(rule, data) {
    // An edition outside the table, or a missing config, leaves the icon's picture and label as
    // they are.
    const edition = editions[data.getConfig()?.type];
    if (!edition) return;
    const [picture, name] = edition;
    rule.setIcon(picture);
    rule.tar.label = name();
  },
});

export const VortexFishShopIconRule = activity({
  type: 33,
  window: 'VortexFishShopPanel',
  shown: (data) => !timeLeft(data),
  // Item 119 is the event currency, so this dot depends on what the player still has to spend.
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
