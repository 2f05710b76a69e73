import { CoordinateUtil, type OddqCoordinate } from '../tiles/CoordinateUtil';

/** A hexagon reached by the search. */
export class HexAStarNode {
  constructor(
    readonly coord: OddqCoordinate,
    public gCost = 0,
    public hCost = 0,
    public parent: HexAStarNode | null = null,
  ) {}

  getFCost(): number {
    return this.gCost + this.hCost;
  }
}

const keyOf = ({ col, row }: OddqCoordinate): string => `${col},${row}`;

/** Path finding on hexagonal boards. Each board defines which fields are accessible. */
export abstract class HexAStar {
  protected abstract getNeighbourCoords(
    node: HexAStarNode,
    start: OddqCoordinate,
    goal: OddqCoordinate,
  ): readonly OddqCoordinate[];

  heuristic(from: OddqCoordinate, to: OddqCoordinate): number {
    return CoordinateUtil.oddqDistance(from, to);
  }

  /**
   * Returns the path including start and target. Among equal paths the order of the list decides; it must not change, since the results of
   * fights depend on it.
   */
  getPath(start: HexAStarNode, goal: HexAStarNode): OddqCoordinate[] | null {
    const open = [start];
    const closed = new Set<string>();
    for (let node = open.shift(); node; node = open.sort((a, b) => a.getFCost() - b.getFCost()).shift()) {
      const key = keyOf(node.coord);
      if (key === keyOf(goal.coord)) return wayTo(node);
      closed.add(key);
      for (const coord of this.getNeighbourCoords(node, start.coord, goal.coord)) {
        const next = keyOf(coord);
        if (closed.has(next)) continue;
        const cost = node.gCost + 1;
        const known = open.find((other) => keyOf(other.coord) === next);
        if (!known) open.push(new HexAStarNode(coord, cost, this.heuristic(coord, goal.coord), node));
        else if (cost < known.gCost) Object.assign(known, { gCost: cost, parent: node });
      }
    }
    return null;
  }
}

function wayTo(goal: HexAStarNode): OddqCoordinate[] {
  const way: OddqCoordinate[] = [];
  for (let node: HexAStarNode | null = goal; node; node = node.parent) way.unshift(node.coord);
  return way;
}
