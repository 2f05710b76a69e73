/*
 * Defines each artifact skill once, as a rule computed from a step and a sentence computed from
 * that rule, so effect and description take their numbers from the same object. `groups` is
 * expanded by stars into `forgedSkills`, and `elements` by type and number of quenchings into
 * `elementSkills`. Both lists end up in one map by id, which the two lookup functions at the end
 * read.
 */
import type { FightSkill } from '../../src/battle/record/rounds';
import { Attr, BuffStateKind } from '../../src/battle/record/types';
import { ArtifactType } from '../../src/growth/artifacts/rules';
import { percent as percentOf, share } from '../kit/shares';

/** The effect of a skill in fights. Must match the skill's description. */
type Rule = Omit<FightSkill, 'id' | 'actions'>;

const { Main, Second } = ArtifactType;
const { Burn, Freeze, Stun } = BuffStateKind;
/** Highlights a number. */
const marked = (value: string): string => `<b>${value}</b>`;
/**
 * The bold tags do more than highlight: `between` splits on them to find the numbers that vary.
 * The default covers optional rule fields, which arrive here as undefined.
 */
const percent = (value = 0): string => marked(percentOf(value));

/**
 * Steps run from 1 to this number. It has to stay below 10, because `skillId` gives the stars a
 * single digit, and the `upRate` list in the forging rows needs one entry per star.
 */
export const STARS = 6;
export const QUENCHINGS = 5;

interface Group {
  id: number;
  type: ArtifactType;
  /** The main attribute of the matching artifacts. Undefined for skills that any artifact can get. */
  fits?: number;
  name: string;
  /**
   * Called with 1 to `STARS`, so the constant part of each formula is never a value of its own.
   */
  rule(stars: number): Rule;
  /**
   * Gets the object that `rule` of the same group returned, and can therefore rely on the fields
   * set there.
   */
  says(rule: Rule): string;
}

const hits = ({ strength }: Rule): string => `造成主人攻击${percent(strength)}的伤害`;
/**
 * Begins with a comma because it is appended to `hits`. The text promises one round in fixed
 * words, so it only suits rules with `rounds: 1`.
 */
const holds = ({ leaves }: Rule, what: string): string => `，并有${percent(leaves?.chance)}几率使对手${what}一回合`;

