/*
 * Defines the snowman event: parts to find, snowmen to build from them, a pass with levels and
 * tasks, and the items and texts that go with these. Short lists are expanded into rows, which
 * `tables` gathers under the ids that link them. A part number carries its kind in the tens digit
 * and its place in the ones digit; pools, item ids, icons and qualities are derived from it.
 * Several lists are matched by position, so their order matters.
 */
import { byId, helpPage, Item, words } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { TaskKind } from '../tasks/kinds';
import { wayOf } from '../tasks/places';
import { offers } from './offers';
import { partNames, snowmen } from './texts';

const [EVENT, KIND] = [5401, 54];
const CREDIT = 409;
/** The prices for searching the heap of snow and the cave. */
const [SNOWBALL, CRYSTAL] = [540_001, 540_002];
/**
 * Part 47 becomes item 540147, above the ids of the snowball and the crystal.
 */
const itemOf = (part: number): number => 540_100 + part;
const [LEVELS, LAST_WITH_ALL, CREDIT_STEP] = [40, 30, 60];
const FIRST_TASK = 62_301;
const DAILY = 1;
const [TO_EVENT, TO_PASS] = [5401, 5402];
const ACTIVITY_WAY = -100;

type Thing = [id: number, count: number, type?: number];
const stack = ([id, count, type = 0]: Thing) => ({ type, id, count });

// ---- parts

const parts = Object.keys(partNames).map(Number);
/** Parts from the pass. They cannot be melted. */
const OF_PASS = [47, 67];
const typeOf = (part: number): number => Math.floor(part / 10);
/**
 * Places 1 to 3 belong to the heap and 4 to 6 to the cave. Parts 47 and 67 from the pass have
 * place 7, which keeps them out of both pools.
 */
const placeOf = (part: number): number => part % 10;

/**
 * `picture` and `silhouette` must match the names under which the art draws the parts.
 */
const bodies = parts.map((id) => ({
  id,
  itemId: itemOf(id),
  style: typeOf(id),
  picture: `snowman_part_${id}`,
  silhouette: `snowman_shade_${id}`,
  sort: placeOf(id),
}));

/** The heap contains the basic parts, the cave the decorative ones. The last parts of each kind are rarer. */
const pool = (from: number) =>
  byId(
    parts
      .filter((id) => placeOf(id) >= from && placeOf(id) < from + 3)
      .map((id) => ({ id, weight: placeOf(id) === from + 2 ? 5 : 10 })),
  );

// ---- snowmen

const recipes: [parts: number[], stars: number[], after: number][] = [
  [[11, 21, 41], [1, 2, 3], 0],
  [[12, 33, 51], [1, 2, 3], 0],
  [[13, 22, 32, 62], [2, 3, 4], 0],
  [[12, 26, 34, 42], [2, 3, 4], 4],
  [[13, 25, 36, 43, 63], [2, 4, 5], 7],
  [[16, 31, 44, 52, 64], [2, 4, 5], 10],
  [[15, 24, 34, 45, 55, 65], [2, 4, 6], 13],
  [[14, 23, 35, 46, 54, 66], [2, 4, 6], 16],
];
/**
 * Row i takes its name and tip from `snowmen[i]`, so both lists need the same order. Rewards grow
 * with i: the first snowman gives 20 box keys and 60 jade, the eighth 55 and 200.
 */
const appearances = recipes.map(([requiredBody, condition, unlockCondition], i) => ({
  id: i + 1,
  name: words(snowmen[i][0]),
  requiredBody,
  condition,
  rewards: [
    { id: Item.BoxKey, count: 20 + 5 * i },
    { id: i < 3 ? SNOWBALL : CRYSTAL, count: 1 },
    { id: Item.Jade, count: 60 + 20 * i },
  ],
  unlockCondition,
  tipText: words(snowmen[i][1]),
}));

/**
 * Eight snowmen with three thresholds each make 24, the total of the last stage. The totals become
 * keys, so each must be unique.
 */
