/*
 * Drives the map editor through its real interface: taps select tools and edit cells, and the rows
 * handed to the export show the result. Both tests share one view that is opened and loaded once,
 * so the second one starts with the mine and the four tiles of the small map below and depends on
 * the order of its own taps.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { tables } from '../../../../content/island/tables';
import { GameModules } from '../../../core/modules/GameModules';
import { SheetExportUtil } from '../../../core/text/SheetExportUtil';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { startUi, tap } from '../../../ui/testStage';
import { IslandUtil } from '../IslandUtil';
import { IslandHexTileCell } from '../map/IslandHexTileCell';
import { cellId } from '../territory';
import { IslandMapEditorPanel } from './IslandMapEditorPanel';

/** Indices of options in the lists, and the table id of the mine. */
const [GRASS, ROCKS, MINE, MINE_ID] = [0, 2, 1, 11];
const ground = { tileResType: GRASS, buildingId: '', name: '' };
/**
 * Replaces the export, so that no file is written and the rows can be read from the recorded call.
 */
const exported = vi.spyOn(SheetExportUtil.prototype, 'export').mockImplementation(() => {});
let view: IslandMapEditorPanel;

beforeAll(() => {
  // The mine on (3, 3) covers its anchor and the three cells above it. In an odd column these are
  // (2, 3), (3, 2) and (4, 3).
  const map = {
    2: { 3: { x: 2, y: 3, tileResType: GRASS } },
    3: { 2: { x: 3, y: 2, tileResType: GRASS }, 3: { x: 3, y: 3, tileResType: GRASS, buildingId: MINE_ID, name: 7 } },
    4: { 3: { x: 4, y: 3, tileResType: GRASS } },
  };
  startUi(features, { ...tables, IslandMapConfig: map });
  view = GameModules.ViewManager.open(IslandMapEditorPanel)!;
  frame.advance(500);
  // Confirms the question about loading the map; the time advanced afterwards lets the slices
  // finish.
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  frame.advance(500);
});

const press = (col: number, row: number): void => {
  const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
  tap(view.buildingGroup, IslandUtil.getBuildingPoint(cellId(col, row), OUTER_RADIUS, INNER_RADIUS));
};
const rows = () => {
  tap(view.downloadExcelBtn);
  return exported.mock.lastCall![0].data;
};

test('the editor exports the loaded map unchanged', () => {
  // Rows come by column and then by row, because integer keys are enumerated in ascending order.
  expect(rows()).toEqual([
    { ...ground, x: 2, y: 3 },
    { ...ground, x: 3, y: 2 },
    { ...ground, x: 3, y: 3, buildingId: MINE_ID, name: 7 },
    { ...ground, x: 4, y: 3 },
  ]);
});

test('taps place and remove tiles and buildings, and a building requires all its tiles to be free', () => {
  const has = (col: number, row: number) => !!view.getTileHandler(col, row)?.building;
  tap(view.buildingList.getElementAt(MINE)!);
  // There is no tile here yet, so the tap creates nothing.
  press(6, 2);
  expect(view.getTileHandler(6, 2)).toBeNull();

  tap(view.tileList.getElementAt(GRASS)!);
  press(6, 2);
  tap(view.tileList.getElementAt(ROCKS)!);
  press(6, 2);
  expect(view.getTileHandler(6, 2)!.tile.resType).toBe(ROCKS);

  tap(view.buildingList.getElementAt(MINE)!);
  // The cell has ground now, but the three cells above it are still empty, so the mine is refused.
  press(6, 2);
  expect(has(6, 2)).toBe(false);
  tap(view.tileList.getElementAt(GRASS)!);
  // Above an anchor in an even column lie (5, 1), (6, 1) and (7, 1). The anchor keeps its rocks,
  // and the mine is accepted all the same.
  for (const col of [5, 6, 7]) press(col, 1);
  tap(view.buildingList.getElementAt(MINE)!);
  press(6, 2);
  expect([has(6, 2), has(5, 1), has(7, 1), view.buildings.size]).toEqual([true, true, true, 2]);
  expect(rows().filter(({ buildingId }) => buildingId)).toMatchObject([
    { x: 3, y: 3, name: 7 },
    { x: 6, y: 2, name: tables.IslandBuildingConfig[MINE_ID].name },
  ]);

  tap(view.hammerCheckBox);
  // This is not the anchor, yet the whole mine disappears. The four loaded and four placed tiles
  // remain, which makes 8 rows.
  press(7, 1);
  expect([has(6, 2), view.buildings.size, rows().length]).toEqual([false, 1, 8]);
  // With the building gone, the same tap removes the tile itself and leaves 7 rows.
  press(7, 1);
  expect([view.getTileHandler(7, 1), rows().length]).toEqual([null, 7]);
});