/** The skills that can be obtained by forging, by group. */
export const groups: Group[] = [
  {
    id: 1,
    type: Main,
    fits: 105,
    name: '破军剑意',
    rule: (stars) => ({ strength: share(0.7 + stars * 0.12), isSure: true }),
    says: (rule) => `${hits(rule)}，必定暴击`,
  },
  {
    id: 2,
    type: Main,
    fits: 103,
    name: '回环飞斩',
    // The fourth strike comes with the fourth star: three stars give 3 strikes with strength 1.8,
    // four stars give 4 with 2.0. The description calls the strength the total of all strikes.
    rule: (stars) => ({ strength: share(1.2 + stars * 0.2), hits: stars > 3 ? 4 : 3 }),
    says: (rule) => `连斩${marked(String(rule.hits))}次，共${hits(rule)}`,
  },
  {
    id: 3,
    type: Main,
    fits: 101,
    name: '引灵归元',
    rule: (stars) => ({ strength: share(0.9 + stars * 0.14), heals: share(0.03 + stars * 0.012) }),
    says: (rule) => `${hits(rule)}，并为主人恢复${percent(rule.heals)}生命`,
  },
  {
    id: 4,
    type: Main,
    fits: 106,
    name: '震魂一击',
    // The chance goes from 0.25 with one star to 0.5 with six.
    rule: (stars) => ({
      strength: share(0.9 + stars * 0.14),
      leaves: { buff: 3002, kind: Stun, rounds: 1, chance: share(0.2 + stars * 0.05) },
    }),
    says: (rule) => hits(rule) + holds(rule, '晕眩'),
  },
  {
    id: 11,
    type: Main,
    name: '御器术',
    rule: (stars) => ({ strength: share(0.8 + stars * 0.1) }),
    says: hits,
  },
  {
    id: 12,
    type: Main,
    name: '灼心',
    // The chance stays at 0.6, while the burn's share grows from 0.012 to 0.022. The sentence
    // doesn't mention the share, and its three rounds are fixed words that must follow `rounds`.
    rule: (stars) => ({
      strength: share(0.6 + stars * 0.08),
      leaves: { buff: 3001, kind: Burn, rounds: 3, chance: 0.6, share: share(0.01 + stars * 0.002) },
    }),
    says: (rule) => `${hits(rule)}，并有${percent(rule.leaves?.chance)}几率使对手灼烧三回合`,
  },
  {
    id: 13,
    type: Main,
    name: '寒芒',
    rule: (stars) => ({
      strength: share(0.6 + stars * 0.08),
      leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.1 + stars * 0.03) },
    }),
    says: (rule) => hits(rule) + holds(rule, '冰冻'),
  },
  {
    id: 21,
    type: Second,
    fits: 104,
    name: '云遮雾隐',
    // `by` counts in hundredths of a percent here: one star gives 800 + 200 = 1000, which the
    // description divides by 100 to show 10%. Six stars give 20%.
    rule: (stars) => ({
      strength: 0.3,
      raises: { buff: 3101, attribute: Attr.Evade, by: 800 + stars * 200, rounds: 2 },
    }),
    says: (rule) => `${hits(rule)}，并使主人的闪避提高${marked(`${(rule.raises?.by ?? 0) / 100}%`)}，持续两回合`,
  },
  {
    id: 22,
    type: Second,
    fits: 102,
    name: '以彼之道',
    rule: (stars) => ({
      strength: 0.3,
      raises: { buff: 3102, attribute: Attr.Counter, by: 1200 + stars * 300, rounds: 2 },
    }),
    says: (rule) => `${hits(rule)}，并使主人的反击提高${marked(`${(rule.raises?.by ?? 0) / 100}%`)}，持续两回合`,
  },
  {
    id: 23,
    type: Second,
    fits: 155,
    name: '宝光护体',
    rule: (stars) => ({ strength: 0.3, shields: share(0.08 + stars * 0.02) }),
    says: (rule) => `${hits(rule)}，并为主人添上${percent(rule.shields)}生命的护盾`,
  },
  {
    id: 24,
    type: Second,
    fits: 156,
    name: '鼎定乾坤',
    rule: (stars) => ({ strength: 0.3, heals: share(0.05 + stars * 0.015) }),
    says: (rule) => `${hits(rule)}，并为主人恢复${percent(rule.heals)}生命`,
  },
  {
    id: 31,
    type: Second,
    name: '微光',
    rule: (stars) => ({ strength: 0.2, shields: share(0.03 + stars * 0.01) }),
    says: (rule) => `${hits(rule)}，并为主人添上${percent(rule.shields)}生命的护盾`,
  },
  {
    id: 32,
    type: Second,
    name: '养气',
    rule: (stars) => ({ strength: 0.2, heals: share(0.02 + stars * 0.008) }),
    says: (rule) => `${hits(rule)}，并为主人恢复${percent(rule.heals)}生命`,
  },
  {
    id: 33,
    type: Second,
    name: '助威',
    // Unlike the boosts of evasion and counter, this `by` is a fraction, from 0.065 to 0.14. That
    // is why the description uses `percent` instead of dividing by 100.
    rule: (stars) => ({
      strength: 0.2,
      raises: { buff: 3005, attribute: Attr.Attack, by: share(0.05 + stars * 0.015), rounds: 2 },
    }),
    says: (rule) => `${hits(rule)}，并使主人的攻击提高${percent(rule.raises?.by)}，持续两回合`,
  },
];

/**
 * The position plus one is the element's number. `elements` and the seed items follow the same
 * order, so a change of order must be made in all of them.
 */
