import { CoordinateUtil } from '../../../battle/map/tiles/CoordinateUtil';
import { inSlices } from '../../../battle/map/tiles/inSlices';
import { TileScene } from '../../../battle/map/tiles/TileScene';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame, type ItemTapEvent, Label, type TouchEvent } from '../../../engine';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { BuildingAreaType } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import { IslandBuildingCell } from '../map/IslandBuildingCell';
import { IslandHexTileCell, tilePictures } from '../map/IslandHexTileCell';
import { fromBackToFront, IslandTileHandler } from '../map/IslandTileHandler';
import type { MapCell } from '../tables';
import { cellId } from '../territory';
import { ExportIslandMapExcel, type TileHandlers } from './ExportIslandMapExcel';
import type { BuildingOption, TileOption } from './IslandEiditorCheckBox';

const { MAP_COL, MAP_ROW, MAP_RECT } = IslandConst;
const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
/** Zoom at which the editor opens, in percent. */
const ZOOM = 50;
const FAINT = 0.2;
const TILES = { count: 300, pause: 33 };
const BUILDINGS = { count: 30, pause: 33 };

enum Tool {
  None = 0,
  Tile = 1,
  Building = 2,
  Hammer = 3,
}

class EditorScene extends TileScene {
  protected override onEnterS(): void {
    this.setSceneSize(MAP_RECT.width, MAP_RECT.height);
  }
}

export interface IslandMapEditorPanel extends IslandMapEditorPanelSkin {}
/** For designers: paints the ground of the island, places its buildings, and exports the map. It exists only while the window is open. */
export class IslandMapEditorPanel extends BaseEuiView {
  static override IS_FULL = true;

