import { GameConst } from '../../core/constants/GameConst';

interface Runner {
  x: number;
  readonly width: number;
}

/** A lane over the screen, with what runs in it from right to left, the oldest first. */
export class MarqueeLine<Cell extends Runner = Runner> {
  readonly cellList: Cell[] = [];

  constructor(readonly nodeY: number) {}

  /** So much is free at its right end. */
  roomIn(width: number): number {
    const last = this.cellList.at(-1);
    return last ? width - last.x - last.width : Number.POSITIVE_INFINITY;
  }
}

/** The emptiest lane that can take another line. */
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