export const ELEMENTS = ['金', '木', '水', '火', '土'];

/** Improvement of the skill by each element, if it was quenched into a suitable artifact. */
const elements: { name: string; rule(times: number): Rule; says(rule: Rule): string }[] = [
  {
    name: '锐金',
    rule: (times) => ({ strength: share(0.1 + times * 0.04) }),
    says: ({ strength }) => `法宝出击的伤害提高${percent(strength)}`,
  },
  {
    name: '青木',
    rule: (times) => ({ heals: share(0.02 + times * 0.008) }),
    says: ({ heals }) => `法宝出击时，为主人恢复${percent(heals)}生命`,
  },
  {
    name: '玄水',
    rule: (times) => ({
      leaves: { buff: 3004, kind: Freeze, rounds: 1, chance: share(0.1 + times * 0.04) },
    }),
    says: ({ leaves }) => `法宝出击时，有${percent(leaves?.chance)}几率冰冻对手一回合`,
  },
  {
    name: '离火',
    // Here the chance grows, from 0.48 after one quenching to 0.8 after five, and the share is
    // constant.
    rule: (times) => ({
      leaves: { buff: 3001, kind: Burn, rounds: 3, chance: share(0.4 + times * 0.08), share: 0.03 },
    }),
    says: ({ leaves }) => `法宝出击时，有${percent(leaves?.chance)}几率使对手灼烧三回合`,
  },
  {
    name: '厚土',
    rule: (times) => ({ shields: share(0.03 + times * 0.01) }),
    says: ({ shields }) => `法宝出击时，为主人添上${percent(shields)}生命的护盾`,
  },
];
const WORDS: Record<ArtifactType, string> = { [Main]: '之锋', [Second]: '之护' };

interface Skill {
  id: number;
  group: number;
  /**
   * The number of stars for forged skills, the number of quenchings for element skills.
   */
  step: number;
  name: string;
  says: string;
  rule: Rule;
}

const [FORGED, QUENCHED] = [63_000, 64_000];
/**
 * Group 21 with 3 stars becomes 63000 + 210 + 3 = 63213. The highest forged id is 63336, below the
 * range of the element skills.
 */
export const skillId = (group: number, stars: number): number => FORGED + group * 10 + stars;
const OFTEN = '每三回合出击一次，';

export const forgedSkills: Skill[] = groups.flatMap((group) =>
  Array.from({ length: STARS }, (_, i) => {
    const rule = group.rule(i + 1);
    const says = OFTEN + group.says(rule);
    return { id: skillId(group.id, i + 1), group: group.id, step: i + 1, name: group.name, says, rule };
  }),
);

/** By type and element. */
export const elementGroups = [Main, Second].flatMap((type) =>
  ELEMENTS.map((_, i) => ({ id: type * 10 + i + 1, type, element: i + 1 })),
);
/**
 * Groups are numbered by type and element, so both types get skills of their own for an element.
 * They share the rule and differ in id and name suffix.
 */
export const elementSkills: Skill[] = elementGroups.flatMap(({ id: group, type, element }) =>
  Array.from({ length: QUENCHINGS }, (_, i) => {
    const { name, rule: make, says } = elements[element - 1];
    const rule = make(i + 1);
    return { id: QUENCHED + group * 10 + i + 1, group, step: i + 1, name: name + WORDS[type], says: says(rule), rule };
  }),
);

const rules = new Map([...forgedSkills, ...elementSkills].map(({ id, rule }) => [id, rule]));
/**
 * An unknown id gives an empty rule, so callers can read its fields without a check.
 */
export const artifactSkillRule = (id: number): Rule => rules.get(id) ?? {};
/**
 * Accepts a missing id as well: it becomes 0, which no skill has, and so leads to the empty rule.
 */
export const elementSkillRule = (id: number | undefined): Rule => rules.get(id ?? 0) ?? {};
