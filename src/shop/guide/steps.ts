export enum GuideType {
  /** A hand points at something. */
  Point = 0,
  /** Dialog. */
  ABChat = 1,
}

/** Determines when the next step of a guide starts. */
export enum Interrupt {
  None = 0,
  /** When the window of the next step opens. */
  UntilOpen = 1,
  /** When the feature calls `continueGuide`. */
  UntilContinued = 2,
}
