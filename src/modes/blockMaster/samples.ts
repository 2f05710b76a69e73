import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  BlockMasterGameView: { start: () => GameModules.BlockMasterModel.StartGame() },
};
