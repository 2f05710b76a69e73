import { Item, numbered, stack, stacks } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { WAY as LOOK_WAY } from '../wardrobe/decorations';
import { CARD, COUPON, CRACKER, DRUMSTICK, FRAME, goods, MERIT, offers, POINTS, packs, TITLE } from './offers';
import { DESCRIPTION, HELP, NAME, RANK, TASK, WAY } from './texts';

const [FAIR, BEAST] = [4301, 4401];
const [FAIR_KIND, BEAST_KIND] = [43, 44];
const FIRST_TASK = 62_701;
const ACTIVITY_WAY = -100;
const [TO_PACKS, TO_TASKS, TO_BEAST] = [4301, 4302, 4401];
const DAILY = 1;
/** Both come and go together. */
const both = { conditions: fromLevel(9), when: { from: 14, days: 10, pause: 18 } };

type Thing = readonly [item: number, count: number, limit?: number];
const idsOf = (sold: readonly { id: number }[]): number[] => sold.map(({ id }) => id);

// ---- the drum

/** At the latest so many draws bring a great prize. */
const SURE = 40;
const great: Thing[] = [
  [FRAME, 1, 1],
  [Item.Jade, 388],
  [Item.Silk, 10],
  [DRUMSTICK, 8],
  [Item.KingFeather, 15],
  [CRACKER, 18],
  [COUPON, 88],
  [Item.Dye, 30],
  [Item.BoxKey, 168],
];
const joy: Thing[] = [
  [Item.Silk, 1],
  [Item.Jade, 30],
  [Item.KingFeather, 2],
  [COUPON, 15],
];
const plenty: Thing[] = [
  [Item.Dye, 3],
  [Item.BoxKey, 15],
  [CRACKER, 3],
  [COUPON, 6],
];
const luck: Thing[] = [
  [Item.Gold, 1500],
  [Item.Haste, 3],
  [Item.BoxKey, 6],
  [Item.Dye, 1],
];
/** How likely a rank is, in hundredths of a percent. */
const ranks: [weight: number, things: Thing[]][] = [
  [300, great],
  [1700, joy],
  [3500, plenty],
  [4500, luck],
];

/** What so many draws bring; the later ones come again and again. */
const boxes: [draws: number, ...things: Thing[]][] = [
  [5, [CRACKER, 3]],
  [10, [COUPON, 15]],
  [20, [Item.Dye, 10]],
  [35, [Item.Jade, 100]],
  [50, [Item.Silk, 5]],
  [70, [COUPON, 40]],
  [90, [Item.KingFeather, 10]],
  [110, [Item.Dye, 30]],
  [130, [Item.Jade, 288]],
  [150, [Item.Silk, 12]],
];
const again: [draws: number, ...things: Thing[]][] = [
  [30, [COUPON, 30]],
  [60, [Item.Jade, 88]],
  [90, [Item.Silk, 4]],
];
const scores = (rows: typeof boxes) => numbered(rows.map(([score, ...things]) => ({ score, rewards: stacks(things) })));

// ---- tasks

const tasks: [task: EventTask, points: number, ...things: Thing[]][] = [
  [{ kind: TaskKind.OpenBoxes, target: 40, cycle: DAILY }, 30, [DRUMSTICK, 1]],
  [{ kind: TaskKind.Fight, target: 2, cycle: DAILY, jump: 301 }, 20, [CRACKER, 2]],
  [{ kind: TaskKind.SummonBosses, target: 2, cycle: DAILY, jump: 16 }, 20, [CRACKER, 2]],
  [{ kind: TaskKind.SellPieces, target: 20, cycle: DAILY }, 20, [COUPON, 5]],
  [{ kind: TaskKind.ShowFeelings, target: 2, cycle: DAILY }, 10, [CRACKER, 1]],
  [{ kind: TaskKind.OpenBoxes, target: 800 }, 40, [DRUMSTICK, 5]],
  [{ kind: TaskKind.Fight, target: 40, jump: 301 }, 40, [CRACKER, 15]],
  [{ kind: TaskKind.SummonBosses, target: 30, jump: 16 }, 40, [COUPON, 60]],
];
const daily: [points: number, ...Thing][] = [
  [20, CRACKER, 2],
  [40, COUPON, 8],
  [60, DRUMSTICK, 1],
  [80, CRACKER, 3],
  [100, DRUMSTICK, 2],
];

// ---- the beast

const LEVELS = 30;
const treats: Thing[] = [
  [Item.BoxKey, 10],
  [Item.Haste, 4],
  [Item.Gold, 2000],
  [Item.Dye, 4],
  [Item.Silk, 2],
];
const beasts = Array.from({ length: LEVELS }, (_, i) => ({
  bloodMax: 60 + 20 * i,
  rewards: stacks([
    [COUPON, 6 + i] as const,
    treats[i % treats.length],
    ...(i % 5 === 4 ? [[Item.Jade, 60] as const] : []),
  ]),
}));

const places: [from: number, to: number, jade: number, silk: number][] = [
  [1, 1, 1000, 12],
  [2, 2, 800, 10],
  [3, 3, 600, 8],
  [4, 10, 400, 5],
  [11, 50, 200, 3],
  [51, 200, 100, 1],
];

