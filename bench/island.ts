/*
 * Plays the wars one after another on a simulated clock, each with a random generator seeded by
 * its own number. While a war advances minute by minute, the loop samples how busy it is;
 * afterwards the scores of the camps decide the tally. Only wars 1 to 3 add rows, one for each
 * camp, and both results are printed at the end.
 */
import { performance } from 'node:perf_hooks';
import { decide } from '../sandbox/island/bots';
import { War } from '../sandbox/island/war';
import { SeededRandom } from '../src/core/random/SeededRandom';
import { gather } from '../tools/build/gather';

/**
 * Simulates island wars of one hour between equally strong bots, and prints how often each camp has won, and the results of
 * the first three wars. `node … bench/island.ts [wars]`
 */
const { tables } = await gather();
const HOUR = 3_600_000;
const WARS = Number(process.argv[2] ?? 3);
const rows = [];
const victories = [0, 0, 0, 0];
for (let seed = 1; seed <= WARS; seed++) {
  const chance = new SeededRandom(seed);
  const random = () => chance.nextVal();
  const war = War.begin(tables as never, `${seed}`, { begin: HOUR, end: 2 * HOUR }, random);
  war.think = (bot) => decide(war, bot);
  // Bots 0 to 11 have level 40, the next twelve 45, up to 55, while the camp changes with each
  // bot. So every camp gets three bots of each level: bot 13 has level 45 and joins camp 2.
  for (let i = 0; i < 48; i++)
    war.join({
      id: `${i}`,
      name: `${i}`,
      level: 40 + 5 * Math.floor(i / 12),
      avatar: 1,
      isBot: true,
      camp: 1 + (i % 4),
    });
  const start = performance.now();
  let [marching, fights] = [0, 0];
  for (let minute = 1; minute <= 60; minute++) {
    war.advance(HOUR + minute * 60_000);
    // Adds a sixtieth of each of the 60 samples, which gives the average over the war.
    marching += war.people.filter(({ move }) => move).length / 60;
    fights += war.sites.filter(({ battles }) => battles.length).length / 60;
  }
  const ms = Math.round(performance.now() - start);
  // On equal scores the camp that comes first in the list wins, since only a higher score replaces
  // it.
  const best = war.state.camps.reduce((one, other) => (other.score > one.score ? other : one));
  victories[best.id - 1]++;
  if (seed > 3) continue;
  for (const { id, score, isOut } of war.state.camps) {
    const credits = war.membersOf(id).map(({ credit }) => credit);
    rows.push({
      war: seed,
      camp: id,
      score,
      out: isOut,
      taken: war.state.conquests.filter(({ to }) => to === id).length,
      lost: war.state.conquests.filter(({ from }) => from === id).length,
      holds: war.sites.filter(({ camp }) => camp === id).length,
      credit: `${Math.min(...credits)}–${Math.max(...credits)}`,
      marching: marching.toFixed(1),
      fights: fights.toFixed(1),
      ms,
    });
  }
}
console.table(rows);
console.log(`Victories of the camps: ${victories.join(', ')}`);
