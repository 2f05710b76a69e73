import type { SeededRandom } from '../../core/random/SeededRandom';
import type { BlockRow, Level, ToolLimits } from './tables';

// Rules of the treasure hunt. The server uses them to replay the reported moves. Level, seed and moves determine the
// state of a game.

export const QUEUE_LENGTH = 7;
export const GROUP = 3;
const PILES = 3;

/** Moves other than taking a block, which is written as the block's id. */
export enum Move {
  Shuffle = -1,
  Undo = -2,
  MoveToBlank = -3,
  Revive = -4,
}

export interface Block {
  id: number;
  type: number;
}
export interface BoardBlock extends Block {
  /** Number of blocks that lie on this one. */
  coverByNum: number;
}
/** A block beside the board, at height `count` of pile `index`. */
export interface BlankBlock extends Block {
  index: number;
  count: number;
}
/** The last taken block. `index` and `count` are -1 if it came from the board. */
export interface Taken extends BlankBlock {
  isBlank: boolean;
}

export interface Board {
  mainBlocks: Record<number, BoardBlock>;
  blankBlocks: Record<number, BlankBlock>;
  queueBlocks: Block[];
  queueBlocksTypeCountMap: Record<number, number>;
  canCancelBlock: Taken | null;
  elimBlocksNum: number;
  /** Numbers of used tools and revivals. */
  cancel: number;
  shuffle: number;
  moveBlank: number;
  revive: number;
}

/** Changes caused by a move, for the display. */
export interface Change {
  /** Blocks that can be taken now. */
  freed: number[];
  /** Blocks that can no longer be taken. */
  covered: number[];
  /** Blocks removed from the queue. */
  removed: number[];
  /** The queue before this removal. */
  before: number[];
  /** Blocks moved next to the board. */
  moved: { blockId: number; index: number; count: number }[];
  /** The block that was put back. */
  undone: Taken | null;
}

const nothing = (): Change => ({ freed: [], covered: [], removed: [], before: [], moved: [], undone: null });
const ascending = (a: number, b: number): number => a - b;
const idsOf = (blocks: object): number[] => Object.keys(blocks).map(Number).sort(ascending);
const rowOf = ({ blocks }: Level, id: number): BlockRow => blocks[id]!;

export const emptyBoard = (): Board => ({
  mainBlocks: {},
  blankBlocks: {},
  queueBlocks: [],
  queueBlocksTypeCountMap: {},
  canCancelBlock: null,
  elimBlocksNum: 0,
  cancel: 0,
  shuffle: 0,
  moveBlank: 0,
  revive: 0,
});

/** Lays out the blocks of a level with random faces. The generator continues with the shuffles. */
export function layOut(level: Level, random: SeededRandom, seed: number): Board {
  const faces = idsOf(level.faces.cardNumber).flatMap((face) => Array<number>(level.faces.cardNumber[face]).fill(face));
  random.reset(seed);
  const drawn = random.RandomArrayWithSeed(faces, faces.length);
  const block = (id: number, i: number): BoardBlock => ({
    id,
    type: drawn[i],
    coverByNum: rowOf(level, id).coverBy.length,
  });
  return {
    ...emptyBoard(),
    mainBlocks: Object.fromEntries(idsOf(level.blocks).map((id, i) => [id, block(id, i)])),
  };
}

export const isFull = ({ queueBlocks }: Board): boolean => queueBlocks.length >= QUEUE_LENGTH;
export const isCleared = ({ elimBlocksNum }: Board, { faces }: Level): boolean => elimBlocksNum >= faces.blockNum;

const isTop = ({ blankBlocks }: Board, { index, count }: BlankBlock): boolean =>
  !Object.values(blankBlocks).some((other) => other.index === index && other.count > count);

/** Whether a block on the board or beside it can be taken. */
export function isFree(board: Board, id: number): boolean {
  const blank = board.blankBlocks[id];
  return blank ? isTop(board, blank) : board.mainBlocks[id]?.coverByNum === 0;
}

/** Whether the last taken block can be put back. This ends when it has been removed. */
export const canUndo = ({ canCancelBlock, queueBlocks }: Board): boolean =>
  queueBlocks.some(({ id }) => id === canCancelBlock?.id);

