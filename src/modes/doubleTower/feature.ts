/*
 * Connects the double tower mode to the rest of the game: its entry with lock and red dot, the
 * numbered jumps and guides that lead to its windows, and line-ups shared in chat. The entry's
 * rule is built first, and the registration below reuses its red-dot check and its tap handler.
 * Jump 405 therefore runs the same opening check as a tap on the entry, while the other jumps just
 * name their window.
 */
import { Item, Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { entry } from '../../ui/entries/entry';
import { classOf, holds, openBehindClouds, opens } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import type { SharedLineup } from './lineup/shared';

declare module '../../core/modules/feature' {
  // Merges one more key into the shared interface, so that the compiler accepts it under red
  // below. It has no effect at runtime.
  interface RedDots {
    DoubleTowerRankReward: 'new';
  }
}

const DOUBLE_TOWER = 'DoubleTowerMainPanel';
const [SHARED, ON_CARD] = [30031331, 30031330]; // 展示了双塔阵容 / 展示双塔阵容

const openDefTowerPanel = (): void => {
  // Without a registered class the optional call gives undefined, so the tap does nothing.
  if (classOf(DOUBLE_TOWER)?.openCheck()) openBehindClouds(DOUBLE_TOWER);
};

export const DoubleTowerIconRule = entry(
  {
    window: DOUBLE_TOWER,
    // A ticket lights the dot only while the ranked window is open to the player. The reward for a
    // first rank does not depend on that window, but a locked mode hides both.
    red: () =>
      opens(DOUBLE_TOWER) &&
      (GameModules.DoubleTowerModel.checkRankFirstRewardRed() ||
        (opens('DoubleTowerStartRankBattlePanel') && holds(Item.DoubleTowerTicket))),
    draw: (rule) => rule.setLock(!opens(DOUBLE_TOWER)),
    tap: openDefTowerPanel,
  },
  { openDefTowerPanel },
);

export const doubleTower = feature({
  system: System.DoubleTower,
  jumps: {
    405: () => DoubleTowerIconRule.openDefTowerPanel(),
    4051: ['DoubleTowerStartBattlePanel'],
    4052: ['DoubleTowerStartRankBattlePanel'],
    4053: ['DoubleTowerBagPanel'],
  },
  guides: {
    405: ['DoubleTowerMainPanel'],
    4051: ['DoubleTowerStartBattlePanel'],
    4052: ['DoubleTowerStartRankBattlePanel'],
    4053: ['DoubleTowerBagPanel'],
    4054: ['DoubleTowerBattleLayer'],
  },
  red: {
    RAID_5: DoubleTowerIconRule.checkShowRedPoint,
    DoubleTowerRankReward: { below: 'RAID_5', when: () => GameModules.DoubleTowerModel.checkRankFirstRewardRed() },
  },
  shares: {
    [Share.Lineup]: {
      news: SHARED,
      banner: 'chat_banner_wuhunzhenrong',
      describe: ({ list }: SharedLineup) => (list?.length ? text(ON_CARD) : undefined),
      // Heroes without an entry in levelMap get level 0: ids 7 and 9 with levels {7: 3} open as
      // levels 3 and 0.
      open: ({ list, levelMap }: SharedLineup) =>
        openWindow(
          'ChatDoubleTowerDetail',
          list.map((id) => ({ id, level: levelMap?.[id] ?? 0 })),
        ),
    },
  },
});
