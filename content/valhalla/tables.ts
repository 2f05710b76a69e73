/*
 * Assembles the configuration tables for heroes, from items and attributes to upgrades, summoning,
 * slots and skills. The lists of heroes, keepsakes and skills come from the neighbouring modules,
 * while the maps by quality or element here add the numbers. Small builders turn both into rows
 * keyed by id, quality, level or star. Names and descriptions pass through words, and the rows
 * hold what it returns. Everything is computed once, when the module loads.
 */
import { Item, numbered, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { help } from './help';
import { invitation } from './invitation';
import { figureOf, type Kind, keepsakes, kinds, QUALITIES } from './kinds';
import { heroSkills, skillsOf } from './skills';

/**
 * The player levels for the heroes and for their promotion. invitation.ts has its own copies of 32
 * and of the candle's id 81, because this module imports it and an import back would make a cycle.
 * Change them in both places.
 */
export const [OPENS, ASCENDS] = [32, 37];
/**
 * The item type of heroes; the things above all have type 1.
 */
const HERO = 21;
export const [INCENSE, CANDLE, LANTERN, SEAL, PACT, SAND] = [80, 81, 82, 207, 208, 209];

/** Items for heroes. */
export const things = [
  {
    id: Item.FaintSoulCrystal,
    name: '微光魂晶',
    says: '用于提升英灵等级，也可代替更好的魂晶',
    icon: 'item_soul_dim',
    quality: 3,
  },
  {
    id: Item.BrightSoulCrystal,
    name: '明光魂晶',
    says: '用于提升英灵等级，一枚可抵四枚微光魂晶',
    icon: 'item_soul_bright',
    quality: 5,
  },
  {
    id: Item.PureSoulCrystal,
    name: '曜日魂晶',
    says: '用于提升英灵等级，一枚可抵三枚明光魂晶',
    icon: 'item_soul_pure',
    quality: 7,
  },
  { id: INCENSE, name: '引魂香', says: '点燃后，附近的英灵会循香而来', icon: 'item_call_incense', quality: 4 },
  { id: CANDLE, name: '长明烛', says: '烛火不灭，名将与能人皆可相见', icon: 'item_call_candle', quality: 6 },
  { id: LANTERN, name: '归灵灯', says: '灯火照处，最了不起的英灵也会归来', icon: 'item_call_lantern', quality: 7 },
  { id: SEAL, name: '万灵印', says: '英灵进阶或升星时，可代替任意一名至尊英灵', icon: 'item_hero_seal', quality: 7 },
  { id: PACT, name: '英魂之契', says: '至尊英灵进阶、仙品英灵升星时所需', icon: 'item_hero_pact', quality: 7 },
  { id: SAND, name: '溯光沙', says: '让一名英灵回到初见时的样子', icon: 'item_hero_sand', quality: 6 },
  ...keepsakes.map(({ id, name, says }, i) => ({ id, name, says, icon: `item_keepsake_${i + 1}`, quality: 7 })),
];

const byQuality = <Row>(make: (quality: number, at: number) => Row): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality, at) => [quality, make(quality, at)]));
/**
 * Counts up from the given start: numbers(3, 1) is 1, 2, 3.
 */
const numbers = (count: number, from = 0): number[] => Array.from({ length: count }, (_, i) => i + from);
/**
 * The second argument is the first key, not the last: rows(STARS + 1, 0, ...) has the keys 0 to 5.
 */
const rows = <Row>(count: number, from: number, make: (number: number) => Row): Record<number, Row> =>
  Object.fromEntries(numbers(count, from).map((number) => [number, make(number)]));

// ---- strength

const FORCE: Record<number, number> = { 3: 1, 4: 1.4, 5: 1.9, 6: 2.6, 7: 3.5, 9: 5.2 };
/** In 1/10000 at level 1. At the highest level it is about twenty times as much: a few percent. */
const RATE = 4;
/** By element: the attribute that the heroes raise most, and a rate that they raise or lower. */
const GIFTS: [best: number, chance: number, guard: number][] = [
  [2, 105, 155],
  [1, 101, 151],
  [4, 104, 154],
  [2, 103, 153],
  [3, 102, 152],
];

