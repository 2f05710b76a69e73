/*
 * Builds the skills with which heroes help in fights and chooses those of each hero. A line makes
 * a rule for a step and then writes its text from that same rule, so the numbers that grow agree
 * in both. The lines are expanded into one skill for each step, and heroes refer to these by ids
 * computed with the same formula.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';
import { percent, share } from '../kit/shares';
import type { Kind } from './kinds';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

interface Line {
  name: string;
  icon: string;
  effectId: number;
  rule(step: number): Rule;
  says(rule: Rule): string;
}

const { Burn, Freeze, Stun } = BuffStateKind;

/** Two skills for each element, used by the heroes in turn. */
const lines: Line[] = [
  { name: '断金', icon: 'hero_skill_11', effectId: 2111, rule: () => ({ isSure: true }), says: () => '，必定暴击' },
  {
    name: '鸣金',
    icon: 'hero_skill_12',
    effectId: 2111,
    rule: (step) => ({ raises: { buff: 3005, attribute: Attr.Attack, by: share(0.04 + step * 0.008), rounds: 2 } }),
    says: ({ raises }) => `，并使你的攻击提高${percent(raises!.by)}，持续两回合`,
  },
  {
    name: '回春',
    icon: 'hero_skill_21',
    effectId: 2112,
    rule: (step) => ({ heals: share(0.01 + step * 0.003) }),
    says: ({ heals = 0 }) => `，并为你恢复${percent(heals)}生命`,
  },
  {
    name: '缠藤',
    icon: 'hero_skill_22',
    effectId: 2112,
    rule: (step) => ({ leaves: { buff: 3002, kind: Stun, rounds: 1, chance: share(0.06 + step * 0.008) } }),
    says: ({ leaves }) => `，有${percent(leaves!.chance)}几率使对手晕眩一回合`,
  },
  {
    name: '凝冰',
    icon: 'hero_skill_31',
    effectId: 2113,
    rule: (step) => ({ leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.06 + step * 0.008) } }),
    says: ({ leaves }) => `，有${percent(leaves!.chance)}几率冰冻对手一回合`,
  },
  {
    name: '潮涌',
    icon: 'hero_skill_32',
    effectId: 2113,
    rule: (step) => ({ hits: 2, strength: share(0.36 + step * 0.045) }),
    says: () => '，分作两击',
  },
  {
    name: '燎原',
    icon: 'hero_skill_41',
    effectId: 2114,
    rule: (step) => ({
      leaves: { buff: 3001, kind: Burn, rounds: 2, chance: 0.6, share: share(0.01 + step * 0.001) },
    }),
    // The 60% and the two rounds are written out here, so they must change together with the rule
    // above. The loss is read from the rule: 0.01 + 21 * 0.001 = 3.1% at step 21.
    says: ({ leaves }) => `，有60%几率使对手灼烧两回合，每回合损失${percent(leaves!.share!)}生命`,
  },
  {
    name: '燃志',
    icon: 'hero_skill_42',
    effectId: 2114,
    // Counted in 1/10000, not as a fraction like the raise of attack: step 1 gives 390, shown as
    // 3.9%, and step 21 gives 2190, shown as 21.9%.
    rule: (step) => ({ raises: { buff: 3006, attribute: Attr.Critical, by: 300 + step * 90, rounds: 2 } }),
    says: ({ raises }) => `，并使你的暴击提高${raises!.by / 100}%，持续两回合`,
  },
  {
    name: '筑墙',
    icon: 'hero_skill_51',
    effectId: 2115,
    rule: (step) => ({ shields: share(0.02 + step * 0.004) }),
    says: ({ shields = 0 }) => `，并为你添上${percent(shields)}生命的护盾`,
  },
  {
    name: '撼地',
    icon: 'hero_skill_52',
    effectId: 2115,
    rule: (step) => ({ strength: share(0.34 + step * 0.05) }),
    says: () => '，大地为之震动',
  },
];

/** By quality: the skill level of a hero without stars. Each star adds one. */
const BEGINS: Record<number, number> = { 3: 1, 4: 3, 5: 5, 6: 8, 7: 11, 9: 16 };
/** Levels of a hero's skill: one without stars, and one more with each star. */
export const HERO_SKILL_LEVELS = 6;
/**
 * 16 + 6 - 1 = 21, the step of a hero of quality 9 with five stars. It must not exceed ROOM, or
 * the ids of one line would run into the next.
 */
const STEPS = BEGINS[9] + HERO_SKILL_LEVELS - 1;
/** The number of ids reserved for each line. */
const ROOM = 30;
const FIRST = 126_600;

export interface HeroSkill {
  id: number;
  name: string;
  says: string;
  icon: string;
  effectId: number;
  rule: Rule;
}

/**
 * Steps start at 1, so the first line has the ids from 126601 to 126621 and the second begins at
 * 126631.
 */
const idOf = (line: number, step: number): number => FIRST + line * ROOM + step;

export const heroSkills: HeroSkill[] = lines.flatMap(({ name, icon, effectId, rule: make, says }, line) =>
  Array.from({ length: STEPS }, (_, i) => {
    const step = i + 1;
    // The line's own part comes last so that its strength, if it has one, replaces the common one:
    // 潮涌 has 0.36 + 0.045 = 0.405 at step 1 instead of 0.335.
    const rule: Rule = { strength: share(0.3 + step * 0.035), ...make(step) };
    const blow = `每四回合助战一次，造成你攻击${percent(rule.strength!)}的伤害`;
    return { id: idOf(line, step), name, icon, effectId, rule, says: blow + says(rule) };
  }),
);

/** By icon: the name that appears above the fighter when a hero helps him. */
export const heroWords = lines.map(({ name, icon }, i) => ({ icon, name, element: Math.floor(i / 2) + 1 }));

const rules = new Map(heroSkills.map(({ id, rule }) => [id, rule]));
/**
 * An unknown id gives an empty rule, without even a strength, instead of undefined.
 */
export const heroSkillRule = (id: number): Rule => rules.get(id) ?? {};

/** By star. */
export const skillsOf = ({ element, place, quality }: Kind): number[] => {
  // Heroes of one quality alternate between the two lines of their element. The first of quality 7
  // and the one of quality 9 share a line, since 1 + 7 and 1 + 9 are both even. With five stars
  // the former reaches step 16, where the latter begins, so a promotion carries on from the same
  // skill.
  const line = (element - 1) * 2 + ((place + quality) % 2);
  return Array.from({ length: HERO_SKILL_LEVELS }, (_, star) => idOf(line, BEGINS[quality] + star));
};
