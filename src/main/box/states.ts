/** States of the loop that opens boxes. */
export enum LoopState {
  Settle = 2,
  Wait = 3,
  Find = 4,
  Open = 5,
  Equip = 6,
  SummonBoss = 7,
}

/** Animation of the chest. */
export enum BoxAnimation {
  Waiting = 0,
  /** The chest opens, with a light for each quality above the lowest. */
  Opening = 1,
  /** A figure rises from it. */
  Figure = 2,
  Standing = 3,
  Selling = 4,
  None = 5,
}
