/*
 * Plays the war through its real windows against a sandbox server, from the first march to the
 * final results. The tests share one game and run in order, so many of them restore records,
 * screen margins or spies for those that follow. Server commands switch the stage of the war,
 * while time advances only when a test lets it pass. Some tests feed records straight into the
 * models; these changes exist only on the client until the state is loaded again.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { live } from '../../../../sandbox/island/live';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseView } from '../../../core/view/BaseView';
import { TouchEvent } from '../../../engine';
import { ShowAllRootView } from '../../../launcher/screen/ShowAllRootView';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries/questions';
import { isOpen, openWindow } from '../../../ui/windows';
import type { IslandBattleQueueCell, IslandBattleQueuePanel, IslandDefQueueCell, IslandDefQueuePanel } from '../battle';
import { IslandBattleMainWin } from '../battle';
import { IslandCampMainWin, type IslandCampWelfarePanel } from '../camp';
import { BuildingType, IslandFollowStatus, Stage, IslandPlayerState as State } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { tilePictures } from '../map/IslandHexTileCell';
import type { BuildingRecord } from '../messages';
import { IslandMapPanel } from '../screen/IslandMapPanel';
import type { IslandModel } from './IslandModel';
import type { IslandSceneModel } from './IslandSceneModel';

let playing: Playing;
const model = () => GameModules.IslandModel as IslandModel;
const island = () => GameModules.IslandSceneModel as IslandSceneModel;
const panel = () => GameModules.ViewManager.getView(IslandMapPanel) as IslandMapPanel;
/**
 * Collects the id and error of failed requests made through the war model, so a test can demand
 * that there were none.
 */
const refusals: unknown[] = [];

beforeAll(async () => {
  playing = await startPlaying({ delay: 500, level: 45 });
  await playing.gm('island 1');
  // The other camps do nothing, so none reaches the mine first.
  playing.server.step(playing.me.id, (context) => {
    live(context)!.war.think = () => {};
  });
  await playing.gm('island 2');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
  // The original must be taken before it is replaced, or the wrapper would call itself.
  const { Rpc } = model();
  // A plain function instead of an arrow, so that `this` remains the model that makes the request.
  // The caller's own handler still runs after the error is noted.
  model().Rpc = function (this: IslandModel, id, data, done, failed, lost) {
    const refused = (error: unknown): void => {
      refusals.push([id, error]);
      failed?.(error);
    };
    Rpc.call(this, id, data, done as never, refused, lost);
  } as typeof Rpc;
});

/** The free building with the shortest march. */
function nearest(): BuildingRecord {
  // Needs the records of an entered map and a building to start from. Protected buildings and
  // those without a path are left out.
  const ways = Object.values(island().buildings)
    .filter(({ id, camp }) => !camp && island().isItTimeForSnatchBuilding(id))
    .map((building) => ({ building, way: island().getMovePath(model().building, building.id).length }))
    .filter(({ way }) => way);
  // Fails if no building qualifies, as the tests cannot go on without one.
  return ways.sort((a, b) => a.way - b.way)[0].building;
}

