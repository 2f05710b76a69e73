import { Ease } from '../../engine';
import type { Spot } from './RadarEdge';

/** A corner of a polygon on its way to another place. */
export class RadarUpdateAnimationData {
  private start: Spot = { x: 0, y: 0 };
  private target: Spot = { x: 0, y: 0 };
  private totalTime = 0;
  private timer = 0;

  constructor(
    readonly radarIndex: number,
    /** The axis. */
    readonly dataIndex: number,
  ) {}

  /** Begins anew, from wherever the corner is now. */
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
