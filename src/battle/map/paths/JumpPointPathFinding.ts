import { CellState, type GridPoint, MapCellBase } from './MapCellBase';
import { OpenList } from './OpenList';
import { PathFindingBase, wayTo } from './PathFindingBase';

/** Tiny cost per turn, so that among paths of equal length the one with fewer turns wins. */
const TURN = 0.01;
const { MOVECOST } = PathFindingBase;

const turned = (direction: number, by: number): number => (direction + by + 8) & 7;
const isDiagonal = (direction: number): boolean => (direction & 1) === 1;
const DIRECTIONS = [0, 2, 4, 6, 1, 3, 5, 7];

/** By direction: [additional direction to search if the other cell is blocked, that cell]. */
const FORCED = Array.from({ length: 8 }, (_, direction) => {
  const [look, blocked] = isDiagonal(direction) ? [2, 3] : [1, 2];
  return [1, -1].map((side) => [turned(direction, side * look), turned(direction, side * blocked)] as const);
});

class JumpPointCell extends MapCellBase<JumpPointCell> {
  /** By direction of arrival: directions to search next, straight ones first. */
  searchDirs: (readonly number[] | undefined)[] = [];
  /** By direction of arrival: whether a blocked neighbour opens an additional direction. */
  forceNeighborMap: (boolean | undefined)[] = [];
}

/** Finds paths on large open maps with jump point search, which examines only few cells. */
export class JumpPointPathFinding extends PathFindingBase<JumpPointCell> {
  private readonly open = new OpenList<JumpPointCell>();
  private goal!: JumpPointCell;
  /** The reached cell that is nearest to the target. */
  private nearest!: JumpPointCell;

  protected createCell(x: number, y: number): JumpPointCell {
    return new JumpPointCell(x, y);
  }

  protected override forget(cell: JumpPointCell): void {
    if (cell.searchDirs.length) cell.searchDirs = [];
    if (cell.forceNeighborMap.length) cell.forceNeighborMap = [];
  }

  /** Corners of the path between two positions in px. */
  getPath(x1: number, y1: number, x2: number, y2: number): GridPoint[] {
    if (!this.grid) return [];
    const { mapColPix: width, mapRowPix: height } = this.grid;
    const goal = this.getCell(Math.floor(x2 / width), Math.floor(y2 / height));
    const start = this.getCell(Math.floor(x1 / width), Math.floor(y1 / height));
    if (!start || !goal) return [];
    // If the start is blocked, the character stands at the edge of an obstacle: use the nearest free cell.
    const beside = start.CanMove ? start : this.getCell(Math.round(x1 / width), Math.round(y1 / height));
    return this.search(beside ?? start, goal);
  }

  getPathByGridPos(cx1: number, cy1: number, cx2: number, cy2: number): GridPoint[] {
    const start = this.getCell(cx1, cy1);
    const goal = this.getCell(cx2, cy2);
    return start?.CanMove && goal ? this.search(start, goal) : [];
  }

  /**
   * Returns the path with the target first and without the start. If the target cannot be reached, returns the path to the nearest cell.
   */
  private search(start: JumpPointCell, goal: JumpPointCell): GridPoint[] {
    if (start === goal) return [goal];
    if (this.reach(start, goal)) return wayTo(this.goal, start);
    const { nearest } = this;
    return nearest !== start && this.reach(start, nearest) ? wayTo(this.goal, start) : [];
  }

  private reach(start: JumpPointCell, goal: JumpPointCell): boolean {
    const { open } = this;
    this.beginSearch();
    open.clear();
    this.goal = goal;
    this.nearest = start;
    this.touch(start, goal);
    start.GCost = 0;
    open.add(start);
    for (let cell = open.take(); cell; cell = open.take()) {
      if (cell === goal) return true;
      for (const direction of this.directionsFrom(cell)) this.scan(cell, direction);
      cell.State = CellState.Closed;
    }
    return false;
  }

  /** Continues in one direction until other directions must be considered, and stores that cell. */
  private scan(from: JumpPointCell, direction: number): void {
    let cost = from.GCost;
    for (let cell = this.step(from, direction); cell; cell = this.step(cell, direction)) {
      cost += MOVECOST[direction & 1];
      if (!this.decides(cell, direction)) continue;
      this.improve(cell, from, cost, direction);
      return;
    }
  }

  private step(cell: JumpPointCell, direction: number): JumpPointCell | undefined {
    const next = this.around(cell)[direction];
    if (!next?.CanMove) return undefined;
    if (this.touch(next, this.goal) && next.HCost < this.nearest.HCost) this.nearest = next;
    return next;
  }

  private decides(cell: JumpPointCell, direction: number): boolean {
    if (cell === this.goal || this.isForced(cell, direction)) return true;
    return isDiagonal(direction) && (this.leadsOn(cell, direction - 1) || this.leadsOn(cell, turned(direction, 1)));
  }

  /** Whether a straight search must stop at a cell, because other directions open there. */
  private leadsOn(from: JumpPointCell, direction: number): boolean {
    for (let cell = this.step(from, direction); cell; cell = this.step(cell, direction))
      if (this.decides(cell, direction)) return true;
    return false;
  }

  /** Stores a cheaper path to a cell. */
  private improve(cell: JumpPointCell, from: JumpPointCell, cost: number, direction: number): void {
    const extra = from.CCost + from.MoveWeight + (from.LastDir < 0 || from.LastDir === direction ? 0 : TURN);
    if (cost + extra >= cell.GCost + cell.CCost) return;
    if (cell.State === CellState.Open) this.open.remove(cell);
    Object.assign(cell, { GCost: cost, CCost: extra, LastDir: direction, Prev: from, State: CellState.Open });
    this.open.add(cell);
  }

  // ---- cells where a path can turn

  private canMove(cell: JumpPointCell, direction: number): boolean {
    return !!this.around(cell)[direction]?.CanMove;
  }

  private forced(cell: JumpPointCell, arrival: number): number[] {
    return FORCED[arrival]
      .filter(([look, blocked]) => this.canMove(cell, look) && !this.canMove(cell, blocked))
      .map(([look]) => look);
  }

  private isForced(cell: JumpPointCell, arrival: number): boolean {
    cell.forceNeighborMap[arrival] ??= this.forced(cell, arrival).length > 0;
    return cell.forceNeighborMap[arrival];
  }

  /** At the start all directions; later only those that no other path reaches as fast. */
  private directionsFrom(cell: JumpPointCell): readonly number[] {
    const arrival = cell.LastDir;
    if (arrival < 0) return DIRECTIONS;
    cell.searchDirs[arrival] ??= [
      arrival,
      ...(isDiagonal(arrival) ? [turned(arrival, -1), turned(arrival, 1)] : []),
      ...this.forced(cell, arrival),
    ]
      .filter((direction) => this.canMove(cell, direction))
      .sort((a, b) => DIRECTIONS.indexOf(a) - DIRECTIONS.indexOf(b));
    return cell.searchDirs[arrival];
  }
}