/**
 * The first hero of quality 9 in the first element gets 30 * 5.2 = 156 for attribute 1, 3 * 5.2 *
 * 1.3 = 20.3 for attribute 2, which is his best, and 5.2 * 4 = 21 for each of the two rates.
 */
function attributesOf({ quality, element, place }: Kind): Record<number, number> {
  const [best, chance, guard] = GIFTS[element - 1];
  const force = FORCE[quality];
  // Rounded to one decimal. Heroes with an even place get 5% less, but their rates stay the same:
  // the second of quality 6 in the first element has 30 * 2.6 * 0.95 = 74.1 for attribute 1.
  const value = (id: number, base: number): number =>
    Math.round(base * force * (id === best ? 1.3 : 1) * (place % 2 ? 1 : 0.95) * 10) / 10;
  return {
    1: value(1, 30),
    2: value(2, 3),
    3: value(3, 1.5),
    4: value(4, 0.5),
    [chance]: Math.round(force * RATE),
    [guard]: Math.round(force * RATE),
  };
}

// ---- upgrades

const STARS = 5;
/**
 * Quality 7 starts at 10 + 14 = 24 and ends at 74 with five stars; quality 9 goes from 50 to 100.
 */
const limitOf = (quality: number, star: number): number => (quality === 9 ? 50 : 10 + quality * 2) + 10 * star;
/** By quality: the upgrade material of heroes, and its amount at the first level. */
const FOOD: Record<number, [item: number, first: number]> = {
  3: [Item.FaintSoulCrystal, 2],
  4: [Item.FaintSoulCrystal, 3],
  5: [Item.BrightSoulCrystal, 2],
  6: [Item.BrightSoulCrystal, 3],
  7: [Item.PureSoulCrystal, 2],
  9: [Item.PureSoulCrystal, 4],
};

const levelRows = (quality: number) => {
  const [id, first] = FOOD[quality];
  // Grows by a fifth of the first amount with each level and is rounded up: where that amount is
  // 2, level 5 costs 4 and level 6 costs 5, from 4.4.
  const count = (level: number): number => Math.ceil(first * (1 + level * 0.2));
  // A row holds the cost of leaving its level, so the highest level has none: quality 3 can reach
  // 66 and its rows end at 65. The rows cover all stars; the limit for fewer stars is in the star
  // table.
  return rows(limitOf(quality, STARS) - 1, 1, (level) => ({ level, costs: [{ id, count: count(level) }] }));
};

/** The items that the player gets for dismissing a hero. */
const PARTS: Record<number, [item: number, count: number]> = {
  3: [Item.FaintSoulCrystal, 4],
  4: [Item.FaintSoulCrystal, 10],
  5: [Item.BrightSoulCrystal, 8],
  6: [Item.BrightSoulCrystal, 30],
  7: [Item.PureSoulCrystal, 40],
};

/** The costs of a legendary hero's stars. The first row is the promotion to legendary. */
const LEGENDS: [pacts: number, own: number, others: number][] = [
  [10, 1, 1],
  [10, 0, 1],
  [15, 1, 1],
  [20, 1, 2],
  [30, 2, 2],
  [40, 2, 3],
];

// ---- summoning

const RATES = 10_000;

interface Pool {
  ticket: number;
  jade: number;
  wishes: number[];
  /**
   * The number of summons in a row that may miss the best quality. The next one is certain to
   * bring it, so 49 means at the latest the 50th.
   */
  sure: number;
  /**
   * In 1/10000 by quality, without the guarantee. The rates of a pool must add up to 10000.
   */
  rates: Record<number, number>;
}

