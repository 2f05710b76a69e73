export interface MaterialRules<Item> {
  /** Unique key of an item that stays the same when the item changes. */
  keyOf(item: Item): number;
  /** Maximum number of materials for a main item. */
  most(main: Item): number;
  /** Whether an item can be used as a material. */
  fits(main: Item, item: Item): boolean;
  /** Whether an item can be the main one. Default: always. */
  leads?(item: Item): boolean;
  /** Text id of the reason why an item cannot be consumed; undefined if it can. */
  refusal?(item: Item): number | undefined;
}

/**
 * The selection of a main item and the materials to use for it, for merging, replacing or absorbing. Independent of windows. The items may
 * change meanwhile.
 */
export class MaterialChoice<Item> {
  private mainKey: number | undefined;
  private keys: number[] = [];

  constructor(
    private readonly rules: MaterialRules<Item>,
    /** Returns all items of the player. */
    private readonly items: () => readonly Item[],
  ) {}

  private find(key: number | undefined): Item | undefined {
    return key === undefined ? undefined : this.items().find((item) => this.rules.keyOf(item) === key);
  }

  get main(): Item | undefined {
    return this.find(this.mainKey);
  }

  /** Selected materials in order. Skips items that no longer exist. */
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

  /** Selectable items: main items, or materials for the selected main item. */
  get candidates(): Item[] {
    const { main, rules } = this;
    if (!main) return this.items().filter((item) => rules.leads?.(item) !== false);
    return this.items().filter((item) => rules.keyOf(item) !== this.mainKey && rules.fits(main, item));
  }

  /**
   * Handles a tap on an item: selects it as the main item or as a material, or deselects it. Returns the text id of the reason if this is
   * not possible.
   */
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

  /** Selects the first suitable materials up to the maximum. `items` can set another order. */
  fill(items: readonly Item[] = this.items()): void {
    for (const item of items)
      if (this.main && !this.isFull && !this.has(item) && this.rules.refusal?.(item) === undefined) this.tap(item);
  }

  reset(): void {
    this.mainKey = undefined;
    this.keys = [];
  }
}
