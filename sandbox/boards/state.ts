/*
 * Holds the lookups and changes of a player's boards that the request handlers share. Lookups
 * check the ids from the client and refuse what the player does not have, so handlers can use the
 * result directly. Knots are replaced by new objects, while boards are changed in place by their
 * callers.
 */
import { linkRow, placedLinks } from '../../src/modes/valhalla/boards/links';
import {
  BOARDS,
  type BoardsInfo,
  type Formation,
  formationOf,
  type Knot,
  knotOf,
  newFormation,
} from '../../src/modes/valhalla/boards/rules';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import type { Stack } from '../items/counts';

declare module '../core/records' {
  interface Player {
    boards: BoardsInfo;
  }
}

export const MOST_ID = 2 ** 31;
export const isOpen = ({ player, tables }: Context): boolean =>
  !!tables.ValhallaFormationBaseConfig && player.unlock.unlocked.includes(BOARDS);

export function boardFor({ player }: Context, id: unknown): Formation {
  const board = formationOf(player.boards, whole(id, 1, MOST_ID));
  if (!board) throw new Refusal('这座法阵尚未开启');
  return board;
}

export function knotFor({ player }: Context, formation: unknown, node: unknown): Knot {
  const knot = knotOf(player.boards.knot, whole(formation, 1, MOST_ID), whole(node, 1, MOST_ID));
  if (!knot) throw new Refusal('没有这处阵眼');
  return knot;
}

/**
 * Finds the knot by board and node together, because the node id alone does not identify it here.
 * A knot without a match is not added.
 */
export function putKnot({ player }: Context, knot: Knot): Knot {
  player.boards.knot = player.boards.knot.map((one) => (one.mapId === knot.mapId && one.id === knot.id ? knot : one));
  return knot;
}

/**
 * Does not check whether the board is already open; callers must do so, or it would be added
 * twice.
 */
export function openBoard(context: Context, id: number): Formation {
  const { formation, knots } = newFormation(context.tables, id);
  context.player.boards.formation.push(formation);
  context.player.boards.knot.push(...knots);
  return formation;
}

// ---- links

/** Changes the numbers of links and sends them to the client. Links on a board cannot be removed. */
export function changeLinks(context: Context, changes: readonly Stack[]): void {
  const { boards } = context.player;
  const counts = new Map(boards.connect.map(({ id, count }) => [id, count]));
  for (const { id, count } of changes) {
    if (!linkRow(context.tables, id)) throw new Refusal('没有这种阵纹');
    counts.set(id, (counts.get(id) ?? 0) + count);
  }
  const placed = placedLinks(boards);
  // Checked on the final sums: with 5 owned and 3 placed, removing 2 passes and removing 3 is
  // refused. The record is written only afterwards.
  if (changes.some(({ id }) => counts.get(id)! < (placed.get(id) ?? 0))) throw new Refusal('阵纹数量不足');
  boards.connect = [...counts].flatMap(([id, count]) => (count > 0 ? [{ id, count }] : []));
  // A link changed several times is sent once, with its new total, including 0 when none are left.
  const changed = new Set(changes.map(({ id }) => id));
  context.push('links', { connects: [...changed].map((id) => ({ id, count: counts.get(id)! })) });
}
