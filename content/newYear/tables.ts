/*
 * Turns short lists of prizes, tasks, goods and ranks into the configuration tables of two events,
 * a fair with a drum and the chase of a beast. The lists are plain tuples; the last expression
 * passes them through the kit helpers and merges the parts into one set of tables. Item and pack
 * ids come from the neighbouring offers module. Tasks, shop entries and links are tied together by
 * number, so the order of some lists matters as much as their content.
 */
import {
  cardGround,
  type EventTask,
  eachRound,
  eventShop,
  eventTasks,
  eventWay,
  fromLevel,
  headFrame,
  helpPage,
  Item,
  items,
  joined,
  numbered,
  scoreRewards,
  soldBy,
  stack,
  stacks,
  TaskKind,
  type Thing,
  title,
  words,
} from '../kit';
import { CARD, COUPON, CRACKER, DRUMSTICK, FRAME, MERIT, POINTS, packs, TITLE } from './offers';

/**
 * Ids of the two events. They are the keys of the rows in the activity tables, so a row under
 * another number would not belong to either event.
 */
const [FAIR, BEAST] = [4301, 4401];
/**
 * The kinds go into activityType and match the numbers in the table names, such as
 * Activity43Config and Activity44Config.
 */
const [FAIR_KIND, BEAST_KIND] = [43, 44];
/**
 * A task's id is this number plus its place in the list, so the eight tasks take 62701 to 62708.
 * eventTasks receives the same start and the same order. A task inserted in the middle shifts the
 * ids of those after it.
 */
const FIRST_TASK = 62_701;
/**
 * Ids of the links that items name in itemWay. Two have the same numbers as the events but are a
 * separate set, and each is registered below with eventWay under the kind of its event.
 */
const [TO_PACKS, TO_TASKS, TO_BEAST] = [4301, 4302, 4401];
/** Both events start and end together. */
const both = { conditions: fromLevel(9), when: eachRound(41, 10) };

/**
 * Reduces offers to their ids, so that giftIds and shopIds follow the lists of packs and goods
 * without a second copy of the numbers.
 */
const idsOf = (sold: readonly { id: number }[]): number[] => sold.map(({ id }) => id);

/** The goods that the fair sells for coupons. */
const goods = eventShop(11_043_101, COUPON, [
  [CARD, 1, 260, 1],
  [TITLE, 1, 360, 1],
  [Item.Silk, 1, 24, 12],
  [Item.KingFeather, 1, 12, 20],
  [Item.Dye, 2, 15, 15],
  [CRACKER, 2, 10, 10],
  [Item.Jade, 20, 10, 20],
  [Item.BoxKey, 20, 10, 20],
  [Item.Haste, 5, 8, 20],
  [Item.Gold, 2000, 5, 50],
]);
/**
 * The joined list is exported and also fills ActivityShopConfig, while the drum's own row lists
 * packs and goods separately.
 */
export const offers = [...packs, ...goods];

// ---- the drum

/** The number of draws after which a great prize is guaranteed. */
const SURE = 40;
/**
 * The limit may be left out; limited then writes 0.
 */
