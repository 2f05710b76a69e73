import { talentRules } from '../../content/fate/skills';
import { fishSkillRules } from '../../content/fishing/skills';
import { kungfuRules } from '../../content/kungfu/skills';
import { bondRules } from '../../content/orbs/bonds';
import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';
import { strengthAt } from '../../src/role/kungfu/rules';

const { Burn, Freeze, Stun } = BuffStateKind;

type Rule = Omit<FightSkill, 'id' | 'actions'>;

/** Effects of skills. Unlisted skills are plain attacks. */
const rules: Record<number, Rule> = {
  ...kungfuRules,
  // Skills of a complete pair of outfits, by stars.
  ...Object.fromEntries(
    Array.from({ length: 6 }, (_, star) => [5501 + star, { strength: 1.2 + 0.1 * star, heals: 0.05 + 0.01 * star }]),
  ),
  // Skills of a single outfit.
  5511: { strength: 1.1 },
  5512: { strength: 0.9, heals: 0.04 },
  // Talent skills.
  ...talentRules,
  // Skills of matching orbs.
  ...bondRules,
  // Skills of unusual fish.
  ...fishSkillRules,
  // Monster skills.
  2002: { strength: 1.4, leaves: { buff: 3001, kind: Burn, rounds: 3, chance: 0.7, share: 0.04 } },
  2003: { strength: 1.7 },
  2004: { strength: 1.3, leaves: { buff: 3002, kind: Stun, rounds: 1, chance: 0.4 } },
  2005: { strength: 1.2, leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: 0.5 } },
};

export const skillRule = (id: number, level = 1): FightSkill => {
  const { strength = 1, ...rule } = rules[id] ?? {};
  return { id, actions: [id * 10], ...rule, strength: strength * strengthAt(level) };
};

/** The skill of a helper with an improvement: its strength is a share of that of the skill, and all other effects are added. */
export function improved(skill: Rule, { strength: more = 0, heals = 0, shields = 0, leaves, raises }: Rule): Rule {
  return {
    ...skill,
    strength: (skill.strength ?? 1) * (1 + more),
    ...(heals && { heals: (skill.heals ?? 0) + heals }),
    ...(shields && { shields: (skill.shields ?? 0) + shields }),
    ...(leaves && { [skill.leaves ? 'alsoLeaves' : 'leaves']: leaves }),
    ...(raises && { raises }),
  };
}
