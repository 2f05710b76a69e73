import { DIRECTIONS, opposite } from './cells';
import { levelOf, punished, shapeOf, sidesOf } from './links';
import { type BoardTables, type Formation, Node, type NodeRow, START } from './rules';

/** A board with its links. */
export type Board = Pick<Formation, 'id' | 'nodeMap'>;
type Nodes = Record<number | string, NodeRow | undefined>;
/** Node → the directions of its connections. */
export type Lines = Map<number, Set<number>>;

export const nodesOf = (tables: BoardTables, formation: number): Nodes =>
  tables.ValhallaFormationKnotConfig?.[formation] ?? {};

/** Normal nodes are open on the sides of their link, all others on every side. */
export function isOpenTo(tables: BoardTables, { id, nodeMap }: Board, node: number, direction: number): boolean {
  const row = nodesOf(tables, id)[node];
  if (!row) return false;
  const link = nodeMap[node];
  return row.type !== Node.Normal || (link !== undefined && sidesOf(tables, shapeOf(tables, link)).includes(direction));
}

/** Visits all nodes connected to the start, the nearest first. Adjacent empty normal nodes are passed to `edge`. */
function walk(tables: BoardTables, board: Board, edge?: Set<number>): number[] {
  const nodes = nodesOf(tables, board.id);
  if (!nodes[START]) return [];
  const found = new Set([START]);
  for (const node of found)
    for (const direction of DIRECTIONS) {
      const next = nodes[node]!.shapeC[direction]?.[0];
      if (next === undefined || !isOpenTo(tables, board, node, direction)) continue;
      if (isOpenTo(tables, board, next, opposite(direction))) found.add(next);
      else if (nodes[next]?.type === Node.Normal && board.nodeMap[next] === undefined) edge?.add(next);
    }
  return [...found];
}

/** The active nodes: all that are connected to the start. */
export const awakeNodes = (tables: BoardTables, board: Board): number[] => walk(tables, board);

/** The empty nodes on which a link would be connected to the active ones. */
export function nodesInReach(tables: BoardTables, board: Board): number[] {
  const edge = new Set<number>();
  walk(tables, board, edge);
  return [...edge];
}

/** Normal nodes without a link. */
export const emptyNodes = (tables: BoardTables, { id, nodeMap }: Board): NodeRow[] =>
  (Object.values(nodesOf(tables, id)) as NodeRow[]).filter(
    (row) => row.type === Node.Normal && nodeMap[row.id] === undefined,
  );

/** Reduction of all link levels by active penalty nodes; 0 or negative. */
export const punishOf = (tables: BoardTables, board: Board, awake = awakeNodes(tables, board)): number =>
  awake.reduce((sum, node) => {
    const row = nodesOf(tables, board.id)[node];
    return sum + (row?.type === Node.Punish ? (row.punishLevel ?? 0) : 0);
  }, 0);

/** Links on active nodes, the only ones that count. */
export const awakeLinks = (
  tables: BoardTables,
  board: Board,
  awake = awakeNodes(tables, board),
): [node: number, link: number][] =>
  awake.flatMap((node) => (board.nodeMap[node] === undefined ? [] : [[node, board.nodeMap[node]] as [number, number]]));

/** The level of a board: the sum of the levels of all active links. */
export function boardLevel(tables: BoardTables, board: Board, awake = awakeNodes(tables, board)): number {
  const punish = punishOf(tables, board, awake);
  return awakeLinks(tables, board, awake).reduce((sum, [, link]) => sum + punished(levelOf(tables, link), punish), 0);
}

/** Sides of a node with a connection: those without a penalty, and those that would activate a penalty node. */
export function sidesToOpen(tables: BoardTables, row: NodeRow): { safe: number[]; punishing: number[] } {
  const nodes = nodesOf(tables, row.mapId);
  const leading = DIRECTIONS.filter((direction) => row.shapeS[direction]?.length);
  const punishes = (direction: number): boolean =>
    row.shapeS[direction]!.some((node) => nodes[node]?.type === Node.Punish);
  return { safe: leading.filter((one) => !punishes(one)), punishing: leading.filter(punishes) };
}

// ---- connections between nodes

const draw = (lines: Lines, node: number, direction: number): void => {
  lines.set(node, (lines.get(node) ?? new Set()).add(direction));
};

const copyOf = (lines: Lines): Lines => new Map([...lines].map(([node, directions]) => [node, new Set(directions)]));

/** Finds routes through path nodes to a target and adds them to `lines`; undefined if there is none. Skips path nodes already tried. */
function routes(
  tables: BoardTables,
  board: Board,
  [from, direction, to]: [from: number, direction: number, to: number],
  target: number,
  tried: Set<number>,
  lines: Lines,
): Lines | undefined {
  const row = nodesOf(tables, board.id)[to];
  if (!row || tried.has(to)) return undefined;
  let extended = copyOf(lines);
  draw(extended, from, direction);
  draw(extended, to, opposite(direction));
  if (to === target) return isOpenTo(tables, board, to, opposite(direction)) ? extended : undefined;
  if (row.type !== Node.Path) return undefined;
  tried.add(to);
  let isJoined = false;
  for (const next of DIRECTIONS) {
    const node = row.shapeC[next]?.[0];
    const found = node !== undefined && routes(tables, board, [to, next, node], target, tried, extended);
    if (!found) continue;
    extended = found;
    isJoined = true;
  }
  return isJoined ? extended : undefined;
}

export function linesOf(tables: BoardTables, board: Board): Lines {
  const nodes = nodesOf(tables, board.id);
  let lines: Lines = new Map();
  const found = new Set(nodes[START] ? [START] : []);
  for (const node of found)
    for (const direction of DIRECTIONS) {
      const next = nodes[node]?.shapeC[direction]?.[0];
      const targets = nodes[node]?.shapeS[direction];
      if (next === undefined || !targets?.length || !isOpenTo(tables, board, node, direction)) continue;
      if (next === targets[0]) {
        if (!isOpenTo(tables, board, next, opposite(direction))) continue;
        draw(lines, node, direction);
        found.add(next);
        continue;
      }
      for (const target of targets) {
        const joined = routes(tables, board, [node, direction, next], target, new Set([node]), lines);
        if (!joined) continue;
        lines = joined;
        found.add(target);
      }
    }
  return lines;
}
