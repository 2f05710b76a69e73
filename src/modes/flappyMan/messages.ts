/** What the player has passed or collected: type 0 is a pipe, with 0 as `y` if it was hit; a higher type is a prop. */
export interface PassRecord {
  type: number;
  index: number;
  y: number;
}

declare module '../temple/messages' {
  interface GameProgress {
    flappyManProgress?: {
      level: number;
      piece: number;
      totalLevel: number;
      health: number;
      /** Score of the whole game. */
      score: number;
      progress: PassRecord[];
      /** Collected props by type. */
      item: Record<number, number>;
      /** Positions of the pipes where the player was revived. */
      revive: number[];
    };
  }
}
