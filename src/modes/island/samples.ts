import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  IslandMapPanel: { start: () => GameModules.IslandSceneModel.openIslandMapView() },
};