const pools: Pool[] = [
  { ticket: INCENSE, jade: 50, wishes: [], sure: 199, rates: { 3: 6200, 4: 2900, 5: 800, 6: 100 } },
  { ticket: CANDLE, jade: 150, wishes: [6], sure: 99, rates: { 4: 5500, 5: 3600, 6: 800, 7: 100 } },
  { ticket: LANTERN, jade: 400, wishes: [7], sure: 49, rates: { 5: 6000, 6: 3600, 7: 400 } },
];

function poolRow({ ticket, jade, wishes, sure, rates }: Pool, at: number) {
  // Object keys are strings, so they are made numbers before they are compared.
  const best = Math.max(...Object.keys(rates).map(Number));
  // The average number of summons for one of the best quality, including the guaranteed ones.
  const chance = rates[best] / RATES;
  // With chance p and a guarantee at summon n, the average wait is (1 - (1 - p) ** n) / p, and
  // this is its inverse. For the lantern, p = 0.04 and n = 50 give a wait of about 21.8 summons
  // and a rate of 460 instead of 400.
  const often = chance / (1 - (1 - chance) ** (sure + 1));
  // The guarantee takes its share from the other qualities, which shrink by one common factor and
  // so keep their proportions. For the lantern it is about 0.994, which turns 6000 into 5963 and
  // 3600 into 3578.
  const others = (1 - often) / (1 - chance);
  return {
    id: at + 1,
    cost: { id: ticket, count: 1 },
    diamondCost: { id: Item.Jade, count: jade },
    qualityId: wishes,
    callRateShow1: rates,
    callRateShow2: Object.fromEntries(
      Object.entries(rates).map(([quality, rate]) => [
        quality,
        Math.round(Number(quality) === best ? often * RATES : rate * others),
      ]),
    ),
    sure,
  };
}

// ---- slots and bonds

const SLOTS = 36;
/** The first six slots are always available. Further pages are unlocked on certain server days. */
const slotRow = (slot: number) => ({
  playerLevel: OPENS + Math.max(0, slot - 6) * 2,
  openDay: slot <= 12 ? 1 : slot <= 24 ? 7 : 14,
});

/** By element: the attribute that a combination of its skills raises. */
const BONDS = [2, 1, 4, 2, 3];
/**
 * Rows for one, two and three skills of an element: three of the first element raise attribute 2
 * by 1500. The attributes in BONDS are the same as the best ones in GIFTS.
 */
const bondRow = (element: number) =>
  rows(3, 1, (count) => ({ element, count, attrs: { [BONDS[element - 1]]: [200, 600, 1500][count - 1] } }));

/**
 * The numbers for name and desc are what words returned for the texts, not the texts themselves.
 */
const item = (id: number, name: number, icon: string, type: number, quality: number, ifShow: number, desc: number) => ({
  id,
  name,
  desc,
  icon,
  quality,
  type,
  ifShow,
});

/** The guide for players who can create their first legendary hero. */
const [ASCENT_GUIDE, STAR_WINDOW] = [1075, 5112];
/**
 * The order matters, since each position becomes the pos of a step. The second and third lines
 * describe the first row of LEGENDS, one hero of the same kind and one other, and must change with
 * it.
 */
const guide = [
  '进阶需要英魂之契。',
  '还要一名同样的英灵……',
  '……以及任意一名至尊英灵，或一枚万灵印。',
  '不想一个个挑？点这里就好！',
];

/**
 * Where keys are equal, later entries win: in the items, heroes come after things and things after
 * the invitation, so ids must differ between the three. The same holds for whole tables: one from
 * help would replace a table of the same name above it, and be replaced by SystemConfig below it.
 */
