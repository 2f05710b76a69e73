/**
 * Two equally good players fight in the arena, of whom one starts later. Prints their scores, and after how many days the later one has
 * caught up.
 *
 * node --import @oxc-node/core/register bench/arena.ts [DAYS [START [CHANCE [EASED]]]]: CHANCE is the share of fights that they win
 * against others in percent, EASED the part of the way back to the first score that each score moves every week in percent.
 */
import { EASED } from '../sandbox/arena/ranking';
import { ladderOf } from '../sandbox/arena/state';
import { chanceFrom } from '../sandbox/chance';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import type { Standing } from '../sandbox/ladders';
import { TestPlayer } from '../sandbox/testing/TestPlayer';
import { ownArena } from '../src/modes/arena/arenas';
import { scoreChange } from '../src/modes/base/rules';
import { gather } from '../tools/build/gather';

const [days = 730, start = 365, chance = 95, eased = 100 * EASED] = process.argv.slice(2).map(Number);
/** Tickets and attacks by bots on a day, and opponents to choose from. */
const [FIGHTS, VISITS, OFFERED] = [12, 6, 5];
/** The later player has caught up when he has reached this part of the other one's lead over a new player. */
const NEAR = 0.95;

const { tables } = await gather();
const random = chanceFrom(7);
const server = new Server({ features, tables, now: () => Date.parse('2027-01-04T08:00:00+08:00'), random });
const [old, late] = [await TestPlayer.enter(server, 'veteran'), await TestPlayer.enter(server, 'newcomer')];
const ids = [old.player.id, late.player.id];
let caughtUp = 0;
server.step(ids[0], (context) => {
  const ladder = ladderOf(context, ownArena);
  const fight = (id: string, other: string, isWon: boolean): void => {
    const [own, theirs] = [ladder.of(id), ladder.of(other)];
    const change = scoreChange(own, theirs, isWon);
    ladder.add(id, change);
    ladder.add(other, -change);
  };
  const wins = (): boolean => random() * 100 < chance;
  /** The bots closest to a player. The two never meet, since this would bring them together sooner. */
  const botsNear = (id: string, count: number): Standing[] =>
    ladder
      .rivals(id, count + 1)
      .filter((one) => !ids.includes(one.id))
      .slice(0, count);
  for (let day = 1; day <= days; day++) {
    for (const id of day > start ? ids : ids.slice(0, 1)) {
      for (let i = 0; i < FIGHTS; i++) {
        const near = botsNear(id, 20).toSorted(() => random() - 0.5);
        const best = near.slice(0, OFFERED).toSorted((a, b) => b.score - a.score)[0];
        fight(id, best.id, wins());
      }
      for (let i = 0; i < VISITS; i++) {
        const visitor = botsNear(id, 6)[Math.floor(6 * random())];
        fight(visitor.id, id, !wins());
      }
    }
    if (day % 7 === 0) ladder.ease(eased / 100);
    const [first, second] = ids.map((id) => ladder.of(id));
    if (!caughtUp && day > start && second - 1000 >= NEAR * (first - 1000)) caughtUp = day - start;
    if (day % 91 && day !== days) continue;
    const [best, tenth] = [0, 9].map((place) => ladder.standings().filter(({ id }) => !ids.includes(id))[place].score);
    console.log(`day ${day}: veteran ${first}, newcomer ${second}, best bots ${best} … ${tenth}`);
  }
});
console.log(caughtUp ? `caught up after ${caughtUp} days` : 'never caught up');
process.exit();
