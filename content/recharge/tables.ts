import { AFFINITY, COIN, DYE, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK } from '../shop/goods';
import { fromLevel } from '../systems';

const [TOTAL, DAYS] = [201, 301];
const stacks = (...things: [id: number, count: number][]) => things.map(([id, count]) => ({ id, count }));

const steps: [yuan: number, ...things: [number, number][]][] = [
  [6, [JADE, 60], [KEY, 30]],
  [30, [JADE, 180], [HASTE, 10], [COIN, 5000]],
  [98, [FEATHER_KING, 4], [DYE, 10], [KEY, 120]],
  [198, [JADE, 600], [SCROLL, 8], [KEY, 200]],
  [328, [SILK, 6], [AFFINITY, 40], [HASTE, 40]],
  [648, [JADE, 1888], [SILK, 12], [AFFINITY, 100]],
];

const days: [day: number, ...things: [number, number][]][] = [
  [1, [KEY, 40], [COIN, 2000]],
  [2, [JADE, 100], [HASTE, 5]],
  [3, [SCROLL, 3], [KEY, 60], [JADE, 180]],
  [4, [DYE, 5], [COIN, 6000]],
  [5, [FEATHER_KING, 3], [KEY, 80]],
  [6, [JADE, 240], [HASTE, 15], [KEY, 60]],
  [7, [SILK, 5], [AFFINITY, 40], [JADE, 600]],
];

export const tables = {
  ActivityConfig: {
    [TOTAL]: { id: TOTAL, activityType: 2, conditions: fromLevel(8), when: { from: 3, days: 7, pause: 7 } },
    [DAYS]: { id: DAYS, activityType: 3, conditions: fromLevel(8), when: { from: 10, days: 10, pause: 11 } },
  },
  Activity2Config: {
    [TOTAL]: Object.fromEntries(
      steps.map(([value, ...things], i) => [i + 1, { index: i + 1, value, rewards: stacks(...things) }]),
    ),
  },
  Activity2RewardConfig: {
    [TOTAL]: { reward: { id: KEY, count: 10 }, banner: ['ylfz_bg_01', 'ylfz_bg_02'] },
  },
  Activity3Config: {
    [DAYS]: Object.fromEntries(days.map(([day, ...things]) => [day, { day, rewards: stacks(...things) }])),
  },
  Activity3RewardConfig: { [DAYS]: { reward: { id: COIN, count: 1000 } } },
};
