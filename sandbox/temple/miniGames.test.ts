/*
 * Checks that mini game reports are accepted only if the run has lasted long enough for them. Each
 * test starts a run as a client, sends a report that comes too early, moves the server clock
 * forward and reports again. Result 0 means accepted and 1 means impossible progress. Scores and
 * boards come from the games' own rule modules, so the reports are consistent and time or block
 * counts decide.
 */
import { beforeAll, expect, test } from 'vitest';
import type { Tables } from '../../src/core/config/rows';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import { pointsOf as pointsOfBlocks } from '../../src/modes/blockMaster/board';
import { levelAfter, pieceOf, pointsOf as pointsOfFlight } from '../../src/modes/flappyMan/rules';
import { isCleared, isFree, isFull, layOut, play } from '../../src/modes/searchTreasure/board';
import { levelOf } from '../../src/modes/searchTreasure/rules';
import { MiniGame } from '../../src/modes/temple/messages';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

let tables: Tables;
let me: TestPlayer;
// The first two tests share this player and server, including its clock. They leave their runs
// open, which works because each uses a different game.
beforeAll(async () => {
  tables = builtTables();
  me = await TestPlayer.enter(startInProcess({ tables }));
});

const DAY = 86_400_000;
const [SMALL, LARGE] = [0, 18];

test('the score of the block puzzle is limited by the time and by the placed blocks, also after a day', () => {
  const gameId = MiniGame.BlockMaster;
  const { sequenceId } = me.ask('templeGameStart', { gameId, level: 1, param: 0 }).extra;
  const report = (blocks: Record<number, number>, lines: Record<number, number>): number => {
    const score = pointsOfBlocks(tables, blocks, lines);
    return me.ask('templeGameReport', { gameId, level: 1, sequenceId, x: { blocks, lines, score, totalRefresh: 1e9 } })
      .result;
  };
  expect(report({ [LARGE]: 100_000 }, {}), 'without any time').toBe(1);
  me.server.advance(60_000);
  expect(report({ [SMALL]: 9 }, { 1: 1 }), 'nine small blocks do not fill a line').toBe(1);
  expect(report({ [SMALL]: 10 }, { 1: 1 })).toBe(0);
  // Waiting is saved up to ten minutes only, so a whole day does not pay for 5000 blocks, while
  // 100 still fit.
  me.server.advance(DAY);
  expect(report({ [SMALL]: 5000 }, {}), 'nobody has played for a day').toBe(1);
  expect(report({ [SMALL]: 100 }, { 1: 1 })).toBe(0);
});

test('the flyer cannot report pieces faster than he can pass them', () => {
  const gameId = MiniGame.FlappyMan;
  const [mount] = Object.keys(tables.FlappyManMountConfig!).map(Number);
  const { sequenceId } = me.ask('templeGameStart', { gameId, level: 1, param: mount }).extra;
  let [level, score] = [1, 0];
  const report = (totalLevel: number): number => {
    const progress = pieceOf(tables, level).piece.map((_, index) => ({ type: 0, index, y: 1 }));
    const next = score + pointsOfFlight(tables, level, progress, {});
    const x = { totalLevel, score: next, progress, item: {} };
    const { result } = me.ask('templeGameReport', { gameId, level, sequenceId, x });
    // Level and score advance only after an accepted report, so a refused one can be repeated
    // unchanged.
    if (!result) [level, score] = [levelAfter(tables, level), next];
    return result;
  };
  // The clock stands still here. The tolerance may let the first reports through, so only the last
  // must be refused.
  const results = Array.from({ length: 5 }, (_, i) => report(i + 1));
  expect(results.at(-1)).toBe(1);
  // The index of the first refusal equals the number of accepted reports: 0, 0, 1, 1, 1 gives 2,
  // and the next report is number 3.
  const passed = results.indexOf(1);
  me.server.advance(60_000);
  expect(report(passed + 1)).toBe(0);
});

test('a treasure cannot be found faster than anybody can tap', async () => {
  const gameId = MiniGame.SearchTreasure;
  // A fixed clock, so that the time spent computing the moves does not count as play time.
  const now = () => Date.parse('2027-03-10T12:00:00+08:00');
  const seeker = await TestPlayer.enter(startInProcess({ tables, now }));
  const { extra } = seeker.ask('templeGameStart', { gameId, level: 1, param: 0 });
  const { sequenceId, mapId, seed } = extra as { sequenceId: number; mapId: number; seed: number };
  const level = levelOf(tables, mapId)!;
  // `layOut` and `play` must draw from this one generator in order, or the board would differ from
  // the one the seed stands for.
  const random = new SeededRandom(seed);
  const board = layOut(level, random, seed);
  const move: { _id: number; type: number }[] = [];
  // Takes what is most frequent in the queue and among the free blocks.
  while (!isFull(board) && !isCleared(board, level)) {
    const free = Object.values(board.mainBlocks).filter(({ id }) => isFree(board, id));
    // Queued blocks count twice: two in the queue and one free give 5, which beats four free ones.
    const worth = (face: number): number =>
      [...board.queueBlocks, ...board.queueBlocks, ...free].filter(({ type }) => type === face).length;
    // Equal worth is decided by the lower id, which keeps the choice definite.
    const [{ id, type }] = free.sort((a, b) => worth(b.type) - worth(a.type) || a.id - b.id);
    move.push({ _id: id, type });
    play(board, id, level, random);
  }
  // The loop also ends on a full queue, so this makes sure there are enough moves for the early
  // report to be too fast.
  expect(move.length).toBeGreaterThan(25);
  // Sends the same moves both times, so only the elapsed minute can change the result.
  const report = () => seeker.ask('templeGameReport', { gameId, level: 1, sequenceId, x: { sync: 1, move } }).result;
  expect(report()).toBe(1);
  seeker.server.advance(60_000);
  expect(report()).toBe(0);
});