test('a player marches to a mine and attacks until it is captured, which colours its territory', async () => {
  island().openIslandMapView();
  // Gives the clouds, the request and the window time to finish before the first check.
  await playing.pass(8);
  expect([isOpen('IslandMapPanel'), model().stage, model().state]).toEqual([true, Stage.Fight, State.InQueue]);
  const { scene } = panel();
  const me = scene.headMgr.getHead(GameModules.ActorModel.actorID)!;
  expect(scene.buildingMgr.buildings.size).toBeGreaterThan(30);

  const { id } = nearest();
  model().requestMove(id, true);
  await playing.pass(1.5);
  expect(model().state).toBe(State.Move);
  const arrived = vi.fn();
  MessageCenter.ins().addListener(IslandMessageDef.MYSELF_ARRIVE_BUILDING, arrived, playing);
  // Read before the march is hastened, as the reply must bring an earlier arrival.
  const before = model().moveInfo!.arriveTime;
  model().requestSpeedUp(true);
  await playing.pass(1.5);
  expect(model().moveInfo!.arriveTime).toBeLessThan(before);
  const places: number[] = [];
  const arriveTime = model().moveInfo!.arriveTime;
  // `at` is the position before each pass and is renewed after it, so each entry of `places` is
  // the distance covered in 0.2 s. The sum of both coordinates stands in for the true distance.
  for (let at = me.x + me.y; model().state === State.Move; at = me.x + me.y) {
    await playing.pass(0.2);
    places.push(Math.abs(me.x + me.y - at));
  }
  // The loop looks every 200 ms, so the tolerance of 400 ms allows for two passes.
  expect(Math.abs(GameServer.serverTimeMilli - arriveTime)).toBeLessThan(400);
  // The avatar has moved evenly.
  expect(Math.max(...places)).toBeLessThan(100);
  expect(model().building).toBe(id);
  await playing.pass(1);
  // The arrival may be noticed both by the timer and through a push, yet it must be announced
  // once.
  expect(arrived).toHaveBeenCalledTimes(1);

  model().requestTrackBuilding(id);
  // Tracking attacks again by itself. The loop allows 60 s and the expectation below reports a
  // failure.
  for (let i = 0; i < 60 && island().getBuildingCamp(id) !== model().camp; i++) await playing.pass(1);
  expect(island().getBuildingCamp(id)).toBe(model().camp);
  await playing.pass(1);
  // Looks at the drawn tile and not at the model, to prove that the new territory has reached the
  // map.
  const { tile } = scene.buildingMgr.buildings.get(id)!.tileHandlers[0];
  expect(tile.camp).toBe(model().camp);
  expect(refusals).toEqual([]);
});

test('the player selects an opponent, watches the fight, and cannot attack twice at once', async () => {
  // Tracking no building keeps automatic attacks from interfering with the manual ones below.
  model().requestTrackBuilding(0);
  await playing.pass(10);
  const { id } = nearest();
  model().requestMove(id, true);
  // There is no expectation after this loop; if the player never arrives, the checks in the window
  // fail.
  for (let i = 0; i < 200 && model().building !== id; i++) await playing.pass(1);
  openWindow(IslandBattleMainWin, 1, id);
  await playing.pass(2);
  const page = <Page extends BaseView>(index: number) =>
    (GameModules.ViewManager.getView(IslandBattleMainWin) as IslandBattleMainWin).getSubViewByIndex(index) as Page;
  const cells = page<IslandDefQueuePanel>(1).list.children as IslandDefQueueCell[];
  // Cells without a visible attack button are no possible opponents. At least two are needed to
  // tap one after the other.
  const guards = cells.filter(({ atkBtn }) => atkBtn.visible);
  expect(guards.length).toBeGreaterThan(1);
  const attack = vi.spyOn(model(), 'requestAtk');
  guards[0].onClickAtk();
  // Tapped in the same moment, before the server can answer the first attack, so it must be
  // ignored.
  guards[1].onClickAtk();
  // The arguments are no player, the monster of the first cell, and `false` because the attack is
  // not automatic.
  expect(attack.mock.calls).toEqual([[null, guards[0].data.monsterId, false]]);

  await playing.pass(2);
  const { battleGroup } = page<IslandBattleQueuePanel>(2);
  const duel = battleGroup.getChildAt(0) as IslandBattleQueueCell;
  const { endTroops } = duel.Data.left;
  const before = duel.bar.animationValue;
  await playing.pass(1);
  // During the fight the bar must fall gradually, so it lies between its earlier value and the
  // final number of troops.
  expect(duel.bar.animationValue).toBeLessThan(before);
  expect(duel.bar.animationValue).toBeGreaterThan(endTroops);
  await playing.pass(6);
  // The finished fight has left the list, and the server has refused nothing.
  expect([battleGroup.numChildren, refusals]).toEqual([0, []]);
});

