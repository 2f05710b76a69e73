import type { MapGrid } from '../MapGrid';
import type { GridPoint, MapCellBase } from './MapCellBase';

/** Neighbour of a cell in one of eight directions, for maps with non-square tiles. */
export type NeighborFunction = (x: number, y: number, direction: number) => { x: number; y: number };

/** Returns the turning points of a path, with the target first and without the start; or all of its cells. */
export function wayTo<Cell extends MapCellBase<Cell>>(goal: Cell, start: Cell, allCells = false): GridPoint[] {
  const way: GridPoint[] = [];
  let direction = -1;
  for (let cell: Cell | undefined = goal; cell && cell !== start; cell = cell.Prev) {
    if (allCells || cell.LastDir !== direction) way.push({ X: cell.X, Y: cell.Y });
    direction = cell.LastDir;
  }
  return way;
}

/** Base of path searches on a grid. Directions count clockwise from 0 (up); even ones are straight. */
export abstract class PathFindingBase<Cell extends MapCellBase<Cell>> {
  static readonly NEIGHBOR_DIR_LENGTH = 8;
  static readonly NEIGHBOR_POS_X_VALUES = [0, 1, 1, 1, 0, -1, -1, -1];
  static readonly NEIGHBOR_POS_Y_VALUES = [-1, -1, 0, 1, 1, 1, 0, -1];
  static readonly D_MOVECOST = 10;
  static readonly R_MOVECOST = 14;
  static readonly MOVECOST = [PathFindingBase.D_MOVECOST, PathFindingBase.R_MOVECOST];

  protected grid: MapGrid | undefined;
  private cells: Cell[] = [];
  private columns = 0;
  private neighborFunction: NeighborFunction | undefined;
  /** Id of the current search. Cells with an older one count as unvisited, so nothing must be cleared. */
  private tag = 0;

  protected abstract createCell(x: number, y: number): Cell;

  /** Reads a map. Reuses the cells of a previous map of the same size. */
  initFromMap(grid: MapGrid, neighborFunction?: NeighborFunction): void {
    const { numRows: rows, numCols: columns } = grid;
    const count = rows * columns;
    if (this.cells.length !== count || this.columns !== columns || this.neighborFunction !== neighborFunction)
      this.cells = Array.from({ length: count }, (_, i) => this.createCell(i % columns, Math.floor(i / columns)));
    Object.assign(this, { grid, columns, neighborFunction });
    for (const cell of this.cells) {
      cell.CanMove = grid.isWalkableTile(cell.X, cell.Y);
      cell.MoveWeight = grid.getMoveWeight(cell.X, cell.Y);
      this.forget(cell);
    }
  }

  /** Updates a cell after something was built or removed there. */
  setCanMove(x: number, y: number, canMove: boolean): void {
    const cell = this.getCell(x, y);
    if (!cell || cell.CanMove === canMove) return;
    cell.CanMove = canMove;
    for (const near of [cell, ...this.around(cell)]) if (near) this.forget(near);
  }

  /** Discards cached data about a cell that depends on its neighbours. */
  protected forget(_cell: Cell): void {}

  getNeighbor(x: number, y: number, direction: number): { x: number; y: number } {
    if (this.neighborFunction) return this.neighborFunction(x, y, direction);
    return {
      x: x + PathFindingBase.NEIGHBOR_POS_X_VALUES[direction],
      y: y + PathFindingBase.NEIGHBOR_POS_Y_VALUES[direction],
    };
  }

  protected getCell(x: number, y: number): Cell | undefined {
    return x >= 0 && x < this.columns ? this.cells[y * this.columns + x] : undefined;
  }

  /** The neighbours of a cell, by direction. */
  protected around(cell: Cell): readonly (Cell | undefined)[] {
    cell.around ??= Array.from({ length: PathFindingBase.NEIGHBOR_DIR_LENGTH }, (_, direction) => {
      const { x, y } = this.getNeighbor(cell.X, cell.Y, direction);
      return this.getCell(x, y);
    });
    return cell.around;
  }

  protected beginSearch(): void {
    this.tag++;
  }

  /** Prepares a cell for the current search. Returns true if it is reached for the first time. */
  protected touch(cell: Cell, goal: Cell): boolean {
    if (cell.MarkTag === this.tag) return false;
    cell.MarkTag = this.tag;
    cell.reset(PathFindingBase.D_MOVECOST * Math.hypot(cell.X - goal.X, cell.Y - goal.Y));
    return true;
  }
}
