import type { XY } from '../../../core/random/MathUtils';
import { RivalPlace, RivalStage } from '../constants';
import type { RivalTables } from '../tables';

/** A circle that characters cannot enter: around the flag or a core. */
export interface Barrier {
  center: XY;
  radius: number;
  type: number;
  id: number;
}

/** The data that determines where a character can stand. */
export interface Land {
  width: number;
  height: number;
  moveRadius: number;
  barriers: readonly Barrier[];
}

/** Neighbours of each point, with the distance. */
export type Graph = ReadonlyMap<XY, readonly { node: XY; cost: number }[]>;

const POINTS = 12;
/** Distance in px between a path and the circles beside it. */
const GAP = 4;
/** Distance in px below which two points count as equal. */
const SAME = 1;

export const distance = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);
const isAt = (a: XY, b: XY): boolean => a.x === b.x && a.y === b.y;

/** The blocked circles of a map: the flag, and the cores during their stage. */
export function barriersOf(tables: RivalTables, stage: number): Barrier[] {
  const circles = (type: RivalPlace): Barrier[] => {
    const radius = tables.CrossRivalSceneItemConfig?.[type]?.prohibitRadius ?? 0;
    return Object.values(tables.CrossRivalPositionConfig?.[type] ?? {}).flatMap((row, i) =>
      row ? [{ center: row.position, radius, type, id: type === RivalPlace.Flag ? 0 : i + 1 }] : [],
    );
  };
  return [...circles(RivalPlace.Flag), ...(stage === RivalStage.Flag ? [] : circles(RivalPlace.Core))];
}

export const isWalkable = ({ width, height, moveRadius, barriers }: Land, x: number, y: number): boolean =>
  x >= moveRadius &&
  y >= moveRadius &&
  x <= width - moveRadius &&
  y <= height - moveRadius &&
  barriers.every(({ center, radius }) => distance(center, { x, y }) >= radius);

/** Whether a path crosses a barrier. A path may end or begin in one, for example at the core that the character attacks. */
export const crosses = ({ barriers }: Land, path: readonly XY[]): boolean =>
  path
    .slice(1)
    .some((to, i) =>
      barriers.some(
        ({ center, radius }) =>
          toLine(center, path[i], to) < radius - SAME && [path[i], to].every((end) => distance(center, end) >= radius),
      ),
    );

/** Finds the shortest path through a graph that contains `goal`. Returns it from the goal to the start, or an empty list. */
export function searchPath(start: XY, goal: XY, graph: Graph, heuristic: (a: XY, b: XY) => number): XY[] {
  const open = [{ node: start, g: 0, f: heuristic(start, goal) }];
  const closed: XY[] = [];
  const cameFrom = new Map<XY, XY>();
  while (open.length) {
    open.sort((a, b) => a.f - b.f);
    const { node, g } = open.shift()!;
    if (isAt(node, goal)) {
      const way: XY[] = [];
      for (let at: XY | undefined = node; at; at = cameFrom.get(at)) way.push(at);
      return way;
    }
    closed.push(node);
    for (const edge of graph.get(node) ?? []) {
      if (closed.some((other) => isAt(other, edge.node))) continue;
      const reached = g + edge.cost;
      const listed = open.find((other) => isAt(other.node, edge.node));
      if (listed && reached >= listed.g) continue;
      cameFrom.set(edge.node, node);
      const found = { node: edge.node, g: reached, f: reached + heuristic(edge.node, goal) };
      if (listed) Object.assign(listed, found);
      else open.push(found);
    }
  }
  return [];
}

/** The point of a segment that is nearest to a point. */
export function nearestOn(point: XY, a: XY, b: XY): XY {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const length = dx * dx + dy * dy;
  const t = length ? Math.max(0, Math.min(1, ((point.x - a.x) * dx + (point.y - a.y) * dy) / length)) : 0;
  return { x: a.x + t * dx, y: a.y + t * dy };
}

/** Distance between a point and a segment. */
export const toLine = (point: XY, a: XY, b: XY): number => distance(nearestOn(point, a, b), point);

/** Finds paths around the circles of a map. Client and server use the same search. */
export class Ways {
  /** The points around all circles and their connections, by body radius. */
  private readonly graphs = new Map<number, Graph>();

  constructor(readonly barriers: readonly Barrier[]) {}

  /**
   * Finds a path for a body of this radius. Returns it from `to` back to `from`, or an empty list. The centre of a circle is a valid
   * target, but the caller must stop at its edge. Other points in a circle can be reached only if the caller stops before them
   * (`stops`), for example at the defender of a core.
   */
  find(body: number, from: XY, to: XY, stops = false): XY[] {
    if (!stops && this.barriers.some(({ center, radius }) => !isAt(center, to) && distance(center, to) < radius))
      return [];
    const start = this.outside(body, from, to);
    const goal = this.outside(body, to, from);
    const way = this.isFree(body, start, goal) ? [goal, start] : this.around(body, start, goal);
    if (!way.length) return [];
    const turns = way.filter((point) => distance(point, to) >= SAME && distance(point, from) >= SAME);
    return [to, ...turns, from];
  }

  private isFree = (body: number, a: XY, b: XY): boolean =>
    this.barriers.every(({ center, radius }) => toLine(center, a, b) >= radius + body);

  /**
   * Returns the nearest point outside the circle that contains `point`. For the centre of a circle: the point in the direction of `other`.
   */
  private outside(body: number, point: XY, other: XY): XY {
    const circle = this.barriers.find(({ center, radius }) => distance(center, point) < radius + body);
    if (!circle) return point;
    const { center, radius } = circle;
    const way = distance(center, point) >= SAME ? point : other;
    const turn = Math.atan2(way.y - center.y, way.x - center.x);
    const far = radius + body + GAP;
    return { x: center.x + Math.cos(turn) * far, y: center.y + Math.sin(turn) * far };
  }

  private around(body: number, start: XY, goal: XY): XY[] {
    const fixed = this.graphOf(body);
    const graph = new Map(fixed);
    const near = (point: XY) => [...fixed.keys()].filter((node) => this.isFree(body, point, node));
    graph.set(
      start,
      near(start).map((node) => ({ node, cost: distance(start, node) })),
    );
    for (const node of near(goal))
      graph.set(node, [...(fixed.get(node) ?? []), { node: goal, cost: distance(node, goal) }]);
    return searchPath(start, goal, graph, distance);
  }

  private graphOf(body: number): Graph {
    const known = this.graphs.get(body);
    if (known) return known;
    const nodes = this.barriers.flatMap(({ center, radius }) => {
      // The lines between neighbouring points must stay outside the circle, too.
      const far = (radius + body + GAP) / Math.cos(Math.PI / POINTS);
      return Array.from({ length: POINTS }, (_, i): XY => {
        const turn = (2 * Math.PI * i) / POINTS;
        return { x: center.x + Math.cos(turn) * far, y: center.y + Math.sin(turn) * far };
      });
    });
    const graph: Graph = new Map(
      nodes.map((node) => [
        node,
        nodes
          .filter((other) => other !== node && this.isFree(body, node, other))
          .map((other) => ({ node: other, cost: distance(node, other) })),
      ]),
    );
    this.graphs.set(body, graph);
    return graph;
  }
}
