import { Ease } from '../../engine';
import type { Spot } from './RadarEdge';

/** Animation of a polygon's corner to a new position. */
export class RadarUpdateAnimationData {
  private start: Spot = { x: 0, y: 0 };
  private target: Spot = { x: 0, y: 0 };
  private totalTime = 0;
  private timer = 0;

  constructor(
    readonly radarIndex: number,
    /** Index of the axis. */
    readonly dataIndex: number,
  ) {}

  /** Restarts the animation from the current position. */
  updateTarget({ x, y }: Spot, target: Spot, duration: number): void {
    this.start = { x, y };
    this.target = target;
    this.totalTime = duration;
    this.timer = 0;
  }

  update(elapsed: number): void {
    this.timer += elapsed;
  }

  get current(): Spot {
    const { start, target } = this;
    const p = Ease.backInOut(Math.min(1, this.timer / this.totalTime));
    return { x: start.x + (target.x - start.x) * p, y: start.y + (target.y - start.y) * p };
  }

  checkFinish(): boolean {
    return this.timer >= this.totalTime;
  }
}
