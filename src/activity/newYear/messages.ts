import type { Stack } from '../../ui/rows';

/** Result of a draw with the updated counters. */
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
