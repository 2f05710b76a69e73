/*
 * Runs many simulated races for each card strategy in both card modes and prints how often the
 * rider in seat 0 takes each place. `race` draws three opponents and their horses from a seed,
 * then lets the race and the card choices take turns until it is over. The loops at the end repeat
 * this with the same seeds for each strategy and add up places, times and wins by horse. Rows of
 * the tables can therefore be compared with each other.
 */
import { choosePlay, type Temper, temperOf } from '../sandbox/horseRace/people';
import { isOver, lineUp, placesOf, play, rulesOf, run } from '../sandbox/horseRace/race';
import { SeededRandom } from '../src/core/random/SeededRandom';
import { HorseRaceRoomMode } from '../src/modes/horseRace/consts';
import type { BySeat } from '../src/modes/horseRace/messages';
import { builtTables } from '../tools/build/tables';

/**
 * Measures the influence of cards on races: a rider with a fixed strategy races against three bots with different
 * ones, and his places are counted.
 * `node --import @oxc-node/core/register bench/horseRace.ts [RACES]`
 */
const races = Number(process.argv[2] ?? 300);
const rules = rulesOf(builtTables());

const NEVER = Number.POSITIVE_INFINITY;
/**
 * A rider with null is never asked for a choice and so plays no cards.
 */
const riders: Record<string, Temper | null> = {
  'plays nothing': null,
  'plays at once': { saves: 0, sees: 12 },
  'saves a little': { saves: 18, sees: 12 },
  'saves long': { saves: 30, sees: 12 },
  'saves longer': { saves: 45, sees: 12 },
  'saves until the end': { saves: NEVER, sees: 12 },
};

function race(
  own: Temper | null,
  ownHorse: number,
  seed: number,
  mode: HorseRaceRoomMode,
): { place: number; time: number } {
  // All chance in a race comes from this generator. Opponents and horses are drawn before any card
  // is played, so one seed gives every strategy the same field.
  const random = new SeededRandom(seed);
  const chance = (): number => random.nextVal();
  const people = Array.from({ length: 3 }, () => temperOf(`${Math.floor(chance() * 1000)}`.padStart(6, '0')));
  const horses: BySeat<number> = { 0: ownHorse };
  for (const seat of [1, 2, 3]) horses[seat] = 1 + Math.floor(chance() * 3);
  const one = lineUp({ uid: 0, mode, startsAt: 0 }, horses, {}, rules, chance);
  // Time advances in steps of one second. The race runs up to that moment first, then the seats
  // choose in order, so a later seat already sees the cards that earlier ones played in the same
  // second.
  for (let at = 1000; !isOver(one); at += 1000) {
    run(one, at, rules, chance);
    for (const seat of [0, 1, 2, 3]) {
      const temper = seat ? people[seat - 1] : own;
      const cards = temper ? choosePlay(one, seat, temper, rules) : [];
      if (cards.length)
        play(
          one,
          seat,
          cards.map(({ uid }) => uid),
          rules,
          chance,
        );
    }
  }
  // Places start at 1. A rider without a finishing time is counted with 40 seconds.
  return { place: placesOf(one, rules).indexOf(0) + 1, time: one.riders[0].finishedAt ?? 40_000 };
}

for (const [modeName, mode] of Object.entries({
  ordinary: HorseRaceRoomMode.NORMAL,
  effects: HorseRaceRoomMode.ITEM,
})) {
  console.log(`\n${races} races with ${modeName} cards`);
  console.log(`${''.padEnd(22)}   1st   2nd   3rd   4th   seconds   1st by horse`);
  for (const [name, temper] of Object.entries(riders)) {
    const places = [0, 0, 0, 0];
    const byHorse = [0, 0, 0];
    let sum = 0;
    for (let i = 0; i < races; i++) {
      // The own horse changes from race to race, 1, 2, 3, 1 and so on, while seeds run from 1 to
      // `races`.
      const { place, time } = race(temper, 1 + (i % 3), 1 + i, mode);
      places[place - 1]++;
      sum += time;
      if (place === 1) byHorse[i % 3]++;
    }
    // Shares of places refer to all races, but wins by horse to a third of them, because each
    // horse runs in about every third race: 25 wins of 100 give 25 %.
    const share = (count: number, of = races): string => `${Math.round((100 * count) / of)} %`.padStart(6);
    const shares = places.map((count) => share(count)).join('');
    console.log(
      `${name.padEnd(22)}${shares}${(sum / races / 1000).toFixed(1).padStart(10)}   ${byHorse.map((count) => share(count, races / 3)).join('')}`,
    );
  }
}
