import type { Stack } from '../../../ui/rows';
import { awakeNodes, nodesOf, sidesToOpen } from './graph';
import { effectsOf } from './knots';
import { levelOf, linkList, shapeOf, shapesCovering, shapeWith } from './links';
import { type PlacingTables, rearranged } from './rearranging';
import {
  type BoardsInfo,
  type BoardTables,
  type Formation,
  knotOf,
  type LinkRow,
  NONE,
  Node,
  type NodeRow,
  Share,
  valuesOf,
} from './rules';

/** Nodes and their new links, in the same order; −1 removes a link. */
export interface Placement {
  nodes: number[];
  items: number[];
}
type NodeMap = Formation['nodeMap'];

/** Changes that turn one state of a board into another. Removes a link before placing a new one. */
export function changesBetween(before: NodeMap, after: NodeMap): Placement {
  const changed = (from: NodeMap, to: NodeMap): number[] =>
    Object.keys(from)
      .map(Number)
      .filter((node) => from[node] !== to[node]);
  const [freed, laid] = [changed(before, after), changed(after, before)];
  return {
    nodes: [...freed, ...laid],
    items: [...freed.map(() => NONE), ...laid.map((node) => after[node])],
  };
}

/** Removes all links from a board. */
export function allOff({ nodeMap }: Formation): Placement {
  const nodes = Object.keys(nodeMap).map(Number);
  return { nodes, items: nodes.map(() => NONE) };
}

/** The shapes that connect a node to all its neighbours except penalty nodes. Sides without a neighbour may be open. */
function shapesFor(tables: BoardTables, row: NodeRow): number[] {
  const { safe, punishing } = sidesToOpen(tables, row);
  if (shapeWith(tables, safe) === NONE) return [];
  const barred = new Set(punishing.flatMap((side) => shapesCovering(tables, [side])));
  return shapesCovering(tables, safe).filter((shape) => !barred.has(shape));
}

/** Best free link for a node: same shape, higher level than the placed one. */
function bestFor(tables: BoardTables, row: NodeRow, placed: number | undefined, free: Map<number, number>) {
  const level = placed === undefined ? 0 : levelOf(tables, placed);
  const shapes = new Set(placed === undefined ? shapesFor(tables, row) : [shapeOf(tables, placed)]);
  return valuesOf<LinkRow>(tables.ValhallaFormationConnectItemConfig)
    .filter((link) => shapes.has(link.shape) && link.level > level && (free.get(link.id) ?? 0) > 0)
    .sort((a, b) => b.level - a.level || a.shape - b.shape)[0]?.id;
}

/**
 * Fills a board automatically with the best free links. Filling node by node can leave links unconnected, so other arrangements are tried, too.
 * Of each shape, the highest levels go to the knots with the highest rates.
 */
export function placedByItself(tables: PlacingTables, info: BoardsInfo, board: Formation): NodeMap {
  return sorted(tables, info, { ...board, nodeMap: rearranged(tables, info, filled(tables, info, board)) });
}

/** Places a link on every node where one connects all directions, and upgrades existing links. */
export function filled(tables: BoardTables, info: BoardsInfo, board: Formation): Formation {
  const free = new Map(linkList(info).map(({ id, count }: Stack) => [id, count]));
  const nodeMap = { ...board.nodeMap };
  const add = (id: number, count: number) => free.set(id, (free.get(id) ?? 0) + count);
  const order = valuesOf(nodesOf(tables, board.id))
    .filter(({ type, insertOrder }) => type === Node.Normal && insertOrder !== undefined)
    .sort((a, b) => a.insertOrder! - b.insertOrder!);
  for (const row of order) {
    const placed = nodeMap[row.id];
    const best = bestFor(tables, row, placed, free);
    if (best === undefined) continue;
    if (placed !== undefined) add(placed, 1);
    add(best, -1);
    nodeMap[row.id] = best;
  }
  return { ...board, nodeMap };
}

/** Exchanges links of the same shape: inactive nodes get the lowest levels, the best knots the highest. */
function sorted(tables: BoardTables, info: BoardsInfo, board: Formation): NodeMap {
  const awake = new Set(awakeNodes(tables, board));
  const places = Object.entries(board.nodeMap).map(([key, link]) => {
    const node = Number(key);
    const knot = knotOf(info.knot, board.id, node);
    const share = knot ? (effectsOf(tables, knot, board.element).shares[Share.All] ?? 0) : 0;
    return { node, link, share: awake.has(node) ? share : -1 / (1 + share), shape: shapeOf(tables, link) };
  });
  // Keep the order if knots are equal.
  places.sort((a, b) => a.share - b.share || a.link - b.link);
  const nodeMap = { ...board.nodeMap };
  for (const shape of new Set(places.map((place) => place.shape))) {
    const alike = places.filter((place) => place.shape === shape);
    const links = alike.map(({ link }) => link).sort((a, b) => a - b);
    for (const [i, { node }] of alike.entries()) nodeMap[node] = links[i];
  }
  return nodeMap;
}
