/** Attribute id → value. What is missing counts as 0. */
export type Attributes = Record<string, number>;

/** What sums and power need to know of an attribute. */
export interface AttributeRule {
  /** The attributes that this one raises, in ten-thousandths of what they are. */
  linkId?: readonly number[];
  /** What one of it adds to the combat power. */
  power?: number;
}

type Rules = Record<number | string, AttributeRule | undefined> | undefined;

/** Adds maps up, each of the further ones as often as its factor says. */
export function addAttributes(sum: Attributes, added: Attributes | null | undefined, factor = 1): Attributes {
  for (const [id, value] of Object.entries(added ?? {})) sum[id] = (sum[id] ?? 0) + value * factor;
  return sum;
}

/** Lets the attributes that raise others do so, in place. All of them look at the values from before, so their order means nothing. */
export function raiseAttributes(attributes: Attributes, rules: Rules): Attributes {
  const gains: Attributes = {};
  for (const [id, rate] of Object.entries(attributes))
    for (const raised of rules?.[id]?.linkId ?? [])
      if (attributes[raised]) gains[raised] = (gains[raised] ?? 0) + (attributes[raised] * rate) / 10_000;
  return addAttributes(attributes, gains);
}

export function powerOfAttributes(attributes: Attributes, rules: Rules): number {
  const sum = Object.entries(attributes).reduce((sum, [id, value]) => sum + value * (rules?.[id]?.power ?? 0), 0);
  // What adds up to a whole number must not end just below it.
  return Math.floor(sum + 1e-6);
}
