/*
 * Plays through the homeland in one shared session with a simulated server, mostly by tapping real
 * windows and letting game time pass. The tests compare what the client shows with the server's
 * own record of the player. They build on each other: the first one opens the map panel that later
 * ones fetch, and levels, items and layouts carry over. Therefore they have to run in this order,
 * and each change to shared configuration, mocks or server trouble is undone before the next test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { maps } from '../../../content/homeland/maps';
import { peopleOf } from '../../../sandbox/bots/people';
import { helped } from '../../../sandbox/homeland/buildings';
import { speakerOf } from '../../../sandbox/homeland/record';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { IsoCoordinateUtil } from '../../battle/map/tiles/IsoCoordinateUtil';
import { TileMapManager } from '../../battle/map/tiles/TileMapManager';
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { type ArrayCollection, SkeletonData } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { completePlatform } from '../../login/feed/hostFallbacks';
import type { BoxLevelUpSkipView } from '../../main/box/growth/BoxLevelUpSkipView';
import { SocketClient } from '../../net/socket/SocketClient';
import { GuideViewTable, placeOf } from '../../shop/guide/GuideViewTable';
import { packYield } from '../../shop/items/use/homelandPack';
import { wayToSystem } from '../../ui/entries/system';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../ui/rows';
import { SkeletonAnimation, SpineHelper } from '../../ui/spine';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import { LandEntrancePanel } from '../landEntrance/LandEntrancePanel';
import type {
  HomelandBuildingDetailView,
  HomelandBuildingListFunctionItem,
  HomelandBuildingListFunctionPanel,
  HomelandBuildingListMainView,
  HomelandBuildingListNormalPanel,
  HomelandBuildingStarUpView,
} from './buildings';
import { offerPack } from './buildings/costs';
import {
  type HomelandClueDetailItem,
  type HomelandClueDetailView,
  type HomelandExchangeChooseView,
  type HomelandExchangeMainView,
  type HomelandExchangeReleasePanel,
  HomelandRaffleView,
} from './draw';
import {
  BuildingType,
  ConstructStatus,
  FREE_DRAWS,
  HomelandConst,
  HomelandOperateMode as Mode,
  WORKER,
} from './HomelandConst';
import {
  type HomelandMessageBoardBlockItem,
  type HomelandMessageBoardBlockView,
  type HomelandMessageBoardEdit,
  type HomelandMessageBoardItem,
  type HomelandMessageBoardView,
  type HomelandRankLikeLogPanel,
  HomelandRankMainView,
  type HomelandSearchView,
  type HomelandStatueRewardView,
} from './life';
import { HomelandWorkerUI } from './map/HomelandWorkerUI';
import { HomelandNpcEntity, type HomelandPlayerMgr } from './people';
import { HomelandMapPanel } from './screen/HomelandMapPanel';

const TREE = 171_007;
const PIECE = 36;
let playing: Playing;
/**
 * Looks the panel up again on each call, so a reopened panel is found too. The cast hides a
 * missing one: call this only after the first test has opened it.
 */
const panel = () => GameModules.ViewManager.getView(HomelandMapPanel) as HomelandMapPanel;
/**
 * The server's live record, not a copy. A test that needs an earlier state has to clone it or read
 * the numbers beforehand.
 */
const home = () => playing.me.home;

// The map files have to be registered before a home is opened, since its tiles come from them.
// Closing the popups gives the first test a clear stage.
beforeAll(async () => {
  playing = await startPlaying();
  for (const { file, data } of maps) TileMapManager.mapConfig.set(file, data);
  await playing.gm('level 45');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
});

test("the entrance leads to the player's home with all its buildings, also one without a figure", async () => {
  const [figure, unknown] = [TREE, 171_003].map((id) => GameModules.Config.HomelandBuildingConfig![id]!);
  // This changes the shared configuration row itself. The end of the test deletes `spine` again,
  // which is right only as long as these rows have none of their own.
  Object.assign(figure, { spine: 'sp_tree' });
  const skeleton = Object.assign(new SkeletonData(), { x: -40, y: 0, width: 80, height: 100 });
  // Every file except `sp_tree` yields null, so the second building stands for one whose figure
  // cannot be created. The layout check below must pass regardless.
  vi.spyOn(SpineHelper, 'createAsyncSpine').mockImplementation((file) =>
    file === 'sp_tree' ? new SkeletonAnimation(skeleton) : null,
  );
  Object.assign(unknown, { spine: 'sp_nobody' });
  GameModules.ViewManager.open(LandEntrancePanel);
  await playing.pass(1);
  tap((GameModules.ViewManager.getView(LandEntrancePanel) as LandEntrancePanel).homelandItem);
  await playing.pass(6);
  expect(isOpen('HomelandMapPanel')).toBe(true);
  const { _buildingMgr: buildings } = panel().mapScene;
  expect(panel().operateMode).toBe(Mode.NORMAL);
  expect(buildings.getNowLayoutData()).toMatchObject(home().layout);
  expect(buildings.getHandlerById(170_011)).toBeDefined();
  panel().mapScene.jumpTo(TREE);
  await playing.pass(0.5);
  const tree = buildings.getHandlerById(TREE)!;
  // The height of 100 comes from the skeleton above, which proves that the figure is really
  // attached to the building.
  expect([tree.isInView, tree.getDisplayObject()!.height]).toEqual([true, 100]);
  for (const row of [figure, unknown]) delete row.spine;
  vi.restoreAllMocks();
});