const stages: [stars: number, item: number, count: number][] = [
  [3, CRYSTAL, 2],
  [6, Item.KingFeather, 3],
  [9, SNOWBALL, 3],
  [12, Item.Silk, 3],
  [15, CRYSTAL, 3],
  [18, Item.Dye, 20],
  [21, Item.Silk, 5],
  [24, Item.Jade, 888],
];

// ---- the pass

const free: Thing[] = [
  [SNOWBALL, 1],
  [Item.Gold, 2000],
  [SNOWBALL, 1],
  [Item.BoxKey, 20],
  [CRYSTAL, 1],
];
const frost: Thing[] = [
  [CRYSTAL, 1],
  [Item.BoxKey, 30],
  [Item.Haste, 5],
  [CRYSTAL, 1],
  [Item.KingFeather, 2],
];
const winter: Thing[] = [
  [Item.BoxKey, 40],
  [Item.Dye, 6],
  [CRYSTAL, 1],
  [Item.Gold, 5000],
  [Item.Silk, 1],
];
const PART = 1;
/**
 * An entry replaces the winter reward of its level and doesn't shift the cycle: levels 5 and 20
 * would both be silk, and level 6 starts again with box keys.
 */
const special: Record<number, Thing[]> = { 5: [[OF_PASS[0], 1, PART]], 20: [[OF_PASS[1], 1, PART]] };
/**
 * Repeats the list over the levels: with five things, level 7 gives the second. A list of one, as
 * in `special`, gives its single thing at whatever level.
 */
const at = (things: Thing[], level: number) => [stack(things[(level - 1) % things.length])];

const levels = Array.from({ length: LEVELS }, (_, i) => {
  const level = i + 1;
  const hasAll = level <= LAST_WITH_ALL;
  // The credit is 0 at level 1, 60 at level 2 and 2340 at level 40. Levels 31 to 40 carry just the
  // free reward. As level 1 has its own reward, the `free` cycle is entered at its second thing,
  // the gold, at level 2.
  return {
    level,
    // The first level is free, so that the player can start searching.
    credit: CREDIT_STEP * i,
    freeReward: level > 1 ? at(free, level) : [stack([SNOWBALL, 3])],
    fundReward: hasAll ? at(frost, level) : [],
    advancedReward: hasAll ? at(special[level] ?? winter, level) : [],
    showType: level % 5 === 0 ? 2 : 1,
  };
});

/**
 * The credit doesn't go into the task row, whose `reward` stays empty, but as `score` into
 * `Activity54TaskConfig` under the same id.
 */
const tasks: [kind: TaskKind, target: number, credit: number, cycle: number][] = [
  [TaskKind.OpenBoxes, 50, 60, DAILY],
  [TaskKind.Fight, 3, 40, DAILY],
  [TaskKind.SummonBosses, 2, 40, DAILY],
  [TaskKind.OpenBoxes, 800, 260, 0],
  [TaskKind.Fight, 50, 220, 0],
  [TaskKind.SellPieces, 400, 220, 0],
];
/**
 * Matched with `tasks` by position. The texts repeat the targets as digits, so a changed target
 * needs a changed text.
 */
const asks = ['今日打开50个宝箱', '今日闯关3次', '今日召唤2次妖王', '打开800个宝箱', '闯关50次', '出售400件装备'];
const taskRows = tasks.map(([activeId, taskValue1, , updateCycle], i) => ({
  id: FIRST_TASK + i,
  type: 0,
  textId: words(asks[i]),
  activeId,
  taskValue1,
  updateCycle,
  reward: [],
  preId: 0,
  nextId: 0,
  ...wayOf(activeId),
}));

/**
 * Taken by position: the first offer gives `payId`, the second `advancedPayId`.
 */
const [payId, advancedPayId] = offers.map(({ id }) => id);

