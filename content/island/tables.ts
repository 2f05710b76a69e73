/*
 * Gathers the configuration of the island war into one object keyed by table name. Small lists
 * above are turned into rows by formulas, then joined with the help, items, maps and buildings
 * made in the neighbouring files. The reward tables are built per floor, and the weeks of the war
 * are counted from a fixed Monday. Items, packs and sources refer to each other by id, so an id
 * changed in one place has to stay in step with its other uses.
 */
import { GUARD_HEAD, IslandItem } from '../../src/modes/island/constants';
import type { IslandBase } from '../../src/modes/island/tables';
import {
  byId,
  fromDay,
  fromLevel,
  Item,
  items,
  joined,
  numbered,
  System,
  stack,
  stacks,
  weeksFrom,
  words,
} from '../kit';
import { inCalendar } from '../systems';
import { altarRows, buildings, mineRows } from './buildings';
import { GuideConfig } from './guides';
import { help } from './help';
import { islandMap } from './map';
import { packs } from './offers';
import { PACK_BOX, Wood } from './things';
import { tourMap } from './tour';

const { Pine: PINE, Cedar: CEDAR, Sandal: SANDAL, Spirit: SPIRIT_WOOD } = Wood;

/**
 * General settings, one record and not a table of rows. The wood values are keyed by item id, and
 * the pack ids come from `packs`, so a new pack enters `islandBoxPack` by itself.
 */
const base: IslandBase = {
  trainingPowerMultiple: 5,
  minAtkArmy: 500,
  baseArmyPowerRecover: 100,
  extraArmyPowerRecover: 0.1,
  speedUpCost: stack(Item.Jade, 10),
  speedLeastTime: 5,
  shipShowLevel: [1, 5, 10],
  fightShowTime: 5,
  moveTime: 3,
  packBoxItem: PACK_BOX,
  woodAddExp: { [PINE]: 10, [CEDAR]: 30, [SANDAL]: 100, [SPIRIT_WOOD]: 300 },
  rewardPointPara: 50,
  teamFollowLimit: 5,
  islandBoxPack: packs.map(({ id }) => id),
  guideReward: stack(Item.Jade, 100),
  safeTime: 300,
};

// ---- weeks of the war

const WEEK = 7 * 86_400_000;
/**
 * The offset is part of the text, so the weeks begin at midnight in UTC+8 on whatever machine this
 * runs.
 */
const FIRST_MONDAY = Date.parse('2025-01-06T00:00:00+08:00');
/**
 * Weeks join without a gap: the end of one is the exact start of the next, so a comparison should
 * count only one of the two as inside. The ids count from the first Monday, and moving that day
 * would renumber every week.
 */
const weeks = Array.from({ length: weeksFrom(FIRST_MONDAY) }, (_, i) => ({
  id: i + 1,
  startTime: FIRST_MONDAY + i * WEEK,
  endTime: FIRST_MONDAY + (i + 1) * WEEK,
}));

// ---- rewards

const credits: [score: number, ...reward: [item: number, count: number][]][] = [
  [50, [Item.Gold, 2000], [PINE, 5]],
  [150, [Item.BoxKey, 5], [CEDAR, 3]],
  [400, [Item.Jade, 50]],
  [800, [IslandItem.SupplyBox, 2]],
  [1500, [Item.BoxKey, 15], [SANDAL, 2]],
  [2500, [IslandItem.Ore, 200]],
  [4000, [Item.Jade, 100]],
];

/**
 * Ore grows with the floor and jade does not. The first camp gets 400 ore and 80 jade on floor 1,
 * and 1200 ore and 80 jade on floor 3.
 */
const campPlaces = (floor: number) =>
  numbered(
    [400, 300, 200, 100].map((ore, i) => ({
      rank: i + 1,
      reward: stacks([
        [IslandItem.Ore, ore * floor],
        [Item.Jade, 20 * (4 - i)],
      ]),
    })),
  );

/**
 * A row holds from its first rank up to the rank before the next row, so the order must stay
 * ascending. The shown text is written by hand and has to be changed along with `from`.
 */
const places: [from: number, shown: string, ore: number, keys: number][] = [
  [1, '1', 500, 20],
  [2, '2', 400, 16],
  [3, '3', 300, 12],
  [4, '4-10', 200, 8],
  [11, '11-48', 100, 4],
];
/**
 * As with the camps, the floor multiplies the ore alone: second place on floor 3 gets 1200 ore and
 * still 16 keys.
 */
const playerPlaces = (floor: number) =>
  numbered(
    places.map(([rankRange, rankRangeShow, ore, keys]) => ({
      rankRange,
      rankRangeShow,
      reward: stacks([
        [IslandItem.Ore, ore * floor],
        [Item.BoxKey, keys],
      ]),
    })),
  );
/** By reward group and floor. */
const byFloor = <Row>(rows: (floor: number) => Row) => {
  const floors = numbered([1, 2, 3].map(rows));
  // Both reward groups point to the same object, so they pay the same, and changing one in place
  // would change the other.
  return { 1: floors, 2: floors };
};

/**
 * Nineteen steps with even growth: the first asks 300 exp and gives 25 ore, the last asks 2100 and
 * gives 115.
 */
