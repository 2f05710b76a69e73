/** Column and row of a cell. */
export interface GridPoint {
  X: number;
  Y: number;
}

export enum CellState {
  Untouched = 0,
  Closed = 1,
  Open = 2,
}

/** Cell data of a path search. */
export class MapCellBase<Cell> implements GridPoint {
  CanMove = true;
  /** Additional cost of leaving the cell. */
  MoveWeight = 0;
  /** Path cost from the start, estimated cost to the target, and additional costs for turns and terrain. */
  GCost = 0;
  HCost = 0;
  CCost = 0;
  State = CellState.Untouched;
  MarkTag = 0;
  /** The direction from which the cell was reached, and the previous cell. */
  LastDir = -1;
  Prev: Cell | undefined;
  around: readonly (Cell | undefined)[] | undefined;

  constructor(
    readonly X: number,
    readonly Y: number,
  ) {}

  get FValue(): number {
    return this.GCost + this.HCost + this.CCost;
  }

  reset(heuristic: number): void {
    this.State = CellState.Untouched;
    this.GCost = Number.POSITIVE_INFINITY;
    this.CCost = 0;
    this.HCost = heuristic;
    this.LastDir = -1;
    this.Prev = undefined;
  }
}
