import { talentRules } from '../../content/fate/skills';
import { fishSkillRules } from '../../content/fishing/skills';
import { bondRules } from '../../content/orbs/bonds';
import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';
import { strengthAt } from '../../src/role/kungfu/rules';

const { Burn, Freeze, Stun } = BuffStateKind;
const burns = (chance: number) => ({ buff: 3001, kind: Burn, rounds: 3, chance, share: 0.04 });
const stuns = (chance: number) => ({ buff: 3002, kind: Stun, rounds: 1, chance });
const freezes = (chance: number) => ({ buff: 3004, kind: Freeze, rounds: 1, chance });

/** Effects of skills. Unlisted skills are plain attacks. */
const rules: Record<number, Omit<FightSkill, 'id'>> = {
  // Sword skills, as described in their texts.
  5011: { strength: 1.5 },
  5012: { strength: 1.3, leaves: stuns(0.4) },
  5013: { strength: 2.2, hits: 5 },
  5014: { strength: 1, raises: { buff: 3005, attribute: Attr.Attack, by: 0.3, rounds: 3 } },
  // Fan skills.
  5021: { strength: 1.1 },
  5022: { strength: 1.2, leaves: burns(1) },
  5023: { strength: 0.9, leaves: freezes(0.7) },
  5024: { strength: 0.8, heals: 0.2 },
  // Bow skills.
  5031: { strength: 1.8, hits: 3 },
  5032: { strength: 1.1, isSure: true },
  5033: { strength: 1.6, hits: 4 },
  5034: { strength: 1, raises: { buff: 3006, attribute: Attr.Critical, by: 2500, rounds: 3 } },
  // Staff skills.
  5041: { strength: 0.8, shields: 0.25 },
  5042: { strength: 1.6 },
  5043: { strength: 1.2, leaves: stuns(0.5) },
  5044: { strength: 1, heals: 0.3 },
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
  2002: { strength: 1.4, leaves: burns(0.7) },
  2003: { strength: 1.7 },
  2004: { strength: 1.3, leaves: stuns(0.4) },
  2005: { strength: 1.2, leaves: freezes(0.5) },
};

export const skillRule = (id: number, level = 1): FightSkill => {
  const { strength = 1, ...rule } = rules[id] ?? {};
  return { id, actions: [id * 10], ...rule, strength: strength * strengthAt(level) };
};
