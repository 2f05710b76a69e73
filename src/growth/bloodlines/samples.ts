import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const first = () => GameModules.BloodlineModel.getBloodlineList()[0];

export const samples: Samples = {
  OtherPlayerBloodlineDetailPanel: () => [first()],
};
