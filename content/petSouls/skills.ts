/*
 * Generates the skills of souls in five groups: active, awakened, star, life and washed. The first
 * four are made for each element, with ids computed from the race and a step, and the washed ones
 * come from a list. The id functions are exported because the table of souls uses them to point to
 * the same skills. Each entry holds a text with a gap and, where the skill has an amount, a
 * formula for it.
 */
import type { PetSoulSkillRow } from '../../src/growth/petSouls/rules';
import { ELEMENTS } from '../pets/skills';

/** The attributes of souls by id: life, attack, defence, wrath and guard. */
export const [BLOOD, EDGE, SHELL, WRATH, GUARD] = [301, 302, 303, 304, 305];

/**
 * Star skills carry attrs and no helps. Life skills have neither, as their formula is just the
 * level.
 */
export interface SoulSkillKind extends Pick<PetSoulSkillRow, 'formula' | 'parameter' | 'attrs' | 'helps'> {
  id: number;
  name: string;
  says: string;
  icon: string;
  /**
   * Chooses the label in the tables: 1 for active, 2 for star and washed, 3 for life and 4 for
   * awakened skills.
   */
  mark: 1 | 2 | 3 | 4;
}

const [STRENGTH, HEALS, SHIELDS] = [
  '灵宠出击伤害提高{0}%',
  '灵宠出击后，主人恢复{0}%生命',
  '灵宠出击后，主人获得{0}%生命的护盾',
];

/** By element: the basic skill of each soul and the one that awakens. */
const own: [active: string, special: string, helps: 'heals' | 'shields', by: number][] = [
  ['金戈', '白虹贯日', 'shields', SHELL],
  ['荆棘', '万木回春', 'heals', BLOOD],
  ['寒漪', '沧海庇佑', 'shields', BLOOD],
  ['燎原', '浴火重生', 'heals', EDGE],
  ['崩山', '厚土承天', 'shields', SHELL],
];

/**
 * Race is the position in ELEMENTS counted from 1, so lists by element are read with race - 1.
 */
const races = ELEMENTS.map((element, i) => ({ element, race: i + 1 }));
/**
 * Must stay below 10, because the level is the last digit of the id.
 */
export const LIFE_LEVELS = 7;
/**
 * The special runs from 0 to 2, so the second skill of race 2 is 65_021. Each race has ten ids and
 * each group a hundred, which keeps the groups apart.
 */
export const activeOf = (race: number, special: number): number => 65_000 + race * 10 + special;
/**
 * The grade is 1 or 2: race 5 at grade 2 gives 65_152.
 */
export const specialOf = (race: number, grade: number): number => 65_100 + race * 10 + grade;
export const starOf = (race: number, step: number): number => 65_200 + race * 10 + step;
export const lifeOf = (race: number, level: number): number => 65_300 + race * 10 + level;

/** The attribute that is raised most by stars, by second element. */
const favours = [EDGE, BLOOD, SHELL, WRATH, GUARD];
const called: Record<number, string> = {
  [BLOOD]: '灵血',
  [EDGE]: '灵锋',
  [SHELL]: '灵甲',
  [WRATH]: '灵怒',
  [GUARD]: '灵护',
};

/**
 * The last two numbers form the formula {0}*more+base over the attribute in by. The first entry
 * gives {0}*0.02+2, so an edge of 100 makes 4.
 */
const washed: [name: string, helps: 'strength' | 'heals' | 'shields', by: number, base: number, more: number][] = [
  ['锐意', 'strength', EDGE, 2, 0.02],
  ['狂怒', 'strength', WRATH, 3, 0.01],
  ['蓄势', 'strength', SHELL, 2, 0.03],
  ['吐纳', 'heals', BLOOD, 0.3, 0.002],
  ['饮锋', 'heals', EDGE, 0.3, 0.002],
  ['养气', 'heals', GUARD, 0.4, 0.001],
  ['坚甲', 'shields', SHELL, 0.5, 0.004],
  ['守心', 'shields', GUARD, 0.6, 0.002],
  ['血盾', 'shields', BLOOD, 0.5, 0.002],
  ['破阵', 'strength', EDGE, 4, 0.03],
];
/**
 * Ids, icons and weights all follow the position in washed, so new entries belong at the end.
 * Weights fall by 8 from 100 to 28, and a fourteenth entry would drop below zero.
 */
const FIRST_WASHED = 65_401;
/** Later skills are rarer. */
export const washedSkills = washed.map((_, i) => ({ id: FIRST_WASHED + i, showSort: i + 1, weight: 100 - i * 8 }));

/**
 * Keyed by the values of helps, so that the text of a skill always fits its effect.
 */
const texts = { strength: STRENGTH, heals: HEALS, shields: SHIELDS };

export const skills: SoulSkillKind[] = [
  ...races.flatMap(({ race }) =>
    [0, 1, 2].map((special) => ({
      id: activeOf(race, special),
      name: own[race - 1][0] + ['', '·异', '·神'][special],
      says: STRENGTH,
      icon: `skill_soul_${race}`,
      mark: 1 as const,
      formula: [`{0}*${0.04 + special * 0.02}+${5 + special * 5}`],
      parameter: [[EDGE]],
      helps: 'strength' as const,
    })),
  ),
  ...races.flatMap(({ race }) =>
    [1, 2].map((grade) => {
      // Skips the name of the active skill. Grade 2 doubles both numbers of the formula:
      // {0}*0.008+2 instead of {0}*0.004+1.
      const [, name, helps, by] = own[race - 1];
      return {
        id: specialOf(race, grade),
        name: name + ['', '·极'][grade - 1],
        says: texts[helps],
        icon: `skill_soul_awake_${race}`,
        mark: 4 as const,
        formula: [`{0}*${0.004 * grade}+${grade}`],
        parameter: [[by]],
        helps,
      };
    }),
  ),
  ...races.flatMap(({ race }) =>
    [1, 2].map((step) => {
      // The remainder wraps around the five attributes. Race 1 gets index 3, wrath, at step 1 and
      // index 0, edge, at step 2. The two steps of a race differ, as their indexes are 2 apart. An
      // amount of 1000 in attrs stands for the 10% in the text.
      const attribute = favours[(race + step * 2) % favours.length];
      return {
        id: starOf(race, step),
        name: ['聚灵', '通灵'][step - 1],
        says: `${called[attribute]}基础上限提高${step * 10}%`,
        icon: `skill_soul_star_${step}`,
        mark: 2 as const,
        formula: [],
        parameter: [],
        attrs: { [attribute]: step * 1000 },
      };
    }),
  ),
  ...races.flatMap(({ race, element }) =>
    Array.from({ length: LIFE_LEVELS }, (_, i) => ({
      id: lifeOf(race, i + 1),
      name: `${element}灵采集`,
      says: `派遣后，每小时采回{0}份${element}系灵材`,
      icon: `skill_soul_life_${race}`,
      mark: 3 as const,
      formula: [`${i + 1}`],
      parameter: [[]],
    })),
  ),
  ...washed.map(([name, helps, by, base, more], i) => ({
    id: FIRST_WASHED + i,
    name,
    says: texts[helps],
    icon: `skill_soul_gift_${i + 1}`,
    mark: 2 as const,
    formula: [`{0}*${more}+${base}`],
    parameter: [[by]],
    helps,
  })),
];
