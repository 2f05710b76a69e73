import type { Stack } from '../../ui/rows';
import type { ActivityNews } from '../base/BaseActivityData';

/** Result of a draw, card by card. */
export interface Drawn {
  rewards: Stack[];
  /** Indices of cards that the player already owned and that are exchanged. */
  indexList: number[];
  pool: number;
}

/** Activity update after a draw. */
export interface DrawNews extends ActivityNews {
  drawn?: Drawn;
}