test('a selected camp building that is captured shows the looks and flag of its new owner', async () => {
  const fort = [...panel().scene.buildingMgr.buildings.values()].find(({ type }) => type === BuildingType.Camp)!;
  const before = fort.getInfo()!;
  const [levels, color] = [GameModules.Config.IslandBaseConfig!.shipShowLevel, model().getColorCamp.bind(model())];
  // Always picks another camp: 1 becomes 2, and 4 becomes 4 % 4 + 1 = 1.
  const camp = (before.camp % 4) + 1;
  fort.showSelectAnim();
  // Uses the handler of the server's push, so the map reacts as it would to a real capture. The
  // last level in the table calls for the last picture.
  island().onBuildingInfoRequest({ ...before, camp, shipLv: levels.at(-1)! });
  await playing.pass(0.1);
  // Selecting again 0.1 s after the change must not bring back the looks of the earlier owner.
  fort.showSelectAnim();
  await playing.pass(1);
  // The picture's name ends with the number of the level step: with three steps in the table, it
  // ends with 3.
  expect([fort.buildingImg.source, fort.topLayerUI!.flagImg.source]).toEqual([
    expect.stringMatching(new RegExp(`${levels.length}$`)),
    `qi_${color(camp)}_png`,
  ]);
  fort.closeSelectAnim();
  // Puts the earlier record back, since the capture happened only on the client and later tests
  // use the same fort.
  island().onBuildingInfoRequest(before);
  await playing.pass(1);
});

test('a captured camp building shows its protection, even if its next change interrupts the explosion', async () => {
  const fort = [...panel().scene.buildingMgr.buildings.values()].find(({ type }) => type === BuildingType.Camp)!;
  const before = fort.getInfo()!;
  // Starts without protection and at ship level 1, so that the capture below changes the looks,
  // the owner and the protection.
  const free = { ...before, atkTime: 0, shipLv: 1 };
  // Written into the fort's table row to give it an animation. The row is deleted from again at
  // the end, as it outlives this test.
  fort.row.spineRes = ['sp_ui_qiyunbaoxia_bx'];
  island().onBuildingInfoRequest(free);
  fort.updateBuildingShow();
  await playing.pass(1);
  const atkTime = GameServer.serverTimeMilli + 60_000;
  const captured = { ...free, camp: (free.camp % 4) + 1, shipLv: 10, atkTime };
  island().onBuildingInfoRequest(captured);
  await playing.pass(0.2);
  // Arrives 0.2 s after the capture, with the same owner and protection. It must not leave the
  // fort stuck in its former state.
  island().onBuildingInfoRequest({ ...captured, monsterHp: 0 });
  await playing.pass(3);
  // Both the animation of the new level and the display of the protection must be there after the
  // interruption.
  expect([fort.buildingSp.res, fort.topLayerUI!.snatchGroup.visible]).toEqual(['sp_ui_qiyunbaoxia_bx3', true]);
  delete fort.row.spineRes;
  island().onBuildingInfoRequest(before);
  await playing.pass(3);
});

test('when the next war begins on an open map, its ground and buildings appear, and old losses are not reported', async () => {
  const { camp } = model();
  // Pretends that the player follows a captain, to check at the end that the new war drops this.
  model().followInfo.status = IslandFollowStatus.Following;
  const lost = vi.fn();
  MessageCenter.ins().addListener(
    IslandMessageDef.BUILDING_INFO_UPDATE,
    ({ newInfo, oldInfo }) => {
      // Counts a building as lost if it goes from the player's camp to another one. Comparing the
      // records of two wars would produce such false losses.
      if (oldInfo?.camp === camp && newInfo.camp !== camp) lost(newInfo);
    },
    playing,
  );
  // Must be read before the new war begins; more than one building is needed for the test to mean
  // anything.
  const held = island().getMyCampBuildIds().length;
  const { scene } = panel();
  const [mine] = [...scene.buildingMgr.buildings.values()].filter(({ type }) => type === BuildingType.Mine);
  // Functions instead of values, because the pictures are read once before and once after the
  // change of war.
  const looks = () => [mine.buildingImg.source, mine.tileHandlers[0].tile['tileImg'].source];
  const before = looks();
  const forts = [...scene.buildingMgr.buildings.values()].filter(({ type }) => type === BuildingType.Camp);
  const colors = () =>
    forts.map(({ topLayerUI, tileHandlers }) => [topLayerUI!.flagImg.source, tileHandlers[0].tile['signImg'].source]);
  // Another camp took part in this war, so the others had other colours.
  model()['info'].campServerNames[0] = '';
  // Draws tiles and flags in the altered colours first, so the new war has something to correct.
  scene.tileHandlerMgr.updateTileSignImg();
  for (const fort of forts) fort.updateTopLayerUI();
  await playing.gm('island 1');
  await playing.pass(3);
  // Computed after the change, since the colour of a camp depends on the camps that take part.
  const indices = forts.map((fort) => model().getColorCamp(fort.getCamp()));
  expect(colors()).toEqual(indices.map((color) => [`qi_${color}_png`, `wdbh_zjm_bm_dik${color}_png`]));
  expect(looks()).toEqual([
    model().getRoundResData(mine.row.imgRes),
    `${tilePictures()[mine.tileHandlers[0].tile.resType]}_png`,
  ]);
  // Guards against a new war that happens to look the same, in which case the check above would
  // prove nothing.
  expect(looks()).not.toEqual(before);
  // The player's camp held several buildings before and now has just one, and yet no loss was
  // reported.
  expect([held > 1, island().getMyCampBuildIds().length, lost.mock.calls]).toEqual([true, 1, []]);
  expect(model().getFollowStatus(), 'the captain belongs to the last war').toBe(IslandFollowStatus.None);
});

