import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';
import { percent, share } from '../kit/shares';
import type { Kind } from './kinds';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

/** A skill with all its levels, starting at 1. */
interface Line {
  name: string;
  icon: string;
  /** The visual effect in fights. Only attacks have one. */
  effectId?: number;
  /** The tag that describes the purpose of the skill. */
  tag: Tag;
  rule(level: number): Rule;
  says(rule: Rule): string;
}

/** Skill tags, shared with the skills of bloodlines. */
enum Tag {
  Blow = 1,
  Holds = 2,
  Heals = 3,
  Shields = 4,
  Strengthens = 5,
}

const { Burn, Freeze, Stun } = BuffStateKind;

/** By race: the attack that an elf makes in place of its owner. */
const blows: Line[] = [
  {
    name: '落英',
    icon: 'elf_blow_1',
    effectId: 2112,
    tag: Tag.Heals,
    rule: (level) => ({ heals: share(0.01 + level * 0.003) }),
    says: ({ heals = 0 }) => `，并恢复${percent(heals)}生命`,
  },
  {
    name: '燎原',
    icon: 'elf_blow_2',
    effectId: 2114,
    tag: Tag.Blow,
    rule: (level) => ({
      leaves: { buff: 3001, kind: Burn, rounds: 2, chance: 0.6, share: share(0.01 + level * 0.001) },
    }),
    says: ({ leaves }) => `，有60%几率使对手灼烧两回合，每回合损失${percent(leaves!.share!)}生命`,
  },
  {
    name: '凝霜',
    icon: 'elf_blow_3',
    effectId: 2113,
    tag: Tag.Holds,
    rule: (level) => ({ leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.08 + level * 0.012) } }),
    says: ({ leaves }) => `，有${percent(leaves!.chance)}几率冰冻对手一回合`,
  },
  {
    name: '坠星',
    icon: 'elf_blow_4',
    effectId: 2102,
    tag: Tag.Blow,
    rule: () => ({ isSure: true }),
    says: () => '，必定暴击',
  },
  {
    name: '震岳',
    icon: 'elf_blow_5',
    effectId: 2115,
    tag: Tag.Shields,
    rule: (level) => ({ shields: share(0.02 + level * 0.004) }),
    says: ({ shields = 0 }) => `，并获得${percent(shields)}生命的护盾`,
  },
];

const stronger = (name: string, icon: string): Line => ({
  name,
  icon,
  tag: Tag.Strengthens,
  rule: (level) => ({ strength: share(0.04 + level * 0.03) }),
  says: ({ strength = 0 }) => `妖灵出击的伤害提高${percent(strength)}`,
});

/** By role: an additional skill. */
const gifts: Line[] = [
  stronger('争先', 'elf_gift_1'),
  {
    name: '庇佑',
    icon: 'elf_gift_2',
    tag: Tag.Shields,
    rule: (level) => ({ shields: share(0.01 + level * 0.005) }),
    says: ({ shields = 0 }) => `妖灵出击后，主人获得${percent(shields)}生命的护盾`,
  },
  stronger('通灵', 'elf_gift_3'),
  {
    name: '回春',
    icon: 'elf_gift_4',
    tag: Tag.Heals,
    rule: (level) => ({ heals: share(0.01 + level * 0.004) }),
    says: ({ heals = 0 }) => `妖灵出击后，主人恢复${percent(heals)}生命`,
  },
  stronger('潜行', 'elf_gift_5'),
];

/** By race: the awakened skill, which is strengthened by the weapon. */
const awakenings: Line[] = [
  {
    name: '万木逢春',
    icon: 'elf_awake_1',
    tag: Tag.Heals,
    rule: (level) => ({ heals: share(0.02 + level * 0.006) }),
    says: ({ heals = 0 }) => `妖灵出击后，主人再恢复${percent(heals)}生命`,
  },
  {
    name: '心火不熄',
    icon: 'elf_awake_2',
    tag: Tag.Strengthens,
    rule: (level) => ({ raises: { buff: 3005, attribute: Attr.Attack, by: share(0.04 + level * 0.02), rounds: 2 } }),
    says: ({ raises }) => `妖灵出击后，主人的攻击提高${percent(raises!.by)}，持续两回合`,
  },
  {
    name: '潮生',
    icon: 'elf_awake_3',
    tag: Tag.Shields,
    rule: (level) => ({ shields: share(0.02 + level * 0.008) }),
    says: ({ shields = 0 }) => `妖灵出击后，主人获得${percent(shields)}生命的护盾`,
  },
  {
    name: '清辉',
    icon: 'elf_awake_4',
    tag: Tag.Strengthens,
    rule: (level) => ({ raises: { buff: 3006, attribute: Attr.Critical, by: 400 + level * 200, rounds: 2 } }),
    says: ({ raises }) => `妖灵出击后，主人的暴击提高${raises!.by / 100}%，持续两回合`,
  },
  {
    name: '山不转',
    icon: 'elf_awake_5',
    tag: Tag.Holds,
    rule: (level) => ({ leaves: { buff: 3002, kind: Stun, rounds: 1, chance: share(0.1 + level * 0.03) } }),
    says: ({ leaves }) => `妖灵出击有${percent(leaves!.chance)}几率使对手晕眩一回合`,
  },
];

export interface Skill {
  id: number;
  name: string;
  says: string;
  icon: string;
  effectId: number;
  rule: Rule;
}

const FIRST = 76_000;
/** By quality: the initial skill level. Better elves start higher. */
const BEGINS: Record<number, number> = { 4: 1, 6: 4, 7: 7 };
/** The main skills rise with the stars, the awakened one with the weapon. */
const LEVELS = 6;
const MOST = BEGINS[7] + LEVELS - 1;

const numbered: [line: Line, group: number][] = [
  ...blows.map((line, i): [Line, number] => [line, i + 1]),
  ...gifts.map((line, i): [Line, number] => [line, i + 6]),
  ...awakenings.map((line, i): [Line, number] => [line, i + 11]),
];
const idOf = (group: number, level: number): number => FIRST + group * 50 + level;

export const elfSkills: Skill[] = numbered.flatMap(([line, group]) =>
  Array.from({ length: MOST }, (_, i) => {
    const level = i + 1;
    const rule: Rule = { ...(line.effectId && { strength: share(0.4 + level * 0.06) }), ...line.rule(level) };
    const blow = line.effectId ? `化身妖灵出击，造成${percent(rule.strength!)}攻击的伤害` : '';
    return {
      id: idOf(group, level),
      name: line.name,
      says: blow + line.says(rule),
      icon: line.icon,
      effectId: line.effectId ?? 0,
      rule,
    };
  }),
);

const rules = new Map(elfSkills.map(({ id, rule }) => [id, rule]));
export const elfSkillRule = (id: number): Rule => rules.get(id) ?? {};

const levelsOf = (group: number, quality: number): number[] =>
  Array.from({ length: LEVELS }, (_, i) => idOf(group, BEGINS[quality] + i));

/** By skill group: the skills of its levels. Awakened skills have their own group. */
export const skillsOf = ({ race, jobs: [job], quality }: Kind) => ({
  skills: { 1: levelsOf(race, quality), 2: levelsOf(5 + job, quality) },
  awakeSkill: { 100: levelsOf(10 + race, quality) },
});

export const tagsOf = ({ race, jobs: [job] }: Kind): number[] => [
  ...new Set([blows[race - 1].tag, gifts[job - 1].tag, awakenings[race - 1].tag]),
];
