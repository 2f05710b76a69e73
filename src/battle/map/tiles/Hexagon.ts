import type { XY } from '../../../core/random/MathUtils';
import { OddqDirection } from './CoordinateUtil';

/** Offset of the neighbour by direction, in outer radii horizontally and inner radii vertically. */
const NEIGHBOURS: Record<OddqDirection, [outer: number, inner: number]> = {
  [OddqDirection.LeftUp]: [-1.5, -1],
  [OddqDirection.RightUp]: [1.5, -1],
  [OddqDirection.Up]: [0, -2],
  [OddqDirection.Down]: [0, 2],
  [OddqDirection.LeftDown]: [-1.5, 1],
  [OddqDirection.RightDown]: [1.5, 1],
};

/** A flat-topped hexagon in pixels. */
export class Hexagon {
  constructor(
    readonly x: number,
    readonly y: number,
    readonly outerRadius: number,
  ) {}

  get innerRadius(): number {
    return (this.outerRadius * Math.sqrt(3)) / 2;
  }

  /** Centre of the neighbour in a direction. */
  getNeighbourPoint(direction: OddqDirection): XY {
    const [outer, inner] = NEIGHBOURS[direction];
    return { x: this.x + outer * this.outerRadius, y: this.y + inner * this.innerRadius };
  }
}
