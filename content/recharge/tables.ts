/*
 * Builds the tables of two recharge events, one rewarding the total amount and one the number of
 * days. Each event has a single id that links its schedule, its steps and its extra reward across
 * the configs. The step lists are tuples whose first number is the threshold and whose rest are
 * item and count pairs.
 */
import { Item, stacks } from '../kit';
import { eachRound, fromLevel } from '../systems';

/**
 * Used as keys in every table below, so a changed id moves all parts of an event together.
 */
const [TOTAL, DAYS] = [201, 301];

/**
 * The index comes from the position: the second row becomes index 2 with value 30. Inserting a row
 * renumbers those after it.
 */
const steps: [yuan: number, ...things: [number, number][]][] = [
  [6, [Item.Jade, 60], [Item.BoxKey, 30]],
  [30, [Item.Jade, 180], [Item.Haste, 10], [Item.Gold, 5000]],
  [98, [Item.KingFeather, 4], [Item.Dye, 10], [Item.BoxKey, 120]],
  [198, [Item.Jade, 600], [Item.WingScroll, 8], [Item.BoxKey, 200]],
  [328, [Item.Silk, 6], [Item.Affinity, 40], [Item.Haste, 40]],
  [648, [Item.Jade, 1888], [Item.Silk, 12], [Item.Affinity, 100]],
];

/**
 * Here the key is the day written in the row, so a duplicate day would replace the earlier one.
 */
const days: [day: number, ...things: [number, number][]][] = [
  [1, [Item.BoxKey, 40], [Item.Gold, 2000]],
  [2, [Item.Jade, 100], [Item.Haste, 5]],
  [3, [Item.WingScroll, 3], [Item.BoxKey, 60], [Item.Jade, 180]],
  [4, [Item.Dye, 5], [Item.Gold, 6000]],
  [5, [Item.KingFeather, 3], [Item.BoxKey, 80]],
  [6, [Item.Jade, 240], [Item.Haste, 15], [Item.BoxKey, 60]],
  [7, [Item.Silk, 5], [Item.Affinity, 40], [Item.Jade, 600]],
];

export const tables = {
  ActivityConfig: {
    [TOTAL]: { id: TOTAL, activityType: 2, conditions: fromLevel(8), when: eachRound(39, 7) },
    [DAYS]: { id: DAYS, activityType: 3, conditions: fromLevel(8), when: eachRound(61, 10) },
  },
  Activity2Config: {
    [TOTAL]: Object.fromEntries(
      steps.map(([value, ...things], i) => [i + 1, { index: i + 1, value, rewards: stacks(things) }]),
    ),
  },
  Activity2RewardConfig: {
    [TOTAL]: { reward: { id: Item.BoxKey, count: 10 }, banner: ['ylfz_bg_01', 'ylfz_bg_02'] },
  },
  Activity3Config: {
    [DAYS]: Object.fromEntries(days.map(([day, ...things]) => [day, { day, rewards: stacks(things) }])),
  },
  Activity3RewardConfig: { [DAYS]: { reward: { id: Item.Gold, count: 1000 } } },
};