// The client gets a copy with an end time far in the past, while the server's record stays
// untouched. So no reply ends the upgrade, and the client has to keep asking.
test('an upgrade that the server has not finished is requested again, less and less often', async () => {
  const model = GameModules.HomelandModel;
  const [info] = home().collects;
  const asked = vi.spyOn(model, 'sendCheckUpgradeBuilding');
  model.updateCollectInfo({ ...info, upgradeTime: 1 });
  model.updateCheckBuildingUpgradeTimer();
  await playing.pass(40);
  expect(asked.mock.calls.length).toBeGreaterThan(1);
  // Two to four requests in 40 seconds: a single attempt would fail the lower bound, and a short
  // fixed interval the upper one.
  expect(asked.mock.calls.length).toBeLessThan(5);
  // Without this, later tests would start with an overdue upgrade in the model.
  model.updateCollectInfo(info);
  asked.mockRestore();
});

test('the sign of the next area opens it for everyone who has reached its level', async () => {
  const { mapScene } = panel();
  mapScene.onBillboardClick(null);
  await playing.pass(6);
  // The first number is the server's, the second the open scene's. Both have to rise, or the
  // client would show an area that is not stored.
  expect([home().areaLv, mapScene.areaLv]).toEqual([2, 2]);
  closeOthers();
  await playing.pass(1);
});

test('a building can be moved, and the server stores the new layout', async () => {
  const { mapScene } = panel();
  const { _buildingMgr: buildings } = mapScene;
  const [before] = home().layout[TREE];
  const uid = buildings.getHandlerById(TREE)!.getUid();
  const confirm = mapScene.getOperateBuildingUIConfirmBtn()!;
  // Layout mode comes first. Selecting a building then switches to building mode, and a successful
  // confirmation returns to layout mode.
  tap(panel().layoutBtn);
  mapScene.onBuildingClick(uid, false);
  expect(panel().operateMode).toBe(Mode.BUILDING);
  // The wishing tree is at this position.
  const { x, y } = buildings.getHandlerById(170_011)!.getNowPos();
  mapScene.processTileClick({ col: x, row: y });
  tap(confirm);
  // The tile is occupied, so the confirmation must do nothing: the building remains selected.
  expect([buildings.isCanBuild, panel().operateMode]).toEqual([false, Mode.BUILDING]);
  // Moves the building to two opposite corners of the visible map, where its buttons would be most
  // likely to leave the stage.
  const corner = panel().mapScroller.getViewportRect();
  for (const [pointX, pointY] of [
    [corner.x, corner.y],
    [corner.right, corner.bottom],
  ]) {
    // The corner is in pixels, but a click is processed by column and row, hence the conversion.
    mapScene.processTileClick(IsoCoordinateUtil.pointToSta({ x: pointX, y: pointY }, HomelandConst.SHORT_DIAGONAL));
    // The area checked runs from the origin of the button group to the lower right corner of the
    // confirm button.
    const [from, to] = [confirm.parent!.localToGlobal(0, 0), confirm.localToGlobal(confirm.width, confirm.height)];
    expect(Math.min(from.x, from.y), 'all buttons are in view').toBeGreaterThanOrEqual(0);
    expect([to.x <= playing.stage.stageWidth, to.y <= playing.stage.stageHeight]).toEqual([true, true]);
  }
  // Two rows below the starting position. The same offset is expected in the stored layout at the
  // end.
  mapScene.processTileClick({ col: before.x, row: before.y + 2 });
  // A touch slightly below the button still counts for it, and must not also move the building there.
  tap(confirm, { x: confirm.width / 2, y: confirm.height + 10 });
  expect([buildings.isCanBuild, panel().operateMode]).toEqual([true, Mode.LAYOUT]);
  // Only this button sends the layout to the server. Until then, the move exists just in the
  // scene.
  tap(panel().layoutConfirm2Btn);
  await playing.pass(1);
  expect(home().layout[TREE]).toEqual([{ x: before.x, y: before.y + 2, dir: 1 }]);
  expect(GameModules.TaskModel.getShowTaskByType(14), 'moving a building does not count as placing one').toMatchObject({
    progress: 0,
  });
});

