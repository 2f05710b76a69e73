import { IsoCoordinateUtil, StaggeredCoordinate } from '../../battle/map/tiles/IsoCoordinateUtil';
import type { TileMapConfig } from '../../battle/map/tiles/TileMapManager';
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

/** Tiles that a building covers. */
export const footprint = ({ area: [width, height] }: Pick<HomeBuildingRow, 'area'>, pos: HomelandBuildingPos): Tile[] =>
  IsoCoordinateUtil.getRectWithDir(new StaggeredCoordinate(pos.x, pos.y), width, height, pos.dir);

/** The tiles of a home, with the information which ones are covered by buildings. */
export class Ground {
  /** By column, then by row. The indices of the numbers are in `HomelandTileDataIndex`. */
  readonly grid: number[][][];
  private readonly total: number;
  /** Number of tiles covered by buildings. */
  used = 0;

  constructor({ gridData = [], tileTotalCount = 0 }: TileMapConfig) {
    this.grid = gridData.map((column) => column.map((tile) => [...tile]));
    this.total = tileTotalCount;
  }

  at({ col, row }: Tile): number[] | undefined {
    return this.grid[col]?.[row];
  }

  /** Covered share of the tiles in 1/10000. */
  get load(): number {
    return this.total ? Math.floor((this.used / this.total) * 10_000) : 0;
  }

  write(tiles: readonly Tile[], index: HomelandTileDataIndex, value: number): void {
    for (const tile of tiles) {
      const data = this.at(tile);
      if (!data) continue;
      if (index === BUILDABLE && data[BUILDABLE] !== value) {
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
    this.write(tiles, BUILDABLE, 1);
  }

  canBuild(tile: Tile, placeType: readonly number[], areaLv: number): boolean {
    const data = this.at(tile);
    return !!data && data[BUILDABLE] === 1 && areaLv >= data[AREA] && placeType.includes(data[TYPE]);
  }

  fits(tiles: readonly Tile[], placeType: readonly number[], areaLv: number): boolean {
    return tiles.every((tile) => this.canBuild(tile, placeType, areaLv));
  }
}
