/** Type of a map cell. */
export enum MapCellCode {
  walkable = 0,
  notcanWalk = 1,
  /** Characters are semi-transparent here. */
  shader = 2,
  safe = 3,
  prison = 4,
}

const WALKABLE = new Set([MapCellCode.walkable, MapCellCode.shader, MapCellCode.safe, MapCellCode.prison]);

/** Groups of cells between which players can walk peacefully: open land, blocked cells and the prison. */
export const chunkSideMap: Readonly<Record<number, number>> = {
  [MapCellCode.walkable]: 1,
  [MapCellCode.notcanWalk]: 2,
  [MapCellCode.shader]: 1,
  [MapCellCode.safe]: 1,
  [MapCellCode.prison]: 3,
};

/** The terrain of a map as cells. Maps with other cell shapes have subclasses. */
export class MapGrid {
  static readonly CELL_SIZE = 64;
  numRows = 0;
  numCols = 0;
  /** A cell in pixels. */
  mapColPix = MapGrid.CELL_SIZE;
  mapRowPix = MapGrid.CELL_SIZE;
  private nodes: readonly number[] = [];

  initGrid(rows: number, columns: number, nodes: readonly number[] = [], width: number, height: number): void {
    Object.assign(this, { numRows: rows, numCols: columns, nodes, mapColPix: width, mapRowPix: height });
  }

  contains(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x < this.numCols && y < this.numRows;
  }

  getNode(x: number, y: number): number {
    return this.nodes[this.numCols * y + x] ?? MapCellCode.walkable;
  }

  isWalkableTile(x: number, y: number): boolean {
    return this.contains(x, y) && WALKABLE.has(this.getNode(x, y));
  }

  /** Additional cost of leaving a cell, for path finding. */
  getMoveWeight(_x: number, _y: number): number {
    return 0;
  }

  IsHide(x: number, y: number): boolean {
    return this.getNode(x, y) === MapCellCode.shader;
  }

  IsSafeArea(x: number, y: number): boolean {
    return this.getNode(x, y) === MapCellCode.safe;
  }

  IsPrisonArea(x: number, y: number): boolean {
    return this.getNode(x, y) === MapCellCode.prison;
  }

  getNodeSide(x: number, y: number): number {
    return chunkSideMap[this.getNode(x, y)];
  }

  clearNodes(): void {
    this.nodes = [];
  }

  destruct(): void {
    this.clearNodes();
  }
}
