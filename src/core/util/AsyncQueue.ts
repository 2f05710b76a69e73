/**
 * Holds steps in `tasks` and runs one at a time. Pushing only queues a step; `play` starts the
 * first one, and each `done` leads through `next` back to `play`, which passes the result on to
 * the following step. `running` serves as the lock, and its uuid ties a `done` to its own step.
 * When `play` finds the queue empty, it calls the completion callback.
 */
type Done = (value?: unknown) => void;
type Callback = (done: Done, params: unknown, result: unknown) => void;

interface AsyncTask {
  uuid: number;
  callbacks: Callback[];
  params: unknown;
}

/** Runs asynchronous steps one after another. Each step reports when it is finished. */
export class AsyncQueue {
  /**
   * Shared by all queues, so a uuid from one queue never matches a step of another.
   */
  private static _$uuid_count = 1;
  private tasks: AsyncTask[] = [];
  private running: AsyncTask | null = null;
  private complete: { callback: (...results: unknown[]) => void; owner: unknown } | null = null;
  private on = true;

  push(callback: Callback, params: unknown = null): number {
    return this.pushMulti(params, callback);
  }

  /** Runs several callbacks in parallel as one step, which ends with the last of them. */
  pushMulti(params: unknown, ...callbacks: Callback[]): number {
    const uuid = AsyncQueue._$uuid_count++;
    this.tasks.push({ uuid, callbacks, params });
    return uuid;
  }

  remove(uuid: number): void {
    if (this.running?.uuid === uuid) {
      console.warn('正在执行的任务不可以移除');
      return;
    }
    const at = this.tasks.findIndex((task) => task.uuid === uuid);
    if (at >= 0) this.tasks.splice(at, 1);
  }

  play(result: unknown = null): void {
    // Does nothing while a step runs, so callers may call it after every push.
    if (this.running || !this.on) return;
    const task = this.tasks.shift();
    if (!task) {
      // Only an array is passed on, spread into arguments: [1, 2] arrives as (1, 2), a single
      // value as no argument.
      this.complete?.callback.apply(this.complete.owner, Array.isArray(result) ? result : []);
      return;
    }
    // Must be set before the callbacks run. One that reports at once would otherwise be ignored by
    // `next`.
    this.running = task;
    const { uuid, callbacks, params } = task;
    if (callbacks.length === 1) {
      callbacks[0]((value) => this.next(uuid, value || null), params, result);
      return;
    }
    const results: unknown[] = [];
    const done: Done = (value) => {
      // Results are in the order of finishing, not in the order of the callbacks.
      results.push(value || null);
      if (results.length === callbacks.length) this.next(uuid, results);
    };
    for (const callback of callbacks) callback(done, params, result);
  }

  /** Finishes a step. Late or repeated calls are ignored. */
  next(uuid: number, result: unknown = null): void {
    if (this.running?.uuid !== uuid) {
      if (this.running) console.log(this.running);
      return;
    }
    // Has to be released first, or `play` would return at once.
    this.running = null;
    this.play(result);
  }

  step(): void {
    if (this.running) this.next(this.running.uuid);
  }

  setComplete(callback: (...results: unknown[]) => void, owner?: unknown): void {
    this.complete = { callback, owner };
  }

  /**
   * A step already under way cannot be interrupted, but its `done` no longer matches `running` and
   * has no effect.
   */
  clear(): void {
    this.tasks = [];
    this.running = null;
    this.complete = null;
  }

  get queues(): readonly AsyncTask[] {
    return this.tasks;
  }

  get size(): number {
    return this.tasks.length;
  }

  get enable(): boolean {
    return this.on;
  }

  set enable(value: boolean) {
    const before = this.on;
    this.on = value;
    if (value && !before && this.tasks.length) this.play();
  }

  get isProcessing(): boolean {
    return !!this.running;
  }

  get isStop(): boolean {
    return !this.running && !this.tasks.length;
  }

  get runningParams(): unknown {
    return this.running?.params ?? null;
  }

  /** Returns a function that runs the callback once, at its n-th call. */
  static excuteTimes(times: number, callback: () => void): () => void {
    let calls = 0;
    return () => {
      if (++calls === times) callback();
    };
  }
}
