/*
 * Derives the bond skills from four beasts and four tiers. A beast computes its rule from the tier
 * and then words its description from that same rule, so the text cannot drift from the numbers.
 * The skills are listed flat, and their rules can also be looked up by skill id.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';
import { percent as percentOf, share } from '../kit/shares';

/**
 * The id is left out because it belongs to the skill that holds the rule.
 */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

/** The number of orbs of a quarter, and their total stars, that awaken its beast. */
export const TIERS: [count: number, star: number][] = [
  [2, 0],
  [2, 6],
  [3, 12],
  [5, 20],
];

/**
 * The type equals that of a quarter, whose colors the skill picture uses.
 */
interface Beast {
  type: number;
  name: string;
  effectId: number;
  word: string;
  rule(tier: number): Rule;
  says(rule: Rule): string;
}

/**
 * The default covers rule fields that are optional in their type.
 */
const percent = (value = 0): string => `<b>${percentOf(value)}</b>`;

export const beasts: Beast[] = [
  {
    type: 1,
    name: '青龙回春',
    effectId: 5024,
    word: '龙',
    // From tier 1 to 4, strength rises from 1.05 to 1.5 and healing from 0.09 to 0.21.
    rule: (tier) => ({ strength: share(0.9 + 0.15 * tier), heals: share(0.05 + 0.04 * tier) }),
    says: ({ strength, heals }) => `造成${percent(strength)}伤害，并恢复自身${percent(heals)}生命`,
  },
  {
    type: 2,
    name: '朱雀焚天',
    effectId: 5022,
    word: '雀',
    // The chance starts at 0.55 and reaches 1 at tier 4, so a further tier would exceed certainty.
    rule: (tier) => ({
      strength: share(1.1 + 0.2 * tier),
      leaves: { buff: 3001, kind: BuffStateKind.Burn, rounds: 3, chance: share(0.4 + 0.15 * tier), share: 0.04 },
    }),
    says: ({ strength, leaves }) => `造成${percent(strength)}伤害，有${percent(leaves?.chance)}几率使对手灼烧三回合`,
  },
  {
    type: 3,
    name: '白虎裂风',
    effectId: 5013,
    word: '虎',
    // The strength is described as the total of the five hits.
    rule: (tier) => ({ strength: share(1.4 + 0.3 * tier), hits: 5 }),
    says: ({ strength }) => `连击五次，共造成${percent(strength)}伤害`,
  },
  {
    type: 4,
    name: '玄武镇岳',
    effectId: 5041,
    word: '武',
    rule: (tier) => ({ strength: share(0.8 + 0.1 * tier), shields: share(0.08 + 0.06 * tier) }),
    says: ({ strength, shields }) => `造成${percent(strength)}伤害，并得到相当于${percent(shields)}生命的护盾`,
  },
];

export interface BondSkill {
  id: number;
  type: number;
  tier: number;
  name: string;
  says: string;
  effectId: number;
  word: string;
  rule: Rule;
}

export const bondSkills: BondSkill[] = beasts.flatMap(({ type, name, effectId, word, rule, says }) =>
  TIERS.map((_, i) => {
    // Tiers count from 1, whereas the index starts at 0.
    const its = rule(i + 1);
    // Type 2 at tier 3 has the id 5800 + 20 + 3 = 5823. Steps of ten keep the types apart for up
    // to nine tiers.
    return { id: 5800 + type * 10 + i + 1, type, tier: i + 1, name, says: says(its), effectId, word, rule: its };
  }),
);

export const bondRules: Record<number, Rule> = Object.fromEntries(bondSkills.map(({ id, rule }) => [id, rule]));
