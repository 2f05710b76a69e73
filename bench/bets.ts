// Simulates seasons of the top arena, and prints what a chip returns on average if a player always bets on the participant with the
// most power, on the favourite of the bots, or on anybody.
// node --import @oxc-node/core/register bench/bets.ts [SEASONS]
import { chanceFrom } from '../sandbox/chance';
import type { Context } from '../sandbox/core/Context';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { stakesOf } from '../sandbox/topArena/guesses';
import { entrantOf } from '../sandbox/topArena/people';
import { winnerOf } from '../sandbox/topArena/race';
import { matchOf, seasonOf } from '../sandbox/topArena/state';
import { System } from '../src/core/ids';
import { Stage } from '../src/modes/topArena/messages';
import { oddsOf, withShares } from '../src/modes/topArena/odds';
import { roundOfSize } from '../src/modes/topArena/rounds';
import { gather } from '../tools/build/gather';

const SEASONS = Number(process.argv[2] ?? 3);
const { tables } = await gather();
/**
 * The server's clock stands still. Only the commands in `goTo` move the season on.
 */
const now = new Date('2027-03-10T08:00:00+08:00').getTime();
const server = new Server({ features, tables, now: () => now, random: chanceFrom(7) });
const me = await TestPlayer.enter(server);
me.player.level = 60;
me.player.unlock.unlocked.push(System.TopArena);

/**
 * Hands a value out of a server step. This relies on `step` calling `act` before it returns;
 * otherwise the result would be undefined.
 */
const read = <T>(act: (context: Context) => T): T => {
  let result: T | undefined;
  server.step(me.player.id, (context) => {
    result = act(context);
  });
  return result!;
};
async function goTo(stage: Stage, round: number): Promise<void> {
  server.step(me.player.id, (context) => {
    features.topArena?.gm?.toparena(context, `${stage}`, `${round}`);
  });
  // Lets callbacks that are already due run before the caller reads the new stage.
  await new Promise((resolve) => setTimeout(resolve));
}
const returns: Record<string, number[]> = { strongest: [], favourite: [], anybody: [] };
let [slowest, hits, rooms] = [0, 0, 0];
for (let season = 0; season < SEASONS; season++)
  for (const size of [64, 8]) {
    // Every size starts from the audition again, and the round is looked up only then, because it
    // depends on the mode of the current match.
    await goTo(Stage.Audition, 0);
    const round = roundOfSize(
      read((context) => matchOf(context)!.matchMode),
      size,
    );
    await goTo(Stage.Guessing, round);
    // The bets are chosen while guessing is open, before any fight can reveal a winner.
    const bets = read((context) =>
      seasonOf(context)!.rooms[round].map((_, room) => {
        const started = process.cpuUsage().user;
        const { supportMap } = withShares({ playerGuess: {}, ...stakesOf(context, round, room) });
        // `cpuUsage` counts in µs, hence the division by 1,000. CPU time leaves out waiting for
        // other processes.
        slowest = Math.max(slowest, (process.cpuUsage().user - started) / 1000);
        const ids = Object.keys(supportMap);
        const powerOf = (id: string): number => Number((entrantOf(context, id) as { power?: number }).power ?? 0);
        // On a tie, the earlier id stays.
        const best = (worth: (id: string) => number): string => ids.reduce((a, b) => (worth(b) > worth(a) ? b : a));
        return { supportMap, ids, strongest: best(powerOf), favourite: best((id) => supportMap[id]) };
      }),
    );
    await goTo(Stage.Fighting, round);
    // Leaves the fighting stage before the winners are read: a round of 64 goes on to the
    // preparation of the next round, one of 8 to the show.
    await goTo(size > 8 ? Stage.Preparation : Stage.Show, size > 8 ? round + 1 : round);
    read((context) => {
      const base = context.tables.TopArenaBaseConfig!;
      for (const [room, { supportMap, ids, strongest, favourite }] of bets.entries()) {
        const winner = winnerOf(seasonOf(context)!.rooms[round][room]);
        // A losing chip returns a part given in ten-thousandths: 5,000 would give back 0.5.
        const paid = (on: string): number =>
          on === winner ? oddsOf(supportMap[on], base) : base.guessFailReturn / 10_000;
        returns.strongest.push(paid(strongest));
        returns.favourite.push(paid(favourite));
        // Takes the mean over all participants instead of drawing one, which avoids chance. With 8
        // of them, odds of 4 and 0.5 for losers, that is (4 + 7 × 0.5) / 8 ≈ 0.94.
        returns.anybody.push(ids.reduce((sum, id) => sum + paid(id), 0) / ids.length);
        hits += Number(strongest === winner);
        rooms++;
      }
    });
  }
for (const [on, all] of Object.entries(returns))
  console.log(`A chip on the ${on} returns ${(all.reduce((a, b) => a + b, 0) / all.length).toFixed(2)}`);
console.log(
  `The strongest won ${hits} of ${rooms} rooms; calculating the bets of a room took at most ${slowest.toFixed(0)} ms of CPU time`,
);
process.exit();
