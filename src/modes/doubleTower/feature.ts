import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry } from '../../ui/entries/entry';
import { classOf, holds, openBehindClouds, opens } from '../../ui/entries/questions';

const DOUBLE_TOWER = 'DoubleTowerMainPanel';

const openDefTowerPanel = (): void => {
  if (classOf(DOUBLE_TOWER)?.openCheck()) openBehindClouds(DOUBLE_TOWER);
};

export const DoubleTowerIconRule = entry(
  {
    window: DOUBLE_TOWER,
    red: () =>
      opens(DOUBLE_TOWER) &&
      (GameModules.DoubleTowerModel.checkRankFirstRewardRed() ||
        (opens('DoubleTowerStartRankBattlePanel') && holds(83))),
    draw: (rule) => rule.setLock(!opens(DOUBLE_TOWER)),
    tap: openDefTowerPanel,
  },
  { openDefTowerPanel },
);

export const doubleTower = feature({
  jumps: { 405: () => DoubleTowerIconRule.openDefTowerPanel() },
  guides: {
    405: ['DoubleTowerMainPanel'],
    4051: ['DoubleTowerStartBattlePanel'],
    4052: ['DoubleTowerStartRankBattlePanel'],
    4053: ['DoubleTowerBagPanel'],
    4054: ['DoubleTowerBattleLayer'],
  },
  red: {
    RAID_5: DoubleTowerIconRule.checkShowRedPoint,
  },
});
