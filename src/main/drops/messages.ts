import type { OpenInfo } from '../box/messages';

/** Another player opens a box. */
export interface Opening extends OpenInfo {
  id: string;
  /** Monster that guards the box; −1 for a summoned boss. */
  index: number;
  speedUp: boolean;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    otherOpenBox: Opening;
    otherOpenSpeedUp: { id: string; speedUp: boolean };
  }
}
