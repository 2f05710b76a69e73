import type { Attributes } from '../../ui/values/attributes';

/** An attribute of a list; the best chance of a fighter is marked. */
export interface KeyAttribute {
  attr: { id: number; val: number };
  isMax: boolean;
}

const BASE = [1, 2, 3, 4, 5, 6];
const CHANCES = [101, 102, 103, 104, 105, 106];

/** The twelve attributes used to compare fighters. */
export function keyAttributes(attributes: Attributes): KeyAttribute[] {
  const valueOf = (id: number): number => attributes[id] ?? 0;
  const best = CHANCES.reduce((found, id) => (valueOf(id) > valueOf(found) ? id : found), 0);
  return [...BASE, ...CHANCES].map((id) => ({ attr: { id, val: valueOf(id) }, isMax: id === best }));
}
