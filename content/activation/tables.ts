import { COIN, DEW, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { offers } from './offers';

const PASS = 701;
const [STEPS, POINTS] = [14, 50];

type Thing = [item: number, count: number];
const free: Thing[] = [
  [KEY, 15],
  [COIN, 1500],
  [FEATHER, 6],
  [HASTE, 3],
  [KEY, 25],
  [DEW, 8],
  [JADE, 60],
];
const more: Thing[] = [
  [JADE, 100],
  [KEY, 60],
  [DYE, 4],
  [JADE, 120],
  [SCROLL, 2],
  [FEATHER_KING, 2],
  [SILK, 3],
];
const one = ([id, count]: Thing) => [{ id, count }];

const steps = Array.from({ length: STEPS }, (_, i) => ({
  param: POINTS * (i + 1),
  rewards: one(free[i % free.length]),
  eRewards: one(more[i % more.length]),
}));

export const tables = {
  ActivityConfig: { [PASS]: { id: PASS, activityType: 7, conditions: fromLevel(5) } },
  Activity7TypeConfig: { [PASS]: { 1: { rechargeId: offers[0].id, day: 7 } } },
  Activity7Config: { [PASS]: { 1: Object.fromEntries(steps.map((step) => [step.param, step])) } },
  ActivityShopConfig: { [PASS]: soldBy(offers) },
};