test('a refused layout restores the saved one', async () => {
  // Cloned, because the comparison at the end needs the state before the attempt, whatever happens
  // to the live record.
  const saved = structuredClone(home().layout);
  const { mapScene } = panel();
  tap(panel().layoutBtn);
  mapScene.takeInAllBuildings();
  // Makes the server refuse the next attempt to save a layout. It is reset below, so that later
  // tests can save again.
  playing.server.trouble.homeSaveLayout = 1;
  tap(panel().layoutConfirm2Btn);
  // No time has passed since the tap, so this sees the model before the reply: it already holds
  // the new layout. The refusal then has to bring the old one back.
  expect(
    GameModules.HomelandModel.getMyMapSceneData()!.layout,
    'a player who returns before the reply sees the new layout',
  ).not.toEqual(saved);
  await playing.pass(3);
  playing.server.trouble = {};
  expect(panel().operateMode).toBe(Mode.NORMAL);
  expect(mapScene._buildingMgr.getNowLayoutData()).toMatchObject(saved);
});

test('a shared layout confirmed during its construction is saved completely', async () => {
  // The clone matters: deleting the tree from the live record would change the server's layout as
  // well, and the comparison at the end would prove little.
  const { layout, mapId } = structuredClone(home());
  delete layout[TREE];
  GameModules.HomelandModel.takeSharedLayout({ mapId, layout });
  await playing.pass(0.3);
  // Makes sure that 0.3 seconds is short enough. If the construction were already finished, the
  // test would pass without checking the case in its title.
  expect(panel().mapScene.constructStatus).not.toBe(ConstructStatus.None);
  tap(panel().layoutConfirm2Btn);
  await playing.pass(3);
  // A save that took only the buildings placed so far would lack some entries here. The tree stays
  // absent from the stored layout after this test.
  expect(home().layout).toEqual(layout);
  expect(panel().mapScene._buildingMgr.getNowLayoutData()).toMatchObject(layout);
});

/**
 * Spares the map panel, because the tests share it through `panel()`.
 */
const closeOthers = () => GameModules.ViewManager.closeEach((type) => type !== HomelandMapPanel);

/** Taps the targets of the guide until it ends. Returns them. */
async function follow(): Promise<string[]> {
  const { GuideUtil: guide } = GameModules;
  const seen: string[] = [];
  // Limited to 40 rounds, so a guide that gets stuck ends in a failed comparison of the steps
  // instead of an endless loop.
  for (let i = 0; i < 40 && guide.isDuringGuide(); i++) {
    await playing.pass(0.5);
    const row = guide.getConfig(guide.GuideId, guide.RunningStep ?? 0);
    const found = row && GuideViewTable.GetTarget(row.panel, row.pos);
    // Waits another round if the target is not on the stage yet, or if the guide still shows the
    // step tapped last. A second tap on the same step could hit something else.
    if (!row || !found?.target || seen.at(-1) === `${row.panel}:${row.pos}`) continue;
    seen.push(`${row.panel}:${row.pos}`);
    // This `placeOf` belongs to the guide table. The one in `ground.ts` returns the position of a
    // building.
    tap(placeOf(found.target).target);
  }
  return seen;
}

test('the first guides place a building and upgrade a workshop', async () => {
  const { TaskModel } = GameModules;
  GameModules.GuideUtil.Init();
  const task = () => TaskModel.getShowTaskByType(14);
  expect(panel().taskLayer.visible).toBe(true);
  // Each entry is the panel number and the position within it. The panel numbers are the keys of
  // `guides` in `feature.ts`, so 205 is the map panel.
  expect(await follow()).toEqual(['205:3', '205:31', '205:32', '205:33', '205:34']);
  await playing.pass(2);
  expect(task()).toMatchObject({ id: 140_001, status: 20 });
  // Tapping the finished task collects it, and the next one takes its place with no progress.
  tap(panel().taskLayer);
  await playing.pass(3);
  expect(task()).toMatchObject({ id: 140_002, progress: 0 });
  closeOthers();
  TaskModel.checkGuide(140_002);
  // The path leads from the map to the list of buildings (2052), its function tab (20522) and the
  // details of a building (2053).
  expect(await follow()).toEqual(['205:2', '2052:3', '20522:4', '2053:3']);
  await playing.pass(2);
  expect(task()).toMatchObject({ id: 140_002, status: 20 });
  closeOthers();
  TaskModel.checkGuide(140_003);
  expect(await follow()).toEqual(['205:1', '2051:1']);
  closeOthers();
});

