import type { Stack } from '../../ui/rows';
import type { ColorCount } from './rules';

export interface DrawResult {
  id: number;
  rewards: Stack[];
  colorCount: ColorCount;
  /** Draws since the best pattern came last. */
  score: number;
  /** So many gourds hide their colour at first. */
  special: number;
  records: Record<number, number>;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** What a draw has brought. News of the activity follow, without rewards. */
    gourdDraw: DrawResult;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_FULU_DRAW_RESULT: [result: DrawResult];
  }
}
