import type { XY } from '../../../core/random/MathUtils';
import { distance } from './ways';

/** Sections with this duration in ms or less are skipped. */
const MOMENT = 1;

/** The movement of a character along a path, in px of the map. */
export class Walk {
  private from: XY = { x: 0, y: 0 };
  private to: XY = { x: 0, y: 0 };
  /** Duration of the current section in ms; 0 while the character stands. */
  private duration = 0;
  private time = 0;
  private speed = 0;
  private distance = 0;
  /** The remaining points, with the next one last. */
  private way: XY[] = [];

  get isMoving(): boolean {
    return this.duration > 0;
  }

  /** The remaining points, with the end first. */
  get rest(): readonly XY[] {
    return this.isMoving ? [...this.way, this.to] : [];
  }

  /** Starts to walk along the points, given with the end first, until `stop` px before the end. Returns false if no walk is necessary. */
  along({ x, y }: XY, way: readonly XY[], speed: number, stop: number): boolean {
    Object.assign(this, { way: [...way], speed, distance: stop });
    return this.next({ x, y }, 0);
  }

  stop(): void {
    this.duration = 0;
    this.way = [];
  }

  private msFor = (length: number): number => Math.ceil((length / this.speed) * 1000);

  /** Starts the next section. `spent` is the time in ms that has already passed in it. */
  private next(from: XY, spent: number): boolean {
    const { way, distance: stop } = this;
    this.duration = 0;
    const to = way.pop();
    if (!to) return false;
    const isLast = !way.length;
    const left = distance(from, way[0] ?? to) - stop;
    if (left <= 0 || this.msFor(left) <= MOMENT) {
      this.way = [];
      return false;
    }
    const length = distance(from, to);
    const share = isLast ? left / length : 1;
    const along = (a: number, b: number): number => (isLast && stop ? a + Math.round((b - a) * share) : b);
    this.from = from;
    this.to = { x: along(from.x, to.x), y: along(from.y, to.y) };
    this.duration = this.msFor(length * share);
    this.time = spent;
    if (this.duration > MOMENT) return true;
    this.stop();
    return false;
  }

  /** Returns the new position. */
  update(elapsed: number): [x: number, y: number] {
    const { from, to, duration } = this;
    this.time += elapsed;
    const share = Math.min(1, this.time / duration);
    if (share === 1) this.next(to, this.time - duration);
    return [from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share];
  }
}
