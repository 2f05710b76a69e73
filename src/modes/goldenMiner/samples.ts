/*
 * Provides start functions that bring the model into the state each window needs.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  GoldenMinerGameView: { start: () => GameModules.GoldenMinerModel.StartGame() },
  GoldenMinerShopView: {
    start() {
      const { GoldenMinerModel: model } = GameModules;
      model.StartGame();
      // State 2 is the shop, so the second start resumes there.
      model.GetGameData().state = 2;
      model.StartGame(model.GetGameData());
    },
  },
};
