/*
 * Keeps one `Ground` as the common source for building checks, the visible grid and path finding.
 * `init` has to come first, because `changeData` only fills the walkable grid and the path finder
 * if they exist. `changeData` then replaces the ground, hands its tile array to the walkable grid
 * and sets up the path finder from that. Pictures come and go in slices: the caller repeats
 * `createTiles` or `destroyTiles` with a budget until the result is true.
 */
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
/** Order of the neighbours from `IsoCoordinateUtil` that the path finder expects. */
const DIRECTIONS = [0, 4, 2, 7, 3, 5, 1, 6];

/** The tiles of the current home: free tiles for buildings, the visible grid, and paths for characters. */
export class HomelandIsoTileMgr {
  private _mapScene: HomelandMapScene | null = null;
  /** The tiles of the map, with the information which ones are covered. */
  ground = new Ground({});
  /**
   * Second ground made from tiles handed over by the caller. Only `canTileBuild` with `useTemp`
   * asks it, and while it is null the real ground answers instead.
   */
  private _tempGround: Ground | null = null;
  private _mapGrid: HomelandMapGrid | null = null;
  private _pf: AStarPathFinding | null = null;
  /**
   * Handlers by column and row, for lookups. `_tileList` holds handlers without positions, so
   * removal can go on after `clear` has emptied this table.
   */
  private _tileHandlers: (HomelandIsoTileHandler | undefined)[][] = [];
  private readonly _tileList = new Set<HomelandIsoTileHandler>();
  /**
   * Column and row where the next call of `createTiles` goes on.
   */
  private _createI = 0;
  private _createJ = 0;

  init(scene: HomelandMapScene, mapConfig: TileMapConfig): void {
    this._mapScene = scene;
    this._mapGrid = new HomelandMapGrid();
    this._pf = new AStarPathFinding();
    this.changeData(mapConfig);
  }

  /**
   * Existing pictures are not removed here. The cursor returns to the start, and the next run of
   * `createTiles` over the new map adds missing tiles and removes those that are not buildable.
   * `openPaths` comes last because the path finder is initialised from the grid filled just
   * before.
   */
  changeData(mapConfig: TileMapConfig): void {
    const { _mapGrid: grid } = this;
    this.ground = new Ground(mapConfig);
    this._createI = this._createJ = 0;
    grid?.initGrid(this.ground.rows, this.ground.columns, [], 0, 0);
    grid?.initGridData(this.ground.grid);
    this.openPaths(this._mapScene?.areaLv ?? 1);
  }

  /** Opens the paths of all areas up to this level. */
  openPaths(areaLv: number): void {
    if (!this._mapGrid) return;
    // Must precede the initialisation, since `isWalkableTile` compares the area of a tile with
    // this level.
    this._mapGrid.areaLv = areaLv;
    this._pf?.initFromMap(this._mapGrid, this.getNeighbor);
  }

  /**
   * `_tileList` keeps its handlers, so `destroyTiles` can still take their pictures away
   * afterwards. Without a scene, `createTiles` creates nothing and returns true.
   */
  clear(): void {
    this._tileHandlers = [];
    this._mapScene = this._mapGrid = this._pf = this._tempGround = null;
    MessageCenter.ins().removeAll(this);
  }

  // ---- visible grid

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

  /** Creates a part of the tiles. Returns true when all exist. */
  createTiles(budget: number): boolean {
    const { grid, columns, rows } = this.ground;
    for (let count = 0; this._mapScene && this._createI < columns; this._createI++, this._createJ = 0) {
      const column = grid[this._createI];
      for (; this._createJ < rows; this._createJ++) {
        // Stops before the tile is handled and leaves the cursor on it, so none is skipped. With 2
        // columns, 4 rows and a budget of 3, the calls handle 3, 3 and 2 tiles, and the third
        // returns true.
        if (count++ === budget) return false;
        if (column?.[this._createJ]?.[BUILDABLE])
          this.createTile(this._createI, this._createJ, this._mapScene.tileGroup);
        else this.destroyTile(this._createI, this._createJ);
      }
    }
    this._createI = this._createJ = 0;
    return true;
  }

  /** Removes a part of the tiles. Returns true when none are left. */
  destroyTiles(budget: number): boolean {
    let count = 0;
    for (const handler of this._tileList) {
      if (count++ === budget) return false;
      // A `Set` may lose the current entry during iteration without skipping others. Whatever the
      // budget leaves over stays in the set for the next call.
      this._tileList.delete(handler);
      handler.destory();
    }
    return true;
  }

  getTileHandler = ({ col, row }: Tile): HomelandIsoTileHandler | undefined => this._tileHandlers[col]?.[row];

  // ---- positions for buildings

  updateLocalMapData(tiles: readonly Tile[], index: HomelandTileDataIndex, value: number): void {
    // Written before the message goes out, so that listeners receive the load after the change.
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

  // ---- paths

  getNeighbor = (x: number, y: number, direction: number): { x: number; y: number } => {
    // Translates the numbering of the path finder: its direction 1 is entry 4 of the neighbour
    // list, its direction 3 is entry 7.
    const { col, row } = IsoCoordinateUtil.getNeighbors(new StaggeredCoordinate(x, y), true)[DIRECTIONS[direction]];
    return { x: col, y: row };
  };

  findPath(fromColumn: number, fromRow: number, column: number, row: number): GridPoint[] | undefined {
    return this._pf?.getPathByGridPos(fromColumn, fromRow, column, row, false);
  }

  isWalkableTile = (column: number, row: number): boolean => !!this._mapGrid?.isWalkableTile(column, row);

  /** Returns a random tile of an unlocked area with this value. */
  randomPointByType(index: HomelandTileDataIndex, value: number): { col: number; row: number } | null {
    const open = this._mapGrid?.areaLv ?? 1;
    const found = this.ground.grid.flatMap((column, col) =>
      column.flatMap((tile, row) => (tile?.[index] === value && tile[AREA] <= open ? [{ col, row }] : [])),
    );
    // With 4 matches and a random value of 0.6, index 2 is taken. Without matches the index is 0
    // in an empty list, which gives null.
    return found[Math.floor(Math.random() * found.length)] ?? null;
  }
}
