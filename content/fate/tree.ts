/*
 * Lays out the talent tree and works out what each star gives. The rows name a gift or skill for
 * each place, sideOf turns that name into contents, and stars adds ids and connections. Skills are
 * taken from skills.ts by position, so their order there decides where they appear. The medals
 * list is made from the same gifts, for the pictures.
 */
import { TalentKind } from '../../src/ui/rows';
import { commonSkills, waySkills } from './skills';

/** A star of the tree: name, the word on its picture, and its attributes in the first row. */
interface Gift {
  called: string;
  word: string;
  says: string;
  /**
   * Values by attribute id, before grown raises them for the row.
   */
  attrs: Record<number, number>;
  /** Rates grow more slowly than other values. */
  isRate?: boolean;
}

/**
 * Leave isRate out where it does not apply instead of writing false: medals only tests whether the
 * key is present, while grown and sideOf read its value. With satisfies the names stay known to
 * the compiler, and What is built from them.
 */
const gifts = {
  root: { called: '命星初现', word: '命', says: '命星点亮，根骨渐成', attrs: { 1: 200, 2: 20 } },
  attack: { called: '贪狼', word: '攻', says: '主杀伐', attrs: { 2: 24 } },
  health: { called: '天同', word: '生', says: '主福寿', attrs: { 1: 240 } },
  defence: { called: '武曲', word: '防', says: '主刚毅', attrs: { 3: 16 } },
  speed: { called: '天马', word: '速', says: '主迅捷', attrs: { 4: 8 } },
  critical: { called: '破军', word: '暴', says: '主锋锐', attrs: { 105: 100 }, isRate: true },
  combo: { called: '天机', word: '连', says: '主机变', attrs: { 103: 100 }, isRate: true },
  evade: { called: '太阴', word: '避', says: '主轻灵', attrs: { 104: 80 }, isRate: true },
  counter: { called: '七杀', word: '反', says: '主不屈', attrs: { 102: 100 }, isRate: true },
  steal: { called: '廉贞', word: '吸', says: '主吞纳', attrs: { 101: 60 }, isRate: true },
  moreAttack: { called: '紫微', word: '锋', says: '帝星照命', attrs: { 12: 200 }, isRate: true },
  moreHealth: { called: '天府', word: '寿', says: '令星护命', attrs: { 11: 200 }, isRate: true },
  moreDefence: { called: '天梁', word: '坚', says: '荫星守命', attrs: { 13: 200 }, isRate: true },
} satisfies Record<string, Gift>;

/** A suitable star for each kung-fu type: sword, fan, bow and staff. */
const ways: Gift[] = [
  { called: '剑心', word: '剑', says: '剑修专精', attrs: { 103: 150, 2: 20 } },
  { called: '扇骨', word: '扇', says: '扇修专精', attrs: { 101: 100, 1: 200 } },
  { called: '弓魂', word: '弓', says: '弓修专精', attrs: { 105: 150, 2: 20 } },
  { called: '杖意', word: '杖', says: '杖修专精', attrs: { 102: 150, 3: 14 } },
];

/**
 * Besides the gifts, 'way' is a star with attributes for each kung-fu type, 'skill0' to 'skill3'
 * index the common skills, and 'way0' and 'way1' pick the early and the late set.
 */
type What = keyof typeof gifts | 'way' | `skill${0 | 1 | 2 | 3}` | `way${0 | 1}`;

/** The rows of the tree from top to bottom: position, gift, points, and the connected positions in the row above. */
const rows: [position: number, what: What, cost: number, pre?: number[]][][] = [
  [[3, 'root', 1]],
  [
    [2, 'attack', 1, [3]],
    [4, 'health', 1, [3]],
  ],
  [
    [1, 'critical', 1, [2]],
    [3, 'defence', 1, [2, 4]],
    [5, 'evade', 1, [4]],
  ],
  [
    [2, 'skill0', 2, [1, 3]],
    [4, 'skill1', 2, [3, 5]],
  ],
  [
    [1, 'combo', 1, [2]],
    [3, 'way', 2, [2, 4]],
    [5, 'counter', 1, [4]],
  ],
  [
    [1, 'attack', 1, [1]],
    [3, 'way0', 3, [3]],
    [5, 'health', 1, [5]],
  ],
  [
    [2, 'moreAttack', 2, [1, 3]],
    [4, 'moreHealth', 2, [3, 5]],
  ],
  [
    [1, 'steal', 2, [2]],
    [3, 'speed', 1, [2, 4]],
    [5, 'moreDefence', 2, [4]],
  ],
  [
    [2, 'skill2', 3, [1, 3]],
    [4, 'skill3', 3, [3, 5]],
  ],
  [
    [1, 'critical', 2, [2]],
    [3, 'way', 3, [2, 4]],
    [5, 'evade', 2, [4]],
  ],
  [[3, 'way1', 5, [1, 3, 5]]],
];

