/*
 * Holds the farm's game data: crops, magic crops, levels, buildings, thieves, seeds, items, help
 * and entries in shared tables. Short lists are written by hand and expanded into full rows, with
 * picture names, rewards and times derived from them. The parts are then merged into one exported
 * set of tables. Crop ids connect this data with the drawings, and the list of offers decides
 * which items point to the shop.
 */
import { CardPrivilege } from '../../src/core/ids';
import { type Building, FarmAttr, FarmItem } from '../../src/modes/land/rules';
import type { LandTables, MagicPlantRow, PlantBuildRow, PlantRow } from '../../src/modes/land/tables';
import { Card, ShopTab } from '../../src/shop/shop/rows';
import { herbThings } from '../alchemy/formulas';
import { byId, fromDay, helpPages, Item, items, joined, numbered, System, stacks, words } from '../kit';
import { soldIn } from '../shop/ways';
import { offers } from './offers';
import { stagesOf } from './plants';

/**
 * Times are counted in seconds, and all durations below are built from this.
 */
const MINUTE = 60;
const HOUR = 60 * MINUTE;
const { Material, BuildingPoints } = FarmItem;
/**
 * These double as crop ids and item ids, and the drawings in plants.ts are filed under the same
 * numbers.
 */
const [RICE, FUNGUS, GEM] = [38, 39, 40];
/**
 * Takes the id of the first herb, so reordering that list changes which herb grows here. The crop
 * pictures need a drawing under that id.
 */
const [{ id: HERB }] = herbThings;
const TO_SHOP = 2015;
const TO_FARM = 201;
/**
 * Used below to look up by item id whether the farm's tab sells it.
 */
const sold = soldIn(ShopTab.Farm, offers);

/**
 * What is written by hand for a crop; the remaining fields of a row are filled in when PlantConfig
 * is built.
 */
type Sown = Pick<PlantRow, 'id' | 'growTime' | 'count' | 'exp' | 'better'> & { gives: Record<number, number> };
/**
 * Sorted by growing time. The better field names another crop of this list: rice leads to fungus
 * and fungus to gem, while gold leads to the box key. The other crops have none.
 */
const crops: Sown[] = [
  { id: RICE, growTime: 40 * MINUTE, count: 12, exp: 2, better: FUNGUS, gives: { [Material]: 5 } },
  { id: Item.Gold, growTime: 80 * MINUTE, count: 10, exp: 3, better: Item.BoxKey, gives: { [Item.Gold]: 200 } },
  { id: FarmItem.Corn, growTime: 2 * HOUR, count: 8, exp: 3, gives: { [FarmItem.Corn]: 2 } },
  { id: HERB, growTime: 2 * HOUR, count: 10, exp: 3, gives: { [HERB]: 2 } },
  { id: Item.BoxKey, growTime: 3 * HOUR, count: 10, exp: 5, gives: { [Item.BoxKey]: 2 } },
  { id: FUNGUS, growTime: 4 * HOUR, count: 8, exp: 7, better: GEM, gives: { [FUNGUS]: 1 } },
  { id: GEM, growTime: 6 * HOUR, count: 6, exp: 10, gives: { [GEM]: 1 } },
  { id: Item.Jade, growTime: 8 * HOUR, count: 10, exp: 14, gives: { [Item.Jade]: 5 } },
];
/**
 * Replaces gives with a list of rewards and adds the pictures. The stealTime is half the growing
 * time but at least 15 minutes: rice with 40 minutes gets 20, and the floor would matter only for
 * a crop that grows in under 30.
 */
const PlantConfig = byId(
  crops.map(
    ({ gives, ...crop }): PlantRow => ({
      ...crop,
      rewards: stacks(gives),
      resources: stagesOf(`${crop.id}`),
      stealTime: Math.max(15 * MINUTE, crop.growTime / 2),
      mouseMax: 4,
    }),
  ),
);

/**
 * The id goes only into the picture names, so 1 uses the drawings of m1. The growing time is given
 * in hours, unlike in crops.
 */
