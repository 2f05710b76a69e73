import type { XY } from '../../../core/random/MathUtils';
import { OddqDirection } from './CoordinateUtil';

/** By direction: how many radii to the side, and how many to a side's middle up or down. */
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

  /** The centre of the one that touches it. */
  getNeighbourPoint(direction: OddqDirection): XY {
    const [outer, inner] = NEIGHBOURS[direction];
    return { x: this.x + outer * this.outerRadius, y: this.y + inner * this.innerRadius };
  }
}
