/*
 * Defines two sign-in activities with seven days of rewards each. The same id links an activity's
 * row to its rewards.
 */
import { Item, type Thing } from '../kit';
import { eachRound, fromLevel } from '../systems';

const [WEEK, FESTIVAL] = [401, 3901];

/**
 * Numbers the days by position: the first list becomes key 1 with `day: 1`, the seventh key 7.
 * Putting a list in the middle therefore moves the later rewards back by a day.
 */
const days = (rewards: Thing[][]) =>
  Object.fromEntries(
    rewards.map((things, i) => [i + 1, { day: i + 1, rewards: things.map(([id, count]) => ({ id, count })) }]),
  );

export const tables = {
  ActivityConfig: {
    [WEEK]: { id: WEEK, activityType: 4, conditions: fromLevel(4) },
    [FESTIVAL]: { id: FESTIVAL, activityType: 39, conditions: fromLevel(12), when: eachRound(32, 7) },
  },
  Activity4Config: {
    [WEEK]: days([
      [[Item.BoxKey, 50]],
      [[Item.Gold, 3000]],
      [[Item.Jade, 200]],
      [[Item.Haste, 20]],
      [[Item.KingFeather, 5]],
      [[Item.Jade, 300]],
      [
        [Item.Silk, 5],
        [Item.Dye, 10],
        [Item.Jade, 500],
      ],
    ]),
  },
  Activity39Config: {
    [FESTIVAL]: days([
      [[Item.Gold, 5000]],
      [[Item.BoxKey, 80]],
      [[Item.WingScroll, 3]],
      [[Item.Jade, 200]],
      [[Item.Haste, 30]],
      [[Item.Dye, 10]],
      [
        [Item.Silk, 8],
        [Item.Jade, 500],
      ],
    ]),
  },
};
