// Plays every map of the treasure hunt, with a careful player who uses no tools and one who uses all of them. Prints
// how many of 50 games each wins.
// node --import @oxc-node/core/register bench/treasure.ts [GAMES]
import { levelTables } from '../content/searchTreasure/levels';
import { SeededRandom } from '../src/core/random/SeededRandom';
import { allows, type Board, isCleared, isFree, isFull, layOut, Move, play } from '../src/modes/searchTreasure/board';

const GAMES = Number(process.argv[2]) || 50;
const LIMITS = { recallAD: 3, shakeoutAD: 3, removeAD: 3 };

/** Prefers faces that are frequent in the queue and among the free blocks, and then blocks that cover many others. */
function best(board: Board): number {
  const free = [...Object.values(board.mainBlocks), ...Object.values(board.blankBlocks)].filter(({ id }) =>
    isFree(board, id),
  );
  const count = (face: number, blocks: { type: number }[]): number => blocks.filter(({ type }) => type === face).length;
  const value = ({ type }: { type: number }): number => {
    const queued = count(type, board.queueBlocks);
    const more = count(type, free);
    const room = 7 - board.queueBlocks.length;
    if (queued + more >= 3 && room >= 3 - queued) return 100 + 10 * queued;
    return queued * 10 + more;
  };
  return free.sort((a, b) => value(b) - value(a) || a.id - b.id)[0].id;
}

function isWon(mapId: number, seed: number, withTools: boolean): boolean {
  const level = { faces: levelTables.CuriosGameLevelConfig[mapId], blocks: levelTables.CuriosGameBlockConfig[mapId] };
  const random = new SeededRandom(seed);
  const board = layOut(level, random, seed);
  while (!isCleared(board, level)) {
    if (isFull(board)) {
      if (!withTools || !allows(board, Move.Revive, LIMITS)) return false;
      play(board, Move.Revive, level, random);
    }
    const isTight = board.queueBlocks.length >= 6 && withTools;
    const tool = [Move.MoveToBlank, Move.Shuffle].find((code) => isTight && allows(board, code, LIMITS));
    play(board, tool ?? best(board), level, random);
  }
  return true;
}

for (const [mapId, { blockNum, cardNumber }] of Object.entries(levelTables.CuriosGameLevelConfig)) {
  const won = (withTools: boolean): number =>
    Array.from({ length: GAMES }, (_, i) => isWon(Number(mapId), 1000 + i * 7919, withTools)).filter(Boolean).length;
  console.log(
    `map ${mapId}: ${blockNum} blocks, ${Object.keys(cardNumber).length} faces, won ${won(false)} of ${GAMES}, with tools ${won(true)}`,
  );
}
