/** A taken block with its face, or the code of a tool with face -1. */
export interface Move {
  _id: number;
  type: number;
}

declare module '../temple/messages' {
  interface GameProgress {
    /** The moves since the last report. `sync` numbers the reports from 1. */
    curiosProgress?: { move: Move[]; sync: number };
  }
}
