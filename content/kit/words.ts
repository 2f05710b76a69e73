/** Text ids from here on are created by `words`. */
export const FIRST = 1_000_000_000;
const RANGE = 999_999_937;

/** All texts with an id from `words`. The build adds them to the text table. */
export const spoken: Record<number, string> = {};

/**
 * Returns the id of a text, for table columns that contain text ids: `name: words('草原')`. The id is calculated from the text, so equal
 * texts have the same id. `{0}` is replaced with a value by the game.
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
