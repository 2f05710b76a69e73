import type { Samples } from '../../../../core/view/samples';

export const samples: Samples = {
  DoubleTowerBattleHeroTipPanel: () => [126_171, 2, 1, true],
};
