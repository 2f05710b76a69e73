/*
 * Supplies what the windows of the island war need to be opened as samples: mostly a function that
 * returns the opening arguments, for some windows their own steps to start or end. Several
 * functions first change the running game: they replace requests of the model, fetch items with a
 * GM command or set a counter. These changes stay after the window has closed.
 */
import { GameModules } from '../../core/modules/GameModules';
import { type Samples, tapped } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { poster } from '../../ui/popups/posters/sample';
import { IslandItem } from './constants';
import type { BuildingReport, PlayerReport } from './messages';
import { groundOf } from './territory';
import { guards } from './tutorial/people';
import { START } from './tutorial/tour';

const ALTAR = 21;
const WOODS = [187, 188, 189];
const NOON = new Date(2027, 0, 4, 12).getTime();

/** Lets the fights of the player and the history of his camp's buildings follow the replies of the server, which has none before the war. */
function addReports(): [] {
  const { IslandModel: model, Config } = GameModules;
  const places = [...groundOf(Config).places.values()];
  // Keeps one building for each row id. If several places share a row, the last one wins.
  const rows = [...new Map(places.map(({ id, row }) => [row.id, id])).values()];
  const enemy = { avatar: 11302, name: 'Yunshenbuzhi' };
  const fights = rows.map((buildingId, i): PlayerReport => {
    // Fights 1, 4, 7 and so on are lost.
    const isLost = i % 3 === 1;
    const troops = { myTroops: isLost ? 0 : 12_340, enemyConsume: 56_780, enemyTroops: isLost ? 23_450 : 0 };
    // For an even index the last spread receives 0 and adds nothing, so only every second fight
    // has an enemyAvatar.
    return { result: isLost ? 1 : 0, buildingId, myCredit: 123_456, ...troops, ...(i % 2 && { enemyAvatar: enemy }) };
  });
  // The entries are ten minutes apart and start at noon local time: 12:00, 12:10, 12:20.
  const history = rows.map((id, i): BuildingReport => ({ id, result: i % 2 ? 1 : 0, time: NOON + 600_000 * i }));
  // Taken from the prototype, so a second run wraps the original methods and not the replacements
  // of the first run.
  const { requestPlayerReport, requestBuildingReport } = Object.getPrototypeOf(model) as typeof model;
  // The original request still runs, but its reply only sets the moment at which the prepared
  // reports are handed over.
  model.requestPlayerReport = (done) => requestPlayerReport.call(model, () => done({ reports: fights }));
  model.requestBuildingReport = (done) => requestBuildingReport.call(model, () => done({ reports: history }));
  return [];
}

/** Gives the player several kinds of wood. */
async function withWood(): Promise<[number]> {
  // Only kinds of which the player has none are asked for, so repeated runs do not pile up wood.
  const missing = WOODS.filter((id) => !GameModules.ItemModel.GetItemCount(id));
  await Promise.all(missing.map((id) => GameModules.SendGM(`give ${id} 12345`)));
  return [WOODS[0]];
}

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
  // A tap on an IslandBuffIcon passes the icon itself to this window; here an object with the same
  // `data` takes its place.
  IslandBuffInfoPanel: () => [Object.assign(tapped(), { data: { id: ALTAR, count: 1, showBuilding: true } })],
  IslandCampUseWoodPanel: withWood,
  IslandReportWin: addReports,
  /** With this shared progress, the list shows reached and open goals. */
  IslandTaskMainView() {
    GameModules.IslandModel.cooperationCount = 20;
    return [];
  },
  IslandSupplyBoxUsePanel: () => [null, IslandItem.SupplyBox],
};
