/** A player who has won the pool, with the amount. */
export interface Winner {
  name: string;
  count: number;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** The shared prize pool and its winners, latest first. */
    knifeInfo: { id: number; pool: number; winners: Winner[] };
    /** The player has won the pool. */
    knifeWin: { id: number; count: number };
  }
}
