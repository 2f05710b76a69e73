/** What the samples say, by the id that the first caller of a text got for it. */
export const words: Record<number, string> = {};

let last = 93_000_000;

/** Gives a text its id. */
export function say(text: string): number {
  words[++last] = text;
  return last;
}
