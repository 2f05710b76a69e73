/*
 * Generates the tables of the tower from a few lists and formulas. Each floor number leads to a
 * row in TowerConfig, whose monsterId points to a row in MonsterConfig, whose monsterShow in turn
 * names a row in AppearanceConfig. The skills are the product of attributes and qualities. Ids are
 * computed the same way on both sides of a link, so such a formula must be changed in both places.
 */
import { helpPage, Item, stack, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';

const [SYSTEM, AUTO] = [312, 319];
const FLOORS = 100;
/**
 * The floor is added to this number, which gives the ids 6201 to 6300.
 */
const MONSTER = 6200;
const HELP = 19;
export const TEXT = 95_311_000;

/** The opponents on the floors, in order. */
export const guards: [name: string, figure: string, scale: number, skill: number][] = [
  ['镇塔石兽', 'boar', 0.9, 2003],
  ['踏云仙鹿', 'deer', 1, 2005],
  ['焰羽灵凤', 'phoenix', 1, 2004],
  ['巡天天狼', 'wolf', 1.05, 2002],
  ['守关墨麟', 'qilin', 0.95, 2005],
];

/** Attribute → its value for a skill of the lowest quality. The attributes 11 to 14 raise the basic ones. */
const powers: Record<number, number> = {
  11: 600,
  12: 500,
  13: 600,
  14: 500,
  101: 300,
  102: 300,
  103: 300,
  104: 250,
  105: 300,
  5: 300,
};
/** Quality → factor for the attributes. */
const qualities: Record<number, number> = { 3: 1, 4: 1.5, 5: 2.2 };

/**
 * Counted from 1, because the formulas and the reward rhythms of 5 and 10 use the floor number
 * itself.
 */
const floors = Array.from({ length: FLOORS }, (_, i) => i + 1);
const strength = (floor: number) => {
  // Health grows faster than the floor number, and two other values are fixed shares of it. Floor
  // 12 has 230 * 16 ** 1.75 = 29440 health, then 3532.8 and 1619.2; MonsterConfig rounds them to
  // 3533 and 1619.
  const health = 230 * (floor + 4) ** 1.75;
  return { 1: health, 2: 0.12 * health, 3: 0.055 * health, 4: 6 * floor ** 1.3 };
};

/** A tower that starts again every day. */
export const tables = {
  TowerBaseConfig: {
    selectAttr: Object.keys(powers).map(Number),
    attrCount: 6,
    attrCond: [0, 0, 0, 20, 40, 70],
    offerEvery: 5,
    offerCount: 3,
  },
  TowerSkillConfig: Object.fromEntries(
    Object.entries(powers).flatMap(([attr, value]) =>
      Object.entries(qualities).map(([quality, times]) => {
        // The last digit is the quality: attribute 11 with quality 5 gives 115. The ids stay
        // unique as long as qualities have one digit.
        const id = 10 * Number(attr) + Number(quality);
        return [id, { id, quality: Number(quality), attrs: [{ id: Number(attr), value: Math.round(value * times) }] }];
      }),
    ),
  ),
  TowerConfig: Object.fromEntries(
    floors.map((floor) => [
      floor,
      {
        id: floor,
        monsterId: MONSTER + floor,
        firstRewards: [stack(Item.Jade, floor % 10 ? 10 : 60), stack(Item.BoxKey, floor % 10 ? 5 : 20)],
        rewards: [stack(Item.Gold, 60 + 12 * floor), ...(floor % 5 ? [] : [stack(Item.Haste, 1)])],
      },
    ]),
  ),
  TowerRewardConfig: Object.fromEntries(
    floors
      .filter((floor) => floor % 5 === 0)
      .map((floor) => [
        floor,
        { id: floor, rewards: [stack(Item.Gold, 300 + 60 * floor), stack(Item.BoxKey, 2 + Math.floor(floor / 20))] },
      ]),
  ),
  MonsterConfig: Object.fromEntries(
    floors.map((floor) => {
      // The five guards take turns: floors 1 and 6 get kind 0, floor 100 gets kind 4. On the first
      // five floors they have skill 2001 alone; from floor 6 on their own skill is added.
      const kind = (floor - 1) % guards.length;
      const attrs = Object.entries(strength(floor)).map(([id, value]) => [id, Math.round(value)]);
      return [
        MONSTER + floor,
        {
          id: MONSTER + floor,
          monsterName: words(guards[kind][0]),
          monsterShow: `tower_guard_${kind + 1}`,
          fightSkill: [2001, ...(floor > 5 ? [guards[kind][3]] : [])],
          monsterAttrs: Object.fromEntries(attrs),
        },
      ];
    }),
  ),
  AppearanceConfig: Object.fromEntries(
    guards.map(([, appearance, scale], i) => [`tower_guard_${i + 1}`, { appearance, scale, picture: 'head_boss_png' }]),
  ),
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  ...helpPage(HELP, '宝塔说明', [
    '宝塔每日零点重置，从远低于你最高层的楼层重新开始攀登。',
    '每过五层可从三个技能里选一个，重复选择同一技能会让它变强。',
    '败了也不要紧，可以再次挑战；最高层会一直记着。',
  ]),
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('悬天宝塔'),
      does: words('一层层向上，沿途挑选新的本领。'),
      icon: 'entry_realm_png',
      conditions: fromLevel(20),
      ...inCalendar(20, 'pagoda', Item.BoxKey, 20),
    },
    [AUTO]: { id: AUTO, name: words('自动选择技能'), conditions: fromLevel(36) },
  },
};
