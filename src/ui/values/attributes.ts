/** Attribute id → value. Missing attributes count as 0. */
export type Attributes = Record<string, number>;

/** Rules for summing attributes and calculating combat power. */
export interface AttributeRule {
  /** Attributes that this one increases by a rate in 1/10000. */
  linkId?: readonly number[];
  /** Combat power per point. */
  power?: number;
}

type Rules = Record<number | string, AttributeRule | undefined> | undefined;

/** Adds attributes, multiplied by `factor`, to `sum`. */
export function addAttributes(sum: Attributes, added: Attributes | null | undefined, factor = 1): Attributes {
  for (const [id, value] of Object.entries(added ?? {})) sum[id] = (sum[id] ?? 0) + value * factor;
  return sum;
}

/** Applies attributes that increase others, in place. All use the original values, so the order does not matter. */
export function raiseAttributes(attributes: Attributes, rules: Rules): Attributes {
  const gains: Attributes = {};
  for (const [id, rate] of Object.entries(attributes))
    for (const raised of rules?.[id]?.linkId ?? [])
      if (attributes[raised]) gains[raised] = (gains[raised] ?? 0) + (attributes[raised] * rate) / 10_000;
  return addAttributes(attributes, gains);
}

export function powerOfAttributes(attributes: Attributes, rules: Rules): number {
  const sum = Object.entries(attributes).reduce((sum, [id, value]) => sum + value * (rules?.[id]?.power ?? 0), 0);
  // Tolerance for rounding errors just below a whole number.
  return Math.floor(sum + 1e-6);
}
