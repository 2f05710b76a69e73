/*
 * Computes the configuration tables of the orb system from a few short lists and formulas. Orbs,
 * quarters and bond skills come from neighbouring modules, and each is turned into rows keyed by
 * id, level, star or quality. Values scale with worthOf, so a quality has to be known there or the
 * result is NaN. Everything runs once while the module loads, so a gap in the lists shows up at
 * import and not during play.
 */
import type { OrbBaseRow, OrbCallRow } from '../../src/growth/artifacts/orbs/rules';
import { byId, System, stack, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { bondSkills, TIERS } from './bonds';
import { kinds, QUALITIES, quarters, worthOf } from './kinds';
import { exchanges } from './offers';
import { CORE, DEW, DUST, LAMP, ORBS_COME, SUMMONING, things } from './things';

export const [NAME, TEXT] = [91_000_000, 92_000_000];
/**
 * Text ids are one of these starts plus the skill id. The starts are 1000 apart, so two skill ids
 * that differ by exactly 1000 would give a name and a description the same key.
 */
export const [SKILL_NAME, SKILL_TEXT] = [95_086_000, 95_087_000];
/** Start ids of the texts: names of quarters and strengthened attributes, help, and names of slot attributes. */
export const [HELP, RULES] = [95_088_020, 95_088_030];

/**
 * The item type of orbs in AssetsConfig; the other orb items there get type 1.
 */
const ORB = 32;
/** The attribute by which a slot strengthens its orb, and the value of one point for the player. */
const [POWER, GIVES] = [311, { 1: 10, 2: 1, 3: 1 }];
/** The attributes for owning an orb, by position, for the lowest quality. */
const OWN: Record<number, [attribute: number, value: number]> = { 1: [2, 30], 2: [1, 300], 3: [3, 30] };

/**
 * Rounds to a whole number but never below 1, so a small base value on a low quality still gives
 * something.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));

// ---- stars

/** The number of copies for each star, and the number of attributes that awaken there. */
const COPIES = [1, 1, 2, 2, 3];
/**
 * In 1/10000, by star from 0 to 5. This list is one longer than COPIES and decides how many star
 * rows exist; 10_000 at the last star matches the help text, which promises a sure awakening
 * there.
 */
const WAKES = [500, 800, 1200, 1800, 2500, 10_000];
/** The number of copies for each special attribute after the last star. */
const FOR_SPECIAL: Record<number, number> = { 4: 3, 6: 3, 7: 2 };
/**
 * How many of a quarter's special attributes an orb can awaken, by quality. The first ones in the
 * quarter's list are taken, so reordering that list changes what orbs of quality 4 and 6 get.
 */
const SPECIALS: Record<number, number> = { 4: 1, 6: 2, 7: 3 };

/**
 * Builds the star rows for one quality and position. The last star has no entry in COPIES and gets
 * exp 0. The attribute is half of the owning value and equal on each star: with a worth of 1,
 * position 2 gives 300 * 0.5 = 150.
 */
const starsOf = (quality: number, position: number) =>
  Object.fromEntries(
    WAKES.map((specialAttrRate, star) => {
      // Position and attribute numbers differ: position 1 gives attribute 2, and position 2 gives
      // attribute 1.
      const [attribute, value] = OWN[position];
      return [
        star,
        {
          star,
          exp: COPIES[star] ?? 0,
          fetterAttrs: { [attribute]: whole(value * worthOf[quality] * 0.5) },
          specialAttrRate,
        },
      ];
    }),
  );

// ---- places

const LEVELS = 60;
/**
 * Grows linearly with the level, but less than linearly with the worth. With a worth of 1, level 1
 * gives 14 and level 60 gives 250.
 */
const strength = (level: number, quality: number): number => whole((10 + 4 * level) * worthOf[quality] ** 0.7);

/**
 * Each level row also holds the price of leaving that level, so level 60 has no consumes. The
 * price is the same for all qualities; only the strength differs.
 */
const levelRows = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i) => {
    // Level 9 costs 4 + 18 = 22 dew. Level 10 costs 24 dew and 10 / 5 = 2 cores, and level 50
    // costs 104 dew and 10 cores.
    const level = i + 1;
    // Every tenth level needs a breakthrough.
    const consumes = [stack(DEW, 4 + 2 * level), ...(level % 10 ? [] : [stack(CORE, level / 5)])];
    return [
      level,
      Object.fromEntries(
        QUALITIES.map((quality) => [
          quality,
          { level, attr: { [POWER]: strength(level, quality) }, ...(level < LEVELS && { consumes }) },
        ]),
      ),
    ];
  }),
);

// ---- summoning

/** The rewards of each level, in addition to an orb of each quarter. */
const beside: [item: number, count: number][][] = [
  [
    [DEW, 40],
    [DUST, 2],
  ],
  [
    [DEW, 80],
    [DUST, 4],
  ],
  [
    [CORE, 1],
    [DUST, 8],
  ],
  [[CORE, 3]],
  [],
];
/**
 * Orbs are assigned to a level by the last digit of their id: ids ending in 1 belong to the first
 * level. This list and beside have to keep the same length, since beside[i] is read for each
 * level. A costRate of 3000 on the fourth level is the 30% chance of getting a lamp back that the
 * rule text names, so change both together.
 */
