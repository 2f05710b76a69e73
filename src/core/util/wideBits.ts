/** Numbers above 32 bits are processed in parts of 30 bits. */
export const SAFE_NUM_BASE = 2 ** 30;

type Operation = (a: number, b: number) => number;

const OPERATIONS: Record<number, Operation> = { 1: (a, b) => a & b, 2: (a, b) => a | b, 3: (a, b) => a ^ b };

/** Splits a number into its parts, lowest first. 0 gives an empty list. */
export function splitNumber(value: number): number[] {
  const parts: number[] = [];
  for (let rest = value; rest > 0; rest = Math.floor(rest / SAFE_NUM_BASE)) parts.push(rest % SAFE_NUM_BASE);
  return parts;
}

export const combineParts = (parts: readonly number[]): number =>
  parts.reduceRight((value, part) => value * SAFE_NUM_BASE + part, 0);

/** Bitwise operation on large numbers. `operation`: 1 and, 2 or, 3 xor; otherwise returns 0. */
export function safeNumberOperation(a: number, b: number, operation: number): number {
  const apply = OPERATIONS[operation];
  if (!apply) return 0;
  if (a <= SAFE_NUM_BASE && b <= SAFE_NUM_BASE) return apply(a, b);
  const left = splitNumber(a);
  const right = splitNumber(b);
  return combineParts(
    Array.from({ length: Math.max(left.length, right.length) }, (_, i) => apply(left[i] ?? 0, right[i] ?? 0)),
  );
}

export const safeNumberAnd = (a: number, b: number): number => safeNumberOperation(a, b, 1);
export const safeNumberOr = (a: number, b: number): number => safeNumberOperation(a, b, 2);
export const safeNumberXor = (a: number, b: number): number => safeNumberOperation(a, b, 3);

/** Exact as long as the result is below 2^53. */
export const safeNumberLeftShift = (value: number, bits: number): number => value * 2 ** bits;
export const safeNumberRightShift = (value: number, bits: number): number => Math.floor(value / 2 ** bits);
