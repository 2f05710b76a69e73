/*
 * Turns the lists of kinds and skills into the tables for pet souls, along with the items,
 * attributes, appearances and system entry they need. Most numbers are computed from a soul's
 * quality and race: strengths scales the values, and AWAKENS_FROM splits the qualities into two
 * groups with different stars and washing steps. The helpers byQuality and steps build the nested
 * tables, one level for the quality and one for the step. Rows refer to each other by ids from
 * soulId, activeOf and their siblings, so a change there reaches each table that uses them.
 */
import type { PetSoulTables } from '../../src/growth/petSouls/rules';
import { Item, type Named, System, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { help } from './help';
import { kinds, QUALITIES, soulId, strengths } from './kinds';
import {
  activeOf,
  BLOOD,
  EDGE,
  GUARD,
  LIFE_LEVELS,
  lifeOf,
  SHELL,
  skills,
  specialOf,
  starOf,
  WRATH,
  washedSkills,
} from './skills';

export const [NAME, TEXT, SKILL_NAME, SKILL_TEXT] = [91_000_000, 92_000_000, 93_900_000, 93_910_000];
/** The help pages of the souls' windows; each has a name and a text. */
export const HELP = 95_083_000;
/**
 * The item type of souls. Materials and pills have type 1 instead.
 */
const SOUL = 40;
/**
 * An attribute that the stars of a soul raise. Its own row in AttrConfig is added below, apart
 * from the five attributes of souls.
 */
const CRIT = 205;
export const [CALM, INSIGHT] = [263, 264];
/**
 * The base of the five materials, 27_001 to 27_005, and not an item itself. It is also a border:
 * items with a higher id name errands as their source, all others the jade shop, and pills are
 * taken out before that test.
 */
export const MATERIAL = 27_000;
/** Sending souls out, as the source of their materials. */
const ERRANDS = 2064;
/**
 * The order counts: here and in the offers, the first is taken as the common pill and the second
 * as the rare one.
 */
export const PILLS = [27_011, 27_012];
const [PILL, RARE_PILL] = PILLS;
/** The shop page for jade. */
const JADE_SHOP = 1301;

/** Items for souls. */
export const things = [
  { id: Item.PetSoulDew, name: '洗魂露', says: '洗练宠魂，重塑属性与被动技能', icon: 'item_elixir', quality: 5 },
  { id: Item.CalmIncense, name: '安魂香', says: '洗练时使用，洗魂露消耗减半', icon: 'item_feather', quality: 4 },
  { id: CALM, name: '凝神珠', says: '洗练时使用，各项属性的下限提高20%', icon: 'item_pearl_blue', quality: 5 },
  { id: INSIGHT, name: '悟道珠', says: '洗练时使用，至少领悟3个被动技能', icon: 'item_pearl_violet', quality: 6 },
  ...['金', '木', '水', '火', '土'].map((element, i) => ({
    id: MATERIAL + 1 + i,
    name: `${element}灵材`,
    says: `宠魂升星的材料，${element}系宠魂使用时效果更佳。派遣宠魂可以采回`,
    icon: `item_gem_${['white', 'green', 'blue', 'red', 'yellow'][i]}`,
    quality: 4,
  })),
  { id: PILL, name: '养魂丹', says: '增加宠魂的属性', icon: 'item_peach', quality: 4 },
  { id: RARE_PILL, name: '固魂丹', says: '增加宠魂的属性', icon: 'item_peach', quality: 6 },
];

/** Attribute of a soul → maximum value in the lowest quality, the player's gain from one point, and its power. */
const attributes: Record<number, [most: number, gives: Record<number, number>, power: number, icon: string]> = {
  [BLOOD]: [60, { 1: 10 }, 10, 'soul_attr_1'],
  [EDGE]: [60, { 2: 1 }, 6, 'soul_attr_2'],
  [SHELL]: [40, { 3: 1 }, 4, 'soul_attr_3'],
  [WRATH]: [80, { 5: 1 }, 0.3, 'soul_attr_4'],
  [GUARD]: [80, { 6: 1 }, 0.3, 'soul_attr_5'],
};
/**
 * By race - 1: the two attributes whose maximum is 1.4 times as high. They are also listed as
 * mainAttr of the soul.
 */
const mains = [
  [EDGE, SHELL],
  [BLOOD, GUARD],
  [BLOOD, SHELL],
  [EDGE, WRATH],
  [SHELL, GUARD],
];

/**
 * The lowest quality that can awaken. Below it, souls have 5 stars and one washing step; from here
 * on, 10 stars and three steps.
 */
const AWAKENS_FROM = 5;
/**
 * The highest star, not the number of rows: star 0 has a row as well.
 */
const stars = (quality: number): number => (quality < AWAKENS_FROM ? 5 : 10);
const whole = Math.round;

/**
 * For a metal soul of quality 7, edge is a main attribute, so its maximum is 60 * 5.2 * 1.4 =
 * 436.8, rounded to 437. Object.entries gives the attributes as strings, hence the Number before
 * they are looked up in mains. The first life skill has level quality - 2, which runs from 1 to 5
 * and must not exceed LIFE_LEVELS.
 */
const PetSoulConfig: PetSoulTables['PetSoulConfig'] = Object.fromEntries(
  kinds.map(({ id, quality, race, name }) => [
    id,
    {
      id,
      name: words(name),
      quality,
      races: race,
      appearId: id,
      icon: `soul_${id}`,
      halfImage: `soul_card_${id}`,
      maxAttr: Object.fromEntries(
        Object.entries(attributes).map(([attribute, [most]]) => [
          attribute,
          whole(most * strengths[quality] * (mains[race - 1].includes(Number(attribute)) ? 1.4 : 1)),
        ]),
      ),
      mainAttr: mains[race - 1],
      activeSkills: [0, 1, 2].map((special) => activeOf(race, special)),
      specialSkills: [1, 2].map((grade) => specialOf(race, grade)),
      starSkills: [1, 2].map((step) => starOf(race, step)),
      initialPassiveSkill: [],
      initialLifeSkill: lifeOf(race, quality - 2),
      atlasReward: [{ id: Item.PetSoulDew, count: 5 * (quality - 2) }],
    },
  ]),
);

/**
 * Makes one row for each quality from 3 to 7. A quality added to strengths appears in all these
 * tables, but it also needs its own entry in point, where the exclamation mark hides a missing one
 * from the type check.
 */
const byQuality = <Row>(make: (quality: number) => Row): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality) => [quality, make(quality)]));
/**
 * The keys run from 0 to count - 1. The upgrade table therefore asks for stars + 1 rows, to
 * include the last star.
 */
