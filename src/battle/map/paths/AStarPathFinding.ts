/*
 * Searches a way over the grid from neighbour to neighbour. A request may first be answered by a
 * clear straight line; otherwise cells are expanded from the start in the order in which the open
 * list yields them. Each reached cell keeps its predecessor in Prev, from which wayTo builds the
 * path. The open list is shared by all searches of an instance, so each search empties it first.
 */
import type { XY } from '../../../core/random/MathUtils';
import { CellState, type GridPoint, MapCellBase } from './MapCellBase';
import { OpenList } from './OpenList';
import { PathFindingBase, wayTo } from './PathFindingBase';

/** Distance in px between the tested points of a line. */
const SAMPLE = 300;
const { MOVECOST } = PathFindingBase;

class AStarCell extends MapCellBase<AStarCell> {}

const between = (value: number, a: number, b: number): boolean => value >= Math.min(a, b) && value <= Math.max(a, b);

/** Finds paths cell by cell, also on tiles that are not square. */
export class AStarPathFinding extends PathFindingBase<AStarCell> {
  private readonly open = new OpenList<AStarCell>();

  protected createCell(x: number, y: number): AStarCell {
    return new AStarCell(x, y);
  }

  /**
   * Returns the path with the target first and without the start. An unreachable target gives the path to the nearest reachable cell.
   * `tryLine` first tests a straight line; `towardGoal` forbids steps away from the target.
   */
  getPathByGridPos(
    cx1: number,
    cy1: number,
    cx2: number,
    cy2: number,
    tryLine = true,
    allCells = false,
    towardGoal = false,
  ): GridPoint[] | undefined {
    const start = this.getCell(cx1, cy1);
    const goal = this.getCell(cx2, cy2);
    if (!start || !goal || start === goal) return undefined;
    // A clear line yields just the target, so it cannot serve a caller who wants all cells.
    if (tryLine && !allCells && this.isLineClear(start, goal)) return [{ X: cx2, Y: cy2 }];
    const end = this.search(start, goal, towardGoal);
    return end === start ? undefined : wayTo(end, start, allCells);
  }

  /**
   * Tests one cell per column and then one per row, since either pass alone can skip cells. For a
   * goal 1 to the right and 3 down, the first pass sees only (1, 3); the second adds (0, 1) and
   * (0, 2). The start is not tested, but the goal is.
   */
  private isLineClear({ X, Y }: AStarCell, goal: AStarCell): boolean {
    const [dx, dy] = [goal.X - X, goal.Y - Y];
    const free = (x: number, y: number) => !!this.getCell(X + x, Y + y)?.CanMove;
    for (let i = 1; i <= Math.abs(dx); i++) {
      const x = i * Math.sign(dx);
      if (!free(x, Math.floor((x * dy) / dx))) return false;
    }
    for (let i = 1; i <= Math.abs(dy); i++) {
      const y = i * Math.sign(dy);
      if (!free(Math.floor((y * dx) / dy), y)) return false;
    }
    return true;
  }

  private search(start: AStarCell, goal: AStarCell, towardGoal: boolean): AStarCell {
    const { open } = this;
    this.beginSearch();
    open.clear();
    this.touch(start, goal);
    start.GCost = 0;
    let nearest = start;
    for (let cell: AStarCell | undefined = start; cell; cell = open.take()) {
      // The goal counts when it is taken from the list, not when first seen, so a cheaper way to
      // it can still replace the first.
      if (cell === goal) return goal;
      cell.State = CellState.Closed;
      if (cell.HCost < nearest.HCost || (cell.HCost === nearest.HCost && cell.FValue < nearest.FValue)) nearest = cell;
      for (const [direction, next] of this.around(cell).entries()) {
        if (!next?.CanMove) continue;
        // Once a coordinate equals that of the goal it may not change again: from (2, 5) to (6, 5)
        // only (3, 5) is allowed, so obstacles are not bypassed.
        if (towardGoal && !(between(next.X, cell.X, goal.X) && between(next.Y, cell.Y, goal.Y))) continue;
        this.touch(next, goal);
        this.reach(next, cell, direction);
      }
    }
    return nearest;
  }

  private reach(cell: AStarCell, from: AStarCell, direction: number): void {
    const cost = from.GCost + MOVECOST[direction & 1];
    if (cell.State === CellState.Closed || cost >= cell.GCost) return;
    // The cell leaves the list before its costs change and is then added again, to be placed by
    // the new ones.
    if (cell.State === CellState.Open) this.open.remove(cell);
    cell.GCost = cost;
    // Turns and weights add up here, apart from GCost. The test above ignores them, so a way of
    // equal GCost with fewer turns does not replace a known one.
    cell.CCost = from.CCost + (direction === from.LastDir ? 0 : 1) + from.MoveWeight;
    cell.LastDir = direction;
    cell.Prev = from;
    cell.State = CellState.Open;
    this.open.add(cell);
  }

  /** Points along a line in pixels, or only its end for short lines. */
  getLinePath(x1: number, y1: number, x2: number, y2: number): XY[] {
    const length = Math.hypot(x2 - x1, y2 - y1);
    // A line of 750 px gives points at 300 and 600 px; its end is not added.
    const points = Array.from({ length: Math.floor(length / SAMPLE) }, (_, i) => {
      const share = ((i + 1) * SAMPLE) / length;
      return { x: Math.floor(x1 + (x2 - x1) * share), y: Math.floor(y1 + (y2 - y1) * share) };
    });
    return points.length ? points : [{ x: x2, y: y2 }];
  }
}
