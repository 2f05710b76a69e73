interface Waiting {
  urgency: () => number;
  start: () => void;
}

/** Lets so many files be on their way at a time, the most urgent first. */
export class Lanes {
  private readonly waiting: Waiting[] = [];
  private busy = 0;

  constructor(private readonly count: number) {}

  /** How urgent something is can change while it waits. */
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