const steps = <Row>(count: number, make: (step: number) => Row): Record<number, Row> =>
  Object.fromEntries(Array.from({ length: count }, (_, step) => [step, make(step)]));

/**
 * At quality 4, the step from star 0 requires 100 * 1.6 * 1 = 160 and the one from star 4 requires
 * 800. Star 5 is the last and requires 0, as nothing follows. In the washing table the number of
 * skills shown is capped at 5: quality 5 gives 4, 5 and again 5 over its three steps.
 */
const soulTables: PetSoulTables = {
  PetSoulConfig,
  PetSoulQualityConfig: byQuality((quality) => ({
    refiningCost: { id: Item.PetSoulDew, count: quality - 2 },
    special: quality < AWAKENS_FROM ? 0 : 1,
    unlockConditions: [2, stars(quality) - 1],
    point: { 3: 6, 4: 8, 5: 12, 6: 18, 7: 28 }[quality]!,
  })),
  PetSoulSpecialConfig: {
    0: { specialAdd: 0, refiningCostRate: 1, hardGuaranteed: 60, drop: 0, rate: 150 },
    1: { specialAdd: 1500, refiningCostRate: 1.5, hardGuaranteed: 120, drop: 0, rate: 80 },
    2: { specialAdd: 3000, refiningCostRate: 2, hardGuaranteed: 0, drop: 5000, rate: 0 },
  },
  PetSoulRefiningConfig: byQuality((quality) =>
    steps(quality < AWAKENS_FROM ? 1 : 3, (special) => ({
      minPercent: 3000 + special * 1000,
      skillCountShow: Math.min(5, quality - 1 + special),
    })),
  ),
  PetSoulUpgradeConfig: byQuality((quality) =>
    steps(stars(quality) + 1, (star) => ({
      attrRate: 1000 * star,
      require: star < stars(quality) ? whole(100 * strengths[quality] * (star + 1)) : 0,
      usageLimit: { 1: 5 * star },
      attrs: { [CRIT]: whole(20 * strengths[quality]) * (star + 1) },
      coercion: 10 * (quality - 2) * (star + 1),
    })),
  ),
  PetSoulPillConfig: {
    [PILL]: { id: PILL, type: 1, limit: 10_000, attrs: { [EDGE]: 3, [BLOOD]: 3 } },
    [RARE_PILL]: { id: RARE_PILL, type: 1, limit: 4000, attrs: { [EDGE]: 8, [SHELL]: 8 } },
  },
  PetSoulUpgradeMaterialConfig: Object.fromEntries(
    [1, 2, 3, 4, 5].map((element) => [
      MATERIAL + element,
      { id: MATERIAL + element, element, sort: element, score: 10 },
    ]),
  ),
  PetSoulBaseConfig: {
    maxUpgradeSlotCount: 5,
    extraValuePercent: 5000,
    upgradeMinRequire: 3000,
    upgradeLightRule: [3000, 5000, 8000, 10_000],
    resetConsume: { id: 1, count: 50 },
    initialAttr: 5000,
    privilegeQuality: [6, 7],
    qualityFilter: [...QUALITIES].reverse(),
    assignShow: [1, 20, 60],
    autoRefining: 10,
    autoRefiningQuality: 3,
  },
  PetSoulSkillRefiningPrivilegeConfig: {
    [Item.CalmIncense]: {
      id: Item.CalmIncense,
      privilege: [0, 0, 0, 0, 1],
      showType: 1,
      showParam: 0,
      useQuality: [3, 7],
      priority: 1,
    },
    [CALM]: { id: CALM, privilege: [2000, 0, 0, 0, 0], showType: 1, showParam: 0, useQuality: [4, 7], priority: 2 },
    [INSIGHT]: { id: INSIGHT, privilege: [0, 3, 0, 0, 0], showType: 1, showParam: 0, useQuality: [5, 7], priority: 3 },
  },
  PetSoulSkillRefiningConfig: Object.fromEntries(washedSkills.map((row) => [row.id, row])),
  PetSoulSkillDescribeConfig: Object.fromEntries(
    skills.map(({ id, icon, mark, formula, parameter, attrs, helps, name, says }) => [
      id,
      {
        name: words(name),
        icon,
        mark: `jingpo_bm_biaoqian_${['zhu', 'bei', 'sheng', 'yi'][mark - 1]}`,
        describe: words(says),
        formula,
        parameter,
        ...(attrs && { attrs }),
        ...(helps && { helps }),
      },
    ]),
  ),
  PetSoulLifeSkillConfig: Object.fromEntries(
    [1, 2, 3, 4, 5].flatMap((race) =>
      Array.from({ length: LIFE_LEVELS }, (_, i) => [lifeOf(race, i + 1), { id: lifeOf(race, i + 1), level: i + 1 }]),
    ),
  ),
  CoercionConfig: Object.fromEntries(
    [10, 60, 150, 300, 600, 1000, 1600, 2400, 3500, 5000].map((coercion, i) => {
      // Stages count from 1 and come from the position in the list, so the thresholds must stay in
      // rising order.
      const stage = i + 1;
      // Stage 3 is listed with a coercion of 150 and gives 900, 90 and 60 of its three attributes.
      return [stage, { stage, coercion, attrs: { 1: 300 * stage, 2: 30 * stage, 5: 20 * stage }, limitLevelUp: 0 }];
    }),
  ),
};

