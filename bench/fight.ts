// Compares the frame time of the busiest round of a fight with that of its characters alone:
// node --import @oxc-node/core/register bench/fight.ts
import { chapterTables } from '../content/battle/chapters';
import { skillRule } from '../sandbox/fights/skills';
import { type Contender, fightOut } from '../src/battle/record/rounds';
import type { EventRecord, FightRecord } from '../src/battle/record/types';
import { RandomSure } from '../src/core/random/SeededRandom';
import { openFights } from './fight/open';
import type { SceneName } from './fight/page';

const ROUNDS = 40;
const FRAMES = 60;
const SEEDS = 300;
/** Maximum ratio of both times. A fight also draws numbers, texts, bars and skill effects, which are skeletons too. */
const MOST = 5;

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
await inPage(`prepare(${JSON.stringify(record)})`);

const names: SceneName[] = ['fight', 'figures', 'nothing'];
const times: Record<SceneName, number[]> = { fight: [], figures: [], nothing: [] };
// The scenes run in turn, so that other load on the machine affects all equally.
for (let turn = 0; turn < ROUNDS; turn++)
  for (const name of names) {
    const time = (await inPage(`run('${name}', ${FRAMES})`)) as number;
    if (turn > 2) times[name].push(time);
  }
await close();

const [fight, figures, nothing] = names.map((name) => times[name].sort((a, b) => a - b)[times[name].length >> 1]);
const ratio = (fight - nothing) / (figures - nothing);
console.log(`${countOf(round)} entries in a round. Script for a frame: ${fight.toFixed(2)} ms the fight,`);
console.log(`  ${figures.toFixed(2)} ms its fighters alone, ${nothing.toFixed(2)} ms of both are spent elsewhere`);
console.log(`  The fight costs ${ratio.toFixed(2)} times its fighters`);
process.exit(ratio <= MOST ? 0 : 1);
