/**
 * A pipe that the player has passed or a prop that he has collected. `type` is 0 for pipes and higher for props. `y`
 * is 0 if the pipe was hit.
 */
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
      /** Prop type → number collected. */
      item: Record<number, number>;
      /** Positions of the pipes at which the player was revived. */
      revive: number[];
    };
  }
}
