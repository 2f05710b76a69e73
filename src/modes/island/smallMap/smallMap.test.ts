/*
 * Plays a war and checks the way from the small map to a building's queue window, and from there
 * to player details and fights. Both tests share the session that beforeAll starts, so the second
 * one moves the map to the player's own building itself instead of relying on where the first one
 * left it. Time passes after the taps, before the windows are checked.
 */
import { beforeAll, expect, test } from 'vitest';
import { playWar } from '../../../../sandbox/island/playWar';
import type { Playing } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { closeWindow } from '../../../ui/entries/questions';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { IslandMapPanel } from '../screen/IslandMapPanel';
import type { IslandSmallMapBuildingCell } from './IslandSmallMapBuildingCell';
import { IslandSmallMapPanel } from './IslandSmallMapPanel';

let playing: Playing;
/**
 * The casts switch off type checking for the lookup, so T is only as right as the class that is
 * passed in.
 */
const shown = <T>(type: abstract new () => T): T => GameModules.ViewManager.getView(type as never) as T;

beforeAll(async () => {
  playing = await playWar();
  GameModules.IslandSceneModel.openIslandMapView();
  await playing.pass(4);
  // Closes a question that opened after the login.
  closeWindow('CostTipsView');
  await playing.pass(1);
});

test('a tap on the small map scrolls to a building', async () => {
  const map = shown(IslandMapPanel);
  tap(map.smallMap);
  await playing.pass(1);
  const panel = shown(IslandSmallMapPanel);
  const { mapScene, mapScroller, viewableSceneSlider: slider } = panel;
  expect(panel.mapScroller.getViewportScrollScale().x).toBeCloseTo(map.sceneScroller.getViewportScrollScale().x);

  const wheel = (deltaY: number, [x, y] = [360, 700]): void => {
    panel.stage!.touches.wheel(x, y, 0, deltaY);
  };
  expect([slider.value, mapScroller.zoom]).toEqual([100, 1]);
  wheel(1);
  // One step of the wheel takes 5 from the slider and 0.05 from the zoom.
  expect([slider.value, mapScroller.zoom]).toEqual([95, 0.95]);
  const { x, y } = panel.infoList.localToGlobal(20, 20);
  // The pointer is now over the legend list, and the wheel must still zoom the map: 95 becomes 90.
  wheel(1, [x, y]);
  expect(slider.value).toBe(90);
  // Twenty steps of 5 would take 100 from the remaining 90, so the slider has to stop at its
  // minimum.
  for (let i = 0; i < 20; i++) wheel(1);
  expect(slider.value).toBe(slider.minimum);
  // At the smallest zoom, the scene is exactly as high as its layer.
  expect(mapScene.height * mapScroller.zoom).toBeCloseTo(panel.sceneLayer.height);

  const home = GameModules.IslandModel.building;
  const cells = mapScene.buildingGroup.children as IslandSmallMapBuildingCell[];
  const other = cells.find(({ uid }) => uid !== home)!;
  mapScroller.setViewportPosByObject(other);
  await playing.pass(0.1);
  tap(other);
  await playing.pass(2);
  expect(isOpen('IslandSmallMapPanel')).toBe(false);
  expect(map.queueWin.isOpen()).toBe(true);
  expect(map.queueWin.buildNameLab.text).toBe(GameModules.IslandSceneModel.getBuildingUniqName(other.uid));
});

test("a tap on a fighter's head shows only his details, a tap beside it the fights", async () => {
  const map = shown(IslandMapPanel);
  map.jumpBuildingViewport(GameModules.IslandModel.building);
  await playing.pass(2);
  tap(map.queueWin.defheadList.children[0]);
  await playing.pass(1);
  // Checking both windows proves that the tap on the head does not also count as a tap on the
  // panel around it.
  expect([isOpen('OtherPlayerInfoPanel'), isOpen('IslandBattleMainWin')]).toEqual([true, false]);
  closeWindow('OtherPlayerInfoPanel');
  await playing.pass(1);
  tap(map.queueWin.defCountLabel);
  await playing.pass(1);
  expect(isOpen('IslandBattleMainWin')).toBe(true);
});
