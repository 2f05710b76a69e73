// Time to compute and to watch team fights, and the balance between the heroes' strengths and prices:
// node --import @oxc-node/core/register bench/teamFights.ts [fights of each]
import { Result } from '../src/modes/teamfight/fight/records';
import { simulate } from '../src/modes/teamfight/fight/simulate';
import type { Show, Step } from '../src/modes/teamfight/fight/steps';
import type { FightTables, HeroRow } from '../src/modes/teamfight/fight/tables';
import { gather } from '../tools/build/gather';
import { durationOf, judge, reference, referenceNow } from './reference';

const FIGHTS = Number(process.argv[2] ?? 100);
const world = await gather();
const tables = world.tables as unknown as FightTables;
const heroes = Object.values(tables.TeamFightHeroConfig!).map((levels) => levels![1]!) as (HeroRow & {
  range: number;
})[];

let seed = 1;
/**
 * Returns a whole number from 0 to count - 1. The seed starts at 1 and becomes 48,271 with the
 * first call, so below(10) gives 1. The products stay far below 2^53 and are exact. All callers
 * share the seed, so an added call changes every later fight.
 */
const below = (count: number): number => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % count;
};
/**
 * Moves random entries out of a copy, so the given list stays as it is.
 */
const shuffled = <T>(list: readonly T[]): T[] => {
  const rest = [...list];
  return list.map(() => rest.splice(below(rest.length), 1)[0]);
};

/** Places heroes with a long range at the back. */
function lineUp(team: typeof heroes, level: number) {
  // Rows are shuffled but columns aren't. As `reduce` keeps the earlier of two equal places, the
  // column follows from the range and the row from chance. Taking the place out of the list
  // prevents two heroes from sharing it.
  const free = shuffled([1, 2, 3, 4, 5]).flatMap((row) => [0, 1, 2, 3].map((col) => ({ col, row })));
  const elves = team.map(({ id, range }) => {
    const best = free.reduce((a, b) => ((range > 2 ? b.col < a.col : b.col > a.col) ? b : a));
    return { id, level, star: 1, coord: free.splice(free.indexOf(best), 1)[0] };
  });
  return { elves };
}

/** Approximate duration in ms of the animation of a step. */
const TIMES: Partial<Record<Step['kind'], number>> = {
  Runway: 300,
  HeroAttack: 270,
  HeroBuff: 270,
  MaxEnergy: 420,
  HeroDie: 350,
  Effect: 250,
  Flash: 250,
};
function timeOf(step: Step): number {
  // A sequence lasts as long as its parts together plus 17 ms: two attacks take 17 + 270 + 270 =
  // 557 ms. Parallel steps last as long as the longest of them.
  if (step.kind === 'Sequence') return step.steps.reduce((sum, part) => sum + timeOf(part), 17);
  if (step.kind === 'Parallel') return Math.max(17, ...step.steps.map(timeOf));
  if (step.kind === 'Move' || step.kind === 'Repel') return 200 * step.path.length;
  return TIMES[step.kind] ?? 17;
}
function secondsOf(show: Show): number {
  let [sum, speed] = [0, 1];
  for (const group of show) {
    // Groups play one after another. A change of speed is read after the time of its own group has
    // been added, so it affects only the groups that follow.
    sum += Math.max(...group.map(timeOf)) / speed / 1000;
    for (const step of group) if (step.kind === 'Function' && step.call === 'mania') speed = step.speed;
  }
  return sum;
}

const seconds: number[] = [];
let spent = 0;
let compared = 0;
reference(1);
const rows = heroes.map((hero) => {
  let wins = 0;
  for (let i = 0; i < FIGHTS; i++) {
    // Two teams that differ in one hero of the same price.
    const same = heroes.filter(({ id, cost }) => id !== hero.id && cost === hero.cost);
    // Every hero needs at least one other of the same price, or there is no opponent to pick.
    const other = same[below(same.length)];
    // Both sides share the same two to six companions, so only the compared heroes make a
    // difference.
    const rest = shuffled(heroes.filter((one) => one !== hero && one !== other)).slice(0, 2 + below(5));
    const level = 1 + below(3);
    const sides = [lineUp([hero, ...rest], level), lineUp([other, ...rest], level)];
    // The hero changes sides with every fight, so that an advantage of one side evens out. On the
    // second side, a result other than Won counts for the hero.
    const isOwn = i % 2 === 0;
    const run = () => simulate(tables, i + 1, sides[isOwn ? 0 : 1], sides[isOwn ? 1 : 0]);
    const { result, show } = run();
    // The first run above supplies the result. The same seed repeats the same fight, and the
    // fastest of three repetitions is counted.
    spent += Math.min(...[1, 2, 3].map(() => durationOf(run)));
    compared += referenceNow(3);
    seconds.push(secondsOf(show));
    if ((result === Result.Won) === isOwn) wins++;
  }
  return { name: world.texts[hero.name], cost: hero.cost, wins: `${Math.round((100 * wins) / FIGHTS)}%` };
});

console.table(rows.sort((a, b) => a.cost - b.cost));
seconds.sort((a, b) => a - b);
/**
 * Positions in the sorted list: with 200 fights, numbers 10, 100 and 190 mark the lower end, the
 * median and the upper end.
 */
const [short, middle, long] = [0.05, 0.5, 0.95].map((share) => Math.round(seconds[Math.floor(seconds.length * share)]));
console.info(`Watched for ${middle} s, most of them for ${short} to ${long} s`);
judge('Calculated', spent / seconds.length, 1.6, compared / seconds.length);
