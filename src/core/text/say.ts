import { StringUtils } from './StringUtils';

/** Replacement texts of the current edition (language or market), by original text. */
let words: Readonly<Record<string, string>> = {};

export function learnWords(ofLanguage: Readonly<Record<string, string>>): void {
  words = ofLanguage;
}

/**
 * Returns a text in the current edition, with {0}, {1}… replaced by the values. The build collects the texts, so pass a literal, and only
 * inside a function: while modules load, the edition is not known yet.
 */
export const say = <Text extends string>(
  text: string extends Text ? 'a text that is written out' : Text,
  ...values: unknown[]
): string => StringUtils.Format(words[text] ?? text, ...values);
