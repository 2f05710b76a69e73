import { Item } from '../kit';
import { fromLevel } from '../systems';
import { letterText } from './texts';

const PACKETS = 4501;

/** So many days have a letter; each lies in another envelope. */
const gifts: [theme: number, ...things: [item: number, count: number][]][] = [
  [3, [Item.Jade, 60], [Item.BoxKey, 20]],
  [1, [Item.Gold, 3000], [Item.Haste, 5]],
  [2, [Item.Jade, 88], [Item.Silk, 1]],
  [3, [Item.BoxKey, 40], [Item.Gold, 2000]],
  [1, [Item.Affinity, 10], [Item.Jade, 60]],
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
