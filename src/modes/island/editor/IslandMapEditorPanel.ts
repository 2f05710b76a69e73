/*
 * Lets a designer paint ground tiles and place or remove buildings on a hexagonal board. The
 * chosen tool is shared state: the toolbox sets it together with the `select` marks of the
 * options, and a tap on the map reads both to decide what to change. Edits go to the tile handlers
 * and buildings of the base board, from which the export reads. Loading the configured map is
 * optional and runs in slices, so taps can fall between its steps.
 */
import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import { inSlices } from '../../../battle/map/tiles/inSlices';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { frame, type ItemTapEvent, Label, type TouchEvent } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { IslandConst } from '../IslandConst';
import { IslandUtil } from '../IslandUtil';
import { BoardScene, BuildingBoard } from '../map/BuildingBoard';
import { IslandHexTileCell, tilePictures } from '../map/IslandHexTileCell';
import { fromBackToFront } from '../map/IslandTileHandler';
import type { MapCell } from '../tables';
import { ExportIslandMapExcel } from './ExportIslandMapExcel';
import type { BuildingOption, TileOption } from './IslandEiditorCheckBox';

const { MAP_COL, MAP_ROW, MAP_RECT } = IslandConst;
const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
/** Initial zoom in percent. */
const ZOOM = 50;
const FAINT = 0.2;
/**
 * Tiles and buildings are created in batches with pauses, so that filling the board does not block
 * the screen in one go.
 */
const TILES = { count: 300, pause: 33 };
const BUILDINGS = { count: 30, pause: 33 };

/**
 * `None` has to stay 0, because `onMapClick` ignores taps while the tool is falsy.
 */
enum Tool {
  None = 0,
  Tile = 1,
  Building = 2,
  Hammer = 3,
}

export interface IslandMapEditorPanel extends IslandMapEditorPanelSkin {}
/** Map editor for designers: edits the ground of the island, places buildings and exports the map. Closing it discards the changes. */
export class IslandMapEditorPanel extends BuildingBoard {
  private readonly scene = new BoardScene();
  private selectCheckBoxType = Tool.None;
  private tileCheckBoxDatas: TileOption[] = [];
  private buildingCheckBoxDatas: BuildingOption[] = [];
  /** Scroll position from 0 to 1, kept when the zoom changes. */
  private scrolPosScale: XY = { x: 0, y: 0 };

