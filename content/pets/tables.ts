/*
 * Turns the lists of pets and skills into the config tables for items, growth, skills, washing and
 * the systems that open by level. A pet's id is also its item id and appearance id, and leads to
 * its own set of attack skills. Quality drives attributes, costs, level limits and the starting
 * step of the attack; the element picks the favoured attribute and the skill family. Food pets
 * have type 0 and take a separate path wherever an element is needed.
 */
import { System } from '../../src/core/ids';
import { PetTag } from '../../src/growth/pets/rules';
import { Item, type Named, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { help } from './help';
import { kinds, QUALITIES } from './kinds';
import { blowOf, blowSkills, giftSkills, STEPS } from './skills';

/**
 * Bases to which an item or skill id is added to get a text number: the name of pet 25_011 is
 * 91_025_011 and its description 92_025_011. The two skill bases lie 100_000 apart, more than the
 * highest skill id, so names and descriptions cannot overlap.
 */
export const [NAME, TEXT, SKILL_NAME, SKILL_TEXT] = [91_000_000, 92_000_000, 93_610_000, 93_710_000];
/** The help pages of the pets' windows; each has a name and a text. */
export const HELP = 95_082_000;
/**
 * The item type of pets; eggs and other goods have type 1.
 */
const PET = 6;
/**
 * The feather and the swap token below are declared again in offers.ts with the same numbers, so a
 * change must be made in both places.
 */
const [FREE_EGG, FEATHER] = [24, 48];
const SWAP_TOKEN = 162;

/** Items for pets. */
export const things = [
  {
    id: FREE_EGG,
    name: '林间灵蛋',
    says: '每过一阵，山林会送来一枚，可孵出普通至精良的灵宠',
    icon: 'item_egg_jade',
    quality: 2,
  },
  { id: Item.PetEgg, name: '琉璃灵蛋', says: '可孵出普通至史诗的灵宠', icon: 'item_egg_blue', quality: 4 },
  { id: Item.RarePetEgg, name: '霞光灵蛋', says: '可孵出精良至传说的灵宠', icon: 'item_egg_gold', quality: 6 },
  { id: Item.PetFruit, name: '朱灵果', says: '灵宠爱吃的果子，用来提升等级', icon: 'item_peach', quality: 3 },
  { id: Item.PetDew, name: '洗灵露', says: '洗去旧的被动技能，领悟新的', icon: 'item_elixir', quality: 4 },
  { id: FEATHER, name: '灵宠羽符', says: '合成灵宠时偶得，可在灵宠集市换取灵蛋', icon: 'item_feather', quality: 4 },
  { id: SWAP_TOKEN, name: '化灵玉', says: '代替灵宠，作置换之用', icon: 'item_pendant', quality: 7 },
];

/** The strength of a pet relative to the first quality. */
const strengthOf = (quality: number): number => 1.55 ** (quality - 1);
/**
 * Rounds, but never below 1: at quality 1 the third attribute would grow by 5 * 0.08 = 0.4 per
 * level and otherwise vanish.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));

/** The attribute that each element favours, and its rate from the fourth quality on. */
const favours = [
  { attr: 2, rate: 105, icon: 'item_sword' },
  { attr: 1, rate: 101, icon: 'item_elixir' },
  { attr: 3, rate: 104, icon: 'item_armour' },
  { attr: 2, rate: 103, icon: 'item_sword' },
  { attr: 3, rate: 102, icon: 'item_armour' },
];

/**
 * Needs a type from 1 to 5, since food has no favoured attribute. A share of 1 gives the base
 * values and 0.08 the growth. For a metal pet of quality 2 the strength is 1.55, so the base
 * values are 186, 26 and 8, the second including its bonus of 40%.
 */
function attributesOf(quality: number, type: number, share: number): Record<string, number> {
  const { attr, rate } = favours[type - 1];
  const base: Record<number, number> = { 1: 120, 2: 12, 3: 5 };
  const strength = strengthOf(quality) * share;
  const grown = Object.entries(base).map(([id, value]) => [
    id,
    whole(value * strength * (Number(id) === attr ? 1.4 : 1)),
  ]);
  // From quality 4 on, the element's rate is added in equal steps instead of by powers: 60 at
  // quality 4, 240 at 7 and 360 at 9.
  return Object.fromEntries([...grown, ...(quality > 3 ? [[rate, whole(60 * (quality - 3) * share)]] : [])]);
}

/** The cost of swapping pets, for the qualities that are hard to obtain by merging. */
const swaps: Record<number, { swapCost: number; count: number }> = {
  7: { swapCost: 6, count: 20 },
  9: { swapCost: 7, count: 60 },
};

/** The pet levels at which its attack improves. */
const STEPS_AT = [1, 10, 25, 45, 70];

/**
 * Food gets no attributes and no icon, because type - 1 would point before the start of the
 * favours. Qualities without a swap entry get a cost and count of 0.
 */
const PetConfig = Object.fromEntries(
  kinds.map(({ id, quality, type, name }) => [
    id,
    {
      id,
      name: words(name),
      quality,
      type,
      tag: type ? PetTag.Ordinary : PetTag.Food,
      attrIcon: type ? favours[type - 1].icon : '',
      appearId: id,
      attrs: type ? attributesOf(quality, type, 1) : {},
      attrsUp: type ? attributesOf(quality, type, 0.08) : {},
      atlasReward: { id: Item.Jade, count: 5 * quality },
      swapCost: swaps[quality]?.swapCost ?? 0,
      swapCostItem: { id: SWAP_TOKEN, count: swaps[quality]?.count ?? 0 },
    },
  ]),
);

/**
 * The level limits and success rates are read by position in QUALITIES, not by quality. As 8 is
 * absent, quality 9 takes the eighth entry: level 150 and a rate of 0. A new quality needs a value
 * at the same position in both lists.
 */
const PetQualityConfig = Object.fromEntries(
  QUALITIES.map((quality, i) => [
    quality,
    {
      consumes: [{ id: Item.PetFruit, count: 2 * quality }],
      addConsumes: [{ id: Item.PetFruit, count: quality }],
      levelMax: [20, 30, 40, 50, 60, 80, 100, 150][i],
      composeSuccessRate: [10_000, 10_000, 9000, 8000, 7000, 6000, 5000, 0][i],
    },
  ]),
);

/**
 * Every improvement moves the attack one step up from the pet's quality. Wood pet 25_022 starts
 * with skill 61_202 and reaches 61_206 at level 70; a pet of quality 9 ends exactly at step 13,
 * the last one that exists.
 */
const PetSkillConfig = Object.fromEntries(
  kinds
    .filter(({ type }) => type)
    .map(({ id, type, quality }) => [
      id,
      Object.fromEntries(
        STEPS_AT.map((petLevel, i) => [
          i + 1,
          { petLevel, level: i + 1, skill: blowOf(type, Math.min(STEPS, quality + i)), extraSkill: 0 },
        ]),
      ),
    ]),
);

/** Each wash slightly increases the probability of better skills. */
const WASH_LEVELS = 10;
const PetPassiveSkillWashConfig = Object.fromEntries(
  Array.from({ length: WASH_LEVELS }, (_, i) => {
    // The weights add up to 10_000, as the lowest quality takes what the others leave: 6000 at the
    // first level and 2940 at the tenth. Raising the increments or the number of levels must not
    // push that remainder below zero.
    const [rare, great, good, fair] = [20 + 20 * i, 180 + 60 * i, 900 + 140 * i, 2900 + 120 * i];
    const weights = [10_000 - rare - great - good - fair, fair, good, great, rare];
    // The ids are qualities 3 to 7, the same as GRADES, from the most common to the rarest.
    const rate = weights.map((weight, step) => ({ id: 3 + step, weight }));
    // The needed exp grows from 10 to 90; the last level has 0, as none follows it.
    return [i + 1, { level: i + 1, exp: i + 1 < WASH_LEVELS ? 10 * (i + 1) : 0, rate }];
  }),
);

/** The pets, whose merging gives feathers, and their market as sources of items. */
const [TO_PETS, TO_MARKET] = [504, 5042];
const waysTo: Record<number, number[]> = { [FEATHER]: [TO_PETS], [SWAP_TOKEN]: [TO_MARKET] };

/**
 * Makes an id and row pair for Object.fromEntries. Items without an entry in waysTo get no itemWay
 * key at all, since spreading undefined adds nothing.
 */
const item = ({ id, quality, name, says }: Named, icon: string, type: number, ifShow: number) => [
  id,
  {
    id,
    name: words(name),
    desc: words(says),
    icon,
    quality,
    type,
    ifShow,
    ...(waysTo[id] && { itemWay: waysTo[id] }),
  },
];

/**
 * Attacks take their icon from the effect id. Passive skills have effect 0, so theirs comes from
 * the tens of the id: 62_035 leaves 35, hence skill_pet_gift_3, which art.ts draws with the fourth
 * character. The help tables are spread before SystemConfig, so a table of that name among them
 * would be replaced whole, not merged.
 */
export const tables = {
  ItemWayConfig: {
    [TO_PETS]: { name: words('合成灵宠'), systemId: System.Pets, sceneId: TO_PETS },
    [TO_MARKET]: { name: words('灵宠集市'), systemId: System.Pets, sceneId: TO_MARKET },
  },
  AssetsConfig: Object.fromEntries([
    ...things.map((thing) => item(thing, thing.icon, 1, System.Pets)),
    ...kinds.map((kind) => item(kind, `pet_${kind.id}`, PET, 0)),
  ]),
  /** An egg every 20 minutes. */
  AssetsRefreshConfig: { [FREE_EGG]: { id: FREE_EGG, countMax: 10, time: 1200 } },
  AppearanceConfig: Object.fromEntries(kinds.map(({ id }) => [id, { picture: '', appearance: `sp_pet_${id}` }])),
  PetConfig,
  PetQualityConfig,
  PetSkillConfig,
  PetPassiveSkillWashConfig,
  PetPassiveSkillConfig: Object.fromEntries(
    giftSkills.map(({ id, quality, type }) => [id, { id, skillId: id, quality, type }]),
  ),
  SkillConfig: Object.fromEntries(
    [...blowSkills, ...giftSkills].map(
      ({
        id,
        effectId,
        type = 0,
        name,
        says,
      }: {
        id: number;
        effectId: number;
        /**
         * Attacks carry no type and fall back to 0, the value that general passive skills also
         * have.
         */
        type?: number;
        name: string;
        says: string;
      }) => [
        id,
        {
          id,
          skillName: words(name),
          desc: words(says),
          icon: effectId ? `skill_pet_${effectId}` : `skill_pet_gift_${Math.floor((id % 1000) / 10)}`,
          effectId,
          actions: [id * 10],
          tagIcons: [],
          type,
        },
      ],
    ),
  ),
  PetBaseConfig: {
    fightAttrsRate: [10_000, 5000, 3000],
    speedUpScale: [0, 10, 20, 30],
    speedUpLevel: [1, 2, 5, 10],
    initialField: 12,
    fieldMax: 20,
    fieldConsume: [20, 40, 60, 80, 120, 160, 200, 300],
    typeDesc: [
      '灵果制成的团子，没有五行，专门用来喂养灵宠',
      '金系灵宠：被动技能须与五行相合才会生效',
      '木系灵宠：被动技能须与五行相合才会生效',
      '水系灵宠：被动技能须与五行相合才会生效',
      '火系灵宠：被动技能须与五行相合才会生效',
      '土系灵宠：被动技能须与五行相合才会生效',
    ].map(words),
    pSkillWashConsume: [1, 2, 4, 8].map((count) => ({ id: Item.PetDew, count })),
  },
  PetEggConfig: { [Item.PetEgg]: { id: Item.PetEgg, consume: { id: Item.Jade, count: 30 } } },
  PetAttrImproveConfig: Object.fromEntries(
    [20, 40, 60, 80, 100, 150].map((level, i) => [i + 1, { level, percent: 500 * (i + 1) }]),
  ),
  ...help,
  SystemConfig: {
    206: {
      id: 206,
      name: words('灵宠'),
      does: words('孵化灵蛋，让灵宠随你出战。'),
      icon: 'main_icon_ls',
      conditions: fromLevel(7),
      ...inCalendar(4.5, 'forest', Item.PetEgg, 3),
    },
    207: { id: 207, name: words('副宠之位'), conditions: fromLevel(14) },
    208: { id: 208, name: words('三宠之位'), conditions: fromLevel(28) },
    229: { id: 229, name: words('自动合成'), conditions: fromLevel(10) },
  },
};
