interface Waiting {
  urgency: () => number;
  start: () => void;
}

/** Limits the number of simultaneous downloads. The most urgent ones start first. */
export class Lanes {
  private readonly waiting: Waiting[] = [];
  private busy = 0;

  constructor(private readonly count: number) {}

  /** `urgency` is a function, because the urgency can change while the download waits. */
  run<T>(urgency: () => number, load: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      const start = () =>
        load()
          .then(resolve, reject)
          .finally(() => {
            this.busy--;
            this.next();
          });
      this.waiting.push({ urgency, start });
      this.next();
    });
  }

  private next(): void {
    while (this.busy < this.count && this.waiting.length) {
      const urgencies = this.waiting.map(({ urgency }) => urgency());
      const first = urgencies.indexOf(urgencies.reduce((most, urgency) => Math.max(most, urgency)));
      const [{ start }] = this.waiting.splice(first, 1);
      this.busy++;
      start();
    }
  }
}
