import type { Samples } from '../../../../core/view/samples';
import { closeWindow } from '../../../../ui/entries/questions';

export const samples: Samples = {
  // Leaving is a defeat and needs a confirmation.
  DoubleTowerBattleLayer: { after: 'DoubleTowerModel', end: () => closeWindow('DoubleTowerBattleLayer') },
};
