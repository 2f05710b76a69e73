/*
 * Plays the soldier game without a screen: a board of stones feeds a lane on which a battle goes
 * on. `playSoldiers` advances the lane every frame, while `busy` holds back the board for as long
 * as a player would need to think and stones to fall. When the board is ready, it clears lines,
 * mixes a grid without moves, or asks a `Choice` for a swap. The choices get only swaps that make
 * a line, which `movesOf` finds by trying them on copies.
 */
import {
  cells,
  freshGrid,
  type Grid,
  hasLine,
  isAlive,
  lines,
  placeOf,
  refill,
  SIDE,
  type Swap,
  shuffledCells,
  swap,
  typeAt,
} from '../../src/modes/soldierDefense/board';
import { type DefenseBase, Lane } from '../../src/modes/soldierDefense/lane';

const FRAME = 1 / 60;
/** Times in seconds: finding a move, swapping, and the fall of one stone. */
const [THINK, SWAP, FALL] = [0.9, 0.43, 0.45];

const copyOf = (grid: Grid): Grid => grid.map((row) => [...row]);

function movesOf(grid: Grid): Swap[] {
  // Looking only down and to the right finds each pair of neighbours once. Targets without a type
  // are left out.
  const all = cells.flatMap((from) =>
    [
      { row: from.row + 1, col: from.col },
      { row: from.row, col: from.col + 1 },
    ].flatMap((to) => (typeAt(grid, to) ? [{ from, to }] : [])),
  );
  return all.filter(({ from, to }) => {
    const copy = copyOf(grid);
    swap(copy, from, to);
    return hasLine(copy);
  });
}

/** Score of the stones that a swap removes immediately. */
function gain(grid: Grid, { from, to }: Swap): number {
  const copy = copyOf(grid);
  swap(copy, from, to);
  const types = lines(copy).map((cell) => typeAt(copy, cell));
  // Every stone scores the other removed stones of its type, so bigger groups pay more: three
  // alike give 3 × 2 = 6, four give 4 × 3 = 12.
  return types.reduce((sum, type) => sum + types.filter((other) => other === type).length - 1, 0);
}

export type Choice = (grid: Grid, moves: Swap[], random: () => number) => Swap | undefined;
export const atRandom: Choice = (_grid, moves, random) => moves[Math.floor(random() * moves.length)];
export const oneAhead: Choice = (grid, moves) => moves.toSorted((a, b) => gain(grid, b) - gain(grid, a))[0];

/** Plays until all lives are lost or `goal` is reached. */
export function playSoldiers(base: DefenseBase, goal: number, choose: Choice, random: () => number, think = THINK) {
  const lane = new Lane(base, random);
  const grid = freshGrid(random);
  let [score, time, busy, bosses] = [0, 0, 0, 0];
  // Clears all lines at once. New stones may form lines again, which the main loop finds when
  // `busy` has run out, so chains need no loop here.
  const pass = (): void => {
    const removed = lines(grid);
    const counts: Record<number, number> = {};
    // Counting has to be finished before the next loop sets cells to 0. Stones of one type are
    // counted together, even if they lie in separate lines.
    for (const cell of removed) counts[typeAt(grid, cell)] = (counts[typeAt(grid, cell)] ?? 0) + 1;
    for (const cell of removed) {
      const type = typeAt(grid, cell);
      score += lane.addHero(type, placeOf(cell), placeOf({ row: 0, col: cell.col }).x, counts[type]);
      grid[cell.row][cell.col] = 0;
    }
    for (const [type, count] of Object.entries(counts)) lane.addExp(Number(type), count);
    refill(grid, random);
    busy += FALL;
  };
  while (lane.hp > 0 && score < goal && time < 900) {
    if (busy <= 0) {
      if (hasLine(grid)) pass();
      else if (!isAlive(grid)) {
        // The copy is needed because the grid is overwritten while it is read. Old stones are
        // taken row by row and put on the mixed cells, so none is lost or doubled.
        const old = copyOf(grid);
        for (const [i, to] of shuffledCells(random).entries())
          grid[to.row][to.col] = old[Math.floor(i / SIDE)][i % SIDE];
        busy += 0.5;
      } else {
        const move = choose(grid, movesOf(grid), random);
        // The swap is made at once, but its line is cleared only after the time for thinking and
        // swapping, 1.33 seconds by default. Without a move, the player waits half a second.
        if (move) {
          swap(grid, move.from, move.to);
          busy += think + SWAP;
        } else busy += 0.5;
      }
    }
    // The battle goes on while the board is busy, so slow thinking costs the player time on the
    // lane.
    lane.step(FRAME);
    busy -= FRAME;
    time += FRAME;
    bosses = lane.waveNumber;
  }
  return { won: score >= goal, score, time, waves: bosses };
}