test('an empty drawer leads to new buildings: first to their pieces, then to those that can be activated', async () => {
  const { mapInventory: drawer, mapScene } = panel();
  // Takes the first normal building that the player does not own yet. Only its first kind of piece
  // is given below, so that one has to be enough to activate it.
  const { id, consumes } = records(GameModules.Config.HomelandBuildingConfig).find(
    ({ id, type }) => type === BuildingType.NORMAL && !GameModules.HomelandModel.isBuildingUnlock(id),
  )!;
  const [{ id: piece, count }] = consumes;
  // All others stand on the island.
  const left = vi.spyOn(mapScene, 'getBuildingLeftCount').mockImplementation((one) => Number(one === id));
  // With the mocked count, the new building has one copy left and every other has none. So the
  // drawer stays empty until this building is activated.
  await playing.pass(1);
  tap(panel().layoutBtn);
  await playing.pass(1);
  tap(panel().inventoryBtn);
  await playing.pass(1);
  tap(drawer.getBtn);
  // Without pieces, the button leads to the draw. After they are given, the same button leads to
  // the list where the building can be activated.
  expect(isOpen('HomelandRaffleView')).toBe(true);
  closeOthers();
  await playing.gm(`give ${piece} ${count}`);
  tap(drawer.getBtn);
  expect(isOpen('HomelandBuildingListMainView')).toBe(true);
  GameModules.HomelandModel.sendActivateBuilding([id]);
  await playing.pass(1);
  expect(panel().inventoryNumLabel.text).toContain('1');
  closeOthers();
  // The real counts have to be back before the drawer closes and the layout is cancelled, which
  // leaves normal mode for the next test.
  left.mockRestore();
  await playing.pass(1);
  tap(panel().closeInventoryBtn);
  await playing.pass(1);
  tap(panel().layoutCancelBtn);
});

test('the promised reward of a tribute turns into the received amount of the same item', async () => {
  GameModules.HomelandModel.sendPayTribute(1);
  await playing.pass(1);
  const { list } = viewOf<HomelandStatueRewardView>('HomelandStatueRewardView');
  const { from, to } = list.dataProvider!.getItemAt(0) as { from: Stack; to: Stack };
  expect(to.id).toBe(from.id);
  closeOthers();
});

test('a worker called during a gesture stays at the workshop, and finishes each animation of his work', async () => {
  // The cast through `unknown` reaches a manager that the scene's type does not offer to other
  // code.
  const { _playerMgr: people } = panel().mapScene as unknown as { _playerMgr: HomelandPlayerMgr };
  // Zero means that nobody is free. The extra worker given next makes the later call succeed.
  expect(people.startWorkerWork({ x: 0, y: 0 }), 'the only worker is busy').toBe(0);
  await playing.gm(`give ${WORKER} 1`);
  const plays = vi.spyOn(HomelandNpcEntity.prototype, 'playOnce');
  // A fixed random value of 0 makes a person start a gesture at once. It is lifted right after, so
  // that everything else behaves normally again.
  const random = vi.spyOn(Math, 'random').mockReturnValue(0);
  await playing.pass(0.1);
  random.mockRestore();
  // The spy sits on the prototype and records calls of all people. The `this` of the first call is
  // the person in the middle of a gesture.
  const worker = plays.mock.contexts[0] as HomelandNpcEntity;
  const { x, y } = worker;
  const uid = people.startWorkerWork({ x: x + 60, y: y - 40 });
  // Forgets the gesture, so that only animations of the work are counted below.
  plays.mockClear();
  await playing.pass(3);
  // Each animation takes 0.3 s.
  expect.soft(plays.mock.contexts.filter((entity) => entity === worker).length).toBeLessThanOrEqual(10);
  await playing.pass(6);
  // The work was requested at (x + 60, y - 40), and the worker is expected at (x, y). So he
  // already stands in the right place for it and must not wander off, even once the interrupted
  // gesture would have ended.
  expect([worker.x, worker.y]).toEqual([x, y]);
  people.stopWorkerWork(uid);
  plays.mockRestore();
});

test('the details of a workshop show an empty stock after a collection', async () => {
  const [info] = home().collects;
  // Moves the last collection back by one hour on the server, so that stock has built up. The
  // model then gets a copy with the same time.
  info.collectTime -= 3_600_000;
  GameModules.HomelandModel.updateCollectInfo({ ...info });
  openWindow('HomelandBuildingDetailView', info.id);
  await playing.pass(0.5);
  const { stockGr, stockLab } = viewOf<HomelandBuildingDetailView>('HomelandBuildingDetailView');
  // The label holds more than a number may need, so `parseInt` reads just the leading digits.
  expect(Number.parseInt(stockLab.text, 10)).toBeGreaterThan(0);
  tap(stockGr);
  await playing.pass(2);
  expect(Number.parseInt(stockLab.text, 10)).toBe(0);
  closeOthers();
});

