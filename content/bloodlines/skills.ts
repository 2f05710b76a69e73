/*
 * Turns a small set of skill lines into one numbered skill per level, each with a fight rule and a
 * Chinese description. The lines pass through numbered, which gives them a group and a number of
 * levels, into bloodSkills; fights then look up a rule by id with bloodSkillRule. skillsOf
 * computes the same ids again for one bloodline, so its groups and levels must stay within those
 * in numbered.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';
import { percent, share } from '../kit/shares';
import type { Kind } from './kinds';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

/**
 * The numbers become table ids and parts of icon names such as blood_tag_1, so renumbering changes
 * both.
 */
export enum Tag {
  Blow = 1,
  Holds = 2,
  Heals = 3,
  Shields = 4,
  Strengthens = 5,
}
export const tagNames: Record<Tag, [name: string, color: number]> = {
  [Tag.Blow]: ['伤害', 0x8a2f22],
  [Tag.Holds]: ['控制', 0x2f5f8f],
  [Tag.Heals]: ['恢复', 0x2f6a45],
  [Tag.Shields]: ['护盾', 0x7a5a1e],
  [Tag.Strengthens]: ['增益', 0x5f4284],
};

/**
 * Main also marks a line as a blow, which gives it a strength, an opening sentence and an effect
 * id when the skills are built.
 */
enum TagType {
  Other = 0,
  Main = 1,
  Special = 2,
}

/** A skill with all its levels, starting at 1. */
interface Line {
  name: string;
  icon: string;
  tagType: TagType;
  tags: Tag[];
  rule(level: number): Rule;
  /**
   * Receives the finished rule of the same level, so the numbers in the text follow those used in
   * fights.
   */
  says(rule: Rule): string;
}

const { Burn, Freeze, Stun } = BuffStateKind;

/** By element: the attack of the ancestor in every third round. Better ancestors start at a higher level. */
const blows: Line[] = [
  {
    name: '天狼噬魂',
    icon: 'blood_blow_1',
    tagType: TagType.Main,
    tags: [Tag.Blow],
    rule: () => ({ isSure: true }),
    says: () => '，必定暴击',
  },
  {
    name: '青鸾回羽',
    icon: 'blood_blow_2',
    tagType: TagType.Main,
    tags: [Tag.Blow, Tag.Heals],
    rule: (level) => ({ heals: share(0.03 + level * 0.005) }),
    says: ({ heals = 0 }) => `，并为主人恢复${percent(heals)}生命`,
  },
  {
    name: '苍龙吐息',
    icon: 'blood_blow_3',
    tagType: TagType.Main,
    tags: [Tag.Blow, Tag.Holds],
    // The chance grows from 0.175 at level 1 to 0.4 at level 10.
    rule: (level) => ({ leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.15 + level * 0.025) } }),
    says: ({ leaves }) => `，有${percent(leaves!.chance)}几率冰冻对手一回合`,
  },
  {
    name: '凤舞燎天',
    icon: 'blood_blow_4',
    tagType: TagType.Main,
    tags: [Tag.Blow],
    rule: (level) => ({
      leaves: { buff: 3001, kind: Burn, rounds: 3, chance: 0.7, share: share(0.015 + level * 0.002) },
    }),
    // The 70% and the three rounds are fixed words, so they must be changed together with chance
    // and rounds in the rule above.
    says: ({ leaves }) => `，有70%几率使对手灼烧三回合，每回合损失${percent(leaves!.share!)}生命`,
  },
  {
    name: '麒麟踏岳',
    icon: 'blood_blow_5',
    tagType: TagType.Main,
    tags: [Tag.Blow, Tag.Shields],
    rule: (level) => ({ shields: share(0.04 + level * 0.007) }),
    says: ({ shields = 0 }) => `，并为主人添上${percent(shields)}生命的护盾`,
  },
];

/** A skill that all ancestors have. */
const vigour: Line = {
  name: '血气',
  icon: 'blood_gift_1',
  tagType: TagType.Other,
  tags: [Tag.Blow],
  // Here strength is an increase of the blow's damage, from 0.1 to 0.35, while in a blow it is the
  // multiple of the owner's attack.
  rule: (level) => ({ strength: share(0.05 + level * 0.05) }),
  says: ({ strength = 0 }) => `血脉出击的伤害提高${percent(strength)}`,
};

/**
 * Makes a rule function for one attribute; only the amount depends on the level. The two rounds
 * are also written out in the descriptions.
 */
const raises = (attribute: Attr, buff: number, by: (level: number) => number) => (level: number) => ({
  raises: { buff, attribute, by: by(level), rounds: 2 },
});

