import { Refusal } from './Feature';

/** A whole number between two others, from a field that may hold anything. */
export function whole(value: unknown, least: number, most: number): number {
  if (!Number.isInteger(value) || (value as number) < least || (value as number) > most) throw new Refusal('参数错误');
  return value as number;
}

/** A text that is not too long. */
export function text(value: unknown, most: number): string {
  if (typeof value !== 'string' || value.length > most) throw new Refusal('参数错误');
  return value;
}

/** A list of different whole numbers. */
export function ids(value: unknown, most = 500): number[] {
  if (!Array.isArray(value) || value.length > most) throw new Refusal('参数错误');
  return [...new Set(value.map((id) => whole(id, -1e9, 1e9)))];
}
