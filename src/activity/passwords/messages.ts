import type { RankEntry } from '../../ui/ranks/rows';

/** Somebody with his password, which is his score. */
export interface Writer extends RankEntry {
  score: number;
  serverName: string;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** Key of a password → how many have written the same, the player among them; or who they are. */
    treasureCounts: { id: number; numCount?: Record<number, number>; someList?: Writer[] };
    /** By day: the number that was drawn. */
    treasureRecord: { id: number; rankRecord: Record<number, { value: number }[]> };
    /** By day: who has won, the highest tier first. */
    treasureRank: { id: number; rankMap: Record<number, Writer[]> };
    treasureResult: { id: number; winner: Writer };
  }
}
