import type { OpenInfo } from '../box/messages';

/** Somebody opens a box. */
export interface Opening extends OpenInfo {
  id: string;
  /** The creature that guards it; -1 for a boss that he has summoned. */
  index: number;
  speedUp: boolean;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    otherOpenBox: Opening;
    otherOpenSpeedUp: { id: string; speedUp: boolean };
  }
}
