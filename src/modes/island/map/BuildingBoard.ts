import { TileScene } from '../../../battle/map/tiles/TileScene';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Group } from '../../../engine';
import type { BuildingAreaType } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { IslandUtil } from '../IslandUtil';
import type { IslandBuildingRow } from '../tables';
import { cellId } from '../territory';
import { IslandBuildingCell } from './IslandBuildingCell';
import { IslandTileHandler } from './IslandTileHandler';

/** Column → row → tile. Null where a tile was removed. */
export type TileHandlers = Record<number, Record<number, IslandTileHandler | null>>;

/** The scene of a `BuildingBoard`. */
export class BoardScene extends TileScene {
  protected override onEnterS(_view: BaseEuiView, width: number, height: number): void {
    this.setSceneSize(width, height);
  }
}

/** Base of windows that place tiles and buildings individually, such as the editor and the tutorial. */
export abstract class BuildingBoard extends BaseEuiView {
  static override IS_FULL = true;

  readonly tileHandlers: TileHandlers = {};
  readonly buildings = new Map<number, IslandBuildingCell>();
  declare readonly tileGroup: Group;
  declare readonly buildingGroup: Group;

  protected keepInOrder(): void {
    this.observe(IslandMessageDef.UPDATE_BUILDING_RENDER_LAYER, () =>
      IslandUtil.updateContainerChildrenRenderLayer(this.buildingGroup),
    );
    this.observe(IslandMessageDef.UPDATE_TILE_RENDER_LAYER, () =>
      IslandUtil.updateContainerChildrenRenderLayer(this.tileGroup),
    );
  }

  // ---- tiles

  getTileHandler = (col: number, row: number): IslandTileHandler | null => this.tileHandlers[col]?.[row] ?? null;

  createTileHandler(col: number, row: number, resType: number): IslandTileHandler {
    this.getTileHandler(col, row)?.destory();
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

  protected makeBuilding(row: IslandBuildingRow, tiles: readonly IslandTileHandler[]): IslandBuildingCell {
    return IslandBuildingCell.create(row, this.buildingGroup, null, tiles[0], tiles);
  }

  tryCreateBuilding(col: number, row: number, id: number, showTip: boolean): IslandBuildingCell | undefined {
    const config = GameModules.Config.IslandBuildingConfig?.[id];
    const tiles = config && this.getCreateBuildingAreaTiles({ x: col, y: row }, config.selectFrame, showTip);
    if (!config || !tiles) return undefined;
    this.destoryBuilding(cellId(col, row));
    const building = this.makeBuilding(config, tiles);
    building.setTouchEnabled(false);
    this.buildings.set(building.uid, building);
    return building;
  }

  /** The tiles of a building, starting with its anchor. Undefined if a tile is missing or covered. */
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
}
