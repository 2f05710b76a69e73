import { COIN, DYE, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK } from '../shop/goods';
import { fromLevel } from '../systems';

const [WEEK, FESTIVAL] = [401, 3901];

type Thing = [item: number, count: number];
const days = (rewards: Thing[][]) =>
  Object.fromEntries(
    rewards.map((things, i) => [i + 1, { day: i + 1, rewards: things.map(([id, count]) => ({ id, count })) }]),
  );

export const tables = {
  ActivityConfig: {
    [WEEK]: { id: WEEK, activityType: 4, conditions: fromLevel(4) },
    [FESTIVAL]: { id: FESTIVAL, activityType: 39, conditions: fromLevel(12), when: { from: 15, days: 7, pause: 21 } },
  },
  Activity4Config: {
    [WEEK]: days([
      [[KEY, 50]],
      [[COIN, 3000]],
      [[JADE, 200]],
      [[HASTE, 20]],
      [[FEATHER_KING, 5]],
      [[JADE, 300]],
      [
        [SILK, 5],
        [DYE, 10],
        [JADE, 500],
      ],
    ]),
  },
  Activity39Config: {
    [FESTIVAL]: days([
      [[COIN, 5000]],
      [[KEY, 80]],
      [[SCROLL, 3]],
      [[JADE, 200]],
      [[HASTE, 30]],
      [[DYE, 10]],
      [
        [SILK, 8],
        [JADE, 500],
      ],
    ]),
  },
};
