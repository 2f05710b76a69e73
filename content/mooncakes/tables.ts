/*
 * Assembles the configuration tables of both festivals from the recipes, names and offers of the
 * neighbouring modules. The helper by runs a builder for each festival and keys the results by
 * activity id, while tasks, items and help pages are keyed by their own ids. Pass levels are
 * computed once and used twice: as a table and as the source of the reward totals on display.
 * Everything is plain data, complete once the module has loaded.
 */
import { looks } from '../../src/activity/mooncakes/looks';
import { MOONCAKES } from '../../src/activity/mooncakes/rules';
import { eventWay, Item, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { TaskKind } from '../tasks/kinds';
import { wayOf } from '../tasks/places';
import { help, itemName, itemText, styleName, taskText } from './names';
import { offers as sides } from './offers';
import { autumn, DAYS, dayOf, type Festival, stylesOf, winter } from './styles';

const [AUTUMN, WINTER] = [5101, 5102];
const OPENS = 10;
/**
 * Level 20 has credit 60 * 20 = 1200. The paid sides stop after level 15, which is exactly three
 * rounds of their five rewards.
 */
const [LEVELS, CREDIT_STEP, LAST_WITH_ALL] = [20, 60, 15];
const FIRST_TASK = 62_201;
/**
 * The value of updateCycle for tasks that repeat each day; those for the whole festival have 0.
 */
const DAILY = 1;
/** Where the ingredients can be obtained: treasure boxes and the levels of the pass. */
const [FROM_BOXES, FROM_PASS] = [50_611, 1751];

/** Daily tasks and tasks for the whole festival. */
const tasks: [kind: TaskKind, target: number, credit: number, cycle: number][] = [
  [TaskKind.OpenBoxes, 50, 40, DAILY],
  [TaskKind.MakeMooncakes, 3, 40, DAILY],
  [TaskKind.Fight, 3, 30, DAILY],
  [TaskKind.MakeMooncakes, 25, 240, 0],
  [TaskKind.OpenBoxes, 400, 240, 0],
  [TaskKind.SummonBosses, 10, 150, 0],
];

/**
 * Levels count from 1 and the list repeats: with five entries level 7 gets the second one. The
 * lists need exactly five entries for their last one to land on levels 5, 10, 15 and 20, where
 * showType is 2.
 */
const at = (things: readonly Thing[], level: number) => {
  const [id, count] = things[(level - 1) % things.length];
  return [{ id, count }];
};

/** The free side contains ingredients, so that every player has enough. Every fifth level has the best rewards. */
function levelsOf({ fillings, rare }: Festival) {
  // Four fillings and the rare one make five entries. Over 20 levels the free side therefore gives
  // 24 of each filling and 8 of the rare ingredient.
  const free: Thing[] = [...fillings.map((id): Thing => [id, 6]), [rare, 2]];
  const second: Thing[] = [
    [Item.BoxKey, 30],
    [rare, 3],
    [Item.Haste, 8],
    [Item.Gold, 4000],
    [Item.KingFeather, 2],
  ];
  const third: Thing[] = [
    [Item.Jade, 80],
    [Item.Dye, 5],
    [Item.WingScroll, 3],
    [Item.SpiritCrystal, 2],
    [Item.Silk, 2],
  ];
  const rows = Array.from({ length: LEVELS }, (_, i) => {
    const level = i + 1;
    // Above this level the paid sides get empty lists instead of missing fields, so shown can loop
    // over every row.
    const hasAll = level <= LAST_WITH_ALL;
    return {
      level,
      credit: CREDIT_STEP * level,
      freeReward: at(free, level),
      fundReward: hasAll ? at(second, level) : [],
      advancedReward: hasAll ? at(third, level) : [],
      showType: level % 5 === 0 ? 2 : 1,
    };
  });
  return Object.fromEntries(rows.map((row) => [row.level, row]));
}

/** All rewards of the paid sides, the best first. */
const shown = (levels: ReturnType<typeof levelsOf>, side: 'fundReward' | 'advancedReward') => {
  // A Map keeps the order in which ids first appear, and the rows come in ascending level order,
  // so the result starts with the reward of level 1. Repeated rewards are added up: 30 keys on
  // levels 1, 6 and 11 become 90.
  const sums = new Map<number, number>();
  for (const row of Object.values(levels))
    for (const { id, count } of row[side]) sums.set(id, (sums.get(id) ?? 0) + count);
  return [...sums].map(([id, count]) => ({ id, count }));
};

/**
 * Takes two offers per festival by position, 0 and 1 for autumn, 2 and 3 for winter. The order
 * here must therefore follow the order in offers.ts, and within a pair the first becomes payId and
 * the second advancedPayId.
 */
const festivals = [
  { id: AUTUMN, from: 55, festival: autumn },
  { id: WINTER, from: 22, festival: winter },
].map(({ id, from, festival }, i) => ({ id, from, festival, offers: sides.slice(2 * i, 2 * i + 2) }));

const by = <Row>(row: (festival: (typeof festivals)[number]) => Row) =>
  Object.fromEntries(festivals.map((one) => [one.id, row(one)]));
const levels = by(({ festival }) => levelsOf(festival));

/**
 * The additional fields are spread last so that they can replace defaults, as ifShow: 0 does for
 * the pass score.
 */
const thing = (id: number, icon: string, quality: number, more = {}) => ({
  id,
  name: itemName(id),
  desc: itemText(id),
  icon,
  quality,
  type: 1,
  ifShow: 1,
  ...more,
});

/**
 * TaskConfig has one set of tasks, which both festivals share, and Activity51ScoreConfig repeats
 * the same task ids under each festival. In finds the rare ingredient has a rate of 250, a quarter
 * of that of a common filling.
 */
export const tables = {
  ActivityConfig: by(({ id, from }) => ({
    id,
    activityType: MOONCAKES,
    conditions: fromLevel(OPENS),
    when: eachRound(from, DAYS),
  })),
  Activity51Config: by(({ id, festival: { skin, fillings, rare }, offers }) => ({
    skin,
    payId: offers[0].id,
    advancedPayId: offers[1].id,
    buyExp: { id: Item.Jade, count: 1 },
    buyLevel: 8,
    material: fillings,
    redressTimes: 10,
    quickUnlockTimes: 6,
    show_1: shown(levels[id], 'fundReward'),
    show_2: shown(levels[id], 'advancedReward'),
    finds: [...fillings.map((one) => ({ id: one, rate: 1000 })), { id: rare, rate: 250 }],
  })),
  Activity51TypeConfig: by(() => Object.fromEntries(Array.from({ length: DAYS }, (_, i) => [i + 1, dayOf(i + 1)]))),
  Activity51RewardConfig: by(({ festival }) =>
    Object.fromEntries(stylesOf(festival, (id) => styleName(festival, id)).map((row) => [row.styleId, row])),
  ),
  Activity51BattlepassConfig: levels,
  Activity51ScoreConfig: by(() => Object.fromEntries(tasks.map(([, , score], i) => [FIRST_TASK + i, { score }]))),
  ActivityShopConfig: by(({ offers }) => soldBy(offers)),
  TaskConfig: Object.fromEntries(
    tasks.map(([activeId, taskValue1, , updateCycle], i) => {
      // Must be computed as in Activity51ScoreConfig, or a task loses its score: the fourth task
      // is 62204 in both tables.
      const id = FIRST_TASK + i;
      return [
        id,
        {
          id,
          type: 0,
          textId: taskText(i),
          activeId,
          taskValue1,
          updateCycle,
          reward: [],
          preId: 0,
          nextId: 0,
          ...wayOf(activeId),
        },
      ];
    }),
  ),
  AssetsConfig: Object.fromEntries(
    festivals
      .flatMap(({ festival: { skin, fillings, rare } }) => {
        // The id passScoreId also goes through itemName and itemText, so it needs an entry in the
        // things of names.ts.
        const { materialPrefix, passScoreId } = looks[skin];
        const itemWay = [FROM_BOXES, FROM_PASS];
        return [
          ...fillings.map((id) => thing(id, materialPrefix + id, 3, { itemWay })),
          thing(rare, materialPrefix + rare, 5, { itemWay }),
          thing(passScoreId, `item_festival_${skin}`, 5, { ifShow: 0 }),
        ];
      })
      .map((row) => [row.id, row]),
  ),
  ...eventWay(MOONCAKES, FROM_PASS, '节日礼签'),
  RuleConfig: Object.fromEntries(
    [1, 2].map((skin) => {
      const id = looks[skin].helpId;
      return [id, { id, ...help(skin) }];
    }),
  ),
};
