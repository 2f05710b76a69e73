/** Rate limit: allows a burst, then an even rate. */
export class Pace {
  private credit: number;
  private since = 0;

  constructor(
    private readonly burst: number,
    private readonly aSecond: number,
  ) {
    this.credit = burst;
  }

  /** Returns false if the limit is exceeded. */
  allow(now: number): boolean {
    this.credit = this.creditAt(now);
    this.since = now;
    if (this.credit < 1) return false;
    this.credit--;
    return true;
  }

  private creditAt(now: number): number {
    return Math.min(this.burst, this.credit + (Math.max(0, now - this.since) / 1000) * this.aSecond);
  }

  isFull(now: number): boolean {
    return this.creditAt(now) >= this.burst;
  }
}

const MOST_KNOWN = 10_000;

/** A separate rate limit for each account or address. */
export class Paces<Who> {
  private readonly known = new Map<Who, Pace>();

  constructor(
    private readonly burst: number,
    private readonly aSecond: number,
  ) {}

  of(who: Who, now: number): Pace {
    const pace = this.known.get(who) ?? new Pace(this.burst, this.aSecond);
    if (this.known.size > MOST_KNOWN) this.forgetPatient(now);
    this.known.set(who, pace);
    return pace;
  }

  private forgetPatient(now: number): void {
    for (const [who, pace] of this.known) if (pace.isFull(now)) this.known.delete(who);
  }

  forget(who: Who): void {
    this.known.delete(who);
  }
}
