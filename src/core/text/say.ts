import { StringUtils } from './StringUtils';

/** What this edition writes in place of the texts in the code. */
let words: Readonly<Record<string, string>> = {};

export function learnWords(ofLanguage: Readonly<Record<string, string>>): void {
  words = ofLanguage;
}

/**
 * A text that the player reads, in the words of his edition; values fill {0}, {1} … The build collects what stands in the
 * quotes, so it must be written out, and inside a function: while the files load, no edition is known yet.
 */
export const say = <Text extends string>(
  text: string extends Text ? 'a text that is written out' : Text,
  ...values: unknown[]
): string => StringUtils.Format(words[text] ?? text, ...values);
