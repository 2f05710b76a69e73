import { type Fields, Refusal } from './Feature';

const MOST_SHOWN = 40;

/** Refuses a request, and names the value: only a faulty client sends one. */
const wrong = (value: unknown): never => {
  throw new Refusal(`参数错误：${JSON.stringify(value)?.slice(0, MOST_SHOWN)}`);
};

/** Returns a whole number within a range from an unchecked field. */
export const whole = (value: unknown, least: number, most: number): number =>
  Number.isInteger(value) && (value as number) >= least && (value as number) <= most ? (value as number) : wrong(value);

/** More than anybody owns, and small enough to multiply it by a price. */
const MOST_OWNED = 1e9;

/**
 * Returns an amount that the player chose. Windows offer as much as he owns or needs, so it has no other limit here. Compare it with his
 * goods before you create something for each piece.
 */
export const amount = (value: unknown): number => whole(value, 1, MOST_OWNED);

/** Reads a number with decimals, limited to a range. */
export const real = (value: unknown, least: number, most: number): number =>
  typeof value === 'number' && value >= least && value <= most ? value : wrong(value);

/** Returns a text of limited length. */
export const text = (value: unknown, most: number): string =>
  typeof value === 'string' && value.length <= most ? value : wrong(value);

/** A list of different whole numbers. */
export const ids = (value: unknown, most = 500): number[] => [
  ...new Set(list(value, most).map((id) => whole(id, -1e9, 1e9))),
];

export const list = (value: unknown, most: number): unknown[] =>
  Array.isArray(value) && value.length <= most ? value : wrong(value);

/** Returns the fields of an object in a field. A missing object has none. */
export const fieldsOf = (value: unknown): Fields => (typeof value === 'object' && value ? (value as Fields) : {});
