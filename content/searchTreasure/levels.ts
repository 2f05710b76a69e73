/*
 * Turns text drawings into the level, block and stack tables of a game whose blocks vanish in
 * threes. build runs once per drawing while the module loads: it places the blocks of the layers,
 * links each to the lower ones it overlaps, appends the side piles, trims the last pile and shares
 * the faces out over the total. The order matters: ids follow creation, and the trim needs the
 * count of all layer blocks. levelTables only reads the finished levels, so its three tables agree
 * on ids and counts.
 */
import { type BlockRow, Direction, type LevelRow, type StackRow } from '../../src/modes/searchTreasure/tables';
import { Item, stacks } from '../kit';

/** A layer as a drawing, one character per block, with its upper left corner in half blocks. */
type Layer = readonly [row: number, col: number, ...shape: string[]];
/** A pile of blocks, each shifted a little from the one below. */
type Pile = readonly [row: number, col: number, state: Direction, count: number];

interface Drawing {
  /** Number of different faces. */
  faces: number;
  /** From the lowest layer to the highest. */
  layers: readonly Layer[];
  piles?: readonly Pile[];
}

/**
 * Face numbers run from 1 to 16 and wrap round. A drawing with more faces than this would give
 * some of them twice.
 */
const FACES = 16;
const GROUP = 3;
const { Up, Right, Down, Left } = Direction;

const drawings: readonly Drawing[] = [
  // A pagoda.
  {
    faces: 7,
    layers: [
      [0, 6, 'xx'],
      [2, 4, 'xxxx'],
      [4, 2, 'xxxxxx'],
      [6, 4, 'xxxx'],
      [8, 0, 'xxxxxxxx'],
      [10, 2, 'xxxxxx'],
      [1, 7, 'x'],
      [3, 5, 'xxx'],
      [5, 3, 'xxxxx'],
      [7, 3, 'xxxxx'],
      [9, 1, 'xxxxxxx'],
      [4, 6, 'xx'],
      [8, 4, 'xxxx'],
    ],
    piles: [
      [14, 0, Right, 8],
      [14, 14, Left, 8],
    ],
  },
  // A coin with a square hole.
  {
    faces: 7,
    layers: [
      [0, 2, '.xxxx.', 'xxxxxx', 'xx..xx', 'xx..xx', 'xxxxxx', '.xxxx.'],
      [1, 3, '.xxx.', 'x...x', 'x...x', 'x...x', '.xxx.'],
      [2, 4, 'xxxx', 'x..x', 'x..x', 'xxxx'],
    ],
    piles: [
      [0, 0, Down, 9],
      [0, 14, Down, 9],
      [13, 3, Right, 9],
      [13, 11, Left, 9],
    ],
  },
  // A butterfly.
  {
    faces: 8,
    layers: [
      [0, 0, 'xx....xx', 'xxx..xxx', 'xxxxxxxx', '.xxxxxx.', 'xxx..xxx', 'xx....xx'],
      [1, 1, 'xx...xx', 'xx.x.xx', '.xxxxx.', 'xx.x.xx'],
      [2, 2, 'x....x', 'xx..xx', 'x....x'],
      [4, 6, 'xx', 'xx'],
    ],
    piles: [
      [14, 2, Right, 9],
      [14, 12, Left, 9],
    ],
  },
  // A tripod.
  {
    faces: 8,
    layers: [
      [0, 2, 'x....x', 'xxxxxx', 'xxxxxx', 'xxxxxx', '.xxxx.', 'x.xx.x', 'x.xx.x'],
      [3, 3, 'xxxxx', 'xxxxx', '.xxx.'],
      [4, 4, 'xxxx', 'x..x', '.xx.'],
      [5, 5, 'xxx', 'xxx'],
    ],
    piles: [
      [2, 0, Down, 8],
      [2, 14, Down, 8],
      [12, 0, Up, 7],
      [12, 14, Up, 7],
    ],
  },
  // A lotus.
  {
    faces: 8,
    layers: [
      [1, 0, '...xx...', '.xxxxxx.', 'xxxxxxxx', 'xxxxxxxx', '.xxxxxx.'],
      [2, 1, '..xxx..', '.xxxxx.', 'xxx.xxx', '.xxxxx.'],
      [3, 2, '..xx..', 'xx..xx', '.xxxx.'],
      [4, 5, '.x.', 'x.x', '.x.'],
    ],
    piles: [
      [12, 1, Right, 9],
      [14, 3, Right, 8],
      [12, 13, Left, 9],
      [14, 11, Left, 8],
    ],
  },
  // A maze.
  {
    faces: 9,
    layers: [
      [0, 0, 'xxxxxxxx', 'x......x', 'x.xxxx.x', 'x.x..x.x', 'x.xxxx.x', 'x......x', 'xxxxxxxx'],
      [1, 1, 'xxxxxxx', 'x.....x', 'x.xxx.x', 'x.....x', 'x.....x', 'xxxxxxx'],
      [4, 4, 'xxxx', 'x..x', 'xxxx'],
      [5, 5, 'xxx', 'xxx'],
    ],
    piles: [
      [14, 2, Right, 8],
      [14, 12, Left, 8],
    ],
  },
  // A turtle.
  {
    faces: 9,
    layers: [
      [0, 0, '...xx...', 'x.xxxx.x', '.xxxxxx.', '.xxxxxx.', '.xxxxxx.', 'x.xxxx.x', '...xx...'],
      [3, 3, 'xxxxx', 'xxxxx', 'xxxxx', '.xxx.'],
      [4, 4, 'xxxx', 'xxxx', 'xxxx'],
      [5, 5, 'xxx', 'xxx'],
      [6, 6, 'xx'],
    ],
    piles: [
      [14, 2, Right, 7],
      [14, 12, Left, 7],
    ],
  },
];

