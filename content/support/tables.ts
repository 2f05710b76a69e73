/*
 * Sets the helper and blessing counts of a guild and the four rewards of a blessing.
 */
import { Item } from '../kit';

export const tables = {
  GuildBaseConfig: {
    helperCount: 5,
    blessCount: 2,
    blessRewards: [
      { id: Item.GuildMerit, count: 50 },
      { id: Item.Jade, count: 30 },
      { id: Item.BoxKey, count: 20 },
      { id: Item.Haste, count: 2 },
    ],
  },
};
