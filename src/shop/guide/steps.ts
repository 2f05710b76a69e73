export enum GuideType {
  /** A hand points at something. */
  Point = 0,
  /** Dialog. */
  ABChat = 1,
}

/** What the next step waits for. */
export enum Interrupt {
  None = 0,
  /** Its window. */
  UntilOpen = 1,
  /** The feature, which calls `continueGuide`. */
  UntilContinued = 2,
}
