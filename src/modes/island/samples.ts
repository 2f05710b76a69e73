import { GameModules } from '../../core/modules/GameModules';
import { type Samples, tapped } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { poster } from '../../ui/popups/posters/sample';
import { IslandItem } from './constants';
import { guards } from './tutorial/people';
import { START } from './tutorial/tour';

const [ALTAR, WOOD] = [21, 187];

export const samples: Samples = {
  IslandSlapPicView: poster,
  IslandSmallMapPanel: () => [{ x: 0.2, y: 0.2 }],
  IslandMapPanel: {
    start: () => GameModules.IslandSceneModel.openIslandMapView(),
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
  IslandBuffInfoPanel: () => [Object.assign(tapped(), { data: { id: ALTAR, count: 1, showBuilding: true } })],
  IslandCampUseWoodPanel: () => [WOOD],
  IslandSupplyBoxUsePanel: () => [null, IslandItem.SupplyBox],
};
