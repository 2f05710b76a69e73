/*
 * Builds the attacks and passive skills of pets from two short lists. Each entry has one function
 * that makes the rule for a step or grade and another that describes that rule, so the numbers in
 * the text come from the values used in fights. The finished skills feed the config tables and
 * texts, while petSkillRule finds a rule by its id.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';
import { percent, share } from '../kit/shares';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

/**
 * The position plus 1 is the element number. The attacks here, the pet names in kinds.ts and the
 * favoured attributes in tables.ts all rely on this order.
 */
export const ELEMENTS = ['金', '木', '水', '火', '土'];

/** By element: the attack of the pet in every second round. It grows with quality and level. */
const blows: [name: string, effect: number, more: (step: number) => Rule, says: (rule: Rule) => string][] = [
  ['裂金爪', 2111, () => ({ isSure: true }), () => '，必定暴击'],
  [
    '青藤缚',
    2112,
    (step) => ({ heals: share(0.02 + step * 0.004) }),
    ({ heals = 0 }) => `，并为主人恢复${percent(heals)}生命`,
  ],
  [
    '寒潮吐息',
    2113,
    (step) => ({ leaves: { buff: 3004, kind: BuffStateKind.Freeze, rounds: 1, chance: share(0.1 + step * 0.02) } }),
    ({ leaves }) => `，有${percent(leaves!.chance)}几率冰冻对手一回合`,
  ],
  [
    '离火燎原',
    2114,
    () => ({ leaves: { buff: 3001, kind: BuffStateKind.Burn, rounds: 3, chance: 0.5, share: 0.02 } }),
    () => '，有50%几率使对手灼烧三回合',
  ],
  [
    '厚土护体',
    2115,
    (step) => ({ shields: share(0.03 + step * 0.005) }),
    ({ shields = 0 }) => `，并为主人添上${percent(shields)}生命的护盾`,
  ],
];

/**
 * The highest quality, 9, plus the four improvements a pet gains by level.
 */
export const STEPS = 13;
/**
 * Attack ids run from 61_101 to 61_513, below the first passive skill, because both kinds share
 * one map.
 */
const FIRST = 61_000;
/** The attack of an element at the given step. */
export const blowOf = (element: number, step: number): number => FIRST + element * 100 + step;

/** Passive skills, each for one element or for all. */
const gifts: [name: string, element: number, rule: (grade: number) => Rule, says: (rule: Rule) => string][] = [
  [
    '利爪',
    0,
    (grade) => ({ strength: share(0.06 * grade) }),
    ({ strength = 0 }) => `灵宠出击伤害提高${percent(strength)}`,
  ],
  [
    '回春',
    0,
    (grade) => ({ heals: share(0.01 * grade) }),
    ({ heals = 0 }) => `灵宠出击后，主人恢复${percent(heals)}生命`,
  ],
  [
    '护主',
    0,
    (grade) => ({ shields: share(0.01 * grade) }),
    ({ shields = 0 }) => `灵宠出击后，主人获得${percent(shields)}生命的护盾`,
  ],
  ...ELEMENTS.map((element, i): (typeof gifts)[number] => [
    `${element}灵之力`,
    i + 1,
    (grade) => ({ strength: share(0.1 * grade) }),
    ({ strength = 0 }) => `${element}系灵宠出击伤害提高${percent(strength)}`,
  ]),
];
const FIRST_GIFT = 62_000;
/** The possible qualities of these skills. */
export const GRADES = [3, 4, 5, 6, 7];

interface PetSkill {
  id: number;
  name: string;
  says: string;
  effectId: number;
  rule: Rule;
}

export const blowSkills: PetSkill[] = blows.flatMap(([name, effectId, more, say], i) =>
  Array.from({ length: STEPS }, (_, at) => {
    const step = at + 1;
    // Strength rises from 0.4 at step 1 to 1 at step 13. The extras are spread last, so a strength
    // among them would replace this one.
    const rule: Rule = { strength: share(0.35 + step * 0.05), ...more(step) };
    const says = `每两回合出击一次，造成主人攻击${percent(rule.strength!)}的伤害${say(rule)}`;
    return { id: blowOf(i + 1, step), name, says, effectId, rule };
  }),
);

export const giftSkills: (PetSkill & { quality: number; type: number })[] = gifts.flatMap(
  ([name, type, make, say], i) =>
    GRADES.map((quality, at) => {
      const rule = make(at + 1);
      // The last digit is the quality and the tens are the position in the list: the fourth gift
      // at quality 5 is 62_035. Its grade is 3, counted from the lowest quality, which gives a
      // strength of 0.3. Reordering the gifts would change their ids and icons.
      return { id: FIRST_GIFT + i * 10 + quality, name, says: say(rule), effectId: 0, rule, quality, type };
    }),
);

const rules = new Map([...blowSkills, ...giftSkills].map(({ id, rule }) => [id, rule]));
/**
 * An unknown id gives an empty rule instead of an error.
 */
export const petSkillRule = (id: number): Rule => rules.get(id) ?? {};
