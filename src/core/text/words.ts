import { GameModules } from '../modules/GameModules';
import { Util } from '../util/Util';

/** Words for the player: the number of an operator's text, or our own as `() => say('…')`. */
export type Wording = number | string | (() => string);

/** A text of the tables, or our own; values fill {0}, {1} … */
export function text(words: Wording, ...values: unknown[]): string {
  if (typeof words === 'number') return Util.strformatByLangId(words, ...values);
  return Util.strformat(typeof words === 'string' ? words : words(), ...values);
}

/** Tells the player something in passing: a text of the tables by its number, or the words themselves. */
export function tip(words: Wording, ...values: unknown[]): void {
  if (typeof words === 'number') GameModules.UserTips?.showTipsByLangId(words, ...values);
  else GameModules.UserTips?.showTips(typeof words === 'string' ? words : words());
}
