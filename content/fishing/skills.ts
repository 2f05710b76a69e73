/*
 * Keeps the battle skills of unusual fish in one list, pairing the text a player reads with the
 * numbers of the fight, and derives a lookup of those numbers by skill id.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';

type Rule = Omit<FightSkill, 'id' | 'actions'>;

interface FishSkill {
  id: number;
  name: string;
  says: string;
  /** Id of the skill whose effect is shown. */
  effectId: number;
  /**
   * The percentages in `says` are written by hand, so both must change together: strength 1.3
   * reads as 130%.
   */
  rule: Rule;
}

const skill = (id: number, name: string, says: string, effectId: number, rule: Rule): FishSkill => ({
  id,
  name,
  says,
  effectId,
  rule,
});

/** Battle skills of unusual fish, in the order of their scenes. */
export const fishSkills: readonly FishSkill[] = [
  skill(5901, '双尾拍浪', '连拍两次，共造成<b>130%</b>伤害', 5013, { strength: 1.3, hits: 2 }),
  skill(5902, '银角突刺', '造成<b>115%</b>伤害，不会被闪避，必定暴击', 5032, { strength: 1.15, isSure: true }),
  skill(5903, '琉璃迷光', '造成<b>90%</b>伤害，有<b>30%</b>几率使对手晕眩一回合', 5012, {
    strength: 0.9,
    leaves: { buff: 3002, kind: BuffStateKind.Stun, rounds: 1, chance: 0.3 },
  }),
  skill(5904, '玉壳护月', '造成<b>80%</b>伤害，并得到相当于<b>12%</b>生命的护盾', 5041, {
    strength: 0.8,
    shields: 0.12,
  }),
  skill(5905, '穿云逐日', '连击三次，共造成<b>160%</b>伤害', 5033, { strength: 1.6, hits: 3 }),
];

/**
 * Should two skills share an id, the later rule replaces the earlier one without an error.
 */
export const fishSkillRules: Record<number, Rule> = Object.fromEntries(fishSkills.map(({ id, rule }) => [id, rule]));
