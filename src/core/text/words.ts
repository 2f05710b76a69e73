import { GameModules } from '../modules/GameModules';
import { isRememberedTap } from '../records/PendingRequests';
import { Util } from '../util/Util';

/** A text for the player: the id of an operator's text, or our own as `() => say('…')`. */
export type Wording = number | string | (() => string);

/** Resolves a text, with {0}, {1}… replaced by the values. 0 means no text. */
export function text(words: Wording, ...values: unknown[]): string {
  if (words === 0) return '';
  if (typeof words !== 'function' && typeof words !== 'string') return Util.strformatByLangId(words, ...values);
  return Util.strformat(typeof words === 'string' ? words : words(), ...values);
}

/** A text with its values. They follow a text that has no placeholders: "还剩{0}次" and "剩余次数：" both work. */
export function withValues(words: Wording, ...values: unknown[]): string {
  const shown = text(words, ...values);
  return shown === text(words) ? shown + values.join('/') : shown;
}

/** Shows the player a short message that disappears by itself. */
export function tip(words: Wording, ...values: unknown[]): void {
  if (isRememberedTap()) return;
  if (typeof words !== 'function' && typeof words !== 'string')
    GameModules.UserTips?.showTipsByLangId(words, ...values);
  else GameModules.UserTips?.showTips(typeof words === 'string' ? words : words());
}
