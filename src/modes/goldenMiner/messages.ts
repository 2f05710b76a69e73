/** An item brought up by the hook. */
export interface Catch {
  /** Level time in ms at which the hook was thrown. */
  time: number;
  index: number;
  /** True if the item was blown up and has no value. */
  boom: boolean;
  /** Id of the item that was in a bag. */
  param: number;
  /** Points for the item. */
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
