import { text } from './fields';

/** A few words that no name and no message may hold; the operator's own service knows more. */
const FORBIDDEN = ['外挂', '代练', '刷钻', '加微信', '客服'];
/** Invisible characters, and those that change the text direction. */
const INVISIBLE = /\p{C}/u;

/** Whether a text is free of forbidden words. Also finds words split by spaces or dots. */
export function isClean(text: string): boolean {
  const plain = text.normalize('NFKC').replace(/[^\p{L}\p{N}]/gu, '');
  return !FORBIDDEN.some((word) => plain.includes(word));
}

/** Returns the trimmed name in a field, or undefined if it is not allowed. `most`: maximum length in UTF-16 units. */
export function nameIn(value: unknown, most: number): string | undefined {
  const name = text(value, 100).trim();
  return name && name.length <= most && !INVISIBLE.test(name) && isClean(name) ? name : undefined;
}