const calls: OrbCallRow[] = [6000, 5000, 4500, 4000, 0].map((nextRate, i) => ({
  id: i + 1,
  nextRate,
  rewards: [
    ...kinds.filter(({ id }) => id % 10 === i + 1).map(({ id }) => stack(id, 1)),
    ...beside[i].map(([id, count]) => stack(id, count)),
  ],
  ...(i === 3 && { cost: stack(LAMP, 1), costRate: 3000 }),
}));

/**
 * The dust in orbChange stays below the exchange prices for the same keys, 25 against 120 and 60
 * against 300, so the round trip from dust to orb and back loses dust.
 */
const base: OrbBaseRow = {
  callCost: { 1: stack(LAMP, 1) },
  posTypeName: { 1: words('攻'), 2: words('命'), 3: words('御') },
  preTypeName: Object.fromEntries(quarters.map(({ type, name }) => [type, words(name)])),
  orbChange: { 4: stack(DUST, 5), 6: stack(DUST, 25), 7: stack(DUST, 60) },
  shopIds: exchanges.map(({ id }) => id),
  helpLangIds: [
    '点亮引星灯，从一阶星位引来宝珠或材料。同一阶内，各样所得几率相同。',
    '每引一次，都有几率升入下一阶；若未升阶，则回到一阶。升到五阶后，也会回到一阶。',
    '已有的宝珠再次到来，会成为它的副本，可用来升星、觉醒属性。',
  ].map(words),
};

/**
 * Several texts below repeat numbers by hand: the slot levels 1, 10, 20, 30 and 45, the 30% for a
 * lamp, and the gains per point of POWER. They don't follow when slotLevels, calls or GIVES
 * change. In AssetsConfig the orbs are spread after the things, so an orb with the id of a thing
 * would replace it.
 */
export const tables = {
  ItemWayConfig: { [SUMMONING]: { name: words('引星'), systemId: System.Orbs, sceneId: SUMMONING } },
  AssetsConfig: {
    ...byId(
      things.map(({ name, says, ...row }) => ({ ...row, name: words(name), desc: words(says), type: 1, ifShow: 1 })),
    ),
    ...byId(
      kinds.map(({ id, picture, quality, name, says }) => ({
        id,
        name: words(name),
        desc: words(says),
        icon: picture,
        quality,
        type: ORB,
        ifShow: 0,
      })),
    ),
  },
  AttrConfig: {
    [POWER]: {
      id: POWER,
      name: words('珠力'),
      desc: words('每点珠力使主人生命+10、攻击+1、防御+1'),
      type: 9,
      ifShow: 0,
      priority: POWER,
      defineLinkId: GIVES,
      power: 0,
    },
  },
  OrbConfig: byId(
    kinds.map(({ id, position, quality, quarter }) => {
      const [attribute, value] = OWN[position];
      return {
        id,
        posType: position,
        preType: quarter.type,
        extraExp: FOR_SPECIAL[quality],
        attrs: { [attribute]: whole(value * worthOf[quality]) },
        specialAttrs: quarter.wakes
          .slice(0, SPECIALS[quality])
          .map(([special, much]) => ({ [special]: whole(much * worthOf[quality]) })),
      };
    }),
  ),
  OrbStarConfig: Object.fromEntries(kinds.map(({ id, quality, position }) => [id, starsOf(quality, position)])),
  OrbLevelCostConfig: levelRows,
  OrbBondConfig: Object.fromEntries(
    quarters.map(({ type }) => [
      type,
      Object.fromEntries(
        TIERS.map(([count, star], i) => {
          // Tiers count from 1 in the skills but from 0 in TIERS. Each quarter needs a skill for
          // each tier; a missing one makes this line throw on import.
          const { id, name } = bondSkills.find((skill) => skill.type === type && skill.tier === i + 1)!;
          return [i + 1, { count, star, name: words(name), skill: id }];
        }),
      ),
    ]),
  ),
  OrbCallConfig: byId(calls),
  OrbBaseConfig: base,
  SkillConfig: byId(
    bondSkills.map(({ id, type, effectId, name, says }) => ({
      id,
      skillName: words(name),
      desc: words(says),
      icon: `skill_orb_${type}`,
      effectId,
      actions: [id * 10],
      tagIcons: [],
      wordPic: `battle_skill_orb_${type}`,
    })),
  ),
  RuleConfig: {
    117: {
      id: 117,
      name: words('宝珠'),
      text: words(
        '宝珠可放入珠位，珠位等级越高，其中的宝珠越强；换上别的宝珠，等级不变。<br>珠位随法宝曾达到的最高等级开启：1、10、20、30、45级。<br>两颗以上同属一方星宿的宝珠会结成星缘，在战斗中唤出这一方的神兽。<br>副本可使宝珠升星，升星时有几率觉醒属性；满星之后，再用副本必定觉醒。<br>在四阶引星时，有30%几率返还一盏引星灯。',
      ),
    },
  },
  SystemConfig: {
    226: {
      id: 226,
      name: words('宝珠'),
      does: words('培养宝珠，获得更多属性。'),
      icon: 'icon_orb_11',
      conditions: fromLevel(ORBS_COME),
      ...inCalendar(38, 'valhalla', LAMP, 10),
    },
  },
};
