const FACTOR = 7;

/** A number that notices when something other than the game has changed it in memory. It then keeps its true value. */
export class AntiCheatNumber {
  private readonly salt = 1 + Math.floor(Math.random() * 1e6);
  private plain = 0;
  private sealed = 0;

  constructor(
    private readonly report: () => void,
    value = 0,
  ) {
    this.value = value;
  }

  get value(): number {
    if (this.plain * FACTOR + this.salt !== this.sealed) {
      this.plain = (this.sealed - this.salt) / FACTOR;
      this.sealed = this.plain * FACTOR + this.salt;
      this.report();
    }
    return this.plain;
  }

  set value(value: number) {
    this.plain = value;
    this.sealed = value * FACTOR + this.salt;
  }
}