/** By element, from the fifth quality on: the skill that the ancestor passes on to its heir. */
const legacies: Line[] = [
  {
    name: '狼顾',
    icon: 'blood_legacy_1',
    tagType: TagType.Special,
    tags: [Tag.Strengthens],
    rule: raises(Attr.Critical, 3006, (level) => 500 + level * 300),
    // The critical bonus is counted in 1/10000, unlike the attack bonus, which is a share: 800 at
    // level 1 reads as 8%.
    says: ({ raises }) => `血脉出击后，主人的暴击提高${raises!.by / 100}%，持续两回合`,
  },
  {
    name: '生息',
    icon: 'blood_legacy_2',
    tagType: TagType.Special,
    tags: [Tag.Heals],
    rule: (level) => ({ heals: share(0.02 + level * 0.015) }),
    says: ({ heals = 0 }) => `血脉出击后，主人再恢复${percent(heals)}生命`,
  },
  {
    name: '龙鳞',
    icon: 'blood_legacy_3',
    tagType: TagType.Special,
    tags: [Tag.Shields],
    rule: (level) => ({ shields: share(0.02 + level * 0.02) }),
    says: ({ shields = 0 }) => `血脉出击后，主人获得${percent(shields)}生命的护盾`,
  },
  {
    name: '战意',
    icon: 'blood_legacy_4',
    tagType: TagType.Special,
    tags: [Tag.Strengthens],
    rule: raises(Attr.Attack, 3005, (level) => share(0.05 + level * 0.05)),
    says: ({ raises }) => `血脉出击后，主人的攻击提高${percent(raises!.by)}，持续两回合`,
  },
  {
    name: '镇压',
    icon: 'blood_legacy_5',
    tagType: TagType.Special,
    tags: [Tag.Holds],
    rule: (level) => ({ leaves: { buff: 3002, kind: Stun, rounds: 1, chance: share(0.1 + level * 0.05) } }),
    says: ({ leaves }) => `血脉出击有${percent(leaves!.chance)}几率使对手晕眩一回合`,
  },
];

export interface BloodSkill {
  id: number;
  name: string;
  says: string;
  icon: string;
  effectId: number;
  tagType: number;
  tags: readonly Tag[];
  rule: Rule;
}

const FIRST = 66_000;
/** The id of each skill and its number of levels. */
const numbered: [line: Line, group: number, levels: number][] = [
  ...blows.map((line, i): [Line, number, number] => [line, i + 1, 10]),
  [vigour, 6, 6],
  ...legacies.map((line, i): [Line, number, number] => [line, i + 11, 6]),
];

/**
 * Two digits are kept for the level: group 11 at level 1 gives 67101. A level of 100 would run
 * into the next group.
 */
const idOf = (group: number, level: number): number => FIRST + group * 100 + level;

export const bloodSkills: BloodSkill[] = numbered.flatMap(([line, group, levels]) =>
  Array.from({ length: levels }, (_, i) => {
    const level = i + 1;
    const isBlow = line.tagType === TagType.Main;
    // The line's own rule is spread last, so it would replace the common strength if it returned
    // one. Blows rise from 0.68 at level 1 to 1.4 at level 10; other lines get no strength here.
    const rule: Rule = { ...(isBlow && { strength: share(0.6 + level * 0.08) }), ...line.rule(level) };
    const blow = isBlow ? `祖灵每三回合降临一次，造成主人攻击${percent(rule.strength!)}的伤害` : '';
    return {
      id: idOf(group, level),
      name: line.name,
      says: blow + line.says(rule),
      icon: line.icon,
      effectId: isBlow ? 2120 + group : 0,
      tagType: line.tagType,
      tags: line.tags,
      rule,
    };
  }),
);

const rules = new Map(bloodSkills.map(({ id, rule }) => [id, rule]));
/**
 * An id without a skill gives an empty rule instead of an error.
 */
export const bloodSkillRule = (id: number): Rule => rules.get(id) ?? {};

/** By skill group: the tiers at which each level is reached, and the skills of these levels. */
export function skillsOf({ quality, type }: Kind, most: number): { conditions: object; skills: object } {
  // Quality 3 starts its blow at level 1 and quality 7 at level 5. The cap of 5 makes quality 9
  // start at level 6, so that its fifth tier ends at level 10, the last one built.
  const step = quality - 3;
  const groups: [first: number, group: number, tiers: number[]][] = [
    [Math.min(5, step), type, [0, 2, 4, 6, 8]],
    [0, 6, [1, 3, 5, 7, 9, 10]],
    ...(quality > 4 ? [[0, 10 + type, [3, 5, 6, 8, 9, 10]] as [number, number, number[]]] : []),
  ];
  // Drops the tiers above the bloodline's highest and numbers the groups from 1. Both results go
  // through it, so their lists have the same keys and lengths.
  const each = <T>(make: (first: number, group: number, tiers: number[]) => T): Record<number, T> =>
    Object.fromEntries(
      groups.map(([first, group, tiers], i) => [
        i + 1,
        make(
          first,
          group,
          tiers.filter((tier) => tier <= most),
        ),
      ]),
    );
  // For quality 3, type 1 and a highest tier of 4, the conditions are 0, 2, 4 and 1, 3, and the
  // skills 66101 to 66103 and 66601, 66602.
  return {
    conditions: each((_first, _group, tiers) => tiers),
    skills: each((first, group, tiers) => tiers.map((_, i) => idOf(group, first + i + 1))),
  };
}