/** Overlapping blocks cover each other. A block is two units wide and high. */
const overlaps = (a: BlockRow, b: BlockRow): boolean => Math.abs(a.row - b.row) < 2 && Math.abs(a.col - b.col) < 2;

/** Creates a level. Its faces depend on the day. */
function build({ faces, layers, piles = [] }: Drawing, day: number) {
  // The day is the index of the drawing, starting at 0, and moves the first face on by five. Day 0
  // with 7 faces uses 1 to 7; day 2 with 8 faces starts at 11, reaches 16 and goes on with 1 and
  // 2.
  const first = 5 * day;
  const blocks: BlockRow[] = [];
  const stackRows: StackRow[] = [];
  // Ids start at 1 in each level and follow the order of creation, so they are unique only within
  // a level. The two link lists start empty and are filled by connect.
  const add = (layerIndex: number, row: number, col: number, isStack = Direction.None): BlockRow => {
    const block = { id: blocks.length + 1, layerIndex, row, col, isStack, coverBy: [], cover: [] };
    blocks.push(block);
    return block;
  };
  // Keeps both directions of a link in step: cover holds the ids below a block, coverBy the ids on
  // top of it. Writing only one of them would make the two lists disagree.
  const connect = (above: BlockRow, below: BlockRow): void => {
    above.cover.push(below.id);
    below.coverBy.push(above.id);
  };
  for (const [layer, [row, col, ...shape]] of layers.entries())
    for (const [y, line] of shape.entries())
      for (const [x, mark] of [...line].entries()) {
        // A dot leaves a gap but still takes up a column: '.xxxx.' drawn from column 2 has its
        // first block at column 4.
        if (mark !== 'x') continue;
        const block = add(layer, row + 2 * y, col + 2 * x);
        // Compares with all lower layers, not just the next one. In the coin, the block at row 1,
        // column 5 covers four blocks of the lowest layer, at rows 0 and 2 and columns 4 and 6.
        // Pile blocks also count their layers from 0, so they must not be in the list yet.
        for (const below of blocks) if (below.layerIndex < layer && overlaps(block, below)) connect(block, below);
      }
  // The pagoda has 57 blocks in its layers and 16 in its piles. 73 leaves 1 over, so its last pile
  // gets 7 blocks instead of 8 and the level has 72.
  const surplus = (blocks.length + piles.reduce((sum, [, , , count]) => sum + count, 0)) % GROUP;
  for (const [i, [row, col, state, count]] of piles.entries()) {
    // The last pile makes the number of blocks a multiple of three.
    const num = i === piles.length - 1 ? count - surplus : count;
    const pile = Array.from({ length: num }, (_, height) => add(height, row, col, state));
    // The bottom block has nothing below it. The others cover just their direct neighbour, and
    // piles are never linked to the layers.
    for (const [height, block] of pile.entries()) if (height) connect(block, pile[height - 1]);
    stackRows.push({ num, blocks: pile.map(({ id }) => id), state, row, col });
  }
  const groups = blocks.length / GROUP;
  // The trimmed pile normally makes this whole. The check stops a drawing that has blocks left
  // over but no pile to take them from.
  if (!Number.isInteger(groups)) throw new Error(`${blocks.length} blocks cannot vanish in groups of three`);
  const cardNumber: Record<number, number> = {};
  for (let i = 0; i < groups; i++) {
    // Deals the faces in turn, three blocks at a time. The 24 groups of the pagoda give faces 1 to
    // 3 four groups each and faces 4 to 7 three, so 12 and 9 blocks.
    const face = 1 + ((first + (i % faces)) % FACES);
    cardNumber[face] = (cardNumber[face] ?? 0) + GROUP;
  }
  return { blocks, stackRows, cardNumber, blockNum: blocks.length };
}

const levels = drawings.map(build);
/**
 * Keys are level numbers starting at 1, while make receives the index starting at 0.
 */
const table = <Row>(make: (level: (typeof levels)[number], i: number) => Row): Record<number, Row> =>
  Object.fromEntries(levels.map((level, i) => [i + 1, make(level, i)]));

export const levelTables = {
  CuriosGameLevelConfig: table(
    ({ cardNumber, blockNum }, i): LevelRow => ({
      cardNumber,
      blockNum,
      rewards: stacks({ [Item.Jade]: 60 + 10 * i, [Item.Gold]: 8000 + 1000 * i, [Item.BoxKey]: 10 }),
    }),
  ),
  CuriosGameBlockConfig: table(({ blocks }) => Object.fromEntries(blocks.map((block) => [block.id, block]))),
  CuriosGameStackConfig: table(({ stackRows }) => stackRows),
};
