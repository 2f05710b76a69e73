/*
 * Starts a fresh run on map 3 with seed 5, so the game window always shows the same layout, and
 * closes it afterwards.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  SearchTreasureGameView: {
    start() {
      const { SearchTreasureModel: model } = GameModules;
      Object.assign(model.GetPlayData()!, { extra: { sequenceId: 1, level: 0, state: 0, mapId: 3, sync: 0, seed: 5 } });
      model.StartGame();
    },
    end: () => GameModules.SearchTreasureModel.ExitGame(),
  },
};
