import { AStarPathFinding } from '../../../battle/map/paths/AStarPathFinding';
import type { GridPoint } from '../../../battle/map/paths/MapCellBase';
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import type { TileMapConfig } from '../../../battle/map/tiles/TileMapManager';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import type { Group } from '../../../engine';
import { Ground, type Tile } from '../ground';
import { HomelandTileDataIndex } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import { HomelandIsoTileHandler } from './HomelandIsoTileHandler';
import { HomelandMapGrid } from './HomelandMapGrid';
import type { HomelandMapScene } from './HomelandMapScene';

const { BUILDABLE, AREA } = HomelandTileDataIndex;
/** Where the path finder's eight directions are in the list of neighbours. */
const DIRECTIONS = [0, 4, 2, 7, 3, 5, 1, 6];

/** The tiles of the home that is shown: where buildings may stand, the grid for arranging, and ways for people. */
export class HomelandIsoTileMgr {
  private _mapScene: HomelandMapScene | null = null;
  /** A copy of the map's tiles, on which buildings stand. */
  ground = new Ground({});
  private _tempGround: Ground | null = null;
  private _mapGrid: HomelandMapGrid | null = null;
  private _pf: AStarPathFinding | null = null;
  private _tileHandlers: (HomelandIsoTileHandler | undefined)[][] = [];
  private readonly _tileList = new Set<HomelandIsoTileHandler>();
  private _createI = 0;
  private _createJ = 0;

  init(scene: HomelandMapScene, mapConfig: TileMapConfig): void {
    this._mapScene = scene;
    this._mapGrid = new HomelandMapGrid();
    this._pf = new AStarPathFinding();
    this.changeData(mapConfig);
  }

  changeData(mapConfig: TileMapConfig): void {
    const { _mapGrid: grid } = this;
    this.ground = new Ground(mapConfig);
    this._createI = this._createJ = 0;
    grid?.initGrid(this.ground.grid[0]?.length ?? 0, this.ground.grid.length, [], 0, 0);
    grid?.initGridData(this.ground.grid);
    this.openPaths(this._mapScene?.areaLv ?? 1);
  }

  /** People walk on the paths of all areas up to this level. */
  openPaths(areaLv: number): void {
    if (!this._mapGrid) return;
    this._mapGrid.areaLv = areaLv;
    this._pf?.initFromMap(this._mapGrid, this.getNeighbor);
  }

  clear(): void {
    this._tileHandlers = [];
    this._mapScene = this._mapGrid = this._pf = this._tempGround = null;
    MessageCenter.ins().removeAll(this);
  }

  // ---- the grid that shows

  createTile(column: number, row: number, parent?: Group): void {
    this._tileHandlers[column] ??= [];
    if (this._tileHandlers[column][row] || !parent) return;
    const handler = new HomelandIsoTileHandler();
    this._tileHandlers[column][row] = handler;
    this._tileList.add(handler);
    parent.addChild(handler.createGridBitMap(column, row));
  }

  destroyTile(column: number, row: number): void {
    const handler = this._tileHandlers[column]?.[row];
    if (!handler) return;
    this._tileHandlers[column][row] = undefined;
    this._tileList.delete(handler);
    handler.destory();
  }

  /** Makes some more tiles; true when all are there. */
  createTiles(budget: number): boolean {
    const { grid } = this.ground;
    for (let count = 0; this._mapScene && this._createI < grid.length; this._createI++, this._createJ = 0) {
      const column = grid[this._createI];
      for (; this._createJ < column.length; this._createJ++) {
        if (count++ === budget) return false;
        if (column[this._createJ][BUILDABLE]) this.createTile(this._createI, this._createJ, this._mapScene.tileGroup);
        else this.destroyTile(this._createI, this._createJ);
      }
    }
    this._createI = this._createJ = 0;
    return true;
  }

  /** Removes some tiles; true when none is left. */
  destroyTiles(budget: number): boolean {
    let count = 0;
    for (const handler of this._tileList) {
      if (count++ === budget) return false;
      this._tileList.delete(handler);
      handler.destory();
    }
    return true;
  }

  getTileHandler = ({ col, row }: Tile): HomelandIsoTileHandler | undefined => this._tileHandlers[col]?.[row];

  // ---- where buildings may stand

  updateLocalMapData(tiles: readonly Tile[], index: HomelandTileDataIndex, value: number): void {
    this.ground.write(tiles, index, value);
    this.tellLoad();
  }

  tellLoad(): void {
    dispatch(HomelandMessageDef.HOMELAND_TILE_DATA_UPDATE, this.ground.load);
  }

  setTempLocalMapData(gridData: number[][][]): void {
    this._tempGround = new Ground({ gridData });
  }

  clearTempLocalMapData(): void {
    this._tempGround = null;
  }

  canTileBuild(col: number, row: number, placeType: readonly number[], areaLv: number, useTemp = false): boolean {
    const ground = (useTemp && this._tempGround) || this.ground;
    return ground.canBuild({ col, row }, placeType, areaLv);
  }

  isTileExist = (tile: Tile): boolean => !!this.ground.at(tile);
  isTileCanBuild = (tile: Tile): boolean => this.ground.at(tile)?.[BUILDABLE] === 1;

  // ---- ways

  getNeighbor = (x: number, y: number, direction: number): { x: number; y: number } => {
    const { col, row } = IsoCoordinateUtil.getNeighbors(new StaggeredCoordinate(x, y), true)[DIRECTIONS[direction]];
    return { x: col, y: row };
  };

  findPath(fromColumn: number, fromRow: number, column: number, row: number): GridPoint[] | undefined {
    return this._pf?.getPathByGridPos(fromColumn, fromRow, column, row, false);
  }

  isWalkableTile = (column: number, row: number): boolean => !!this._mapGrid?.isWalkableTile(column, row);

  /** A tile at random that has this value, in an area that is open. */
  randomPointByType(index: HomelandTileDataIndex, value: number): { col: number; row: number } | null {
    const open = this._mapGrid?.areaLv ?? 1;
    const found = this.ground.grid.flatMap((column, col) =>
      column.flatMap((tile, row) => (tile[index] === value && tile[AREA] <= open ? [{ col, row }] : [])),
    );
    return found[Math.floor(Math.random() * found.length)] ?? null;
  }
}
