import { frame } from '../../engine';

/** Lends objects until the next frame, so that frequently called code creates none. */
export class AutoReleaseBase<T extends object, Args extends unknown[] = []> {
  private readonly _pool: T[] = [];
  private readonly _autoReleasePool: T[] = [];

  constructor(private readonly _cls: new (...args: Args) => T) {}

  /** Called before an object is reused. */
  protected onCreate?(object: T, ...args: Args): void;
  protected onRelease?(object: T): void;

  create(...args: Args): T {
    const free = this._pool.pop();
    if (free) this.onCreate?.(free, ...args);
    const object = free ?? new this._cls(...args);
    if (!this._autoReleasePool.length) frame.start(this.release, this);
    this._autoReleasePool.push(object);
    return object;
  }

  private release(): undefined {
    frame.stop(this.release, this);
    for (let object = this._autoReleasePool.pop(); object; object = this._autoReleasePool.pop()) {
      this.onRelease?.(object);
      this._pool.push(object);
    }
  }
}
