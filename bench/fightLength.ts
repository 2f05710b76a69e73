// Prints how long typical fights take at normal speed, and how much of it is spent on icons of buffs. Takes several minutes:
// node --import @oxc-node/core/register bench/fightLength.ts
import { chapterTables } from '../content/battle/chapters';
import { skillRule } from '../sandbox/fights/skills';
import { type Contender, fightOut } from '../src/battle/record/rounds';
import { Attr, type FightRecord } from '../src/battle/record/types';
import { RandomSure } from '../src/core/random/SeededRandom';
import { openFights } from './fight/open';

const PET = 10_100;
const SEEDS = [1, 2, 3, 4, 5];
const [SWORD, FAN, BOW, STAFF] = [1, 2, 3, 4];
const strong = { [Attr.Hp]: 2600, [Attr.Attack]: 260, [Attr.Defence]: 40, 101: 800, 102: 900, 103: 900, 105: 700 };

const player = (pos: number, way: number): Contender => ({
  pos,
  attrs: strong,
  skills: [0, 1, 2, 3, 4].map((skill) => skillRule(5000 + 10 * way + skill)),
  helpers: [{ pos: pos * PET, skill: skillRule(2101), every: 2 }],
});
const monster = (id: number): Contender => {
  const { monsterAttrs, fightSkill } = chapterTables.MonsterConfig[id];
  const attrs = { ...monsterAttrs, [Attr.Hp]: strong[Attr.Hp], [Attr.Attack]: 150 };
  return { pos: -1, attrs, skills: fightSkill.map((skill: number) => skillRule(skill)) };
};

const kinds: Record<string, [Contender, Contender]> = {
  'story, sword': [player(1, SWORD), monster(2010)],
  'story, fan': [player(1, FAN), monster(2010)],
  'arena, sword and bow': [player(1, SWORD), player(-1, BOW)],
  'arena, fan and staff': [player(1, FAN), player(-1, STAFF)],
};

function recordOf([left, right]: [Contender, Contender], seed: number): FightRecord {
  const random = new RandomSure();
  random.setSeed(seed);
  const { events, win } = fightOut(left, right, () => random.random(0, 10_000) / 10_000);
  const entitys = [left, right].map(({ pos, attrs, helpers = [] }) => ({
    pos,
    id: 2010,
    type: 2,
    maxHp: attrs[Attr.Hp],
    vars: { [Attr.Hp]: attrs[Attr.Hp] },
    parts: Object.fromEntries(helpers.map((helper) => [helper.pos, 2009])),
  }));
  return { type: 1, win: win ? 1 : 0, entitys, events };
}

const { inPage, close } = await openFights();
for (const [name, sides] of Object.entries(kinds)) {
  const sums = [0, 0];
  let rounds = 0;
  for (const seed of SEEDS) {
    const record = recordOf(sides, seed);
    rounds += record.events.length / SEEDS.length;
    const times = (await inPage(`lengthsOf(${JSON.stringify(record)})`)) as number[];
    for (const [i, time] of times.entries()) sums[i] += time / SEEDS.length;
  }
  const [all, shorter] = sums.map((sum) => (sum / 1000).toFixed(1));
  console.log(`${name}: ${all} s in ${rounds.toFixed(1)} rounds, ${shorter} s without icons`);
}
await close();