  protected override initUI(): void {
    this._AddClick(this.oprateShowSwicthBtn, () => this.showTools(!this.oprateGroup.visible));
    this._AddClick(this.virtualTileSwitchBtn, () => this.showGrid(!this.virtualTileGroup.visible));
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.downloadExcelBtn, () => ExportIslandMapExcel.downloadExcel(this.tileHandlers));
    this.initCheckBoxs();
    this.initMap();
    this._AddChange(this.viewSlider, this.onViewSliderChange);
  }

  protected override OnOpen(): void {
    this.scene.enter(this, MAP_RECT.width, MAP_RECT.height);
    this.mapScroller.bindScene(this.scene);
    this.initViewSlider();
    this.showGrid(false);
    this.showTools(true);
    this.keepInOrder();
    // Losing the connection only shows a tip, since editing and exporting work on the local board.
    this.observe(MessageDef.SOCKET_CLOSE, () => tip(say('连接已断开，地图仍可编辑和导出')));
    // The map is loaded only if the designer agrees; otherwise the board starts empty. The grid
    // below is created in either case and does not wait for the answer.
    askInTurn([{ text: say('是否使用配置数据初始化地图') }], () => void this.initTileHandlers());
    void this.createGrid();
  }

  // ---- tools

  private showTools(isShown: boolean): void {
    this.oprateGroup.visible = isShown;
    this.oprateShowSwicthBtn.label = isShown ? say('收起工具') : say('显示工具');
  }

  private showGrid(isShown: boolean): void {
    this.virtualTileGroup.visible = isShown;
    this.virtualTileSwitchBtn.label = isShown ? say('隐藏网格') : say('显示网格');
  }

  private initCheckBoxs(): void {
    this.selectCheckBoxType = Tool.None;
    // The index of a picture serves as the resource type of its tile.
    this.tileCheckBoxDatas = tilePictures().map((_, resType) => ({ resType, select: false }));
    const rows = records(GameModules.Config.IslandBuildingConfig);
    this.buildingCheckBoxDatas = rows.map(({ id }) => ({ id, select: false }));
    this.tileList.updateData(this.tileCheckBoxDatas);
    this.buildingList.updateData(this.buildingCheckBoxDatas);
    this.hammerCheckBox.data = false;
    this._AddItemClick(this.tileList, ({ item }: ItemTapEvent) => this.onCheckBoxClick(Tool.Tile, item as TileOption));
    this._AddItemClick(this.buildingList, ({ item }: ItemTapEvent) =>
      this.onCheckBoxClick(Tool.Building, item as BuildingOption),
    );
    this._AddClick(this.hammerCheckBox, () => this.onCheckBoxClick(Tool.Hammer));
  }

  private onCheckBoxClick(tool: Tool, option?: TileOption | BuildingOption): void {
    this.selectCheckBoxType = tool;
    // Options are compared by identity, so the lists must hand back the same objects that these
    // arrays hold. At most one option in both lists stays selected; the hammer passes none, which
    // deselects them all.
    for (const one of [...this.tileCheckBoxDatas, ...this.buildingCheckBoxDatas]) one.select = one === option;
    this.tileList.updateData(this.tileCheckBoxDatas);
    this.buildingList.updateData(this.buildingCheckBoxDatas);
    // `findIndex` returns -1 for a list without the chosen option, so choosing a building also
    // takes the selection off the tile list.
    this.tileList.selectedIndex = this.tileCheckBoxDatas.findIndex(({ select }) => select);
    this.buildingList.selectedIndex = this.buildingCheckBoxDatas.findIndex(({ select }) => select);
    this.hammerCheckBox.data = tool === Tool.Hammer;
  }

  // ---- the map

  private initMap(): void {
    this.scene.rootGroup = this.scene.addChild(this.sceneLayer);
    this.mapScroller.SetTouchEvent(null, null, (event, isTap) => this.onTouchEnd(event, isTap));
  }

  /** Creates a grid. It has one column and one row more than the map. */
  private createGrid(): Promise<void> {
    // For a map of 39 by 35 cells this yields 40 × 36 = 1440 grid cells.
    const cells = Array.from({ length: MAP_COL + 1 }, (_, col) =>
      Array.from({ length: MAP_ROW + 1 }, (_, row) => ({ col, row })),
    ).flat();
    return inSlices(cells, { ...TILES, owner: this.scene }, ({ col, row }) => {
      const tile = this.virtualTileGroup.addChild(new IslandHexTileCell(col, row, 0));
      tile.alpha = FAINT;
      const label = this.virtualTileGroup.addChild(new Label(`${col},${row}`));
      Object.assign(label, { size: 30, textColor: 0xffffff, stroke: 3 });
      // Shifts the label by half its size, so that its middle lies on the tile's position.
      label.setPosition({ x: tile.x - label.width / 2, y: tile.y - label.height / 2 });
    });
  }

  /** Loads the map from the tables, without replacing tiles that the designer has already placed. */
  async initTileHandlers(): Promise<void> {
    const cells: MapCell[] = [];
    IslandUtil.traverseMapConfig((cell) => cells.push(cell));
    cells.sort(fromBackToFront);
    await inSlices(cells, { ...TILES, owner: this.scene }, ({ x, y, tileResType }) => {
      // The designer may have tapped here between two slices; a tile that exists by now is kept.
      if (!this.getTileHandler(x, y)) this.createTileHandler(x, y, tileResType);
    });
    // Buildings wait until all tiles have been handled, because a building needs every tile of its
    // footprint, and some of these come later in the order than its anchor.
    await inSlices(cells, { ...BUILDINGS, owner: this.scene }, ({ x, y, buildingId }) => {
      if (buildingId) this.tryCreateBuilding(x, y, buildingId, false);
    });
  }

  private onTouchEnd(event: TouchEvent, isTap = false): void {
    // The end of a drag also arrives here and must not edit the map.
    if (isTap) this.onMapClick(event);
  }

  private onMapClick({ stageX, stageY }: TouchEvent): void {
    const tool = this.selectCheckBoxType;
    if (!tool) return;
    // Converting to the local coordinates of the building layer accounts for scrolling and zoom
    // before the hexagon is looked up.
    const { x, y } = this.buildingGroup.globalToLocal(stageX, stageY);
    const { col, row } = CoordinateUtil.pointToOddq(x, y, OUTER_RADIUS, INNER_RADIUS);
    // Refuses the extra column and row of the grid, which are visible but not part of the map:
    // with 39 columns, the last valid column is 38.
    if (col < 0 || row < 0 || col >= MAP_COL || row >= MAP_ROW) return;
    const handler = this.getTileHandler(col, row);
    const tile = this.tileCheckBoxDatas.find(({ select }) => select);
    const building = this.buildingCheckBoxDatas.find(({ select }) => select);
    if (tool === Tool.Tile && tile) {
      if (!handler) this.createTileHandler(col, row, tile.resType);
      else if (handler.tile.resType === tile.resType) tip(say('别放相同的地块'));
      else handler.changeTileRes(tile.resType);
    } else if (tool === Tool.Building && building) {
      if (!handler) tip(say('这里没有地块，不能创建'));
      else if (handler.building) tip(say('这个地块已有建筑，不能创建'));
      else this.tryCreateBuilding(col, row, building.id, true);
    } else if (tool === Tool.Hammer && handler) {
      // A building goes first and its ground stays, so clearing an occupied cell takes two taps.
      // The building can be hit on any cell it covers.
      if (handler.building) this.destoryBuilding(handler.building.uid);
      else this.destoryTileHandler(handler);
    }
  }

  // ---- view

  /** At the lowest zoom, the whole height of the map fits on the screen. */
  private initViewSlider(): void {
    frame.afterRender(() => {
      // Rounded up so that the zoom cannot fall below the smallest scale: 0.333 gives 34 percent,
      // whereas 33 would be too small. The scale is read after rendering, when the layout is
      // known.
      this.viewSlider.minimum = Math.ceil(this.mapScroller.getDefeutMinScale() * 100);
      this.viewSlider.maximum = 100;
      this.viewSlider.value = ZOOM;
      this.onViewSliderChange();
    });
  }

  private saveMapScrolPosScale(): void {
    this.scrolPosScale = this.mapScroller.getViewportScrollScale();
  }

  private onViewSliderChange(): void {
    // The relative position must be saved before the zoom changes and restored after it, so that
    // the same part of the map stays in view. A running scroll animation is stopped in between, as
    // it would move the map away again.
    this.saveMapScrolPosScale();
    this.mapScroller.stopAnimation();
    // The slider holds percent and the scroller takes a factor: 50 becomes 0.5.
    this.mapScroller.zoom = this.viewSlider.value / 100;
    this.mapScroller.setViewportScrollByScale(this.scrolPosScale);
  }
}