test('the list of buildings shows new pieces, and two quick upgrades have one result', async () => {
  const [{ id, consumes, levelUpPiece }] = records(GameModules.Config.HomelandBuildingConfig).filter(
    (row) => row.type === BuildingType.NORMAL && row.isShow && !GameModules.HomelandModel.isBuildingUnlock(row.id),
  );
  openWindow('HomelandBuildingListMainView');
  await playing.pass(0.5);
  const list = viewOf<HomelandBuildingListMainView>('HomelandBuildingListMainView');
  const { activateBtn } = list.commonWin.GetCurViewStackElement() as unknown as HomelandBuildingListNormalPanel;
  expect(activateBtn.visible).toBe(false);
  for (const { id: item, count } of consumes) await playing.gm(`give ${item} ${count}`);
  expect(activateBtn.visible).toBe(true);
  tap(activateBtn);
  // Far more material than two upgrades need, so the costs cannot be the reason for a missing
  // second level.
  for (const item of [levelUpPiece, 220, 221, 222, 223]) await playing.gm(`give ${item} 5000`);
  openWindow('HomelandBuildingDetailView', id);
  await playing.pass(0.5);
  const { starUpBtn } = viewOf<HomelandBuildingDetailView>('HomelandBuildingDetailView');
  // Both taps come before any reply. The window must wait for the second result: it is still
  // closed after 0.6 seconds, and then shows one row from level 0 to 2 instead of 0 to 1 and 1 to
  // 2.
  tap(starUpBtn);
  tap(starUpBtn);
  await playing.pass(0.6);
  expect(isOpen('HomelandBuildingStarUpView')).toBe(false);
  await playing.pass(1);
  const { list: gains } = viewOf<HomelandBuildingStarUpView>('HomelandBuildingStarUpView');
  expect(gains.dataProvider!.getItemAt(0)).toMatchObject({ id, leftLv: 0, rightLv: 2 });
  closeOthers();

  openWindow('HomelandBuildingDetailView', id);
  await playing.pass(0.5);
  // Here the details close right after the tap, so the result cannot depend on that window still
  // being open.
  tap(viewOf<HomelandBuildingDetailView>('HomelandBuildingDetailView').starUpBtn);
  closeOthers();
  await playing.pass(0.5);
  expect(isOpen('HomelandBuildingStarUpView'), 'the result appears if the player leaves before the reply').toBe(true);
  closeOthers();
});

test('without adverts, a ticket buys a single draw, and no red dot asks to watch one', async () => {
  const { GetItemCount } = GameModules.ItemModel;
  // Replaced by hand, with `call` to keep the model as `this` for all other items. The count for
  // `FREE_DRAWS` is the same in both runs, so only `supportAd` makes the difference.
  GameModules.ItemModel.GetItemCount = (id) => (id === FREE_DRAWS ? 99 : GetItemCount.call(GameModules.ItemModel, id));
  const shown = async () => {
    openWindow('HomelandRaffleView');
    await playing.pass(0.5);
    const { onceGr, adGr } = viewOf<HomelandRaffleView>('HomelandRaffleView');
    // In this order: the single draw for a ticket, the draw for an advert, and the red dot.
    const state = [onceGr.visible, adGr.visible, HomelandRaffleView.checkShowRedPoint()];
    closeOthers();
    return state;
  };
  expect(await shown()).toEqual([true, false, false]);
  AppInfo.supportAd = true;
  expect(await shown()).toEqual([false, true, true]);
  // Both changes affect the whole session and would otherwise alter the following tests.
  AppInfo.supportAd = false;
  GameModules.ItemModel.GetItemCount = GetItemCount;
});

test('the result of a draw appears even if the player leaves before the reply', async () => {
  const ticket = GameModules.Config.HomelandBaseConfig!.drawPay;
  await playing.gm(`give ${ticket} 1`);
  openWindow('HomelandRaffleView');
  await playing.pass(0.5);
  GameModules.HomelandModel.sendDraw(1, 0, 0);
  // Closed before any time passes, so the reply arrives when the window is gone. The spy is set
  // afterwards and expects exactly one reward window.
  GameModules.ViewManager.close(windowOf('HomelandRaffleView')!);
  const shown = vi.spyOn(GetRewardView, 'Open');
  await playing.pass(1);
  expect(shown).toHaveBeenCalledOnce();
  shown.mockRestore();
  closeOthers();
});

test('a resource pack gives the displayed amount', async () => {
  const [PACK, WOOD] = [183_002, 220];
  const { items } = playing.me;
  await playing.gm(`give ${PACK} 2`);
  const promised = packYield(GameModules.Config.AssetsConfig![PACK]!)!;
  // Read as a number before the use, because `items` is the live record.
  const before = items[WOOD];
  GameModules.ItemModel.sendUseItem(PACK, 2);
  await playing.pass(1);
  expect(promised.count).toBeGreaterThan(0);
  // Two packs give twice the promised amount. A used-up item may have no entry at all, hence `??
  // 0`.
  expect([items[WOOD] - before, items[PACK] ?? 0]).toEqual([2 * promised.count, 0]);
});

