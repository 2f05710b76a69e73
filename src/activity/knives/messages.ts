import type { Hit } from './rules';

/** Somebody who has won the pool, and how much it held. */
export interface Winner {
  name: string;
  count: number;
}

/** What news of the event can bring besides. */
export interface KnifeNews {
  hit?: Hit;
  /** Knives that were found elsewhere. */
  found?: number;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** The pool that all players fill, and who has won it; the last one first. */
    knifeInfo: { id: number; pool: number; winners: Winner[] };
    /** The player has won all that was in the pool. */
    knifeWin: { id: number; count: number };
  }
}
