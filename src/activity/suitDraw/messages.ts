import type { Stack } from '../../ui/rows';
import type { ActivityNews } from '../base/BaseActivityData';

/** What a draw has brought, card by card. */
export interface Drawn {
  rewards: Stack[];
  /** The places of cards that the player owned already; they turn into something else. */
  indexList: number[];
  pool: number;
}

/** News after a draw. */
export interface DrawNews extends ActivityNews {
  drawn?: Drawn;
}
