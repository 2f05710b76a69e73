/** How much somebody may ask: many things at once, after that at an even pace. */
export class Pace {
  private credit: number;
  private since = 0;

  constructor(
    private readonly burst: number,
    private readonly aSecond: number,
  ) {
    this.credit = burst;
  }

  /** False when he asks too fast. */
  allow(now: number): boolean {
    this.credit = Math.min(this.burst, this.credit + (Math.max(0, now - this.since) / 1000) * this.aSecond);
    this.since = now;
    return --this.credit >= 0;
  }
}