  private readonly scene = new EditorScene();
  readonly tileHandlers: TileHandlers = {};
  readonly buildings = new Map<number, IslandBuildingCell>();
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
    const { UPDATE_BUILDING_RENDER_LAYER, UPDATE_TILE_RENDER_LAYER } = IslandMessageDef;
    this.scene.enter(this);
    this.mapScroller.bindScene(this.scene);
    this.initViewSlider();
    this.showGrid(false);
    this.showTools(true);
    this.observe(UPDATE_BUILDING_RENDER_LAYER, this.updateBuildingRenderLayer);
    this.observe(UPDATE_TILE_RENDER_LAYER, this.updateTileRenderLayer);
    this.observe(MessageDef.SOCKET_CLOSE, () => tip(say('连接已断开，地图仍可编辑和导出')));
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
    for (const one of [...this.tileCheckBoxDatas, ...this.buildingCheckBoxDatas]) one.select = one === option;
    this.tileList.updateData(this.tileCheckBoxDatas);
    this.buildingList.updateData(this.buildingCheckBoxDatas);
    this.hammerCheckBox.data = tool === Tool.Hammer;
  }

  // ---- the map

  private initMap(): void {
    this.scene.rootGroup = this.scene.addChild(this.sceneLayer);
    this.mapScroller.SetTouchEvent(null, null, (event, isTap) => this.onTouchEnd(event, isTap));
  }

  /** A faint grid with columns and rows, one more of each than the map has. */
  private createGrid(): Promise<void> {
    const cells = Array.from({ length: MAP_COL + 1 }, (_, col) =>
      Array.from({ length: MAP_ROW + 1 }, (_, row) => ({ col, row })),
    ).flat();
    return inSlices(cells, { ...TILES, owner: this.scene }, ({ col, row }) => {
      const tile = this.virtualTileGroup.addChild(new IslandHexTileCell(col, row, 0));
      tile.alpha = FAINT;
      const label = this.virtualTileGroup.addChild(new Label(`${col},${row}`));
      Object.assign(label, { size: 30, textColor: 0xffffff, stroke: 3 });
      label.setPosition({ x: tile.x - label.width / 2, y: tile.y - label.height / 2 });
    });
  }

  /** Loads the map of the tables. What the designer has placed already stays. */
  async initTileHandlers(): Promise<void> {
    const cells: MapCell[] = [];
    IslandUtil.traverseMapConfig((cell) => cells.push(cell));
    cells.sort(fromBackToFront);
    await inSlices(cells, { ...TILES, owner: this.scene }, ({ x, y, tileResType }) => {
      if (!this.getTileHandler(x, y)) this.createTileHandler(x, y, tileResType);
    });
    await inSlices(cells, { ...BUILDINGS, owner: this.scene }, ({ x, y, buildingId }) => {
      if (buildingId) this.tryCreateBuilding(x, y, buildingId, false);
    });
  }

  private onTouchEnd(event: TouchEvent, isTap = false): void {
    if (isTap) this.onMapClick(event);
  }

  private onMapClick({ stageX, stageY }: TouchEvent): void {
    const tool = this.selectCheckBoxType;
    if (!tool) return;
    const { x, y } = this.buildingGroup.globalToLocal(stageX, stageY);
    const { col, row } = CoordinateUtil.pointToOddq(x, y, OUTER_RADIUS, INNER_RADIUS);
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
      if (handler.building) this.destoryBuilding(handler.building.uid);
      else this.destoryTileHandler(handler);
    }
  }

  getTileHandler = (col: number, row: number): IslandTileHandler | null => this.tileHandlers[col]?.[row] ?? null;

  createTileHandler(col: number, row: number, resType: number): IslandTileHandler {
    const handler = new IslandTileHandler(col, row, resType, this.tileGroup);
    this.tileHandlers[col] ??= {};
    this.tileHandlers[col][row] = handler;
    return handler;
  }

  destoryTileHandler(handler: IslandTileHandler): void {
    const { col, row } = handler.tile.oddqCoordinate;
    this.tileHandlers[col][row] = null;
    handler.destory();
  }

  // ---- buildings

  tryCreateBuilding(col: number, row: number, id: number, showTip: boolean): void {
    const config = GameModules.Config.IslandBuildingConfig?.[id];
    const tiles = config && this.getCreateBuildingAreaTiles({ x: col, y: row }, config.selectFrame, showTip);
    if (!config || !tiles) return;
    this.destoryBuilding(cellId(col, row));
    const building = IslandBuildingCell.create(config, this.buildingGroup, null, tiles[0], tiles);
    building.setTouchEnabled(false);
    this.buildings.set(building.uid, building);
  }

  /** The tiles of a building, beginning with its anchor; undefined if one is missing or taken. */
  getCreateBuildingAreaTiles(anchor: XY, shape: BuildingAreaType, showTip: boolean): IslandTileHandler[] | undefined {
    const cells = IslandUtil.getBuildingAreaPos(anchor, shape, true);
    const tiles = cells.flatMap(({ col, row }) => this.getTileHandler(col, row) ?? []);
    const refusal =
      (tiles.length < cells.length && say('不能创建，缺少空地块')) ||
      (tiles.some(({ building }) => building) && say('不能创建，会覆盖其他建筑'));
    if (refusal && showTip) tip(refusal);
    return refusal ? undefined : tiles;
  }

  destoryBuilding(uid: number): void {
    this.buildings.get(uid)?.destory();
    this.buildings.delete(uid);
  }

  // ---- order and view

  private updateBuildingRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.buildingGroup);
  }

  private updateTileRenderLayer(): void {
    IslandUtil.updateContainerChildrenRenderLayer(this.tileGroup);
  }

  /** The whole height of the map fits on the screen at the lowest zoom. */
  private initViewSlider(): void {
    frame.afterRender(() => {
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
    this.saveMapScrolPosScale();
    this.mapScroller.stopAnimation();
    this.mapScroller.zoom = this.viewSlider.value / 100;
    this.mapScroller.setViewportScrollByScale(this.scrolPosScale);
  }
}
