import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { IslandItem } from './constants';

export const samples: Samples = {
  IslandMapPanel: {
    start: () => GameModules.IslandSceneModel.openIslandMapView(),
    // The way out asks first.
    end: () => closeWindow('IslandMapPanel'),
  },
  IslandBattleFailPanel: () => [
    GameModules.IslandModel.building,
    { name: GameModules.PlayerInfoModel.playerInfo?.name },
  ],
  IslandSupplyBoxUsePanel: () => [null, IslandItem.SupplyBox],
};
