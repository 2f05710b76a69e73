/*
 * Generates the configuration of a pass with forty levels and three reward sides. The levels are
 * computed from short reward lists that repeat, and the tasks supply both the credits they pay and
 * their descriptions. All tables of the event share the key `PASS`, and the task tables share ids
 * that start at `FIRST_TASK`.
 */
import { type EventTask, eventTasks, Item, items, TaskKind, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { offers } from './offers';

const PASS = 2901;
/**
 * `CREDIT` is the id of the item defined at the end. Each level asks for 100 more, so level 40
 * stands at 4000. Daily tasks pay 130, or 3640 over 28 days, and the season tasks add 850.
 */
const [CREDIT, CREDIT_STEP] = [114, 100];
/**
 * Scores add the position in `tasks` to this id, and `eventTasks` gets the same start and order.
 * Both must stay in step, or a task would pay another one's credits.
 */
const FIRST_TASK = 62_001;
/**
 * Above level 30 only the free side still gives something; the other two are empty.
 */
const [LEVELS, LAST_WITH_ALL] = [40, 30];

const free: Thing[] = [
  [Item.BoxKey, 20],
  [Item.Gold, 2000],
  [Item.Haste, 5],
  [Item.Feather, 8],
  [Item.Jade, 60],
];
const spirit: Thing[] = [
  [Item.Feather, 10],
  [Item.SpiritDew, 10],
  [Item.BoxKey, 30],
  [Item.WingScroll, 1],
  [Item.KingFeather, 2],
];
const heaven: Thing[] = [
  [Item.BoxKey, 40],
  [Item.Dye, 6],
  [Item.Gold, 5000],
  [Item.KingFeather, 2],
  [Item.Silk, 1],
];
/** The pieces of the suit on the last side: sword, crown, trousers and robe. */
const [SUIT, COLOR] = [28_201, 0];
/**
 * Keyed by level. A piece replaces the reward from `heaven`, and since all four levels are
 * multiples of five, the `Silk` there is what gives way; it remains at levels 5 and 25.
 */
const pieces: Record<number, number> = { 10: 301_011, 15: 302_011, 20: 309_011, 30: 303_011 };

/** Returns the reward of a level. The rows repeat every five levels, with the best reward at the end. */
const at = (things: Thing[], level: number) => {
  // Levels start at 1 and positions at 0, hence the subtraction. Level 7 gives 6 % 5 = 1, the
  // second entry: for `free`, 2000 gold.
  const [id, count] = things[(level - 1) % things.length];
  return [{ id, count }];
};

const levels = Array.from({ length: LEVELS }, (_, i) => {
  const level = i + 1;
  const hasAll = level <= LAST_WITH_ALL;
  return {
    level,
    credit: CREDIT_STEP * level,
    freeReward: at(free, level),
    fundReward: hasAll ? at(spirit, level) : [],
    advancedReward: pieces[level] ? [{ id: pieces[level], count: 1 }] : hasAll ? at(heaven, level) : [],
    showType: level % 5 === 0 ? 2 : 1,
  };
});

/** Daily tasks and season tasks. The last level can be reached even after missing a few days. */
const tasks: [credit: number, EventTask][] = [
  [40, { says: '打开50个宝箱', kind: TaskKind.OpenBoxes, target: 50, daily: true }],
  [40, { says: '闯关3次', kind: TaskKind.Fight, target: 3, daily: true }],
  [50, { says: '召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, daily: true }],
  [300, { says: '打开1000个宝箱', kind: TaskKind.OpenBoxes, target: 1000 }],
  [300, { says: '闯关60次', kind: TaskKind.Fight, target: 60 }],
  [250, { says: '出售500件装备', kind: TaskKind.SellPieces, target: 500 }],
];

/**
 * Goes by position: the first offer becomes `payid`, the second `advancedPayid`.
 */
const [payid, advancedPayid] = offers.map(({ id }) => id);

export const tables = {
  ActivityConfig: {
    [PASS]: { id: PASS, activityType: 29, conditions: fromLevel(9), when: { from: 1, days: 28, pause: 2 } },
  },
  Activity29Config: { [PASS]: Object.fromEntries(levels.map((row) => [row.level, row])) },
  Activity29TypeConfig: {
    [PASS]: { payid, advancedPayid, buyExp: { id: Item.Jade, count: 1 }, buyLevel: 10, dressId: SUIT, colorId: COLOR },
  },
  Activity29ScoreConfig: { [PASS]: Object.fromEntries(tasks.map(([score], i) => [FIRST_TASK + i, { score }])) },
  ActivityShopConfig: {
    [PASS]: soldBy(offers),
  },
  ...eventTasks(
    FIRST_TASK,
    tasks.map(([, task]) => task),
  ),
  ...items([
    { id: CREDIT, called: '战绩', says: '完成战令任务获得，提升战令等级', icon: 'item_flag', quality: 5, ifShow: 0 },
  ]),
};