const magic = (id: number, item: number, count: number, hours: number, weight: number): MagicPlantRow => ({
  reward: { id: item, count },
  growTime: hours * HOUR,
  weight,
  exp: 8,
  resources: stagesOf(`m${id}`),
  stealTime: 14 * HOUR,
  mouseMax: 4,
});

const LEVELS = 20;
/**
 * Level 1 needs 12, level 2 needs 24 + 4 = 28 and level 19 needs 228 + 1296 = 1524. The last level
 * has 0, as no level follows it.
 */
const levels = Array.from({ length: LEVELS }, (_, i) => ({
  exp: i + 1 === LEVELS ? 0 : 12 * (i + 1) + 4 * i * i,
  pPlantFoodAdCount: 5,
}));

const TOP = 10;
/**
 * Makes the ten rows of a building. Points and upgrade time grow with the square of the level:
 * level 3 takes 90 points and 90 minutes. The last level consumes nothing, because there is no
 * further upgrade.
 */
const building = (effects: (level: number) => Record<number, number>, extra: number) =>
  numbered(
    Array.from({ length: TOP }, (_, i): PlantBuildRow => {
      const level = i + 1;
      // Rare goods are asked for from level 3 on. Levels 3 to 5 take 4, 8 and 12 of the extra
      // item; from level 6 it is gems instead, 16 at first and 28 at level 9.
      const rare = level > 2 ? { [level > 5 ? GEM : extra]: 4 * (level - 2) } : {};
      return {
        consumes: level === TOP ? [] : stacks({ [BuildingPoints]: 10 * level * level, ...rare }),
        levelUpTime: 10 * MINUTE * level * level,
        attrs: effects(level),
      };
    }),
  );

/**
 * The Record type makes the compiler demand a row set for each building. At level 10 the first
 * gives 5000 + 3600 = 8600. Daily seeds are rounded down, so level 1 gives none and level 10 gives
 * 5.
 */
const buildings: Record<Building, ReturnType<typeof building>> = {
  1: building((level) => ({ [FarmAttr.Recovery]: 5000 + 400 * (level - 1) }), FUNGUS),
  2: building((level) => ({ [FarmAttr.DailySeeds]: Math.floor(level / 2), [FarmAttr.Luck]: 300 * level }), FUNGUS),
  3: building((level) => ({ [FarmAttr.Harvest]: 300 * level }), FUNGUS),
};

/**
 * Shared by both thieves. The res names must match the faces drawn in things.ts.
 */
const feelings = [
  { id: 25, res: 'farm_tired_fresh', langId: words('精神十足：偷菜飞快') },
  { id: 50, res: 'farm_tired_well', langId: words('略有疲惫：偷菜稍慢') },
  { id: 75, res: 'farm_tired_tired', langId: words('腿脚发软：偷菜较慢') },
  { id: 100, res: 'farm_tired_weary', langId: words('筋疲力尽：偷菜很慢') },
];

/**
 * Required makes the compiler demand every table of the type. Some values are repeated in texts
 * for the player: protectTime and the minutes in plantFoodId appear in the help or the item
 * descriptions, so change them together. In buildName the leading 0 fills index 0, as buildings
 * count from 1. Longer buns pay more keys per minute but have a smaller weight. The numbers of
 * each seed in PlantSeedConfig add up to 100; keep that sum when adding a crop.
 */