const things = [
  {
    id: CREDIT,
    name: words('雪花'),
    desc: words('完成雪人大会的任务获得，提升雪人战令等级'),
    icon: 'item_snow_flower',
    quality: 5,
    ifShow: 0,
  },
  {
    id: SNOWBALL,
    name: words('雪团'),
    desc: words('在雪堆里翻找一次所需。剩余的可留到下次雪人大会'),
    icon: 'item_snowball',
    quality: 4,
    ifShow: 1,
    itemWay: [TO_EVENT, TO_PASS],
  },
  {
    id: CRYSTAL,
    name: words('冰晶'),
    desc: words('在冰窟里翻找一次所需。剩余的可留到下次雪人大会'),
    icon: 'item_ice_crystal',
    quality: 6,
    ifShow: 1,
    itemWay: [TO_EVENT, TO_PASS],
  },
].map((row) => ({ ...row, type: 1 }));

/**
 * The first cost, the snowball, belongs to pool 1 with places from 1; the second, the crystal, to
 * pool 2 with places from 4. For the part items the pass is checked before the place, since place
 * 7 would otherwise give quality 6.
 */
export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(8), when: eachRound(17, 14) },
  },
  Activity54Config: {
    [EVENT]: {
      lotteryCost: [
        { id: SNOWBALL, count: 1 },
        { id: CRYSTAL, count: 1 },
      ],
      spareRewards: [
        [stack([Item.BoxKey, 5]), stack([Item.Gold, 800]), stack([Item.Haste, 1])],
        [stack([Item.Dye, 4]), stack([Item.KingFeather, 1]), stack([Item.BoxKey, 20])],
      ],
      finds: [{ id: SNOWBALL, rate: 150 }],
      times: 5,
      likeReward: { id: Item.Gold, count: 500 },
      limitedTimes: 5,
      payId,
      advancedPayId,
      buyExp: { id: Item.Jade, count: 2 },
      buyLevel: 10,
    },
  },
  Activity54BattlepassConfig: { [EVENT]: Object.fromEntries(levels.map((row) => [row.level, row])) },
  Activity54TaskConfig: { [EVENT]: Object.fromEntries(tasks.map(([, , score], i) => [FIRST_TASK + i, { score }])) },
  Activity54AppearanceConfig: { [EVENT]: byId(appearances) },
  Activity54BodyConfig: { [EVENT]: byId(bodies) },
  Activity54BodyLotteryConfig: { [EVENT]: { 1: pool(1), 2: pool(4) } },
  Activity54StageRewardsConfig: {
    [EVENT]: Object.fromEntries(
      stages.map(([totalStars, id, count]) => [
        totalStars,
        { totalStars, reward: { id, count }, showType: totalStars % 6 ? 0 : 1 },
      ]),
    ),
  },
  ActivityShopConfig: {
    [EVENT]: soldBy(offers),
  },
  TaskConfig: byId(taskRows),
  AssetsConfig: byId([
    ...things,
    ...parts.map((part) => ({
      id: itemOf(part),
      name: words(partNames[part]),
      desc: words(`堆雪人用的${partNames[part]}`),
      icon: `item_snowman_${part}`,
      quality: OF_PASS.includes(part) ? 7 : placeOf(part) > 3 ? 6 : 4,
      type: 1,
      ifShow: 0,
    })),
  ]),
  ItemWayConfig: {
    [TO_EVENT]: { name: words('雪人大会'), systemId: ACTIVITY_WAY, sceneId: TO_EVENT, value: KIND },
    [TO_PASS]: { name: words('雪人战令'), systemId: ACTIVITY_WAY, sceneId: TO_PASS, value: KIND },
  },
  ...helpPage(155, '雪人大会', [
    '用雪团在雪堆里、用冰晶在冰窟里翻找部件，它们来自战令，宝箱里偶尔也有雪团。已经有的部件不会再出现，集齐后还能找到别的宝贝。',
    '每个雪人都有想要的部件。看看提示，选好部件堆起来，猜中的会留在雪人身上。',
    '猜中的部件够多，就能得星和奖励；所有雪人的星累计起来还有大奖。',
    '自己的雪人可以随意打扮，放进雪人展让大家点赞。',
    '活动结束后雪会融化，部件随之消失；战令带来的部件、剩余的雪团与冰晶会保留。没领的奖励会由邮件寄出。',
  ]),
};
