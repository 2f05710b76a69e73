import { GameConst } from '../../core/constants/GameConst';

interface Runner {
  x: number;
  readonly width: number;
}

/** A lane of scrolling messages. They move from right to left; `cellList` has the oldest first. */
export class MarqueeLine<Cell extends Runner = Runner> {
  readonly cellList: Cell[] = [];

  constructor(readonly nodeY: number) {}

  /** Free width in px at the right end of the lane. */
  roomIn(width: number): number {
    const last = this.cellList.at(-1);
    return last ? width - last.x - last.width : Number.POSITIVE_INFINITY;
  }
}

/** The emptiest lane that has room for another message. */
export function freeLine<Line extends MarqueeLine>(
  lines: readonly Line[],
  width: number,
  gap: number = GameConst.MarqueeHoriGap,
): Line | undefined {
  const free = lines.filter((line) => line.roomIn(width) >= gap);
  return free.reduce<Line | undefined>(
    (best, line) => (best && best.roomIn(width) >= line.roomIn(width) ? best : line),
    undefined,
  );
}
