/*
 * Keeps the rule of each kung-fu skill beside the text that describes it and derives the ids from
 * the place in the list. kungfuSkills holds both for the tables, kungfuRules only the rules by id.
 * The strength is the sum of all hits: three arrows of 60% each are written as 1.8 with hits 3.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

const { Burn, Freeze, Stun } = BuffStateKind;
/**
 * The chance is a fraction: 0.4 is the 40% of a description, and 1 is certain. The helpers fix the
 * buff id and the number of rounds, so skills with the same effect differ only in their chance.
 */
const burns = (chance: number) => ({ buff: 3001, kind: Burn, rounds: 3, chance, share: 0.04 });
const stuns = (chance: number) => ({ buff: 3002, kind: Stun, rounds: 1, chance });
const freezes = (chance: number) => ({ buff: 3004, kind: Freeze, rounds: 1, chance });

/** Rules and descriptions by kung-fu type: the basic attack, then four skills. */
const ways: [name: string, says: string, rule: Rule][][] = [
  [
    ['青锋', '挥剑斩向一名对手', {}],
    ['流云剑', '剑气如云，对一名对手造成150%伤害', { strength: 1.5 }],
    ['断水', '造成130%伤害，有40%几率使对手晕眩一回合', { strength: 1.3, leaves: stuns(0.4) }],
    ['万剑归宗', '召来漫天飞剑，连击五次，共造成220%伤害', { strength: 2.2, hits: 5 }],
    [
      '人剑合一',
      '造成100%伤害，此后三回合攻击提高30%',
      { raises: { buff: 3005, attribute: Attr.Attack, by: 0.3, rounds: 3 } },
    ],
  ],
  [
    ['折扇', '以扇风击向一名对手', {}],
    ['清风拂面', '清风如刃，造成110%伤害', { strength: 1.1 }],
    ['墨龙', '画出一条墨龙，造成120%伤害，并使对手灼烧三回合', { strength: 1.2, leaves: burns(1) }],
    ['山河图', '造成90%伤害，有70%几率以画卷困住对手一回合', { strength: 0.9, leaves: freezes(0.7) }],
    ['妙笔生花', '造成80%伤害，并为自己恢复20%生命', { strength: 0.8, heals: 0.2 }],
  ],
  [
    ['穿杨', '射出一箭', {}],
    ['连珠箭', '连射三箭，每箭造成60%伤害', { strength: 1.8, hits: 3 }],
    ['逐日', '必定暴击的一箭，造成110%伤害', { strength: 1.1, isSure: true }],
    ['箭雨', '箭雨连落四次，共造成160%伤害', { strength: 1.6, hits: 4 }],
    [
      '鹰眼',
      '造成100%伤害，此后三回合暴击提高25%',
      { raises: { buff: 3006, attribute: Attr.Critical, by: 2500, rounds: 3 } },
    ],
  ],
  [
    ['伏魔', '以法杖击打一名对手', {}],
    ['金钟', '造成80%伤害，并获得相当于20%生命的护盾', { strength: 0.8, shields: 0.2 }],
    ['降龙', '震退对手，造成160%伤害', { strength: 1.6 }],
    ['狮吼', '造成120%伤害，有50%几率使对手晕眩一回合', { strength: 1.2, leaves: stuns(0.5) }],
    ['浴火', '造成100%伤害。带着这一式上阵，倒下时以20%生命重生一次', { revives: 0.2 }],
  ],
];

/**
 * The way counts from 1 and the skill from 0, where 0 is the basic attack: skillId(2, 3) is 5023.
 * A way has room for ten skills before its ids run into the next.
 */
export const skillId = (way: number, skill: number): number => 5000 + way * 10 + skill;

export const kungfuSkills = ways.flatMap((skills, way) =>
  skills.map(([name, says, rule], skill) => ({ id: skillId(way + 1, skill), name, says, rule })),
);

/**
 * Basic attacks have an empty rule but still get an entry. Note the two scales in raises: 0.3 is
 * 30% for attack, 2500 is 25% for critical.
 */
export const kungfuRules: Record<number, Rule> = Object.fromEntries(kungfuSkills.map(({ id, rule }) => [id, rule]));
