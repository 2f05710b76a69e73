/*
 * Defines the entries with their effects, and turns them into the two tables that the game needs:
 * entry rows that list buff ids, and the buffs under those ids. Both sides compute an id from the
 * entry and the place of the effect, so reordering the effects of an entry changes what its ids
 * mean. Echoes stand apart; entries point to them by id.
 */
import { Buff, Echo, type EntryRow, Share } from '../../src/modes/valhalla/boards/rules';
import { words } from '../kit';

/**
 * The meaning of the numbers depends on the type; they are passed on as args in this order.
 */
type Effect = readonly [type: Buff, ...args: number[]];

interface Entry {
  id: number;
  name: string;
  says: string;
  effects: Effect[];
  must?: boolean;
  /**
   * Relative, not a percentage: the weights of the list add up to 228.
   */
  weight: number;
}

/**
 * Attribute ids. They take the same place in a Drawn effect as the values of Share.
 */
const [HP, ATTACK, DEFENCE] = [1, 2, 3];
const names = ['金', '木', '水', '火', '土'];
/**
 * The bounds are in 1/10000: 500 and 1500 are described as 5%~15%.
 */
const drawn = (what: number, least: number, most: number): Effect => [Buff.Drawn, what, least, most];

/** The entries (special effects) that washing can give in addition to the share. */
export const entries: Entry[] = [
  ...(
    [
      [1, '通明', '阵纹的全部属性', Share.All, 500, 1500, 10],
      [2, '固本', '阵纹的基础属性', Share.Base, 800, 2400, 20],
      [3, '点睛', '阵纹的附加属性', Share.Extra, 1500, 4500, 20],
      [4, '长生', '阵纹的生命', HP, 1000, 3000, 25],
      [5, '破军', '阵纹的攻击', ATTACK, 1000, 3000, 25],
      [6, '镇岳', '阵纹的防御', DEFENCE, 1000, 3000, 25],
    ] as const
  ).map(([id, name, what, share, least, most, weight]) => ({
    id,
    name,
    says: `${what}提高${least / 100}%~${most / 100}%`,
    effects: [drawn(share, least, most)],
    must: true,
    weight,
  })),
  ...names.map((element, i) => ({
    id: 11 + i,
    name: `${element}灵共振`,
    says: `阵纹的全部属性提高3%~10%，法阵为${element}系时翻倍`,
    effects: [[Buff.Element, i + 1, 10_000], drawn(Share.All, 300, 1000)] as Effect[],
    weight: 12,
  })),
  {
    id: 21,
    name: '清泉',
    says: '计入共鸣【清泉】',
    effects: [[Buff.Echo, Echo.FreeWash, 1]],
    weight: 14,
  },
  { id: 22, name: '号令', says: '计入共鸣【号令】', effects: [[Buff.Echo, Echo.Task, 1]], weight: 10 },
  { id: 23, name: '同心', says: '计入共鸣【同心】', effects: [[Buff.Echo, Echo.SkillLevel, 1]], weight: 14 },
  {
    id: 24,
    name: '同心·盛',
    says: '计入共鸣【同心】两次',
    effects: [[Buff.Echo, Echo.SkillLevel, 2]],
    weight: 5,
  },
];

/** The id of a buff, based on the id of its entry. */
const buffId = (entry: number, at: number): number => 10 * entry + at + 1;

/**
 * Entry 11 has two effects and gets the buffs 111 and 112. An entry without a Drawn effect, such
 * as 21, has no drawn number, so its numShow is 0.
 */
export const entryRow = ({ id, name, says, effects, must, weight }: Entry): EntryRow => ({
  id,
  buff: effects.map((_, at) => buffId(id, at)),
  entryName: words(name),
  entryDesc: words(says),
  numShow: effects.some(([type]) => type === Buff.Drawn) ? 1 : 0,
  must: must ? 1 : 0,
  weight,
});

/**
 * For entry 13, buff 131 has the args [3, 10000] and buff 132 has [Share.All, 300, 1000].
 */
export const buffRows = Object.fromEntries(
  entries.flatMap(({ id, effects }) =>
    effects.map(([type, ...args], at) => [buffId(id, at), { id: buffId(id, at), type, args }]),
  ),
);

/** The echoes: bonuses for the sum of all active entries on a board. */
export const echoes = [
  { id: Echo.FreeWash, name: '清泉', says: '法阵每日可免费洗练一次', trigger: 2, maxTrigger: 2 },
  { id: Echo.Task, name: '号令', says: '每日多一份派遣委托', trigger: 3, maxTrigger: 3 },
  { id: Echo.SkillLevel, name: '同心', says: '每次触发，法阵技能所需的总等级降低1级', trigger: 1, maxTrigger: 15 },
];
