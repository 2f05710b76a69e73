/** What a cell of the ground is like. */
export enum MapCellCode {
  walkable = 0,
  notcanWalk = 1,
  /** Figures are half hidden there. */
  shader = 2,
  safe = 3,
  prison = 4,
}

const WALKABLE = new Set([MapCellCode.walkable, MapCellCode.shader, MapCellCode.safe, MapCellCode.prison]);
const SIDES = [1, 2, 1, 1, 3];

/** The ground of a map in cells. */
export class MapGrid {
  static readonly CELL_SIZE = 64;
  numRows = 0;
  numCols = 0;
  mapColPix = MapGrid.CELL_SIZE;
  mapRowPix = MapGrid.CELL_SIZE;
  private codes: readonly number[] = [];

  initGrid(rows: number, columns: number, codes: readonly number[], width: number, height: number): void {
    Object.assign(this, { numRows: rows, numCols: columns, codes, mapColPix: width, mapRowPix: height });
  }

  contains(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.numCols && y < this.numRows;
  }

  getNode(x: number, y: number): MapCellCode {
    return this.codes[this.numCols * y + x] ?? MapCellCode.walkable;
  }

  isWalkableTile = (x: number, y: number): boolean => this.contains(x, y) && WALKABLE.has(this.getNode(x, y));
  IsHide = (x: number, y: number): boolean => this.getNode(x, y) === MapCellCode.shader;
  IsSafeArea = (x: number, y: number): boolean => this.getNode(x, y) === MapCellCode.safe;
  IsPrisonArea = (x: number, y: number): boolean => this.getNode(x, y) === MapCellCode.prison;
  getMoveWeight(_x: number, _y: number): number {
    return 0;
  }
  getNodeSide = (x: number, y: number): number => SIDES[this.getNode(x, y)];
}
