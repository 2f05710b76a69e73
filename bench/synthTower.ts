// Plays the merge tower defence without graphics, with a random player and one who plans a swap ahead. Prints the
// rounds in which their runs end.
// node --import @oxc-node/core/register bench/synthTower.ts [RUNS]
import { towerTables } from '../content/synthTower/rounds';
import { SeededRandom } from '../src/core/random/SeededRandom';
import { Outcome } from '../src/modes/synthTower/battle';
import { type Board, type Defender, exchange, groupsOn, indexOf } from '../src/modes/synthTower/board';
import { DefenderType } from '../src/modes/synthTower/consts';
import { Act, Next, TowerRun } from '../src/modes/synthTower/run';

/**
 * A missing argument, text that is no number, and 0 all lead to 50 runs.
 */
const RUNS = Number(process.argv[2]) || 50;
/**
 * A run stops at the limit of rounds. Exceeding the limit of moves in a round or of seconds in a
 * battle is an error, because it means that the game is stuck.
 */
const [MOST_ROUNDS, MOST_MOVES, LONGEST] = [60, 5000, 600];
const SLICE = 1 / 30;

type Player = (run: TowerRun, luck: SeededRandom) => [Act, number, number];

/**
 * Lists the swaps that change something. Each defender looks only towards higher x and y, so a
 * pair appears once; 99 is used as a place without a defender. Those with a negative y, on the
 * towers, don't start a pair, and two of the same type and level are left out.
 */
const neighbours = (board: Board): [Defender, Defender][] =>
  [...board.values()].flatMap((a) =>
    [board.get(a.x < 5 ? indexOf(a.x + 1, a.y) : 99), board.get(a.y < 5 ? indexOf(a.x, a.y + 1) : 99)].flatMap(
      (b): [Defender, Defender][] => (a.y >= 0 && b && (a.type !== b.type || a.lv !== b.lv) ? [[a, b]] : []),
    ),
  );
const swap = ([a, b]: [Defender, Defender]): [Act, number, number] => [Act.Swap, indexOf(a.x, a.y), indexOf(b.x, b.y)];

const careless: Player = (run, luck) => {
  const pairs = neighbours(run.board);
  return swap(pairs[luck.nextVal(0, pairs.length)]);
};

/**
 * Value of a merge by the type and level of its centre. It triples with each level: type 1 gives
 * 30 at level 1 and 90 at level 2. A defender without a row for the next level can't grow and is
 * worth nothing.
 */
const worth = (run: TowerRun, { center }: { center: Defender }): number => {
  const value = [0, 10, 9, 8, 7, 4][center.type] * 3 ** center.lv;
  return run.rowOf(center.type, center.lv + 1) ? value : 0;
};

/** Opens pots, staffs the towers, and makes the swap with the best merges. */
const careful: Player = (run, luck) => {
  for (const { type, lv, x, y } of run.board.values()) {
    if (y < 0) continue;
    const { reward = 0, isAddHp } = run.rowOf(type, lv)!;
    // Actions are taken before any swap is considered, and the first defender that allows one
    // decides. Healing waits until fewer than 3 points of health are left.
    if (isAddHp && !y && run.playerHp < 3) return [Act.Heal, indexOf(x, y), 0];
    // A pot of level 1 or lower is kept in the hope of a merge and opened only when the last swap
    // is near.
    if (reward && (lv > 1 || run.swapCount < 2)) return [Act.Open, indexOf(x, y), 0];
    const tower = x === 0 || x === 5 ? run.board.get(indexOf(x, -1)) : undefined;
    // An empty tower takes any level from 1. An occupied one needs at least two levels more:
    // against level 2 the condition is lv > 3, so level 4 climbs and level 3 doesn't.
    if (type === DefenderType.ZGL && !y && lv > 0 && (x === 0 || x === 5) && lv > (tower?.lv ?? -1) + (tower ? 1 : 0))
      return [Act.Climb, indexOf(x, y), indexOf(x, -1)];
  }
  let best: [number, [Defender, Defender]] | undefined;
  for (const pair of neighbours(run.board)) {
    // The swap is tried on the real board. The second exchange of the same pair restores it, and
    // must come before anything else uses the board.
    exchange(run.board, ...pair);
    const groups = groupsOn(run.board, ({ type, lv }) => !run.rowOf(type, lv + 1));
    exchange(run.board, ...pair);
    const value = groups.reduce((sum, group) => sum + worth(run, group), 0);
    // A swap without a valuable merge never becomes the best, and among equals the first one
    // stays. If none is found, the move is left to chance.
    if (value > (best?.[0] ?? 0)) best = [value, pair];
  }
  return best ? swap(best[1]) : careless(run, luck);
};

/** Plays a run to its end. Throws an error if the run does not advance. */
function play(player: Player, seed: number) {
  const run = new TowerRun(() => towerTables);
  // The player draws from a generator of its own, so its choices don't disturb the random numbers
  // of the run.
  const luck = new SeededRandom(seed + 1);
  run.begin(seed);
  let [bosses, moves, time, hasRevived] = [0, 0, 0, false];
  while (run.roundCount < MOST_ROUNDS) {
    run.beginRound();
    run.settle();
    for (let i = 0; run.swapCount > 0; i++) {
      if (i > MOST_MOVES) throw new Error(`Round ${run.roundCount} does not end`);
      const next = run.perform(...player(run, luck));
      // A refused move would be offered again and again without using up a swap, so it counts as a
      // mistake of the player.
      if (next === Next.Nothing) throw new Error('An impossible move');
      moves++;
      // After a merge, the swapped pair is passed on to `settle`. A drop has to be made before
      // settling.
      const pair = next === Next.Merge ? run.unDoSwapTower : undefined;
      if (next === Next.Drop) run.drop();
      run.settle(pair);
    }
    const battle = run.fight();
    let seconds = 0;
    while (!battle.advance(SLICE)) {
      seconds += SLICE;
      if (seconds > LONGEST) throw new Error(`The battle of round ${run.roundCount} does not end`);
    }
    time += seconds;
    if (battle.outcome === Outcome.Lost) {
      if (hasRevived) break;
      // With REVIVE set to any text that isn't empty, a run goes on after its first defeat. The
      // second one ends it.
      hasRevived = !!process.env.REVIVE;
      if (!hasRevived) break;
      run.revive();
    } else if (run.isBossRound) bosses++;
  }
  return { round: run.roundCount, bosses, moves: moves / run.roundCount, seconds: time / run.roundCount };
}

const mean = (values: number[]): string => (values.reduce((sum, value) => sum + value, 0) / values.length).toFixed(1);
for (const [name, player] of Object.entries({ 'random swaps': careless, 'one swap ahead': careful })) {
  // Both players get the same seeds, 1000, 1007, 1014 and so on, so the difference in their
  // results comes from their play.
  const runs = Array.from({ length: RUNS }, (_, i) => play(player, 1000 + 7 * i));
  const rounds = runs.map(({ round }) => round).sort((a, b) => a - b);
  console.log(
    `${name}: ends in round ${rounds[0]} to ${rounds.at(-1)}, half of the runs by ${rounds[RUNS >> 1]}, on average ${mean(rounds)};`,
    `bosses ${mean(runs.map(({ bosses }) => bosses))}, moves per round ${mean(runs.map(({ moves }) => moves))},`,
    `battle ${mean(runs.map(({ seconds }) => seconds))} s`,
  );
}
