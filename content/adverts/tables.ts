import { Item, words } from '../kit';
import { fromLevel } from '../systems';

const MINUTE = 60;

/** The rewards of adverts and how often each can be watched per day. */
export const tables = {
  AdvertisementConfig: {
    /** Shortens the upgrade of the treasure box. */
    3: { count: 5, cd: 10 * MINUTE, rewardTime: 30 * MINUTE },
    7: { count: 5 },
    /** The rewards of the birds. The first bird of a day brings the most. */
    23: {
      count: 1,
      rewards: [
        { id: Item.Jade, count: 80 },
        { id: Item.BoxKey, count: 30 },
      ],
    },
    24: {
      count: 5,
      cd: 20 * MINUTE,
      rewards: [
        { id: Item.Gold, count: 6000 },
        { id: Item.Haste, count: 2 },
      ],
    },
  },
  SystemConfig: {
    125: { id: 125, name: words('灵鸟送宝'), conditions: fromLevel(6) },
  },
};