// ---- things

const things = [
  { id: POINTS, icon: 'item_new_year_flavour', quality: 4, ifShow: 0 },
  { id: CRACKER, icon: 'item_firecracker', quality: 5, itemWay: [TO_TASKS, TO_PACKS] },
  { id: MERIT, icon: 'item_beast_merit', quality: 5, ifShow: 0 },
  { id: DRUMSTICK, icon: 'item_drumstick', quality: 6, itemWay: [TO_TASKS, TO_PACKS] },
  { id: COUPON, icon: 'item_fair_coupon', quality: 5, itemWay: [TO_TASKS, TO_BEAST] },
  { id: FRAME, icon: 'head_frame_lion', quality: 7, type: 10, param: FRAME },
  { id: TITLE, icon: 'item_peace_title', quality: 6, type: 10, param: TITLE },
  { id: CARD, icon: 'new_year_card', quality: 6, type: 10, param: CARD },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + i, desc: DESCRIPTION + i, ...row }));

const looks: [id: number, type: number, picture: string, more: object][] = [
  [FRAME, 103, 'head_frame_lion', { attrs: { 1: 400 }, swaps: [stack(...[Item.Silk, 4])] }],
  [TITLE, 101, 'title_peace', { attrs: { 1: 500, 2: 60 } }],
  [CARD, 200, 'new_year_card', {}],
];

export const tables = {
  ActivityConfig: {
    [FAIR]: { id: FAIR, activityType: FAIR_KIND, ...both },
    [BEAST]: { id: BEAST, activityType: BEAST_KIND, ...both },
  },
  Activity43Config: {
    [FAIR]: {
      cost: [
        { id: DRUMSTICK, count: 1 },
        { id: DRUMSTICK, count: 10 },
      ],
      // Around the drum ranks take turns.
      rewardPoolShow: joy.flatMap((_, i) => stacks([joy[i], luck[i], plenty[i]])),
      rewardPoolShow1: great.map(([id, count, limit = 0]) => ({ id, count, limit })),
      rewardPoolCount: SURE,
      rewardShow: numbered(ranks.map(([, all]) => all.map(([id, count, limit = 0]) => ({ id, count, limit })))),
      weightShow: numbered(ranks.map(([weight]) => weight)),
      name: numbered(ranks.map((_, i) => RANK + 1 + i)),
      triggerTimes: SURE,
      loopRewards: [stack(...[COUPON, 12]), stack(...[CRACKER, 3])],
      loopTimes: 10,
      giftIds: idsOf(packs),
      shopIds: idsOf(goods),
      finds: [
        { id: DRUMSTICK, rate: 60 },
        { id: CRACKER, rate: 100 },
      ],
    },
  },
  Activity43TaskConfig: {
    [FAIR]: numbered(tasks.map(([, score, ...all], i) => ({ taskId: FIRST_TASK + i, score, rewards: stacks(all) }))),
  },
  Activity43TaskRewardConfig: {
    [FAIR]: numbered(daily.map(([score, id, count], i) => ({ id: i + 1, score, reward: { id, count } }))),
  },
  ActivityScoreConfig: { [FAIR]: { 1: scores(boxes), 2: scores(again) } },
  ActivityShopConfig: { [FAIR]: soldBy(offers) },
  Activity44Config: {
    [BEAST]: {
      indexMax: LEVELS,
      atkCost: [
        { id: CRACKER, count: 1 },
        { id: CRACKER, count: 10 },
      ],
    },
  },
  Activity44MonsterConfig: { [BEAST]: numbered(beasts) },
  Activity44RankConfig: {
    [BEAST]: numbered(
      places.map(([rankMin, rankMax, jade, silk]) => ({
        rankMin,
        rankMax,
        rewards: [stack(...[Item.Jade, jade]), stack(...[Item.Silk, silk])],
        ...(rankMax > rankMin && { rankShow: `${rankMin}~${rankMax}` }),
      })),
    ),
  },
  TaskConfig: eventTasks(
    FIRST_TASK,
    TASK,
    tasks.map(([task]) => task),
  ),
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  FashionConfig: Object.fromEntries(
    looks.map(([id, type, , more]) => [
      id,
      { id, itemId: id, type, appearIds: [id], desc: LOOK_WAY + type, priority: id % 100, ...more },
    ]),
  ),
  AppearanceConfig: Object.fromEntries(looks.map(([id, , picture]) => [id, { picture }])),
  FashionBgConfig: { [CARD]: { banner: 'new_year_card' } },
  ItemWayConfig: {
    [TO_PACKS]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: TO_PACKS, value: FAIR_KIND },
    [TO_TASKS]: { name: WAY + 1, systemId: ACTIVITY_WAY, sceneId: TO_TASKS, value: FAIR_KIND },
    [TO_BEAST]: { name: WAY + 2, systemId: ACTIVITY_WAY, sceneId: TO_BEAST, value: BEAST_KIND },
  },
  RuleConfig: { 107: { id: 107, name: HELP, text: HELP + 1 } },
};
