import { IsoCoordinateUtil, StaggeredCoordinate } from '../../battle/map/tiles/IsoCoordinateUtil';
import type { TileMapConfig } from '../../battle/map/tiles/TileMapManager';
import type { XY } from '../../core/random/MathUtils';
import { HomelandTileDataIndex } from './HomelandConst';
import type { HomeBuildingRow } from './tables';

const { BUILDABLE, AREA, TYPE, WALKABLE } = HomelandTileDataIndex;

/** Position of a building: the column and row of its top tile, and -1 if it is mirrored. */
export interface HomelandBuildingPos {
  x: number;
  y: number;
  dir: number;
}

export type Tile = Readonly<StaggeredCoordinate>;

/** The initial position of a standard building or a sign on a map. */
export const placeOf = ({ x, y, dir = 1 }: XY & { dir?: number }): HomelandBuildingPos => ({ x, y, dir });

/** Tiles that a building covers. */
export const footprint = ({ area: [width, height] }: Pick<HomeBuildingRow, 'area'>, pos: HomelandBuildingPos): Tile[] =>
  IsoCoordinateUtil.getRectWithDir(new StaggeredCoordinate(pos.x, pos.y), width, height, pos.dir);

/** The tiles of a home, with the information which ones are covered by buildings. */
export class Ground {
  /** By column, then by row. The indices of the numbers are in `HomelandTileDataIndex`. Maps may have gaps. */
  readonly grid: (number[] | undefined)[][];
  readonly columns: number;
  readonly rows: number;
  /** Number of free tiles that buildings have covered. */
  used = 0;

  constructor(private readonly map: TileMapConfig) {
    this.grid = (map.gridData ?? []).map((column) => (column ?? []).map((tile) => tile && [...tile]));
    this.columns = map.col ?? this.grid.length;
    this.rows = map.row ?? Math.max(0, ...this.grid.map((column) => column.length));
  }

  at({ col, row }: Tile): number[] | undefined {
    return this.grid[col]?.[row];
  }

  /** Covered share of the tiles in 1/10000. */
  get load(): number {
    const { tileTotalCount: total } = this.map;
    return total ? Math.floor((this.used / total) * 10_000) : 0;
  }

  write(tiles: readonly Tile[], index: HomelandTileDataIndex, value: number): void {
    for (const tile of tiles) {
      const data = this.at(tile);
      if (!data) continue;
      // Tiles with other values than 0 and 1 can be covered, but do not count.
      if (index === BUILDABLE && data[BUILDABLE] + value === 1) {
        data[WALKABLE] = value;
        this.used += value ? -1 : 1;
      }
      data[index] = value;
    }
  }

  cover(tiles: readonly Tile[]): void {
    this.write(tiles, BUILDABLE, 0);
  }

  free(tiles: readonly Tile[]): void {
    for (const tile of tiles)
      this.write([tile], BUILDABLE, this.map.gridData?.[tile.col]?.[tile.row]?.[BUILDABLE] || 1);
  }

  canBuild(tile: Tile, placeType: readonly number[], areaLv: number): boolean {
    const data = this.at(tile);
    return !!data && data[BUILDABLE] !== 0 && areaLv >= data[AREA] && placeType.includes(data[TYPE]);
  }

  fits(tiles: readonly Tile[], placeType: readonly number[], areaLv: number): boolean {
    return tiles.every((tile) => this.canBuild(tile, placeType, areaLv));
  }
}
