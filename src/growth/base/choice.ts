export interface MaterialRules<Item> {
  /** What tells one from another, also after it has changed. */
  keyOf(item: Item): number;
  /** How many materials the main piece takes at most. */
  most(main: Item): number;
  /** Whether something can be a material for it. */
  fits(main: Item, item: Item): boolean;
  /** Whether something can be the main piece; everything can when nothing is said. */
  leads?(item: Item): boolean;
  /** Why this one cannot be used up: the id of a tip, or nothing. */
  refusal?(item: Item): number | undefined;
}

/** A main piece and what is used up for it: merging, replacing, swallowing. It knows no window, and records may change below it. */
export class MaterialChoice<Item> {
  private mainKey: number | undefined;
  private keys: number[] = [];

  constructor(
    private readonly rules: MaterialRules<Item>,
    /** All that the player has. */
    private readonly items: () => readonly Item[],
  ) {}

  private find(key: number | undefined): Item | undefined {
    return key === undefined ? undefined : this.items().find((item) => this.rules.keyOf(item) === key);
  }

  get main(): Item | undefined {
    return this.find(this.mainKey);
  }

  /** In the order in which they were chosen. What the player has no more is no longer among them. */
  get materials(): Item[] {
    return this.keys.map((key) => this.find(key)).filter((item) => item !== undefined);
  }

  get isFull(): boolean {
    const { main } = this;
    return !!main && this.materials.length >= this.rules.most(main);
  }

  has(item: Item): boolean {
    return this.keys.includes(this.rules.keyOf(item));
  }

  /** What can be chosen next: main pieces first, then materials for the one that is chosen. */
  get candidates(): Item[] {
    const { main, rules } = this;
    if (!main) return this.items().filter((item) => rules.leads?.(item) !== false);
    return this.items().filter((item) => rules.keyOf(item) !== this.mainKey && rules.fits(main, item));
  }

  /** A tap on something: it becomes the main piece, or comes to the materials, or leaves them. Answers the tip when it cannot. */
  tap(item: Item): number | undefined {
    const { main, rules } = this;
    const key = rules.keyOf(item);
    if (!main) {
      if (rules.leads?.(item) === false) return undefined;
      this.reset();
      this.mainKey = key;
    } else if (this.keys.includes(key)) this.keys = this.keys.filter((each) => each !== key);
    else if (key !== this.mainKey && rules.fits(main, item)) {
      const refusal = rules.refusal?.(item);
      if (refusal !== undefined) return refusal;
      if (!this.isFull) this.keys = [...this.materials.map(rules.keyOf), key];
    }
    return undefined;
  }

  /** Takes the first ones that can be used, as many as still fit. */
  fill(): void {
    for (const item of this.candidates)
      if (this.main && !this.isFull && !this.has(item) && this.rules.refusal?.(item) === undefined) this.tap(item);
  }

  reset(): void {
    this.mainKey = undefined;
    this.keys = [];
  }
}
