import type { RankEntry } from '../../ui/ranks/rows';

/** A participant. `score` is his password. */
export interface Writer extends RankEntry {
  score: number;
  serverName: string;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** By password key: number of participants with the same password including the player, or their data. */
    treasureCounts: { id: number; numCount?: Record<number, number>; someList?: Writer[] };
    /** Drawn numbers by day. */
    treasureRecord: { id: number; rankRecord: Record<number, { value: number }[]> };
    /** Winners by day, best prize class first. */
    treasureRank: { id: number; rankMap: Record<number, Writer[]> };
    /** Without a winner, nothing is announced. */
    treasureResult: { id: number; winner?: Writer };
  }
}
