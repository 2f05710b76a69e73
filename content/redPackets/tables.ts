import { AFFINITY, COIN, HASTE, JADE, KEY, SILK } from '../shop/goods';
import { fromLevel } from '../systems';
import { letterText } from './texts';

const PACKETS = 4501;

/** So many days have a letter; each lies in another envelope. */
const gifts: [theme: number, ...things: [item: number, count: number][]][] = [
  [3, [JADE, 60], [KEY, 20]],
  [1, [COIN, 3000], [HASTE, 5]],
  [2, [JADE, 88], [SILK, 1]],
  [3, [KEY, 40], [COIN, 2000]],
  [1, [AFFINITY, 10], [JADE, 60]],
];

export const tables = {
  ActivityConfig: {
    [PACKETS]: { id: PACKETS, activityType: 45, conditions: fromLevel(5), when: { from: 3, days: 5, pause: 16 } },
  },
  Activity45Config: {
    [PACKETS]: Object.fromEntries(
      gifts.map(([theme, ...things], i) => [
        i + 1,
        {
          theme,
          title: letterText(i),
          text: letterText(i) + 1,
          signature: letterText(i) + 2,
          rewards: things.map(([id, count]) => ({ id, count })),
        },
      ]),
    ),
  },
};
