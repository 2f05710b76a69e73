declare module '../temple/messages' {
  interface GameProgress {
    woodProgress?: {
      /** Number of placed blocks by shape, and number of placements by the lines that they cleared. */
      blocks: Record<number, number>;
      lines: Record<number, number>;
      refresh: number;
      hold: number;
      revive: number;
      score: number;
      /** Number of rows dealt so far. */
      totalRefresh: number;
    };
  }
}

export {};
