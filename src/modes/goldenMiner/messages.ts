/** An item brought up by the hook. */
export interface Catch {
  /** Level time of the throw in ms. */
  time: number;
  index: number;
  /** True if the item was blown up and has no value. */
  boom: boolean;
  /** An item from a bag. */
  param: number;
  /** Points. */
  count: number;
}

declare module '../temple/messages' {
  interface GameProgress {
    goldenMinerProgress?: {
      totalLevel: number;
      level: number;
      state: number;
      minePhase: { score: number; operates: Catch[]; time: number; revive: number };
      shopPhase: { item: { id: number; cost: number }[] };
    };
  }
}
