// Checks fights between equal players who use everything that players of their level own: number of rounds, time on the screen at the
// highest speed, and share of the skills that they use. Takes several minutes:
// node --import @oxc-node/core/register bench/fightLength.ts
import { peopleOf } from '../sandbox/bots/people';
import { chanceFrom } from '../sandbox/chance';
import { Context } from '../sandbox/core/Context';
import { Server } from '../sandbox/core/Server';
import { features } from '../sandbox/features';
import { fightBetween } from '../sandbox/fights';
import { playerSide } from '../sandbox/fights/contenders';
import { learn } from '../sandbox/role/kungfu';
import { FightType } from '../src/battle/fight/fightTypes';
import { type EventRecord, EventType, type FightRecord } from '../src/battle/record/types';
import { gather } from '../tools/build/gather';
import { openFights } from './fight/open';

/**
 * With the limits below, a level passes when its median is 5 to 8 rounds, its fights on the screen
 * take 20 seconds or less on average, and contenders use at least two thirds of their skills.
 */
const LEVELS = [20, 40, 60];
const WAYS = [1, 2, 3, 4];
const [FEWEST_ROUNDS, MOST_ROUNDS, MOST_SECONDS, LEAST_USED] = [5, 8, 20, 2 / 3];
/** Number of fights for each pair of kung-fu types. */
const FIGHTS = 20;
/** Number of bots for each level. */
const MODELS = 4;

const { tables } = await gather();
const random = chanceFrom(1);
/**
 * The clock stands still and the generator has a fixed seed. The server and all fights draw from
 * this one generator, so changing the number or order of fights also changes the numbers that
 * later fights get.
 */
const server = new Server({ features, tables, now: () => Date.parse('2027-03-10T08:00:00+08:00'), random });
const people = peopleOf(server, server.newestWorld);

/** Different bots of about this level. */
const modelsFor = (level: number) =>
  [...people].sort((a, b) => Math.abs(a.level - level) - Math.abs(b.level - level)).slice(0, MODELS);

/**
 * Works on a clone, because the same bot's record is used again for the other kung-fu types and
 * must not keep what was learned here.
 */
function contextOf(record: (typeof people)[number]['record'], kungfuId: number): Context {
  const player = structuredClone(record);
  player.role.kungfuId = kungfuId;
  const context = new Context(server, player, new Map());
  learn(context, kungfuId);
  return context;
}

/**
 * Collects the ids of skills that the contender at `pos` used. Events nest inside `es`, so it
 * calls itself on the flattened children until there are none. An id appears once for each use,
 * and a missing `i` counts as 0.
 */
const castsIn = (events: readonly EventRecord[], pos: number): number[] =>
  events.flatMap(({ typ, i = 0, c, es = [] }) => [
    ...(typ === EventType.UseSkill && c === pos ? [i] : []),
    ...castsIn(es.flat(), pos),
  ]);

const mean = (values: readonly number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;
/**
 * For an even count this takes the upper of the two middle values: of 1, 2, 3, 4 it returns index
 * 2, which is 3.
 */
const median = (values: readonly number[]): number => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];

const { inPage, close } = await openFights();
for (const level of LEVELS) {
  const [rounds, seconds, used]: number[][] = [[], [], []];
  for (const [i, { record }] of modelsFor(level).entries())
    for (const left of WAYS)
      for (const right of WAYS.filter((way) => way > left)) {
        // Both sides start from the same record, so what separates them is the kung-fu type. With
        // `way > left`, four types give six pairs and no type meets itself.
        const sides = [playerSide(contextOf(record, left)), playerSide(contextOf(record, right), -1)];
        const fights = Array.from({ length: FIGHTS }, () =>
          fightBetween({ random }, FightType.Duel, sides[0], sides[1]),
        );
        for (const { events } of fights) {
          // One entry of the top-level events is not counted as a round, so 7 entries mean 6
          // rounds.
          rounds.push(events.length - 1);
          for (const { contender } of sides) {
            // The share is taken over distinct ids, so a skill that is listed or cast twice still
            // counts once.
            const skills = [...new Set(contender.skills.map(({ id }) => id))];
            const casts = castsIn(events, contender.pos);
            used.push(skills.filter((id) => casts.includes(id)).length / skills.length);
          }
        }
        // Two fights for each level reach the screen: those of the first bot with types 1 and 4,
        // and with 2 and 3, since both pairs add up to 5.
        const [shown]: FightRecord[] = fights;
        // Measure only some on the screen, which takes longer.
        if (!i && left + right === 5)
          seconds.push(((await inPage(`lengthOf(${JSON.stringify(shown)})`)) as number) / 1000);
      }
  const results: [what: string, value: number, isFine: boolean][] = [
    ['rounds (median)', median(rounds), median(rounds) >= FEWEST_ROUNDS && median(rounds) <= MOST_ROUNDS],
    ['seconds', mean(seconds), mean(seconds) <= MOST_SECONDS],
    ['% of the skills', 100 * mean(used), mean(used) >= LEAST_USED],
  ];
  const told = results.map(([what, value, isFine]) => `${value.toFixed(1)} ${what}${isFine ? '' : ' (WRONG)'}`);
  console.log(`level ${level}: ${told.join(', ')}`);
  // Setting the exit code instead of leaving lets the other levels run and `close` be called. The
  // final `process.exit()` has no argument and therefore keeps this code.
  if (results.some(([, , isFine]) => !isFine)) process.exitCode = 1;
}
await close();
process.exit();