export const tables = {
  AssetsUseConfig: invitation.AssetsUseConfig,
  GuideConfig: {
    [ASCENT_GUIDE]: numbered(
      guide.map((says, i) => ({ panel: STAR_WINDOW, pos: i + 1, force: 0, interrupt: 0, langId: words(says) })),
    ),
  },
  AssetsConfig: Object.fromEntries([
    ...Object.entries(invitation.AssetsConfig),
    ...things.map(({ id, name, says, icon, quality }) => [id, item(id, words(name), icon, 1, quality, 1, words(says))]),
    ...kinds.map(({ id, name, says, quality }) => [
      id,
      item(id, words(name), `head_${id}`, HERO, quality, 0, words(says)),
    ]),
  ]),
  AppearanceConfig: Object.fromEntries(
    kinds.map(({ id }) => [id, { picture: `head_${id}`, appearance: figureOf(id) }]),
  ),
  ValhallaConfig: Object.fromEntries(
    kinds.map((kind) => {
      const { id, quality, element, place } = kind;
      // Only the first hero of quality 7 in each element can be promoted, to the one of quality 9
      // in the same element: 126171 becomes 126191. The others get 0.
      const legend = kinds.find((other) => other.quality === 9 && other.element === element);
      return [
        id,
        {
          id,
          name: words(kind.name),
          quality,
          type: element,
          minStar: 0,
          maxStar: STARS,
          promoteId: quality === 7 && place === 1 ? (legend?.id ?? 0) : 0,
          skills: skillsOf(kind),
          appearId: id,
          special: Number(!!kind.special),
          attrs: attributesOf(kind),
          atlasReward: { id: Item.Jade, count: 10 * quality },
        },
      ];
    }),
  ),
  ValhallaBaseConfig: {
    exchangeCount: {
      [Item.PureSoulCrystal]: { id: Item.BrightSoulCrystal, count: 3 },
      [Item.BrightSoulCrystal]: { id: Item.FaintSoulCrystal, count: 4 },
    },
    fightLimit: 2,
    countLimit: 500,
    planCountLimit: 5,
    skillCountLimit: 3,
  },
  ValhallaLevelConfig: byQuality(levelRows),
  ValhallaStarConfig: byQuality((quality) =>
    rows(STARS + 1, 0, (star) => ({ quality, star, levelLimit: limitOf(quality, star) })),
  ),
  ValhallaStarUpConfig: rows(STARS, 0, (star) => ({ star, starUp: star + 1 })),
  ValhallaLegendStarUpConfig: rows(LEGENDS.length, 0, (star) => {
    // The row is the one for the step that starts at this star. All six together take 125 pacts, 7
    // heroes of the same kind and 10 others.
    const [count, mainCosts, randomCosts] = LEGENDS[star];
    return { star, costs: [{ id: PACT, count }], mainCosts, randomCosts };
  }),
  ValhallaResetConfig: Object.fromEntries(
    Object.keys(PARTS).map((quality) => [
      quality,
      {
        baseCosts: [{ id: SAND, count: 1 }],
        starCosts: [{ id: SAND, count: Math.max(1, Number(quality) - 4) }],
        levelCosts: [{ id: Item.FaintSoulCrystal, count: 1 }],
      },
    ]),
  ),
  ValhallaReturnConfig: Object.fromEntries(
    Object.entries(PARTS).map(([quality, [id, count]]) => [quality, { 1: { returnItem: { id, count } } }]),
  ),
  ValhallaFieldConfig: rows(SLOTS, 1, slotRow),
  ValhallaSkillAttrConfig: rows(5, 1, bondRow),
  ValhallaCallConfig: Object.fromEntries(pools.map((pool, at) => [at + 1, poolRow(pool, at)])),
  SkillConfig: Object.fromEntries(
    heroSkills.map(({ id, name, says, icon, effectId }) => [
      id,
      {
        id,
        skillName: words(name),
        desc: words(says),
        icon,
        effectId,
        actions: [id * 10],
        tagIcons: [],
        wordPic: `battle_${icon}`,
      },
    ]),
  ),
  ...help,
  SystemConfig: {
    216: {
      id: 216,
      name: words('英灵殿'),
      does: words('召唤历代英灵，组成自己的阵容。'),
      icon: 'entry_hero_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(32, 'valhalla', INCENSE, 10),
    },
    227: { id: 227, name: words('英灵进阶'), conditions: fromLevel(ASCENDS) },
  },
};
