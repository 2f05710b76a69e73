import type { Stack } from '../../ui/rows';

/** What a draw has brought, and how far the player is now. */
export interface Drawn {
  id: number;
  rewards: Stack[];
  records: Record<number, number>;
  score: number;
  record: number;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    newYearDraw: Drawn;
  }
}
declare module '../../core/bus/MessageDef' {
  interface Events {
    NEWYEAR_DRAW_UPDATE: [drawn: Drawn];
  }
}