test('a pack is offered only for the first missing material', async () => {
  const [PACK, WOOD, NOTHING] = [183_002, 220, 181_030];
  await playing.gm(`give ${PACK} 1`);
  // More than the player can own, so both materials are missing in the first call.
  const much = 1e9;
  // The pack would help with the wood, but the first missing material has no pack, so nothing is
  // offered. With wood alone, the same pack is offered and its window opens.
  expect(
    offerPack([
      { id: NOTHING, count: much },
      { id: WOOD, count: much },
    ]),
  ).toBe(false);
  expect([offerPack([{ id: WOOD, count: much }]), isOpen('ItemUseView')]).toEqual([true, true]);
  closeOthers();
});

test('a player can offer only his pieces that have the same quality as the wanted one', async () => {
  const { Config, FashionModel } = GameModules;
  // All candidates start with quality 3. Raising `other` to 4 then leaves quality as the only
  // reason for its absence from the list.
  const [wanted, other, ...same] = FashionModel.GetSortItemList(PIECE).filter(
    (id) => Config.AssetsConfig![id]!.quality === 3,
  );
  for (const id of [wanted, other, same[0]]) await playing.gm(`give ${id} 2`);
  // The quality of the building does not count.
  Config.AssetsConfig![other]!.quality = 4;
  openWindow('HomelandExchangeChooseView', [], false, () => {}, 3, wanted);
  await playing.pass(0.5);
  const view = viewOf<HomelandExchangeChooseView>('HomelandExchangeChooseView');
  const shown = (view.list.dataProvider as ArrayCollection<{ id: number }>).source.map(({ id }) => id);
  // The wanted piece is missing although the player has two of it and its quality fits: nobody
  // offers a piece for itself.
  expect([shown.includes(same[0]), shown.includes(wanted), shown.includes(other)]).toEqual([true, false, false]);
  Config.AssetsConfig![other]!.quality = 3;
  GameModules.ViewManager.close(view);
});

test("the player's own offer of pieces comes first", async () => {
  // The index serves as `uid`, so the player's own offer is number 2 and comes last in the data.
  // The expected order 2, 0, 1 also shows that the others keep theirs.
  const offers = ['other1', 'other2', GameModules.ActorModel.actorID].map((dbid, uid) => ({
    uid,
    itemId: 1,
    exchanges: [2],
    summary: { dbid, name: '', level: 1, avatar: 0, avatarFrame: 0 },
  }));
  const listed = vi.spyOn(GameModules.AllianceModel, 'getExchangeData').mockReturnValue({ exchanges: offers } as never);
  openWindow('HomelandExchangeMainView');
  await playing.pass(1);
  const view = viewOf<HomelandExchangeMainView>('HomelandExchangeMainView');
  const board = view.commonWin.GetCurViewStackElement() as unknown as HomelandExchangeReleasePanel;
  expect((board.list.dataProvider as ArrayCollection<{ uid: number }>).source.map(({ uid }) => uid)).toEqual([2, 0, 1]);
  listed.mockRestore();
  GameModules.ViewManager.close(view);
});

test("the search finds homes by their owner's name", async () => {
  openWindow('HomelandSearchView');
  await playing.pass(2);
  const view = GameModules.ViewManager.getView(windowOf('HomelandSearchView')!) as unknown as HomelandSearchView;
  const names = () => (view.list.dataProvider as ArrayCollection<{ name: string }>).source.map(({ name }) => name);
  const [first, ...others] = names();
  // With only one home in the list, the filtered result would look the same as the full one.
  expect(others.length).toBeGreaterThan(0);
  // The spaces check that the search trims its input. The result is there right after the tap,
  // without a round trip to the server.
  view.nameInput.text = ` ${first} `;
  tap(view.searchBtn);
  expect(names()).toEqual([first]);
});

/**
 * The type argument is a claim of the caller and is not checked. The window has to be open,
 * because the assertions hide a missing one.
 */
const viewOf = <View extends BaseEuiView>(name: Parameters<typeof windowOf>[0]) =>
  GameModules.ViewManager.getView(windowOf(name)!) as View;

