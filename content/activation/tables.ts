/*
 * Builds the config tables of activity 701, a pass with 14 steps of 50 points. Two lists of seven
 * things repeat over the steps, and each step becomes a row under its points. The id of the first
 * offer connects the pass with its sale.
 */
import { Item, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { offers } from './offers';

const PASS = 701;
const [STEPS, POINTS] = [14, 50];

const free: Thing[] = [
  [Item.BoxKey, 15],
  [Item.Gold, 1500],
  [Item.Feather, 6],
  [Item.Haste, 3],
  [Item.BoxKey, 25],
  [Item.SpiritDew, 8],
  [Item.Jade, 60],
];
const more: Thing[] = [
  [Item.Jade, 100],
  [Item.BoxKey, 60],
  [Item.Dye, 4],
  [Item.Jade, 120],
  [Item.WingScroll, 2],
  [Item.KingFeather, 2],
  [Item.Silk, 3],
];
const one = ([id, count]: Thing) => [{ id, count }];

/**
 * The eighth step has i = 7, so it needs 400 points and starts both lists again.
 */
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
