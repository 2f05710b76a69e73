/*
 * Builds the configuration tables for bloodlines, from their items and skills to the costs,
 * chances and strengths of refining and merging. Most rows are computed from the quality, and
 * SLOTS ties several tables together: it limits the attributes, the tiers and the skill levels of
 * a bloodline. Names and descriptions pass through words, while the text ids exported here are
 * used by texts.ts to file the same words.
 */
import { UseKind } from '../../src/shop/items/rows';
import { Item, type Named, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { help } from './help';
import { ELEMENTS, idOf, kinds, QUALITIES } from './kinds';
import { bloodSkills, skillsOf, type Tag, tagNames } from './skills';

/**
 * Bases to which an id is added: bloodline 28031 has its name at 91028031 and its text at
 * 92028031. Skill ids must stay below 100,000, or skill names would run into skill texts.
 */
export const [NAME, TEXT, SKILL_NAME, SKILL_TEXT] = [91_000_000, 92_000_000, 96_000_000, 96_100_000];
export const RULES = 96_219_100;
/**
 * The item type of bloodlines. It equals OPENS only by value, so each can change without the
 * other.
 */
const BLOODLINE = 22;
/**
 * These ids are repeated in offers.ts and must be changed in both places.
 */
const [AMBER, CRYSTAL, TOKEN] = [213, 28_001, 28_002];
const OPENS = 22;

/** Items for bloodlines. */
export const things = [
  {
    id: Item.BloodEssence,
    name: '祖血精华',
    says: '唤醒血脉中沉睡的力量，用于淬炼血脉',
    icon: 'item_blood_drop',
    quality: 4,
  },
  {
    id: AMBER,
    name: '太初血珀',
    says: '封着一滴太初之血，可重新淬炼仙品血脉的任意一条属性',
    icon: 'item_blood_amber',
    quality: 7,
  },
  {
    id: CRYSTAL,
    name: '祖灵血晶',
    says: '炼化后可觉醒一支精良、史诗或传说血脉',
    icon: 'item_blood_crystal',
    quality: 5,
  },
  { id: TOKEN, name: '换血玉', says: '转换血脉时，可代替作材料的血脉', icon: 'item_blood_jade', quality: 6 },
];

/** The maximum number of attributes of a bloodline by quality, which is also its highest tier. */
const SLOTS: Record<number, number> = { 3: 4, 4: 5, 5: 6, 6: 7, 7: 8, 9: 10 };
/**
 * Rounds, but never below 1, so that a small factor can't reduce an attribute to nothing.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));
/**
 * The step is the position in QUALITIES, not the distance from 3: quality 9 has step 5. Refining
 * an empty bloodline therefore costs 2 essences at quality 3 and 12 at quality 9.
 */
const byQuality = <Row>(make: (quality: number, step: number) => Row): Record<number, Row> =>
  Object.fromEntries(QUALITIES.map((quality, i) => [quality, make(quality, i)]));

/** The total stars required for a tier. The last tier needs nine points for each attribute. */
const scoreOf = (tier: number, most: number): number => (tier ? Math.round(9 * most * (tier / most) ** 1.5) : 0);

function gradeAttributes(quality: number, tier: number): Record<number, number> {
  // Uses the distance in quality, so 9 counts as six steps above 3. Each step multiplies by 1.6
  // and each tier adds a quarter of the base: quality 3 has factor 1 at tier 0 and 2 at tier 4,
  // which doubles 240, 24 and 10 to 480, 48 and 20.
  const strength = 1.6 ** (quality - 3) * (1 + tier * 0.25);
  return { 1: whole(240 * strength), 2: whole(24 * strength), 3: whole(10 * strength) };
}

/** The cost of swapping bloodlines, for the qualities that are hard to obtain by merging. */
const swaps: Record<number, [swapCost: number, swapCostCount: number, tokens: number]> = {
  7: [6, 2, 20],
  9: [7, 2, 60],
};

const BloodlineConfig = Object.fromEntries(
  kinds.map((kind) => {
    const { id, quality, type } = kind;
    // Qualities without an entry in swaps get zeros, and with no tokens the list of permuteCost
    // stays empty.
    const [swapCost = 0, swapCostCount = 0, tokens = 0] = swaps[quality] ?? [];
    return [
      id,
      {
        id,
        quality,
        type,
        appearId: id,
        ...skillsOf(kind, SLOTS[quality]),
        atlasReward: { id: Item.Jade, count: 10 * quality },
        swapCost,
        swapCostCount,
        permuteCost: tokens ? [{ id: TOKEN, count: tokens }] : [],
      },
    ];
  }),
);

/** The chance in percent that a bloodline rises, by the number of used ones, starting with two. */
const RATES: Record<number, number[]> = {
  3: [40, 60, 80, 100],
  4: [35, 55, 75, 95],
  5: [30, 50, 70, 90],
  6: [25, 42, 60, 80],
  7: [20, 35, 50, 70],
};
/**
 * Shifts the positions in RATES to numbers of bloodlines: for quality 3, two give 40 and five give
 * 100. There is no row for fewer than two, nor for quality 9.
 */
const FEWEST = 2;

const BloodlineComposeConfig = Object.fromEntries(
  Object.entries(RATES).map(([quality, rates]) => [
    quality,
    Object.fromEntries(rates.map((rate, i) => [i + FEWEST, { count: i + FEWEST, rate }])),
  ]),
);

/** For each star: probability, increase by each point of luck, score, strength, and the price in coins or jade to restore it. */
const stars: [weight: number, luck: number, score: number, strength: number, coins: number, jade: number][] = [
  [3000, 0, 1, 1, 100, 1],
  [3000, 0, 2, 1.6, 200, 2],
  [2200, 0, 4, 2.4, 400, 4],
  [1200, 0, 7, 3.4, 800, 8],
  [450, 15, 11, 5, 2000, 15],
  [120, 5, 16, 7, 5000, 30],
  [30, 2, 25, 10, 12_000, 60],
];

/**
 * Shared by the items and the bloodlines, which are items too, but with their own type and with
 * ifShow 0.
 */
const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => ({
  id,
  name: words(name),
  desc: words(says),
  icon,
  quality,
  type,
  ifShow,
});

/**
 * Rewards and weights of the crystal are parallel lists, by quality and then by element, so a
 * change to one needs the same change to the other. The five bloodlines of quality 3 hold 300 of
 * the 500 points in all, 60 each. BloodlineGradeConfig has a row for tier 0 as well as for each
 * slot, while BloodlineRefineConfig stops one short of full, since a full bloodline has no room
 * for another attribute.
 */
export const tables = {
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => [
      thing.id,
      { ...item(thing, thing.icon, 1, 1), ...(thing.id === CRYSTAL && { useType: UseKind.DropBox }) },
    ]),
    ...kinds.map((kind) => [kind.id, item(kind, `blood_${kind.id}`, BLOODLINE, 0)]),
  ]),
  AssetsUseConfig: {
    [CRYSTAL]: {
      type: UseKind.DropBox,
      rewards: [3, 4, 5].flatMap((quality) => ELEMENTS.map((_, i) => ({ id: idOf(quality, i + 1), count: 1 }))),
      weights: [60, 30, 10].flatMap((weight) => ELEMENTS.map(() => weight)),
      conditions: fromLevel(OPENS),
    },
  },
  AppearanceConfig: Object.fromEntries(
    kinds.map(({ id }) => [id, { picture: '', appearance: `sp_bloodvessel_${id}` }]),
  ),
  BloodlineConfig,
  BloodlineComposeConfig,
  BloodlineBaseConfig: {
    maxLevel: SLOTS,
    specialRefine: { id: AMBER, count: 1 },
    source: CRYSTAL,
    /** The values of the attributes with one star, before the factors for quality and stars. Rates are in 1/10000. */
    refineAttrs: { 1: 60, 2: 8, 3: 9, 4: 3 },
    refineRates: { 101: 12, 102: 12, 103: 12, 104: 12, 105: 12, 106: 12 },
    refineStrength: byQuality((quality) => Math.round(100 * 1.35 ** (quality - 3)) / 100),
  },
  BloodlineGradeConfig: byQuality((quality) =>
    Object.fromEntries(
      Array.from({ length: SLOTS[quality] + 1 }, (_, tier) => [
        tier,
        { attrs: gradeAttributes(quality, tier), score: scoreOf(tier, SLOTS[quality]) },
      ]),
    ),
  ),
  BloodlineEchoConfig: Object.fromEntries(
    Array.from({ length: SLOTS[9] }, (_, i) => {
      // Level 1 has strength 1 and level 10 about 50.1, so the first attribute grows from 150 to
      // 7518. The number of levels is that of quality 9, the highest tier of all.
      const strength = (i + 1) ** 1.7;
      const attributeType = { 1: whole(150 * strength), 2: whole(15 * strength), 3: whole(8 * strength) };
      return [i + 1, { level: i + 1, attributeType }];
    }),
  ),
  BloodlineRefineConfig: byQuality((quality, step) =>
    Object.fromEntries(
      Array.from({ length: SLOTS[quality] }, (_, filled) => [
        filled,
        { costs: [{ id: Item.BloodEssence, count: 2 + 2 * step + filled }] },
      ]),
    ),
  ),
  BloodlineRefineRangeConfig: Object.fromEntries(
    stars.map(([weight, luck, score, strength, coins, jade], i) => [
      i + 1,
      {
        quality: i + 1,
        score,
        weight,
        luck,
        strength,
        rollBackCost: [{ id: Item.Gold, count: coins }],
        rollBackDiamondCost: [{ id: Item.Jade, count: jade }],
      },
    ]),
  ),
  BloodlineSkillConfig: Object.fromEntries(bloodSkills.map(({ id, tagType, tags }) => [id, { id, tagType, tags }])),
  BloodlineSkillTagConfig: Object.fromEntries(
    Object.entries(tagNames).map(([key, [name, descColor]]) => {
      // Object.entries gives the keys as strings, and the row needs the number.
      const id = Number(key) as Tag;
      return [id, { id, icon: `blood_tag_${id}`, desc: words(name), descColor }];
    }),
  ),
  SkillConfig: Object.fromEntries(
    bloodSkills.map(({ id, icon, effectId, name, says }) => [
      id,
      { id, skillName: words(name), desc: words(says), icon, effectId, actions: [id * 10], tagIcons: [] },
    ]),
  ),
  ...help,
  SystemConfig: {
    219: {
      id: 219,
      name: words('血脉'),
      does: words('淬炼血脉，唤醒其中的力量。'),
      icon: 'main_icon_xm',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'temple', CRYSTAL, 3),
    },
  },
};
