import { MapGrid } from '../../../battle/map/MapGrid';
import type { Ground } from '../ground';
import { HomelandTileDataIndex } from '../HomelandConst';

const { TYPE, AREA } = HomelandTileDataIndex;
const PATH = 3;

/** The walkable tiles of a home, for the path finder. Locked areas are not walkable. */
export class HomelandMapGrid extends MapGrid {
  /** The highest area level with open paths. */
  areaLv = Number.POSITIVE_INFINITY;
  private _gridData: Ground['grid'] = [];

  initGridData(gridData: Ground['grid']): void {
    this._gridData = gridData;
  }

  private tile = (column: number, row: number): readonly number[] | undefined => this._gridData[column]?.[row];

  override getNode(): number {
    return 0;
  }

  override isWalkableTile(column: number, row: number): boolean {
    const tile = this.tile(column, row);
    return tile?.[TYPE] === PATH && tile[AREA] <= this.areaLv;
  }

  /** Does nothing: the grid reads the original tiles directly. */
  updateGridData(column: number, row: number, _tile: readonly number[]): boolean {
    return !!this.tile(column, row);
  }

  override IsHide(): boolean {
    return false;
  }

  override getNodeSide(): number {
    return 0;
  }
}