const land: Required<LandTables> = {
  PlantBaseConfig: {
    fieldCondition: [1, 1, 1, 2, 4, 7],
    magicFieldCond: [5, 10, 15],
    sproutTimeRate: 4000,
    protectTime: 10 * MINUTE,
    stealCd: 10 * MINUTE,
    stealCountRate: 1500,
    plantFoodId: {
      [FarmItem.Fertilizer]: 10 * MINUTE,
      [FarmItem.GoodFertilizer]: 30 * MINUTE,
      [FarmItem.FriendFertilizer]: 10 * MINUTE,
    },
    feedingMinTime: MINUTE,
    buildLevelCondition: 2,
    buildAttrName: {
      [FarmAttr.Recovery]: { name: words('失窃返还'), type: 2 },
      [FarmAttr.DailySeeds]: { name: words('每日灵种'), type: 1 },
      [FarmAttr.Harvest]: { name: words('灵田收成'), type: 2 },
      [FarmAttr.Luck]: { name: words('灵种变异'), type: 2 },
    },
    buildName: [0, words('稻草人'), words('灵泉井'), words('药园阁')],
    magicFieldCd: 2 * HOUR,
    neighborCd: 10 * MINUTE,
    enemyTime: 48 * HOUR,
    dailyItems: { [FarmItem.DailySeed]: 16, [FarmItem.FriendFertilizer]: 10 },
    driveAwayCount: 5,
    mouseTired: 18,
    mouseRest: 12 * MINUTE,
    cheese: 50,
    buns: numbered([
      { rewards: stacks({ [Item.BoxKey]: 4 }), time: 30 * MINUTE, weight: 5 },
      { rewards: stacks({ [Item.BoxKey]: 8 }), time: 50 * MINUTE, weight: 3 },
      { rewards: stacks({ [Item.BoxKey]: 15 }), time: 80 * MINUTE, weight: 1 },
    ]),
  },
  PlantConfig,
  PlantMagicConfig: numbered([
    magic(1, FarmItem.GoodFertilizer, 6, 3, 4),
    magic(2, Item.SpiritDew, 8, 4, 3),
    magic(3, Item.PetDew, 8, 4, 3),
  ]),
  PlantThiefConfig: {
    0: { id: 0, icon: 'farm_mouse', picture: 'farm_mouse_big', tiredShow: feelings },
    [FarmItem.GoldMouse]: {
      id: FarmItem.GoldMouse,
      icon: 'farm_mouse_gold',
      picture: 'farm_mouse_gold_big',
      isShowTag: 1,
      tiredShow: feelings,
    },
  },
  PlantBuildConfig: buildings,
  PlantLevelConfig: numbered(levels),
  PlantSeedConfig: {
    [FarmItem.DailySeed]: { crops: { [RICE]: 40, [Item.Gold]: 27, [FarmItem.Corn]: 23, [HERB]: 10 } },
    [FarmItem.Seed]: {
      crops: { [RICE]: 10, [Item.Gold]: 20, [FarmItem.Corn]: 20, [HERB]: 15, [Item.BoxKey]: 25, [FUNGUS]: 10 },
    },
    [FarmItem.GoodSeed]: { crops: { [Item.BoxKey]: 30, [FUNGUS]: 35, [GEM]: 25, [Item.Jade]: 10 } },
    [FarmItem.RareSeed]: { crops: { [FUNGUS]: 15, [GEM]: 45, [Item.Jade]: 40 } },
  },
};

/**
 * The final map gives each item its sources: the shop and the farm if the farm's tab sells it,
 * otherwise the farm alone. Icon names must match pictures drawn in things.ts, where the prefix
 * farm_ is added.
 */
