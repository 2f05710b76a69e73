import type { Stack } from '../../ui/rows';
import type { ColorCount } from './rules';

export interface DrawResult {
  id: number;
  rewards: Stack[];
  colorCount: ColorCount;
  /** Number of draws since the last best combination. */
  score: number;
  /** Number of gourds with an initially hidden colour. */
  special: number;
  records: Record<number, number>;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** Result of a draw. The activity's update follows, without rewards. */
    gourdDraw: DrawResult;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_FULU_DRAW_RESULT: [result: DrawResult];
  }
}