test('a tap on the reward of a clue only shows it, and "前往" shows the building on the map without its details', async () => {
  const [BUILDING, WORKSHOP] = [171_006, 170_021];
  const { cost } = GameModules.Config.HomelandBeautyClueConfig![BUILDING]![1]!;
  const { beautyCondition = 1 } = GameModules.Config.HomelandBaseConfig!;
  await playing.gm(`homeland ${beautyCondition}`);
  expect(panel().mapScene.areaLv, 'the open home has the areas that the server has unlocked').toBe(10);
  // Exactly the price of the clue, so the tap on its icon below can unlock it.
  await playing.gm(`give ${cost.id} ${cost.count}`);
  closeOthers();
  openWindow('HomelandClueDetailView', BUILDING);
  await playing.pass(1);
  const clue = viewOf<HomelandClueDetailView>('HomelandClueDetailView').list.getElementAt(0) as HomelandClueDetailItem;
  tap(clue.rewardGr);
  await playing.pass(1);
  const unlocked = () => GameModules.HomelandModel.getUnlocCluekMap()[BUILDING];
  // The tap on the reward must open the item tips and leave the clue locked. Only the tap on the
  // icon unlocks it.
  expect([isOpen('ItemTipsView'), unlocked()]).toEqual([true, undefined]);
  GameModules.ViewManager.close(windowOf('ItemTipsView')!);
  tap(clue.iconImg);
  await playing.pass(1);
  expect(unlocked()).toBe(1);
  closeOthers();

  // Two windows lie above the map here. The jump has to close both, or the building would stay
  // hidden behind them.
  openWindow('HomelandLevelUpPanel');
  openWindow('HomelandBuildingListMainView', 1);
  await playing.pass(1);
  const { list } = viewOf('HomelandBuildingListMainView').getSubViewByIndex(1) as HomelandBuildingListFunctionPanel;
  const cells = list.children as HomelandBuildingListFunctionItem[];
  tap(cells.find(({ data }) => data.itemData.id === WORKSHOP)!.jumpBtn);
  await playing.pass(1);
  const windows = ['HomelandLevelUpPanel', 'HomelandBuildingListMainView', 'HomelandBuildingDetailView'] as const;
  expect(windows.filter((name) => isOpen(name))).toEqual([]);
});

test("a member of the guild shortens an upgrade during a visit: its countdown is not shown above the host's building", async () => {
  const model = GameModules.HomelandModel;
  closeOthers();
  const [info] = home().collects;
  // Simulates a visit with the player's own layout under another owner. The host's home thus
  // contains a building with the same id as the upgraded workshop, which is the case that could be
  // confused.
  panel().onHomelandPlayerChangeLayout({ ...model.getMyMapSceneData()!, playerId: 'host', isSelf: false });
  await playing.pass(6);
  const upgradeTime = Date.now() + 600_000;
  playing.server.step(playing.me.id, ({ push }) => push('homeCollects', { collects: [{ ...info, upgradeTime }] }));
  await playing.pass(1);
  // The model has to accept the new end time during the visit too. Otherwise the countdown would
  // be missing after the return.
  expect(model.getCollectInfo(info.id)).toMatchObject({ upgradeTime });
  const workshop = panel().mapScene._buildingMgr.getHandlerById(info.id)!;
  expect(workshop.getBuildingUI(HomelandWorkerUI)).toBeUndefined();
  openWindow('HomelandMapPanel');
  await playing.pass(6);
  expect(panel().operateMode, 'whoever enters his home during a visit returns to it').toBe(Mode.NORMAL);
  const hideCloud = vi.spyOn(GameModules.ViewManager, 'hideCloud');
  // Takes the regular entrance, which opens the panel behind clouds. As the home is already open,
  // something has to remove them explicitly.
  wayToSystem(System.Homeland)?.();
  expect(hideCloud, 'clouds do not stay above a home that is already open').toHaveBeenCalledOnce();
  hideCloud.mockRestore();
  expect(panel().mapScene._buildingMgr.getHandlerById(info.id)!.getBuildingUI(HomelandWorkerUI)).toBeDefined();
});

test('talismans beyond the end of an upgrade are not used, also if a guild member shortens it while the player chooses', async () => {
  const [{ id }] = home().collects;
  // Searches the live record on each call, so it still finds the entry if the server has replaced
  // it.
  const info = () => home().collects.find((one) => one.id === id)!;
  const haste = 6;
  await playing.gm(`give ${haste} 200`);
  closeOthers();
  playing.server.step(playing.me.id, (context) => {
    // Exactly 100 periods of 300,000 ms. The end time is set on the server and pushed, so both
    // sides agree on it.
    info().upgradeTime = context.now + 100 * 300_000;
    context.push('homeCollects', { collects: [{ ...info() }] });
  });
  openWindow('HomelandBuildingDetailView', id);
  await playing.pass(0.5);
  tap(viewOf<HomelandBuildingDetailView>('HomelandBuildingDetailView').skipBtn);
  await playing.pass(0.5);
  // The help arrives while the window for choosing talismans is already open with the old
  // remaining time.
  playing.server.step(playing.me.id, (context) => helped(context, id));
  const before = playing.me.items[haste];
  const level = home().buildingLv[id];
  tap(viewOf<BoxLevelUpSkipView>('BoxLevelUpSkipView').btnOK);
  await playing.pass(1);
  // 90 instead of 100: the ten talismans that the help made superfluous stay in the bag, and the
  // upgrade still finishes with one level more.
  expect([before - playing.me.items[haste], home().buildingLv[id] - level]).toEqual([90, 1]);
  closeOthers();
});

