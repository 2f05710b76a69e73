import { type DisplayObject, Event } from '../../engine';

type Steps = Iterator<unknown, unknown, unknown>;

const isSteps = (value: unknown): value is Steps => {
  const steps = value as Partial<Generator> | null;
  return typeof steps === 'object' && !!steps?.next && !!steps.throw && !!steps.return;
};

/** Runs a generator and waits for each yielded promise. If it is bound to a display object, it pauses while the object is off the stage. */
export class Coroutine<T = unknown> {
  readonly promise: Promise<T>;
  /** Positive while the coroutine is running. Changes with every start and stop. */
  private runFlag = 0;
  private readonly itrList: Steps[];
  /** The promise of the last step. After a stop and restart, the coroutine waits for it again. */
  private waiting: Promise<unknown> | undefined;
  private lastValue: unknown;
  private resolve!: (value: T) => void;
  private reject!: (error: unknown) => void;

  constructor(
    steps: Steps,
    private readonly bindObj?: DisplayObject,
    start = true,
  ) {
    this.itrList = [steps];
    this.promise = new Promise((resolve, reject) => {
      this.resolve = resolve;
      this.reject = reject;
    });
    if (start) this.start();
  }

  start(): void {
    if (this.runFlag > 0) return;
    this.runFlag = 1 - this.runFlag;
    void this.run();
  }

  stop(): void {
    this.runFlag = this.runFlag > 0 ? -this.runFlag : this.runFlag - 1;
  }

  private async run(): Promise<void> {
    const flag = this.runFlag;
    try {
      for (;;) {
        if (this.waiting) {
          const value = await this.waiting;
          if (this.runFlag !== flag) return;
          this.waiting = undefined;
          this.take(value);
        }
        const steps = this.itrList.at(-1);
        if (!steps) break;
        if (this.bindObj && !this.bindObj.stage) {
          this.waitForStage(this.bindObj);
          return;
        }
        const { done, value } = steps.next(this.lastValue);
        if (done) this.itrList.pop();
        this.waiting = Promise.resolve(value);
      }
      this.resolve(this.lastValue as T);
    } catch (error) {
      this.itrList.length = 0;
      this.reject(error);
    }
  }

  /** A yielded generator runs to its end first, and its result is returned to the generator that yielded it. */
  private take(value: unknown): void {
    if (isSteps(value)) this.itrList.push(value);
    this.lastValue = isSteps(value) ? undefined : value;
  }

  private waitForStage(object: DisplayObject): void {
    this.stop();
    const noted = this.runFlag;
    object.once(Event.ADDED_TO_STAGE, () => {
      if (this.runFlag === noted) this.start();
    });
  }
}
