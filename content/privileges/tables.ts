import { AFFINITY, COIN, DEW, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { offers } from './offers';
import { BLESSING, GREETING, HELP } from './texts';

const [LOGIN, BLESS] = [901, 2401];
const [privilege, blessing] = offers;

type Thing = [item: number, count: number];
const one = ([id, count]: Thing) => [{ id, count }];

const free: Thing[] = [
  [KEY, 20],
  [COIN, 2000],
  [HASTE, 5],
  [FEATHER, 10],
  [KEY, 40],
  [DEW, 10],
  [JADE, 100],
];
const more: [Thing, Thing][] = [
  [
    [JADE, 180],
    [KEY, 40],
  ],
  [
    [DYE, 5],
    [COIN, 3000],
  ],
  [
    [FEATHER_KING, 2],
    [HASTE, 5],
  ],
  [
    [SCROLL, 2],
    [KEY, 40],
  ],
  [
    [JADE, 180],
    [DEW, 20],
  ],
  [
    [SILK, 2],
    [COIN, 5000],
  ],
  [
    [AFFINITY, 20],
    [JADE, 300],
  ],
];

/** They come again and again, with the best at the end of each week. */
const weekly: Thing[] = [
  [KEY, 10],
  [COIN, 1000],
  [FEATHER, 5],
  [HASTE, 2],
  [KEY, 15],
  [DEW, 5],
  [JADE, 30],
];
const bought: Thing[] = [
  [JADE, 60],
  [KEY, 40],
  [DYE, 3],
  [JADE, 60],
  [COIN, 4000],
  [SCROLL, 1],
  [AFFINITY, 10],
];
const month = Array.from({ length: 28 }, (_, i) => ({
  index: i + 1,
  rewards: one(weekly[i % 7]),
  pRewards: one(bought[i % 7]),
  curiosRewards: one([HASTE, 2]),
}));

export const tables = {
  ActivityConfig: {
    [LOGIN]: { id: LOGIN, activityType: 9, conditions: fromLevel(7), when: { from: 8, days: 7, pause: 14 } },
    [BLESS]: { id: BLESS, activityType: 24, conditions: fromLevel(10), when: { from: 1, days: 28, pause: 0 } },
  },
  Activity9TypeConfig: { [LOGIN]: { rechargeId: privilege.id, show: 3, helpId: 51 } },
  Activity9Config: {
    [LOGIN]: Object.fromEntries(
      free.map((thing, i) => [i + 1, { day: i + 1, rewards: one(thing), pRewards: more[i].flatMap(one) }]),
    ),
  },
  Activity24TypeConfig: { [BLESS]: { rechargeId: blessing.id, title: BLESSING, desc: GREETING } },
  Activity24Config: { [BLESS]: Object.fromEntries(month.map((day) => [day.index, day])) },
  ActivityShopConfig: { [LOGIN]: soldBy([privilege]), [BLESS]: soldBy([blessing]) },
  RuleConfig: {
    46: { id: 46, name: HELP, text: HELP + 1 },
    51: { id: 51, name: HELP + 2, text: HELP + 3 },
  },
};
