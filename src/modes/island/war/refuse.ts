import { text, tip } from '../../../core/text/words';

/** Says why something is impossible, if the player has asked for it. */
export function refuse(why: number, showTip: boolean, ...values: number[]): false {
  if (showTip) tip(text(why, ...values));
  return false;
}
