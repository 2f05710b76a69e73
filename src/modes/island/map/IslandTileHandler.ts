/*
 * Creates the hexagons of the island with foam along the coast, and colours them by the camp that
 * holds them. Handlers are stored by cell id and connect each tile with the building on it.
 * Colours come from the scene model in two ways: updateTileSignImg paints all tiles at once, while
 * spreadFrom gives each changed tile a time and onUpdate paints it when that time has come. Tiles
 * have to be created before either can show anything.
 */
import { inSlices } from '../../../battle/map/tiles/inSlices';
import { GameModules } from '../../../core/modules/GameModules';
import type { Container } from '../../../engine';
import { IslandUtil } from '../IslandUtil';
import type { MapCell } from '../tables';
import { cellId, neighboursOf } from '../territory';
import type { IslandBuildingCell } from './IslandBuildingCell';
import { IslandHexTileCell, standing } from './IslandHexTileCell';
import type { IslandMapScene } from './IslandMapScene';

/** Time in ms in which the new colour spreads around a captured building. */
const SPREAD = 500;
/** Height in px of the foam below the surface of a tile. */
const FOAM = 62;

/** A tile and the building on it. */
export class IslandTileHandler {
  readonly tile: IslandHexTileCell;
  building: IslandBuildingCell | null = null;

  constructor(col: number, row: number, tileResType: number, parent: Container) {
    this.tile = parent.addChild(new IslandHexTileCell(col, row, tileResType));
  }

  setBuilding(building: IslandBuildingCell | null): void {
    this.building = building;
  }

  changeTileRes(resType: number): void {
    this.tile.changeResType(resType);
  }

  destory(): void {
    this.tile.removeFromParent();
  }
}

/** Order in which cells are drawn. */
export const fromBackToFront = (a: MapCell, b: MapCell): number =>
  a.y + (a.x % 2) / 2 - (b.y + (b.x % 2) / 2) || b.x - a.x;

/** Adds foam below a tile at the coast. */
export function addFoam(layer: Container, { x, y }: IslandHexTileCell): void {
  // The foam reaches 26 px below the side of the tile, which is 36 px high. The source is set
  // last, because the picture is positioned when its loading is complete.
  layer.addChild(standing(y + IslandHexTileCell.INNER_RADIUS + FOAM, x)).source = 'wdbh_foam_png';
}

/** Manages the tiles of the island. */
export class IslandTileHandlerMgr {
  static readonly ASYNC_CREATE_TILE_COUNT_PER_FRAME = 300;
  private _scene: IslandMapScene | null = null;
  private readonly handlers = new Map<number, IslandTileHandler>();
  /** Tiles whose colour will change, with the time of the change. */
  private changing: { tile: IslandHexTileCell; at: number }[] = [];

  init(scene: IslandMapScene): void {
    this._scene = scene;
  }

  clear(): void {
    for (const handler of this.handlers.values()) handler.destory();
    this.handlers.clear();
    this.changing = [];
    // Foam belongs to no handler, so it is removed separately, while the scene is still known.
    this._scene?.foamGroup.removeChildren();
    this._scene = null;
  }

  async asynCreateHandlers(): Promise<void> {
    const scene = this._scene;
    if (!scene) return;
    const cells: MapCell[] = [];
    IslandUtil.traverseMapConfig((cell) => cells.push(cell));
    // Holds all cells before the first slice. Otherwise a neighbour that is created later would
    // look like water.
    const land = new Set(cells.map(({ x, y }) => cellId(x, y)));
    const slices = { count: IslandTileHandlerMgr.ASYNC_CREATE_TILE_COUNT_PER_FRAME, pause: 33, owner: scene };
    // Tiles are added in drawing order, so they overlap correctly from the first slice on. Odd
    // columns count half a row more: cell (1, 2) has 2.5 and comes between (2, 2) and (2, 3). In
    // the same row, the larger x comes first.
    await inSlices(cells.sort(fromBackToFront), slices, (cell) => {
      const { x, y, tileResType } = cell;
      const { tile } = this.createHandler(x, y, tileResType, scene.tileGroup);
      // One missing neighbour is enough, and a tile gets a single foam picture however many are
      // missing.
      if (neighboursOf(cellId(x, y)).some((next) => !land.has(next))) addFoam(scene.foamGroup, tile);
    });
    this.updateTileSignImg();
  }

  createHandler(col: number, row: number, tileResType: number, parent: Container): IslandTileHandler {
    const handler = new IslandTileHandler(col, row, tileResType, parent);
    this.handlers.set(cellId(col, row), handler);
    return handler;
  }

  /** Shows the ground of another round, and the colours of its camps. */
  changeRound(): void {
    // The type stays the same, but its picture is chosen from the list of the current round.
    for (const { tile } of this.handlers.values()) tile.changeResType(tile.resType);
    this.updateTileSignImg();
  }

  getHandler = (col: number, row: number): IslandTileHandler | undefined => this.handlers.get(cellId(col, row));

  private static campOf({ oddqCoordinate: { col, row } }: IslandHexTileCell): number {
    return GameModules.IslandSceneModel.getTileCamp(col, row);
  }

  updateTileSignImg(): void {
    // Every tile gets its current colour now, so waiting changes are no longer needed.
    this.changing = [];
    for (const { tile } of this.handlers.values()) tile.updateSignImgByCamp(IslandTileHandlerMgr.campOf(tile));
  }

  /** Spreads the new colour from a captured building. */
  spreadFrom(building: number, now: number): void {
    const { x, y } = IslandUtil.getBuildingPoint(
      building,
      IslandHexTileCell.OUTER_RADIUS,
      IslandHexTileCell.INNER_RADIUS,
    );
    // Compares the colour shown with the camp in the model, so the model must already know the
    // capture. A tile that still waits from an earlier spread is listed again, and the earlier
    // time decides.
    const changed = [...this.handlers.values()]
      .filter(({ tile }) => tile.camp !== IslandTileHandlerMgr.campOf(tile))
      .map(({ tile }) => ({ tile, way: Math.hypot(tile.x - x, tile.y - y) }));
    // At least 1, to avoid a division by zero when the only changed tile lies at the building's
    // own point.
    const far = Math.max(1, ...changed.map(({ way }) => way));
    // With the farthest tile at 540 px, one at 270 px changes after 250 ms and the farthest after
    // 500 ms. The given time must come from the same clock as the one passed to onUpdate.
    this.changing.push(...changed.map(({ tile, way }) => ({ tile, at: now + (way / far) * SPREAD })));
  }

  onUpdate(now: number): void {
    if (!this.changing.length) return;
    // The camp is read when the tile is due, so a second capture during the spread shows the
    // latest owner.
    for (const { tile, at } of this.changing)
      if (at <= now) tile.updateSignImgByCamp(IslandTileHandlerMgr.campOf(tile));
    // Uses the same time as the loop above, so an entry is dropped exactly when it has been
    // painted.
    this.changing = this.changing.filter(({ at }) => at > now);
  }
}
