/*
 * Supplies the entry icons of the loop event and the checks behind its red dots. The first icon
 * needs both time left and a config row, while the second is never shown but still leads a tap to
 * the shop.
 */
import { feature } from '../../core/modules/feature';
import { text } from '../../core/text/words';
import { activity, timeLeft } from '../../ui/entries/activity';
import { table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { OrdinaryLoopShop, OrdinaryLoopTask } from './OrdinaryLoopMain';

export const OrdinaryLoopIconRule = activity({
  type: 6,
  window: 'OrdinaryLoopMain',
  // An event without a config row stays hidden even while time is left. The defaults in `draw`
  // therefore matter for rows that lack an icon or a name.
  shown: (data) => timeLeft(data) && !!table('Activity6Config')[data.id],
  draw(rule, data) {
    const { icon = '', name = 0 } = table('Activity6Config')[data.id] ?? {};
    rule.setIcon(icon);
    rule.tar.label = text(name);
  },
});

/** Hidden icon: its goods are accessible through the shop. */
export const OrdinaryLoopExchangeIconRule = activity({
  type: 6,
  window: 'OrdinaryLoopMain',
  shown: () => false,
  tap: () => openWindow('ShopMainWindow', 4),
});

/** Events with tasks in rounds. */
export const loopEvents = feature({
  red: {
    OrdinaryLoop: { icon: OrdinaryLoopIconRule },
    TaskTab: OrdinaryLoopTask.checkRankRedPoint,
    RoundReward: OrdinaryLoopTask.checkRoundRewardRedPoint,
    ShopTab: OrdinaryLoopShop.checkShowRedPoint,
  },
});
