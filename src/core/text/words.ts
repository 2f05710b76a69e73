import { GameModules } from '../modules/GameModules';
import { Util } from '../util/Util';

/** A text of the tables; values fill {0}, {1} … */
export const text = (id: number, ...values: unknown[]): string => Util.strformatByLangId(id, ...values);

/** Tells the player something in passing: a text of the tables by its number, or the words themselves. */
export function tip(words: Wording | string, ...values: unknown[]): void {
  if (typeof words === 'number') GameModules.UserTips?.showTipsByLangId(words, ...values);
  else GameModules.UserTips?.showTips(typeof words === 'string' ? words : words());
}

/** Words for the player: the number of an operator's text, or a text of our own as `() => say('…')`. */
export type Wording = number | (() => string);
export const wording = (words: Wording): string => (typeof words === 'function' ? words() : text(words));
