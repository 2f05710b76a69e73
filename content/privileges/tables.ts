/*
 * Sets up two events with free daily rewards and further ones tied to an offer: a week of login
 * gifts and a month of blessings. The reward lists are joined by position, one entry per day, and
 * the ids of the offers link each event to its purchase.
 */
import { Item, type Thing, words } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { offers } from './offers';

const [LOGIN, BLESS] = [901, 2401];
/**
 * Taken by position, so the order in offers.ts decides which event each purchase belongs to.
 */
const [privilege, blessing] = offers;

/**
 * Wraps a single reward in a list, the form that the reward fields take.
 */
const one = ([id, count]: Thing) => [{ id, count }];

const free: Thing[] = [
  [Item.BoxKey, 20],
  [Item.Gold, 2000],
  [Item.Haste, 5],
  [Item.Feather, 10],
  [Item.BoxKey, 40],
  [Item.SpiritDew, 10],
  [Item.Jade, 100],
];
/**
 * Day by day beside the free list: both need the same length, as a day without its pair here would
 * fail when the table is built.
 */
const more: [Thing, Thing][] = [
  [
    [Item.Jade, 180],
    [Item.BoxKey, 40],
  ],
  [
    [Item.Dye, 5],
    [Item.Gold, 3000],
  ],
  [
    [Item.KingFeather, 2],
    [Item.Haste, 5],
  ],
  [
    [Item.WingScroll, 2],
    [Item.BoxKey, 40],
  ],
  [
    [Item.Jade, 180],
    [Item.SpiritDew, 20],
  ],
  [
    [Item.Silk, 2],
    [Item.Gold, 5000],
  ],
  [
    [Item.Affinity, 20],
    [Item.Jade, 300],
  ],
];

/** The rewards repeat every week, with the best at its end. */
const weekly: Thing[] = [
  [Item.BoxKey, 10],
  [Item.Gold, 1000],
  [Item.Feather, 5],
  [Item.Haste, 2],
  [Item.BoxKey, 15],
  [Item.SpiritDew, 5],
  [Item.Jade, 30],
];
/**
 * Runs beside the weekly list, with one entry for each of the seven days.
 */
const bought: Thing[] = [
  [Item.Jade, 60],
  [Item.BoxKey, 40],
  [Item.Dye, 3],
  [Item.Jade, 60],
  [Item.Gold, 4000],
  [Item.WingScroll, 1],
  [Item.Affinity, 10],
];
/**
 * Both lists start again after seven days: day 8 gives the same 10 box keys and 60 jade as day 1,
 * and day 28 the seventh entries. The 28 days equal the length of the event below, so the two
 * numbers must change together.
 */
const month = Array.from({ length: 28 }, (_, i) => ({
  index: i + 1,
  rewards: one(weekly[i % 7]),
  pRewards: one(bought[i % 7]),
  curiosRewards: one([Item.Haste, 2]),
}));

export const tables = {
  ActivityConfig: {
    [LOGIN]: { id: LOGIN, activityType: 9, conditions: fromLevel(7), when: eachRound(13, 7) },
    [BLESS]: { id: BLESS, activityType: 24, conditions: fromLevel(10), when: { from: 1, days: 28, pause: 0 } },
  },
  Activity9TypeConfig: { [LOGIN]: { rechargeId: privilege.id, show: 3 } },
  Activity9Config: {
    [LOGIN]: Object.fromEntries(
      free.map((thing, i) => [i + 1, { day: i + 1, rewards: one(thing), pRewards: more[i].flatMap(one) }]),
    ),
  },
  Activity24TypeConfig: {
    [BLESS]: { rechargeId: blessing.id, title: words('月度祝福'), desc: words('愿你月月顺遂，日日有喜') },
  },
  Activity24Config: { [BLESS]: Object.fromEntries(month.map((day) => [day.index, day])) },
  ActivityShopConfig: { [LOGIN]: soldBy([privilege]), [BLESS]: soldBy([blessing]) },
  RuleConfig: {
    46: {
      id: 46,
      name: words('月度祝福说明'),
      text: words(`1. 活动期间，每天都可以领取一份今日祝福。
2. 解锁月度祝福后，已到日期的祝福赠礼可以一次领取，之后每天再得一份。
3. 拥有秘宝“祈月玉兔”并解锁祝福，每天还有一份加赠。
4. 活动结束时，已解锁而未领取的赠礼会随邮件寄出。`),
    },
    51: {
      id: 51,
      name: words('登录有礼说明'),
      text: words(`1. 活动期间每登录一天，便可领取一天的每日赠礼。
2. 解锁登录特权后，还可以领取每天的特权赠礼，之前的日子也算在内。
3. 活动结束时，尚未领取的赠礼会随邮件寄出。`),
    },
  },
};