/**
 * Returns a pair of id and row, ready for Object.fromEntries. Materials and souls both go through
 * it.
 */
const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => [
  id,
  { id, name: words(name), desc: words(says), icon, quality, type, ifShow },
];

/** The names of the souls' attributes. */
const attributeNames: Record<number, [name: string, says: string]> = {
  301: ['灵血', '宠魂附于出战的灵宠时，化为主人的生命'],
  302: ['灵锋', '宠魂附于出战的灵宠时，化为主人的攻击'],
  303: ['灵甲', '宠魂附于出战的灵宠时，化为主人的防御'],
  304: ['灵怒', '宠魂附于出战的灵宠时，化为主人的增伤'],
  305: ['灵护', '宠魂附于出战的灵宠时，化为主人的减伤'],
};

/**
 * Spreading copies whole tables by name. If help or a later entry had a table of the same name as
 * an earlier one, it would replace that table and not merge with it.
 */
export const tables = {
  ...soulTables,
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => {
      // The type of item is a plain array, so the cast is needed to take the pair apart and add
      // the source to the row. Pills get no itemWay at all.
      const [id, row] = item(thing, thing.icon, 1, 1) as [number, object];
      return [id, { ...row, ...(!PILLS.includes(id) && { itemWay: [id > MATERIAL ? ERRANDS : JADE_SHOP] }) }];
    }),
    ...kinds.map((kind) => item(kind, `soul_${kind.id}`, SOUL, 0)),
  ]),
  ItemWayConfig: { [ERRANDS]: { name: words('派遣宠魂'), systemId: System.PetSouls, sceneId: ERRANDS } },
  AppearanceConfig: Object.fromEntries(kinds.map(({ id }) => [id, { picture: '', appearance: `sp_shouhun_${id}` }])),
  AttrConfig: {
    [CRIT]: {
      id: CRIT,
      name: words('暴击伤害'),
      desc: words('暴击时额外造成的伤害'),
      shortDesc: words('暴击时额外造成的伤害'),
      type: 3,
      ifShow: 1,
      priority: 107,
      isRate: 1,
      power: 0.3,
    },
    ...Object.fromEntries(
      Object.entries(attributes).map(([key, [, defineLinkId, power, icon]]) => {
        // Object.entries turns the keys into strings, but the id and the comparison with SHELL
        // need a number.
        const id = Number(key);
        // Each attribute of a soul needs an entry in attributeNames under the same id, or this
        // line fails while the tables are built.
        const [name, says] = attributeNames[id].map(words);
        // Only wrath and guard have ids above SHELL, so only they are marked as rates. The test
        // depends on the order of the ids, so a new plain attribute with a higher id would be
        // marked too.
        const more = id > SHELL ? { isRate: 1 } : {};
        // The maximum is skipped when the entry is taken apart, because it depends on the soul and
        // stands in PetSoulConfig. What goes in here is the player's gain from one point, as
        // defineLinkId.
        return [
          id,
          {
            id,
            name,
            desc: says,
            type: 9,
            ifShow: 0,
            priority: id,
            defineLinkId,
            power,
            icon,
            ...more,
          },
        ];
      }),
    ),
  },
  ...help,
  SystemConfig: {
    231: {
      id: 231,
      name: words('宠魂'),
      does: words('宠魂可以附在灵宠身上，也可以外出干活。'),
      icon: 'main_icon_jp',
      conditions: fromLevel(26),
      ...inCalendar(26.5, 'forest', soulId(4, 2), 1),
    },
  },
};
