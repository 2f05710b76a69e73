import { GameConst } from '../../core/constants/GameConst';
import type { MarqueeCell } from './MarqueeCell';

/** A lane, with what runs in it, the oldest first. */
export class MarqueeLine {
  readonly cellList: MarqueeCell[] = [];

  constructor(readonly nodeY: number) {}

  /** So much is free at its right end. */
  roomIn(width: number): number {
    const last = this.cellList.at(-1);
    return last ? width - last.x - last.width : Number.POSITIVE_INFINITY;
  }
}

/** The emptiest lane that can take another line. */
export function freeLine(lines: readonly MarqueeLine[], width: number): MarqueeLine | undefined {
  const free = lines.filter((line) => line.roomIn(width) >= GameConst.MarqueeHoriGap);
  return free.reduce<MarqueeLine | undefined>(
    (best, line) => (best && best.roomIn(width) >= line.roomIn(width) ? best : line),
    undefined,
  );
}