test('a tap on another building while the panel closes opens it for that building', async () => {
  await playing.gm('island 2');
  await playing.pass(8);
  const { queueWin, scene } = panel();
  const [one, other] = [...scene.buildingMgr.buildings.values()].filter(({ type }) => type === BuildingType.Mine);
  panel().openQueueWin(one, true);
  await playing.pass(1);
  queueWin.close();
  // Just long enough for the closing to begin, so the next call meets a panel that is still on its
  // way out.
  await playing.pass(0.1);
  panel().openQueueWin(other, true);
  await playing.pass(2);
  // If the end of the first closing still took effect, the panel would be hidden or show the first
  // building.
  expect([queueWin.visible, queueWin.isOpen(), queueWin.buildNameLab.text]).toEqual([
    true,
    true,
    island().getBuildingUniqName(other.uid),
  ]);
  // The panel and the group at the bottom of the map take turns: one is hidden while the other is
  // shown.
  expect([panel().bottomGroup.visible, queueWin.baseGroup.bottom]).toEqual([false, -40]);
  queueWin.close();
  await playing.pass(2);
  expect([panel().bottomGroup.visible, panel().bottomGroup.bottom, queueWin.visible]).toEqual([true, 0, false]);
});

test('the open panel of a building shows at once when the player can reach it', async () => {
  const { queueWin } = panel();
  const { building, camp } = model();
  // Fails if all buildings can be reached, since the test needs one that cannot.
  const far = Object.values(island().buildings).find(({ id }) => id !== building && !island().canReach(building, id))!;
  panel().jumpBuildingViewport(far.id, false);
  await playing.pass(1);
  panel().jumpBuildingViewport(far.id);
  await playing.pass(1);
  const isReached = () => !queueWin.cantArriveGroup.visible;
  const before = isReached();
  // Gives all other buildings to the player's camp, which opens a way to the far one. Each change
  // of owner also discards the cached result of `canReach`.
  for (const info of Object.values(island().buildings))
    if (info !== far) island().onBuildingInfoRequest({ ...info, camp });
  // The panel is not opened again, so it must refresh by itself within 0.2 s.
  await playing.pass(0.2);
  expect([before, isReached()]).toEqual([false, true]);
  queueWin.close();
  // Replaces the invented owners with the server's records before the next test.
  island().requestEnterScene();
  await playing.pass(2);
});

test('opening the island again keeps its map, and closing its window leaves it', async () => {
  const before = panel();
  island().openIslandMapView();
  await playing.pass(2);
  // The same panel object shows that the map was not rebuilt, and the second call has also opened
  // the panel of the player's building.
  expect([panel() === before, before.queueWin.isOpen()]).toEqual([true, true]);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  const seen = vi.fn();
  // The server's state is available inside the step only, so the mock carries the number out. It
  // must be 0: nobody watches the map any more.
  playing.server.step(playing.me.id, (context) => seen(live(context)!.looking.size));
  expect([island().isEnterScene, seen.mock.calls]).toEqual([false, [[0]]]);
});