test("the player's own board stays up to date when the server sends the whole home again", async () => {
  GameModules.HomelandModel.openMessageBoard();
  await playing.pass(0.5);
  const view = viewOf<HomelandMessageBoardView>('HomelandMessageBoardView');
  // The server sends the whole home again while the board is open. The message set afterwards must
  // still reach this window, so it must not hold on to outdated data.
  await playing.gm('homeland 10');
  GameModules.HomelandModel.sendChangeMsg('春风十里');
  await playing.pass(0.5);
  expect(view.noteLab.text).toBe('春风十里');
  closeOthers();
});

test('a double tap deletes only one message of the board', async () => {
  const summary = speakerOf(playing.context(), playing.me);
  const { board } = home();
  board.records = [1, 2, 3].map((uid) => ({ uid, summary, msg: `${uid}`, time: uid }));
  GameModules.HomelandModel.openMessageBoard();
  await playing.pass(1);
  const { list } = viewOf<HomelandMessageBoardView>('HomelandMessageBoardView');
  // Looks up the first row at each tap. After a deletion, it therefore hits the message that has
  // moved up.
  const remove = () => tap((list.getElementAt(0) as HomelandMessageBoardItem).deleteBtn);
  const count = () => board.records.length;
  remove();
  // Polls in small steps to catch the moment when the list shrinks, so that the second tap falls
  // directly on the next message.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(list.numElements).toBe(2);
  });
  remove();
  await playing.pass(1);
  expect(count(), 'the next message has moved up during the double tap').toBe(2);
  // A second later, a tap counts again. The number of messages goes from 3 to 2, stays at 2 and
  // then drops to 1.
  remove();
  await playing.pass(1);
  expect(count()).toBe(1);
  closeOthers();
});

test('a double tap unblocks only one player', async () => {
  const { ChatModel: chat } = GameModules;
  // Blocks three people, so that a wrongly accepted second tap would leave one instead of two.
  for (const { id } of peopleOf(playing.server, playing.server.worldOf(playing.me)).slice(0, 3))
    chat.sendBlockPlayer(id, true);
  await playing.pass(1);
  openWindow('HomelandMessageBoardBlockView');
  await playing.pass(1);
  const { list } = viewOf<HomelandMessageBoardBlockView>('HomelandMessageBoardBlockView');
  const unblock = () => tap((list.getElementAt(0) as HomelandMessageBoardBlockItem).cancelBtn);
  unblock();
  // As with the messages: the second tap comes as soon as the next row has moved up.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(list.numElements).toBe(2);
  });
  unblock();
  await playing.pass(1);
  expect(chat.getBlockList()).toHaveLength(2);
  closeOthers();
});

test('the editor of a message stays open until the player has written something', async () => {
  completePlatform();
  const written: string[] = [];
  openWindow('HomelandMessageBoardEdit', (words: string) => void written.push(words));
  await playing.pass(1);
  const editor = viewOf<HomelandMessageBoardEdit>('HomelandMessageBoardEdit');
  // Both rounds use the same editor. The empty text must neither close it nor call the callback,
  // and the second text does both once.
  for (const words of ['', '你好']) {
    editor.input.text = words;
    tap(editor.sureBtn);
    await playing.pass(1.5);
    expect([isOpen('HomelandMessageBoardEdit'), written]).toEqual(words ? [false, [words]] : [true, []]);
  }
});

test('the list of likes contains those received while the connection was lost', async () => {
  // Loads the list before the connection is lost, so the client holds a copy that is about to
  // become outdated.
  GameModules.HomelandModel.requestLikeRecord();
  await playing.pass(1);
  GameModules.OnSocketClose();
  SocketClient.ins().close();
  const summary = speakerOf(playing.context(), playing.me);
  // Added directly on the server while the client is offline, so no message about this like can
  // reach it.
  home().likes = [...home().likes, { summary, time: Date.now() }];
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  const window = GameModules.ViewManager.open(HomelandRankMainView, 2)!;
  await playing.pass(1);
  const log = window.getSubViewByIndex(2) as HomelandRankLikeLogPanel;
  // Compared with the server's current number, which includes the missed like. A list kept from
  // before the interruption would be one short.
  expect(log.list.dataProvider!.length).toBe(home().likes.length);
});
