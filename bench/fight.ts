// Checks that the busiest round of a fight runs smoothly on a phone:
// node --import @oxc-node/core/register bench/fight.ts
import { chapterTables } from '../content/battle/chapters';
import { skillRule } from '../sandbox/fights/skills';
import { type Contender, fightOut } from '../src/battle/record/rounds';
import type { EventRecord, FightRecord } from '../src/battle/record/types';
import { RandomSure } from '../src/core/random/SeededRandom';
import { openFights } from './fight/open';
import { judge } from './reference';

/** The first ones load pictures. */
const RUNS = 8;
const SEEDS = 300;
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
const { times: runs, unit } = (await inPage(`frameTimes(${JSON.stringify(record)}, ${RUNS})`)) as {
  times: number[][];
  unit: number;
};
await close();

/** Fastest time of each frame: the fight is always the same, and other programs interrupt other frames in each run. */
const frames = runs[0].map((_, i) => Math.min(...runs.flatMap((times) => times[i] ?? []))).sort((a, b) => a - b);
const at = (share: number): number => frames[Math.floor(frames.length * share)];
console.log(`${countOf(round)} entries in a round`);
judge('Script of a frame', at(0.5), 0.85, unit);
judge('Script of a slow frame, one in a hundred', at(0.99), 2.3, unit);
process.exit();
