import type { Samples } from '../../../../core/view/samples';
import { openWindow } from '../../../../ui/windows';
import { DoubleTowerBattleLayer } from '../layer/DoubleTowerBattleLayer';
import { take } from './actions';

/** The first one is alone, and needs a second hero of his occupation for his skill. */
const HEROES = [126_171, 126_231, 126_451, 126_472];

export const samples: Samples = {
  DoubleTowerBattleHeroTipPanel: () => [126_171, 2, 1, true],
  DoubleTowerBuffInfoPanel: {
    start() {
      openWindow('DoubleTowerBattleLayer');
      const { battle } = DoubleTowerBattleLayer.Instance!;
      for (const hero of HEROES) {
        battle.data.UpgradeChariotLevel(1);
        take(battle, 1, hero);
      }
      openWindow('DoubleTowerBuffInfoPanel', undefined, 1);
    },
  },
};