const ship = Array.from({ length: 19 }, (_, i) => ({
  id: i + 1,
  exp: 300 + 100 * i,
  rewards: stack(IslandItem.Ore, 25 + 5 * i),
}));

/** Where the goods come from: jumps of the war. */
enum Source {
  Fights = 412,
  Packs = 4125,
  Mines = 41212,
}
/**
 * The number of a source serves as its id and as its scene id, so the enum values cannot be
 * renumbered freely.
 */
const sources = [
  { id: Source.Fights, name: words('海岛战功') },
  { id: Source.Packs, name: words('海岛礼包') },
  { id: Source.Mines, name: words('海岛矿脉') },
].map((row) => ({ ...row, systemId: System.IslandWar, sceneId: row.id }));

/**
 * The order sets icon and quality: pine is `item_island_wood1` with quality 3, the last wood has
 * quality 6. That last one names the packs as its sole source, in line with the credit rewards,
 * which hand out the other three.
 */
const woods = [
  { id: PINE, called: '青松木' },
  { id: CEDAR, called: '赤杉木' },
  { id: SANDAL, called: '紫檀木' },
  { id: SPIRIT_WOOD, called: '建木枝' },
].map((wood, i) => ({
  ...wood,
  says: '献给阵营，用来建造灵舟。',
  icon: `item_island_wood${i + 1}`,
  quality: 3 + i,
  itemWay: wood.id === SPIRIT_WOOD ? [Source.Packs] : [Source.Packs, Source.Fights],
}));

/**
 * Hidden twin of the visible credit item, which copies this record and replaces the id and
 * `ifShow`. Name, text and icon are therefore edited here for both.
 */
const counter = {
  id: IslandItem.CreditCount,
  called: '战功',
  says: '在海岛争夺中击败敌军所得，每轮重新计算。',
  icon: 'item_island_credit',
  quality: 5,
  ifShow: 0,
};

/**
 * Merges tables from several sources, so a part may add rows without knowing the others. Item rows
 * pass through `items` first, while the last part is already written in the shape of finished
 * tables.
 */
const rows = joined(
  help,
  items([
    counter,
    { ...counter, id: IslandItem.Credit, ifShow: 1, itemWay: [Source.Fights] },
    {
      id: IslandItem.SupplyBox,
      called: '军粮',
      says: '海岛争夺中使用，为兵营补充兵力。',
      icon: 'item_island_supply',
      quality: 4,
      itemWay: [Source.Packs, Source.Fights],
    },
    {
      id: PACK_BOX,
      called: '精粮',
      says: '海岛争夺中使用，为兵营补充兵力。',
      icon: 'item_island_pack',
      quality: 5,
      itemWay: [Source.Packs],
    },
    {
      id: IslandItem.Ore,
      called: '灵矿',
      says: '海岛上的矿脉所产，可以兑换宝物。',
      icon: 'item_island_ore',
      quality: 5,
      itemWay: [Source.Mines, Source.Fights],
    },
    ...woods,
    {
      id: IslandItem.FollowToken,
      called: '同行令',
      says: '海岛争夺中，跟随同营的队长行军。',
      icon: 'item_island_token',
      quality: 4,
      itemWay: [Source.Packs],
    },
  ]),
  {
    GuideConfig,
    ItemWayConfig: byId(sources),
    // The portrait of the guards. Players cannot select it.
    FashionConfig: { [GUARD_HEAD]: { id: GUARD_HEAD, type: 102, showType: 0, appearIds: ['island_guard'] } },
    AppearanceConfig: { island_guard: { picture: 'head_island_guard' } },
    IslandMapConfig: islandMap,
    IslandTutorialMapConfig: tourMap,
    IslandBuildingConfig: buildings,
    IslandAltarConfig: altarRows,
    IslandMineConfig: mineRows,
    IslandSupplyShipConfig: byId(ship),
    IslandCooperationConfig: numbered(
      [5, 15, 30, 60].map((counts, i) => ({ id: i + 1, counts, rewards: stacks({ [IslandItem.SupplyBox]: i + 1 }) })),
    ),
    IslandTaskRewardConfig: numbered(
      credits.map(([score, ...reward], i) => ({ id: i + 1, score, reward: stacks(reward) })),
    ),
    IslandCampRewardConfig: byFloor(campPlaces),
    IslandContributeRewardConfig: byFloor(playerPlaces),
    IslandOpenConfig: byId(weeks),
    SystemConfig: {
      // Writing in the chats of the island war and of the rivals' map.
      [System.BattlefieldChat]: {
        id: System.BattlefieldChat,
        name: words('战场聊天'),
        conditions: fromLevel(40),
      },
      [System.IslandWar]: {
        id: System.IslandWar,
        name: words('海岛争夺'),
        does: words('与同阵营的伙伴一起攻占海岛。'),
        icon: 'entry_map_png',
        conditions: fromDay(16, 40),
        ...inCalendar(40, 'island', Item.Jade, 100),
      },
    },
  },
);

/**
 * The settings are added after the merge, and as the later key they would replace an
 * `IslandBaseConfig` coming from `rows`.
 */
export const tables = { ...rows, IslandBaseConfig: base };
