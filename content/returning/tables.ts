import { type GoodRow, Way, type WelfareRow } from '../../src/activity/returning/rows';
import { Card, LimitType } from '../../src/shop/shop/rows';
import { Deed } from '../../src/ui/values/deeds';
import { welfareOffers } from '../packShops/offers';
import {
  AFFINITY,
  BOOK,
  COIN,
  CRYSTAL,
  DEW,
  DYE,
  FEATHER,
  FEATHER_KING,
  HASTE,
  JADE,
  KEY,
  SCROLL,
  SILK,
} from '../shop/goods';
import { fromLevel } from '../systems';
import { returnOffers } from './offers';
import { HELP, MISSED } from './texts';

const [FOUND, RETURN] = [5501, 5601];
const HELP_ID = 167;
/** Adverts for the free ones of the daily specials. */
const SPECIAL_ADVERT = 8;
const [TO_TASKS, TO_TOWER, TO_SWORDS, TO_CLIMB, TO_WELFARE] = [151, 402, 403, 404, 20];

type Thing = readonly [item: number, count: number];
const stacks = (things: readonly Thing[]) => things.map(([id, count]) => ({ id, count }));

// ---- the sign-in

const days: Thing[] = [
  [KEY, 100],
  [JADE, 200],
  [COIN, 10_000],
  [SILK, 5],
  [FEATHER_KING, 8],
  [JADE, 300],
  [SCROLL, 5],
  [KEY, 240],
  [HASTE, 40],
  [DYE, 15],
  [FEATHER_KING, 12],
  [JADE, 1200],
];
const signIn = days.map((thing, i) => ({ activityId: RETURN, day: i + 1, rewards: stacks([thing]) }));

// ---- goods for jade, some of them each day

const goods: [item: number, count: number, cost: number, limit: number][] = [
  [KEY, 20, 0, 1],
  [KEY, 50, 120, 3],
  [HASTE, 10, 160, 3],
  [COIN, 5000, 100, 5],
  [FEATHER_KING, 3, 135, 2],
  [SCROLL, 3, 120, 2],
  [SILK, 2, 300, 2],
  [DYE, 5, 100, 3],
  [DEW, 20, 110, 3],
  [CRYSTAL, 2, 180, 2],
  [AFFINITY, 2, 90, 3],
  [FEATHER, 20, 120, 3],
  [BOOK, 1, 200, 1],
];
const goodRows = goods.map(
  ([id, count, cost, limit], i): GoodRow => ({
    activityId: RETURN,
    rewardId: i + 1,
    reward: { id, count },
    cost,
    limit,
    limitType: LimitType.Daily,
  }),
);

// ---- what was missed: for one day

type Missed = Partial<WelfareRow> & Pick<WelfareRow, 'type'> & { things?: Thing[] };

const tasks: Missed = {
  type: Way.Earn,
  kind: Deed.DailyTasks,
  times: 5,
  jumpId: TO_TASKS,
  icon: 'entry_tasks_png',
  things: [
    [KEY, 50],
    [HASTE, 2],
    [JADE, 50],
  ],
};
const tower: Missed = {
  type: Way.Earn,
  kind: Deed.BoxTower,
  times: 2,
  jumpId: TO_TOWER,
  icon: 'entry_boss_png',
  things: [
    [COIN, 1000],
    [KEY, 10],
  ],
};

const sword: Missed = {
  type: Way.Earn,
  kind: Deed.SwordParadise,
  times: 3,
  jumpId: TO_SWORDS,
  icon: 'entry_weapon_png',
  things: [
    [COIN, 800],
    [HASTE, 1],
  ],
};
const climb: Missed = {
  type: Way.Earn,
  kind: Deed.ClimbingTower,
  times: 1,
  jumpId: TO_CLIMB,
  icon: 'entry_realm_png',
  things: [
    [COIN, 1500],
    [KEY, 20],
  ],
};

const afterDays: Missed[] = [
  { type: Way.Buy, recoverCost: 60, things: [[FEATHER_KING, 1]] },
  { type: Way.Buy, recoverCost: 90, things: [[SILK, 1]] },
  {
    type: Way.Claim,
    things: [
      [KEY, 20],
      [COIN, 1000],
    ],
  },
  { type: Way.Claim, things: [[HASTE, 2]] },
  tasks,
  tower,
  sword,
  climb,
];
const afterWeeks: Missed[] = [
  {
    type: Way.Claim,
    things: [
      [KEY, 15],
      [COIN, 1500],
    ],
  },
  { type: Way.Claim, things: [[JADE, 15]] },
  { type: Way.Claim, things: [[HASTE, 1]] },
  tasks,
  tower,
  {
    type: Way.Privilege,
    card: Card.Month,
    things: [
      [JADE, 80],
      [KEY, 30],
    ],
  },
  {
    type: Way.Privilege,
    card: Card.Lifetime,
    things: [
      [JADE, 60],
      [AFFINITY, 2],
    ],
  },
  {
    type: Way.Privilege,
    giftId: welfareOffers[1].id,
    jumpId: TO_WELFARE,
    things: [
      [JADE, 15],
      [KEY, 15],
    ],
  },
  sword,
  climb,
];

const missed = (activityId: number, rows: readonly Missed[], names: number) =>
  Object.fromEntries(
    rows.map(({ things = [], ...row }, i): [number, WelfareRow] => {
      const rewards = stacks(things);
      const recoverId = i + 1;
      return [recoverId, { ...row, activityId, recoverId, name: names + i, rewards, rewardShow: rewards }];
    }),
  );

export const tables = {
  ActivityConfig: {
    [FOUND]: { id: FOUND, activityType: 55, conditions: fromLevel(10), onReturn: { missed: 2, days: 3 } },
    [RETURN]: { id: RETURN, activityType: 56, conditions: fromLevel(15), onReturn: { missed: 7, days: 14 } },
  },
  ActivityBaseConfig: {
    activity55Max: 3,
    activity56Max: 14,
    activity56New: stacks([
      [JADE, 1888],
      [KEY, 500],
    ]),
  },
  ActivityShopConfig: { [RETURN]: returnOffers },
  Activity55Config: { [FOUND]: missed(FOUND, afterDays, MISSED) },
  Activity56WelfareConfig: { [RETURN]: missed(RETURN, afterWeeks, MISSED + afterDays.length) },
  Activity56SignInConfig: { [RETURN]: Object.fromEntries(signIn.map((row) => [row.day, row])) },
  Activity56ShopConfig: { [RETURN]: Object.fromEntries(goodRows.map((row) => [row.rewardId, row])) },
  AdvertisementConfig: { [SPECIAL_ADVERT]: { count: 20 } },
  RuleConfig: { [HELP_ID]: { id: HELP_ID, name: HELP, text: HELP + 1 } },
};
