/** Numbers from here on belong to `words`. */
export const FIRST = 1_000_000_000;
const RANGE = 999_999_937;

/** Every text that has a number here. The build adds them to the texts. */
export const spoken: Record<number, string> = {};

/**
 * The number of a text, for any column that names a text by its number: `name: words('草原')`. The number is made from the text
 * itself, so nobody counts, and equal texts are one. `{0}` stands for a value that the game fills in.
 */
export function words(text: string): number {
  let hash = 0;
  for (const sign of text) hash = (hash * 1_000_003 + sign.codePointAt(0)!) % RANGE;
  const number = FIRST + hash;
  spoken[number] ??= text;
  if (spoken[number] !== text)
    throw new Error(`"${text}" and "${spoken[number]}" get the same number. Change one of them a little.`);
  return number;
}
