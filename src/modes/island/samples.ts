import { GameModules } from '../../core/modules/GameModules';
import { beside, type Samples } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { IslandItem } from './constants';
import { guards } from './tutorial/people';
import { START } from './tutorial/tour';

const WOOD = 187;
const openMap = (): void => GameModules.IslandSceneModel.openIslandMapView();

export const samples: Samples = {
  IslandSmallMapPanel: () => [{ x: 0.2, y: 0.2 }],
  IslandMapPanel: {
    start: openMap,
    // The close button asks for a confirmation.
    end: () => closeWindow('IslandMapPanel'),
  },
  IslandGuideMapPanel: {
    // The panel of a building covers the close button.
    end: () => closeWindow('IslandGuideMapPanel'),
  },
  IslandBattleMainWin: () => [1, GameModules.IslandModel.building],
  IslandBattleFailPanel: () => [
    GameModules.IslandModel.building,
    { name: GameModules.PlayerInfoModel.playerInfo?.name },
  ],
  IslandGuideBattleMainWin: () => {
    const model = GameModules.IslandGuideModel;
    model.initData();
    const players = { [GameModules.ActorModel.actorID]: model.getMyInfo(), ROBOT: model.createRobotInfo() };
    model.setBuildingDetailData({ id: START, camp: 2, players, monsters: guards(), battleInfos: [] });
    return [1, START];
  },
  IslandBuffInfoPanel: beside('IslandMapPanel', 'buffIconList.children.0', openMap),
  IslandCampUseWoodPanel: () => [WOOD],
  IslandSupplyBoxUsePanel: () => [null, IslandItem.SupplyBox],
};