const things = items(
  [
    {
      id: 27,
      called: '灵肥',
      says: '撒在灵田里，作物可提前10分钟成熟。会随时间恢复',
      icon: 'farm_fertilizer',
      quality: 3,
      ifShow: 303,
    },
    { id: 28, called: '上品灵肥', says: '撒在灵田里，作物可提前30分钟成熟', icon: 'farm_fertilizer_good', quality: 4 },
    {
      id: 29,
      called: '晨露灵种',
      says: '每日清晨随露水而来，种下才知道会长出什么',
      icon: 'farm_seed_daily',
      quality: 2,
    },
    { id: 30, called: '灵种', says: '种下才知道会长出什么', icon: 'farm_seed', quality: 3 },
    {
      id: 31,
      called: '上品灵种',
      says: '可长出宝箱钥匙、灵芝寒露、龙灵仙石与灵玉',
      icon: 'farm_seed_good',
      quality: 5,
    },
    {
      id: 32,
      called: '结缘灵肥',
      says: '撒在别人的灵田里，作物可提前10分钟成熟',
      icon: 'farm_fertilizer_friend',
      quality: 3,
    },
    { id: 33, called: '营造点', says: '收获作物时获得，用来升级灵田的建筑', icon: 'farm_points', quality: 3 },
    { id: 34, called: '灵材', says: '灵谷脱粒后所得，可在灵田商铺换取各种货物', icon: 'farm_material', quality: 3 },
    { id: 35, called: '灵田经验', says: '灵田升级后，可以开垦更多土地', icon: 'farm_exp', quality: 3, ifShow: 0 },
    { id: RICE, called: '灵谷', says: '收获后自动脱粒，化为灵材', icon: 'farm_rice', quality: 2, ifShow: 0 },
    {
      id: FUNGUS,
      called: '灵芝寒露',
      says: '凝在灵芝上的露珠，用来升级灵田的建筑，也可以出售',
      icon: 'farm_fungus',
      quality: 4,
      price: { id: Material, count: 10 },
    },
    {
      id: GEM,
      called: '龙灵仙石',
      says: '长在藤上的宝石，用来升级灵田的高级建筑，也可以出售',
      icon: 'farm_gem',
      quality: 5,
      price: { id: Material, count: 25 },
    },
    { id: 100, called: '仙品灵种', says: '可长出灵芝寒露、龙灵仙石与灵玉', icon: 'farm_seed_rare', quality: 6 },
    { id: 101, called: '玉米', says: '灵鼠最爱的口粮，用它能请来新的灵鼠', icon: 'farm_corn', quality: 3 },
    { id: 102, called: '奶酪', says: '灵鼠吃了便恢复精神', icon: 'farm_cheese', quality: 4 },
    { id: FarmItem.GoldMouse, called: '招财鼠', says: '灵鼠的新模样', icon: 'farm_mouse_gold', quality: 5 },
    { id: 104, called: '灵鼠', says: '派它去邻居的灵田里搬些收成回来', icon: 'farm_mouse', quality: 4 },
  ].map((item) => ({ ...item, itemWay: sold.has(item.id) ? [TO_SHOP, TO_FARM] : [TO_FARM] })),
);

/**
 * The ten minutes of protection mentioned here repeat protectTime and do not follow it.
 */
const help = helpPages({
  6: [
    '灵田',
    '种下灵种，作物会慢慢长大，离开之后也不会停。成熟后记得收获，否则会有灵鼠来偷。',
    '作物成熟后有10分钟的灵阵守护。被偷走的收成，有一部分会自行飞回。',
    '派出灵鼠，可以去邻居的灵田里偷菜。灵鼠越多越快，越累越慢。',
    '发现小偷时，可以与他斗法、请盟友相助，或用灵田卡将他驱走。',
    '收获可得灵田经验与营造点：等级越高，土地越多；建筑越高，收成越好。',
  ],
});

/**
 * Merges the parts above with rows for tables that other features use too. ItemWayConfig must keep
 * both TO_FARM and TO_SHOP, since the items' itemWay lists refer to them.
 */
export const tables = joined(things, help, land, {
  AssetsRefreshConfig: { [FarmItem.Fertilizer]: { id: FarmItem.Fertilizer, countMax: 20, time: 20 * MINUTE } },
  AdvertisementConfig: {
    /** More daily seeds. */
    1: { count: 3, rewards: stacks({ [FarmItem.DailySeed]: 2 }) },
    /** More fertiliser. */
    2: { count: 3, rewards: stacks({ [FarmItem.Fertilizer]: 5 }) },
    /** Shortens the upgrade of a building. */
    5: { count: 5, rewardTime: 30 * MINUTE },
  },
  PrivilegeConfig: { [Card.Land]: { id: Card.Land, groups: { [CardPrivilege.Harvest]: 2000 } } },
  RaidPresetConfig: { [System.Farm]: { id: System.Farm, system: System.Farm } },
  ItemWayConfig: {
    [TO_FARM]: { name: words('灵田'), systemId: System.Farm, sceneId: TO_FARM },
    [TO_SHOP]: { name: words('灵田商铺'), systemId: System.Farm, sceneId: TO_SHOP },
  },
  SystemConfig: {
    [System.Farm]: {
      id: System.Farm,
      name: words('灵田'),
      does: words('种下灵种，离开后它们也会继续长。'),
      icon: 'entry_farm_png',
      banner: 'poster_field_png',
      conditions: fromDay(5, 12),
    },
    [System.OneKeyPlanting]: { id: System.OneKeyPlanting, name: words('一键种植'), conditions: fromDay(5, 22) },
  },
});