test('the clouds over the loading map cover the screen beside the notch, too', async () => {
  const root = ShowAllRootView.getInstance();
  // Simulates a screen with 60 units taken by a notch at the top and 40 at the bottom.
  root.setScreenParam({ screenTopSafe: 60, screenBottomSafe: 40 });
  island().openIslandMapView();
  await playing.pass(4);
  const { loading } = panel();
  // Converts the upper and lower edge of the clouds into coordinates of the stage, where the
  // margins no longer count.
  const ends = [0, loading.height].map((y) => loading.localToGlobal(0, y).y);
  expect(ends).toEqual([0, playing.stage.stageHeight]);
  // Later tests expect a screen without margins.
  root.setScreenParam({ screenTopSafe: 0, screenBottomSafe: 0 });
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('the window of the camp also knows the mines without the map, and refreshes when another member was faster', async () => {
  GameModules.JumpSystem.jumpToView(41212);
  await playing.pass(1.5);
  const page = <Page extends BaseView>(index: number) =>
    (GameModules.ViewManager.getView(IslandCampMainWin) as IslandCampMainWin).getSubViewByIndex(index) as Page;
  // The camp window enters the scene by itself, which gives it the building records although the
  // map is closed.
  expect([isOpen('IslandMapPanel'), island().isEnterScene]).toEqual([false, true]);
  // The entry is added on the client alone. To the server it looks as if the reward were already
  // gone, as when another member has taken it.
  model().campInfo!.record.push({ assist: 0, woodId: 187, playerName: 'Ann', exp: 5 } as never);
  openWindow(IslandCampMainWin, 0);
  await playing.pass(0.2);
  const ship = page<IslandCampWelfarePanel>(0);
  ship.UpdateContent();
  expect(ship.buildBtn.visible).toBe(true);
  ship.buildBtn.dispatchEventWith(TouchEvent.TAP);
  await playing.pass(2);
  // The answer must clear the outdated entry, and with it the button.
  expect([model().campInfo!.record, ship.buildBtn.visible]).toEqual([[], false]);
  closeWindow('IslandCampMainWin');
  await playing.pass(1);
  expect(island().isEnterScene).toBe(false);
  openWindow(IslandCampMainWin, 0);
  await playing.pass(0.2);
  // Closes the window while the request to enter is still on its way.
  closeWindow('IslandCampMainWin');
  await playing.pass(2);
  const isThere = () => live(playing.context())!.looking.has(playing.me.id);
  // The late reply must not count as a visit, and the server must no longer list the player as
  // watching.
  expect([island().isEnterScene, isThere()], 'closed before the reply').toEqual([false, false]);
});

test('the window with packs closes when the camp is eliminated', async () => {
  openWindow('IslandTaskMainView', 1);
  await playing.pass(1);
  expect(isOpen('IslandTaskMainView')).toBe(true);
  // Sent directly instead of playing until the camp is really eliminated.
  MessageCenter.ins().dispatchImmediate(IslandMessageDef.LOSE_MYSELF_CAMP);
  await playing.pass(1);
  expect(isOpen('IslandTaskMainView')).toBe(false);
});

test('a team lasts until the next match, unless the server changes it', () => {
  // Works on a copy without the team, so the records below can leave it out or set it without
  // touching the model.
  const { followInfo: _, ...info } = structuredClone(model()['info']);
  const team = { status: IslandFollowStatus.Followed, followerInfoList: [], approvalList: [] };
  const start = vi.spyOn(model(), 'startCommand');
  // The records are applied in this order, and each status depends on the ones before. A next
  // round without news keeps the team, an explicit `None` ends it, and another match drops it. The
  // last record returns to the original match.
  const told = [
    { ...info, followInfo: team },
    { ...info, round: info.round + 1 },
    { ...info, round: info.round + 1, followInfo: { ...team, status: IslandFollowStatus.None } },
    { ...info, followInfo: team },
    { ...info, matchId: info.matchId + 1 },
    info,
  ].map((record) => {
    // Calls the private method directly, so no request or stage of the real war is involved.
    model()['takeInfo'](record);
    return model().getFollowStatus();
  });
  const { Followed, None } = IslandFollowStatus;
  expect(told).toEqual([Followed, Followed, None, Followed, None, None]);
  expect(start, 'orders need the map, which starts them').not.toHaveBeenCalled();
  start.mockRestore();
});

test('a call for help is confirmed, and repeated ones are refused', async () => {
  const tips = vi.fn();
  GameModules.UserTips.showTips = tips;
  const calls = (): number => {
    // The talk can be read inside the server's step only, so the count leaves through this
    // variable.
    let count = 0;
    playing.server.step(playing.me.id, (context) => {
      const { talk = [] } = live(context)!.war.state;
      count = talk.filter(({ info }) => info.islandBuildId === model().building).length;
    });
    return count;
  };
  // Ten taps without any time between them: the first is sent, the other nine come too early.
  for (let tap = 0; tap < 10; tap++) model().sendBuildSupport(model().building);
  await playing.pass(2);
  const [refused, confirmed] = ['分享太频繁，请稍后再试', '分享成功'];
  // The refusals appear at once, whereas the confirmation waits for the server. That is why it is
  // last in the list.
  expect([calls(), tips.mock.calls]).toEqual([1, [...Array.from({ length: 9 }, () => [refused]), [confirmed]]]);
  // With the 2 s above, 11 s have passed since the first call, which is enough for the next one to
  // be accepted.
  await playing.pass(9);
  model().sendBuildSupport(model().building);
  await playing.pass(2);
  expect(calls()).toBe(2);
});

test('at the end of the war the result is shown before the best camps', async () => {
  GameModules.ViewManager.closeAll();
  // Alternates between ending a war and starting the next, until the third round is reached and
  // its stage is not `Stage.Over`.
  for (let stage = 3; model().round < 3 || model().stage === Stage.Over; stage = stage === 3 ? 1 : 3) {
    await playing.gm(`island ${stage}`);
    await playing.pass(1);
  }
  await playing.gm('island 2');
  island().openIslandMapView();
  await playing.pass(8);
  // This window may have opened with the map and would falsify the list of shown windows.
  closeWindow('CostTipsView');
  await playing.gm('island 3');
  await playing.pass(3);
  // Leaves ore to be collected, so that the third window has a reason to appear.
  model().remainMines = 5;
  const shown = () =>
    (['IslandSettlementPanel', 'IslandEndSettlementPanel', 'CostTipsView'] as const).filter((name) => isOpen(name));
  // The other two must wait, as the windows come one after another and not on top of each other.
  expect(shown()).toEqual(['IslandSettlementPanel']);
  // The same news again, as after the purchase in the shop.
  MessageCenter.ins().dispatchImmediate(IslandMessageDef.STAGE_INFO_UPDATE, Stage.Over, Stage.Over);
  closeWindow('IslandSettlementPanel');
  await playing.pass(2);
  // The repeated message must neither bring back the first window nor skip the second.
  expect(shown()).toEqual(['IslandEndSettlementPanel']);
  closeWindow('IslandEndSettlementPanel');
  await playing.pass(2);
  expect(shown(), 'uncollected ore is offered after the results').toEqual(['CostTipsView']);
});

test('outside the season, a player who must still unlock the war reads both reasons', () => {
  // Both obstacles are simulated at once: the system is locked, and the stage getter gives 0.
  const locked = vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(false);
  const season = vi.spyOn(model(), 'stage', 'get').mockReturnValue(0);
  const tips = vi.spyOn(GameModules.UnlockSystem, 'getSystemUnlockTip');
  const shown = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  expect(IslandMapPanel.openCheck()).toBe(false);
  // Both messages must have been requested; a check that stopped at the first obstacle would miss
  // one of them.
  expect([tips.mock.calls, shown.mock.lastCall], '海岛争夺尚未开始').toEqual([[[323]], [30099180]]);
  // The spies sit on shared objects and would otherwise keep the war locked.
  for (const spy of [locked, season, tips, shown]) spy.mockRestore();
});