type Prize = readonly [item: number, count: number, limit?: number];
/** The frame can be won only once. */
const great: Prize[] = [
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
/**
 * The display around the drum walks over this list and takes the entry at the same place from luck
 * and plenty. The three lists therefore need equal lengths: four each give 12 prizes. A longer joy
 * would read past the end of the others, and extra entries in the others would not be shown.
 */
const joy: Prize[] = [
  [Item.Silk, 1],
  [Item.Jade, 30],
  [Item.KingFeather, 2],
  [COUPON, 15],
];
/**
 * The rank has 3500 of 10000, and the help page promises equal chances within a rank, so each of
 * the four prizes comes to 8.75%.
 */
const plenty: Prize[] = [
  [Item.Dye, 3],
  [Item.BoxKey, 15],
  [CRACKER, 3],
  [COUPON, 6],
];
/**
 * With 4500 for this rank the four weights add up to 10000. A change to one weight has to be
 * balanced in another to keep that total.
 */
const luck: Prize[] = [
  [Item.Gold, 1500],
  [Item.Haste, 3],
  [Item.BoxKey, 6],
  [Item.Dye, 1],
];
/** The probability of each rank in 1/10000, and its prizes. */
const ranks: [called: string, weight: number, prizes: Prize[]][] = [
  ['鸿运当头', 300, great],
  ['喜上眉梢', 1700, joy],
  ['年年有余', 3500, plenty],
  ['讨个彩头', 4500, luck],
];
/**
 * Names the fields of each prize and fills in the missing limit: [FRAME, 1, 1] keeps limit 1,
 * while [Item.Silk, 10] becomes a count of 10 with limit 0.
 */
const limited = (prizes: readonly Prize[]) => prizes.map(([id, count, limit = 0]) => ({ id, count, limit }));

// ---- tasks

const tasks: [task: EventTask, points: number, ...things: Thing[]][] = [
  [{ says: '打开40个宝箱', kind: TaskKind.OpenBoxes, target: 40, daily: true }, 30, [DRUMSTICK, 1]],
  [{ says: '闯关2次', kind: TaskKind.Fight, target: 2, daily: true }, 20, [CRACKER, 2]],
  [{ says: '召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, daily: true }, 20, [CRACKER, 2]],
  [{ says: '出售20件装备', kind: TaskKind.SellPieces, target: 20, daily: true }, 20, [COUPON, 5]],
  [{ says: '发2个表情给大家拜年', kind: TaskKind.ShowFeelings, target: 2, daily: true }, 10, [CRACKER, 1]],
  [{ says: '庙会期间打开800个宝箱', kind: TaskKind.OpenBoxes, target: 800 }, 40, [DRUMSTICK, 5]],
  [{ says: '庙会期间闯关40次', kind: TaskKind.Fight, target: 40 }, 40, [CRACKER, 15]],
  [{ says: '庙会期间召唤30次妖王', kind: TaskKind.SummonBosses, target: 30 }, 40, [COUPON, 60]],
];
/**
 * The five daily tasks give 30 + 20 + 20 + 20 + 10 = 100 points, exactly the last threshold.
 * Lowering the points of one puts that reward out of reach of the daily tasks alone.
 */
const daily: [points: number, ...Thing][] = [
  [20, CRACKER, 2],
  [40, COUPON, 8],
  [60, DRUMSTICK, 1],
  [80, CRACKER, 3],
  [100, DRUMSTICK, 2],
];

// ---- the beast

const LEVELS = 30;
/**
 * The beasts take these in turn and start again after the fifth.
 */
const treats: Thing[] = [
  [Item.BoxKey, 10],
  [Item.Haste, 4],
  [Item.Gold, 2000],
  [Item.Dye, 4],
  [Item.Silk, 2],
];
/**
 * Blood rises from 60 to 640 and coupons from 6 to 35. The fifth beast, with i = 4, has 140 blood
 * and gives 10 coupons, 2 silk and the extra 60 jade. The jade falls together with the silk only
 * because treats has five entries; the 5 in the condition does not follow its length.
 */
const beasts = Array.from({ length: LEVELS }, (_, i) => ({
  bloodMax: 60 + 20 * i,
  rewards: [stack(COUPON, 6 + i), stack(...treats[i % treats.length]), ...(i % 5 === 4 ? [stack(Item.Jade, 60)] : [])],
}));

/**
 * Both ends of a range count, and each range starts one after the previous end, so no place is
 * missed or paid twice up to 200. Places after that have no row. Only ranges of several places get
 * a rankShow text, such as 4~10.
 */
const places: [from: number, to: number, jade: number, silk: number][] = [
  [1, 1, 1000, 12],
  [2, 2, 800, 10],
  [3, 3, 600, 8],
  [4, 10, 400, 5],
  [11, 50, 200, 3],
  [51, 200, 100, 1],
];

// ---- items

const things = items([
  {
    id: POINTS,
    called: '年味',
    says: '完成庙会的任务获得，次日清零',
    icon: 'item_new_year_flavour',
    quality: 4,
    ifShow: 0,
  },
  {
    id: CRACKER,
    called: '爆竹',
    says: '年兽最怕的响声。用来驱赶年兽，没用完的留到来年',
    icon: 'item_firecracker',
    quality: 5,
    itemWay: [TO_TASKS, TO_PACKS],
  },
  {
    id: MERIT,
    called: '驱年功',
    says: '给年兽的惊吓，按它排名次',
    icon: 'item_beast_merit',
    quality: 5,
    ifShow: 0,
  },
  {
    id: DRUMSTICK,
    called: '鼓槌',
    says: '擂响迎春鼓，一槌一份彩头。没用完的留到来年',
    icon: 'item_drumstick',
    quality: 6,
    itemWay: [TO_TASKS, TO_PACKS],
  },
  {
    id: COUPON,
    called: '年货券',
    says: '在年货铺里换年货。散场后年货铺还开一天，没花完的留到来年',
    icon: 'item_fair_coupon',
    quality: 5,
    itemWay: [TO_TASKS, TO_BEAST],
  },
]);

/**
 * The help page repeats numbers that are set elsewhere: 40 draws for a sure great prize is SURE,
 * and the return gift after every 10 draws is loopTimes. The text is fixed, so a change to either
 * value needs a change of the words too. Row numbers for tasks and daily rewards come from list
 * order.
 */
export const tables = joined(
  things,
  headFrame({
    id: FRAME,
    called: '醒狮头像框',
    says: '迎春鼓擂出来的好彩头',
    picture: 'head_frame_lion',
    attrs: { 1: 400 },
  }),
  title({
    id: TITLE,
    called: '岁岁平安',
    says: '年货铺里的限定称号',
    picture: 'title_peace',
    icon: 'item_peace_title',
    quality: 6,
    attrs: { 1: 500, 2: 60 },
  }),
  cardGround({ id: CARD, called: '守岁夜名片', says: '灯火可亲，围炉守岁', picture: 'new_year_card', quality: 6 }),
  eventWay(FAIR_KIND, TO_PACKS, '庙会礼包'),
  eventWay(FAIR_KIND, TO_TASKS, '年味任务'),
  eventWay(BEAST_KIND, TO_BEAST, '驱赶年兽'),
  helpPage(107, '新春庙会', [
    '迎春鼓：每擂一次得一份彩头，各档几率见“奖池一览”，同一档里每件几率相同。最多擂40次，必得一份“鸿运当头”。',
    '擂鼓的次数会打开鼓旁的喜盒；每擂10次，还能在年味任务里领一份回礼。',
    '年味任务：完成任务得年味和奖励。年味当天有效，没领的奖励次日随邮件寄到。',
    '驱赶年兽：爆竹在年兽鼻尖炸响时，惊吓是平时的三倍。赶走一只，会来更厉害的一只。庙会散场时按驱年功的名次随邮件发奖。',
    '庙会散场后，年货铺还开一天。没领的奖励会由邮件寄出，剩下的鼓槌、爆竹和年货券都留到来年。',
  ]),
  eventTasks(
    FIRST_TASK,
    tasks.map(([task]) => task),
  ),
  // Rewards for a number of draws.
  scoreRewards(
    FAIR,
    [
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
    ],
    [
      [30, [COUPON, 30]],
      [60, [Item.Jade, 88]],
      [90, [Item.Silk, 4]],
    ],
  ),
  {
    ActivityConfig: {
      [FAIR]: { id: FAIR, activityType: FAIR_KIND, ...both },
      [BEAST]: { id: BEAST, activityType: BEAST_KIND, ...both },
    },
    Activity43Config: {
      [FAIR]: {
        cost: [stack(DRUMSTICK, 1), stack(DRUMSTICK, 10)],
        // The prizes around the drum alternate between the ranks.
        rewardPoolShow: joy.flatMap((_, i) => stacks([joy[i], luck[i], plenty[i]])),
        rewardPoolShow1: limited(great),
        rewardPoolCount: SURE,
        rewardShow: numbered(ranks.map(([, , prizes]) => limited(prizes))),
        weightShow: numbered(ranks.map(([, weight]) => weight)),
        name: numbered(ranks.map(([called]) => words(called))),
        triggerTimes: SURE,
        loopRewards: [stack(COUPON, 12), stack(CRACKER, 3)],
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
    ActivityShopConfig: { [FAIR]: soldBy(offers) },
    Activity44Config: { [BEAST]: { indexMax: LEVELS, atkCost: [stack(CRACKER, 1), stack(CRACKER, 10)] } },
    Activity44MonsterConfig: { [BEAST]: numbered(beasts) },
    Activity44RankConfig: {
      [BEAST]: numbered(
        places.map(([rankMin, rankMax, jade, silk]) => ({
          rankMin,
          rankMax,
          rewards: [stack(Item.Jade, jade), stack(Item.Silk, silk)],
          ...(rankMax > rankMin && { rankShow: `${rankMin}~${rankMax}` }),
        })),
      ),
    },
  },
);
