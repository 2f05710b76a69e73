import { BOARD } from './geometry';

// Merging, falling and the board as a text, without pictures.

export interface Defender {
  /** Identifies the defender for the screen, also after he has moved. */
  readonly uid: number;
  type: number;
  lv: number;
  x: number;
  /** -1 in a tower. */
  y: number;
}

/** Defenders by the index of their cell. */
export type Board = Map<number, Defender>;
/** Type and level of defenders by the index of their cell. */
export type Placed = Record<number, { type: number; lv: number }>;

/** Number of equal defenders that merge. */
export const LEAST = 3;
export const [LEFT_TOWER, RIGHT_TOWER] = [-6, -1];
const CELLS = BOARD.columns * BOARD.rows;

export const indexOf = (x: number, y: number): number => x + BOARD.columns * y;
export const cellOf = (index: number): { x: number; y: number } => ({
  x: (index + BOARD.columns) % BOARD.columns,
  y: Math.floor(index / BOARD.columns),
});
export const isTower = (x: number, y: number): boolean => y === -1 && (x === 0 || x === BOARD.columns - 1);

/** The defender in a cell. Row -1 contains the towers. */
export const at = (board: Board, x: number, y: number): Defender | undefined =>
  x < 0 || x >= BOARD.columns ? undefined : board.get(indexOf(x, y));

export function put(board: Board, defender: Defender, x: number, y: number): void {
  defender.x = x;
  defender.y = y;
  board.set(indexOf(x, y), defender);
}

export function exchange(board: Board, a: Defender, b: Defender): void {
  const { x, y } = a;
  put(board, a, b.x, b.y);
  put(board, b, x, y);
}

// ---- merging

/** Equal defenders in a line through the center, or in two lines that cross there. */
export interface Group {
  center: Defender;
  col?: Defender[];
  row?: Defender[];
}

const others = ({ col = [], row = [] }: Group): Defender[] => [...col, ...row];
const membersOf = (group: Group): Defender[] => [group.center, ...others(group)];

function groupAround(board: Board, center: Defender, taken: ReadonlySet<Defender>): Group | undefined {
  const line = (dx: number, dy: number): Defender[] => {
    const found: Defender[] = [];
    for (let step = 1; ; step++) {
      const next = at(board, center.x + dx * step, center.y + dy * step);
      const isEqual = next && next.y >= 0 && next.type === center.type && next.lv === center.lv && !taken.has(next);
      if (!isEqual) return found;
      found.push(next);
    }
  };
  const [col, row] = [
    [...line(0, 1), ...line(0, -1)],
    [...line(1, 0), ...line(-1, 0)],
  ].map((run) => (run.length < LEAST - 1 ? undefined : run));
  return col || row ? { center, col, row } : undefined;
}

/**
 * All groups that can merge. If groups overlap, the larger one is used, or the upper left one if they are equal. The rest of the other
 * group can merge in the next round.
 */
export function groupsOn(board: Board, isHighest: (defender: Defender) => boolean): Group[] {
  const lists = new Map<number, Group[]>();
  const none = new Set<Defender>();
  for (let index = 0; index < CELLS; index++) {
    const center = board.get(index);
    const group = center && !isHighest(center) && groupAround(board, center, none);
    if (!group) continue;
    const key = center.type * 100 + center.lv;
    const list = lists.get(key) ?? [];
    lists.set(key, list);
    const members = membersOf(group);
    const rival = list.findIndex((other) => membersOf(other).some((member) => members.includes(member)));
    if (rival < 0) list.push(group);
    else if (members.length > membersOf(list[rival]).length) list[rival] = group;
  }
  const taken = new Set<Defender>();
  const found: Group[] = [];
  for (const key of [...lists.keys()].sort((a, b) => a - b))
    for (const { center } of lists.get(key)!) {
      const group = taken.has(center) ? undefined : groupAround(board, center, taken);
      if (!group) continue;
      for (const member of membersOf(group)) taken.add(member);
      found.push(group);
    }
  return found;
}

export interface Merge {
  target: Defender;
  /** The defenders that disappear in the merge. */
  consumed: Defender[];
}

/**
 * Merges a group into its center. After a swap, a single line merges into the defender that the player moved there. The target keeps its
 * level; the caller raises it.
 */
export function mergeGroup(board: Board, group: Group, swapped: readonly Defender[] = []): Merge {
  let target = group.center;
  let consumed = others(group);
  const isLine = !group.col || !group.row;
  const moved = swapped.find((defender) => consumed.includes(defender));
  if (isLine && moved && !swapped.includes(target)) {
    consumed = consumed.map((defender) => (defender === moved ? target : defender));
    target = moved;
  }
  for (const defender of consumed) board.delete(indexOf(defender.x, defender.y));
  return { target, consumed };
}

// ---- falling

export interface Fall {
  defender: Defender;
  /** The row from which the defender falls; negative for new ones. */
  from: number;
  /** Position in the order of the column's movements. */
  order: number;
}

/** Closes the gaps of a column and fills it from above. */
export function dropColumn(board: Board, x: number, create: (x: number, y: number) => Defender): Fall[] {
  const falls: Fall[] = [];
  let free = BOARD.rows - 1;
  for (let y = BOARD.rows - 1; y >= 0; y--) {
    const defender = at(board, x, y);
    if (!defender) continue;
    if (y < free) {
      board.delete(indexOf(x, y));
      put(board, defender, x, free);
      falls.push({ defender, from: y, order: falls.length });
    }
    free--;
  }
  const moved = falls.length;
  for (let i = 0; i <= free; i++) {
    const defender = create(x, free - i);
    put(board, defender, x, free - i);
    falls.push({ defender, from: -(i + 1), order: moved + i });
  }
  return falls;
}

// ---- the board as a text: 36 cells, then the left and the right tower

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXY';
const LEVELS = 5;
const ORDER = [...Array(CELLS).keys(), LEFT_TOWER, RIGHT_TOWER];

export const textOf = (placed: Placed): string =>
  ORDER.map((index) => {
    const defender = placed[index];
    return (defender && LETTERS[LEVELS * (defender.type - 1) + defender.lv]) ?? '-';
  }).join('');

export function placedIn(text: string): Placed {
  const placed: Placed = {};
  for (const [i, index] of ORDER.entries()) {
    const code = text[i] ? LETTERS.indexOf(text[i]) : -1;
    if (code >= 0) placed[index] = { type: Math.floor(code / LEVELS) + 1, lv: code % LEVELS };
  }
  return placed;
}

export const placedOn = (board: Board): Placed =>
  Object.fromEntries([...board].map(([index, { type, lv }]) => [index, { type, lv }]));