const FIRST = 1000;
/**
 * Row 4, position 2 becomes 1042. Positions must stay below 10, or they would run into the ids of
 * the next row.
 */
const idAt = (row: number, position: number): number => FIRST + row * 10 + position;

/** The attributes of a star. Stars in later rows give more. */
const grown = ({ attrs, isRate }: Gift, row: number): Record<string, number> =>
  Object.fromEntries(
    Object.entries(attrs).map(([id, value]) => {
      // Decided for each attribute, because the kung-fu gifts mix both sorts and have no isRate.
      // Ids above 4 count as rates.
      const isShare = isRate || Number(id) > 4;
      // The row counts from 0 here, so the top row gives the plain values. At row 4 the sword gift
      // turns 150 of attribute 103 into 210, but 20 of attribute 2 into 84.
      return [id, Math.round(value * (isShare ? 1 + row * 0.1 : 1 + row * 0.8))];
    }),
  );

/** The variant of a star, for all players or for one kung-fu type. */
interface Side {
  called: string;
  says: string;
  icon: string;
  skillAttrs?: Record<string, number>;
  skillId?: number;
}

/**
 * A star has either its own name, texts and effect or a list of ways, not both.
 */
export interface Star extends Partial<Side> {
  id: number;
  row: number;
  position: number;
  /**
   * Ids of the connected stars in the row above, empty for the root.
   */
  pre: number[];
  cost: number;
  kind: TalentKind;
  quality: number;
  /** By kung-fu type, starting at 1. */
  ways?: Side[];
}

const ofSkill = ({ id, name, says }: { id: number; name: string; says: string }): Side => ({
  called: name,
  says,
  icon: `skill_${id}`,
  skillId: id,
});

/**
 * The fixed names are handled first, and whatever remains must be a key of gifts. The cast below
 * relies on that order, because the compiler does not narrow the type after startsWith.
 */
function sideOf(what: What, row: number): Pick<Star, 'kind' | 'quality' | 'ways'> & Partial<Side> {
  if (what === 'way')
    return {
      kind: TalentKind.Attributes,
      quality: 5,
      ways: ways.map((gift, i) => ({
        called: gift.called,
        says: gift.says,
        icon: `talent_way_${i + 1}`,
        skillAttrs: grown(gift, row),
      })),
    };
  if (what === 'way0' || what === 'way1') {
    const step = what === 'way0' ? 0 : 1;
    // Both sets are in the order sword, fan, bow and staff, which gives each variant its type.
    // Quality is 6 for the early set and 7 for the late one.
    return { kind: TalentKind.Skill, quality: 6 + step, ways: waySkills[step].map(ofSkill) };
  }
  if (what.startsWith('skill')) {
    const number = Number(what.slice(5));
    return { kind: TalentKind.Skill, quality: number < 2 ? 4 : 5, ...ofSkill(commonSkills[number]) };
  }
  const gift: Gift = gifts[what as keyof typeof gifts];
  return {
    kind: TalentKind.Attributes,
    quality: gift.isRate ? 4 : 3,
    called: gift.called,
    says: gift.says,
    icon: `talent_${what}`,
    skillAttrs: grown(gift, row),
  };
}

/**
 * Ids and the row field count from 1, but i from 0, so idAt(i, place) already points to the row
 * above: the star 1042 with pre [1, 3] gets 1031 and 1033.
 */
export const stars: Star[] = rows.flatMap((places, i) =>
  places.map(([position, what, cost, pre = []]) => ({
    id: idAt(i + 1, position),
    row: i + 1,
    position,
    pre: pre.map((place) => idAt(i, place)),
    cost,
    ...sideOf(what, i),
  })),
);

/** The pictures of stars with attributes. */
export const medals: [icon: string, word: string, isRate: boolean][] = [
  ...Object.entries(gifts).map(([name, gift]): [string, string, boolean] => [
    `talent_${name}_1`,
    gift.word,
    'isRate' in gift,
  ]),
  ...ways.map(({ word }, i): [string, string, boolean] => [`talent_way_${i + 1}`, word, true]),
];
