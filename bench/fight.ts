// Checks that the busiest round of a fight runs smoothly on a phone:
// node --import @oxc-node/core/register bench/fight.ts
// On a busy machine, slow frames only show that the browser had to wait for the processor.
import { chapterTables } from '../content/battle/chapters';
import { skillRule } from '../sandbox/fights/skills';
import { type Contender, fightOut } from '../src/battle/record/rounds';
import type { EventRecord, FightRecord } from '../src/battle/record/types';
import { RandomSure } from '../src/core/random/SeededRandom';
import { openFights } from './fight/open';

/** The fastest run counts, because the first ones load pictures, and other programs can only slow a run down. */
const RUNS = 8;
const SEEDS = 300;
/**
 * Limits for the script of a frame in ms. A phone takes about four times as long, and shows 60 frames per second only if script and drawing
 * together take less than 16 ms.
 */
const MEDIAN = 1;
const SLOW = 3;

const PET = 10_100;
const LORD = 2010;

const countOf = ({ es = [] }: EventRecord): number => es.flat().reduce((sum, event) => sum + countOf(event), 1);

/**
 * The round with the most events in many fights of a player with all skills against the first boss and his companion.
 */
function busiestRound(): EventRecord {
  const { monsterAttrs, fightSkill } = chapterTables.MonsterConfig[LORD];
  const attrs = { ...monsterAttrs, 1: 100 * monsterAttrs[1], 101: 2000, 102: 3000, 103: 4000, 105: 4000, 106: 2000 };
  const side = (pos: number, skills: number[]): Contender => ({
    pos,
    attrs,
    skills: skills.map((id) => skillRule(id)),
    helpers: [{ pos: pos * PET, skill: skillRule(2101), every: 1 }],
  });
  const random = new RandomSure();
  const rounds = Array.from({ length: SEEDS }, (_, seed) => {
    random.setSeed(seed);
    const skills = [0, 1, 2, 3, 4].map((skill) => 5010 + 10 * (seed % 4) + skill);
    return fightOut(side(1, skills), side(-1, fightSkill), () => random.random(0, 1)).events;
  });
  return rounds.flat().reduce((most, round) => (countOf(round) > countOf(most) ? round : most));
}

const round = busiestRound();
const entitys = [1, -1].map((pos) => ({ pos, id: LORD, type: 2, maxHp: 1e6, parts: { [pos * PET]: LORD - 1 } }));
const record: FightRecord = { type: 1, win: 1, entitys, events: Array(4).fill(round) };

const { inPage, close } = await openFights();
const runs = (await inPage(`frameTimes(${JSON.stringify(record)}, ${RUNS})`)) as number[][];
await close();

const fastest = (share: number): number =>
  Math.min(...runs.map((times) => times.sort((a, b) => a - b)[Math.floor(times.length * share)]));
const [median, slow] = [fastest(0.5), fastest(0.99)];
console.log(`${countOf(round)} entries in a round. Script for a frame: ${median.toFixed(2)} ms (at most ${MEDIAN}),`);
console.log(`  one frame in a hundred takes more than ${slow.toFixed(2)} ms (at most ${SLOW})`);
process.exit(median <= MEDIAN && slow <= SLOW ? 0 : 1);