/** Whether the rules allow a move. The server refuses all others. */
export function allows(board: Board, code: number, limits: ToolLimits): boolean {
  if (code === Move.Revive) return isFull(board) && board.revive === 0;
  if (isFull(board)) return false;
  if (code === Move.Shuffle) return board.shuffle < limits.shakeoutAD && idsOf(board.mainBlocks).length > 0;
  if (code === Move.Undo) return board.cancel < limits.recallAD && canUndo(board);
  if (code === Move.MoveToBlank) return board.moveBlank < limits.removeAD && board.queueBlocks.length > 0;
  return isFree(board, code);
}

/** Executes an allowed move. */
export function play(board: Board, code: number, level: Level, random: SeededRandom): Change {
  if (code === Move.Shuffle) return shuffle(board, random);
  if (code === Move.Undo) return undo(board, level);
  if (code === Move.MoveToBlank || code === Move.Revive) {
    board[code === Move.Revive ? 'revive' : 'moveBlank']++;
    return moveToBlank(board);
  }
  return take(board, code, level);
}

function countFace({ queueBlocksTypeCountMap: counts }: Board, face: number, change: number): void {
  counts[face] = Math.max(0, (counts[face] ?? 0) + change);
}

function take(board: Board, id: number, level: Level): Change {
  const { mainBlocks, blankBlocks, queueBlocks } = board;
  const change = nothing();
  const { type } = mainBlocks[id] ?? blankBlocks[id];
  if (mainBlocks[id]) {
    delete mainBlocks[id];
    board.canCancelBlock = { id, type, isBlank: false, index: -1, count: -1 };
    for (const below of rowOf(level, id).cover) {
      const block = mainBlocks[below];
      if (block && --block.coverByNum === 0) change.freed.push(below);
    }
  } else {
    const { index, count } = blankBlocks[id];
    delete blankBlocks[id];
    board.canCancelBlock = { id, type, isBlank: true, index, count };
    change.freed.push(...idsIn(board, index, count - 1));
  }
  const after = queueBlocks.findLastIndex((block) => block.type === type);
  queueBlocks.splice(after < 0 ? queueBlocks.length : after + 1, 0, { id, type });
  countFace(board, type, 1);
  removeGroup(board, change);
  return change;
}

/** Removes three blocks with the same face from the queue. */
function removeGroup(board: Board, change: Change): void {
  const counts = board.queueBlocksTypeCountMap;
  const face = idsOf(counts).find((each) => counts[each] >= GROUP);
  if (face === undefined) return;
  change.before = board.queueBlocks.map(({ id }) => id);
  change.removed = board.queueBlocks.filter(({ type }) => type === face).map(({ id }) => id);
  board.queueBlocks = board.queueBlocks.filter(({ type }) => type !== face);
  delete counts[face];
  board.elimBlocksNum += GROUP;
}

const idsIn = ({ blankBlocks }: Board, index: number, count?: number): number[] =>
  Object.values(blankBlocks)
    .filter((block) => block.index === index && (count === undefined || block.count === count))
    .map(({ id }) => id);

function moveToBlank(board: Board): Change {
  const change = nothing();
  board.canCancelBlock = null;
  for (const [index, { id, type }] of board.queueBlocks.splice(0, PILES).entries()) {
    const below = idsIn(board, index);
    change.covered.push(...below);
    change.moved.push({ blockId: id, index, count: below.length });
    board.blankBlocks[id] = { id, type, index, count: below.length };
    countFace(board, type, -1);
  }
  return change;
}

function undo(board: Board, level: Level): Change {
  const change = nothing();
  const taken = board.canCancelBlock!;
  const { id, type, isBlank, index, count } = taken;
  board.cancel++;
  if (isBlank) {
    change.covered = idsIn(board, index, count - 1);
    board.blankBlocks[id] = { id, type, index, count };
  } else {
    board.mainBlocks[id] = { id, type, coverByNum: 0 };
    for (const below of rowOf(level, id).cover) {
      const block = board.mainBlocks[below];
      if (!block) continue;
      block.coverByNum++;
      change.covered.push(below);
    }
  }
  board.queueBlocks = board.queueBlocks.filter((block) => block.id !== id);
  countFace(board, type, -1);
  board.canCancelBlock = null;
  change.undone = taken;
  return change;
}

function shuffle(board: Board, random: SeededRandom): Change {
  board.shuffle++;
  const blocks = idsOf(board.mainBlocks).map((id) => board.mainBlocks[id]);
  const faces = blocks.map(({ type }) => type);
  for (const [i, face] of random.RandomArrayWithSeed(faces, faces.length).entries()) blocks[i].type = face;
  return nothing();
}
