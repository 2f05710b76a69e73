import type { FightSkill } from '../../src/battle/record/rounds';
import { BuffStateKind } from '../../src/battle/record/types';

/** The effect of a talent in fights. Must match the talent's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

export interface TalentSkill {
  id: number;
  name: string;
  says: string;
  /** The id of its visual effect. */
  effectId: number;
  /** The character on its picture. */
  word: string;
  rule: Rule;
}

const { Burn, Freeze, Stun } = BuffStateKind;

/** Skills that all players can learn from their stars. */
const common: TalentSkill[] = [
  {
    id: 5701,
    name: '荧惑焚天',
    says: '对对手造成160%伤害，并使其灼烧三回合',
    effectId: 5022,
    word: '焚',
    rule: { strength: 1.6, leaves: { buff: 3001, kind: Burn, rounds: 3, chance: 1, share: 0.03 } },
  },
  {
    id: 5702,
    name: '甘霖咒',
    says: '造成100%伤害，并恢复自身25%生命',
    effectId: 5024,
    word: '霖',
    rule: { strength: 1, heals: 0.25 },
  },
  {
    id: 5703,
    name: '玄冰印',
    says: '造成140%伤害，有60%几率冰冻对手一回合',
    effectId: 2005,
    word: '冰',
    rule: { strength: 1.4, leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: 0.6 } },
  },
  {
    id: 5704,
    name: '紫微护体',
    says: '造成100%伤害，并获得相当于30%生命的护盾',
    effectId: 5041,
    word: '护',
    rule: { strength: 1, shields: 0.3 },
  },
];

/** The skills for each kung-fu type: sword, fan, bow and staff. */
const early: TalentSkill[] = [
  {
    id: 5711,
    name: '追星剑',
    says: '连斩三剑，共造成200%伤害',
    effectId: 5011,
    word: '星',
    rule: { strength: 2, hits: 3 },
  },
  {
    id: 5712,
    name: '月下流萤',
    says: '造成150%伤害，并恢复自身15%生命',
    effectId: 5021,
    word: '萤',
    rule: { strength: 1.5, heals: 0.15 },
  },
  {
    id: 5713,
    name: '贯日',
    says: '造成180%伤害，必定暴击',
    effectId: 5032,
    word: '贯',
    rule: { strength: 1.8, isSure: true },
  },
  {
    id: 5714,
    name: '震岳',
    says: '造成160%伤害，有50%几率使对手晕眩一回合',
    effectId: 5042,
    word: '震',
    rule: { strength: 1.6, leaves: { buff: 3002, kind: Stun, rounds: 1, chance: 0.5 } },
  },
];

const late: TalentSkill[] = [
  {
    id: 5721,
    name: '太白剑域',
    says: '漫天剑光连斩六次，共造成300%伤害',
    effectId: 5013,
    word: '域',
    rule: { strength: 3, hits: 6 },
  },
  {
    id: 5722,
    name: '万象画卷',
    says: '造成220%伤害，并冰冻对手一回合',
    effectId: 5023,
    word: '象',
    rule: { strength: 2.2, leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: 1 } },
  },
  {
    id: 5723,
    name: '星落如雨',
    says: '箭雨连落五次，共造成260%伤害，必定暴击',
    effectId: 5033,
    word: '落',
    rule: { strength: 2.6, hits: 5, isSure: true },
  },
  {
    id: 5724,
    name: '不动明王',
    says: '造成180%伤害，恢复20%生命，并获得相当于30%生命的护盾',
    effectId: 5044,
    word: '明',
    rule: { strength: 1.8, heals: 0.2, shields: 0.3 },
  },
];

/** In the order used by the tree: first the common ones, then those of the kung-fu types. */
export const commonSkills = common;
export const waySkills = [early, late];
export const talentSkillList: TalentSkill[] = [...common, ...early, ...late];

export const talentRules: Record<number, Rule> = Object.fromEntries(talentSkillList.map(({ id, rule }) => [id, rule]));
