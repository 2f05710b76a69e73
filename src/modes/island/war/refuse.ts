import { text, tip } from '../../../core/text/words';

/** Shows why an action is impossible, if `showTip` is set. */
export function refuse(why: number, showTip: boolean, ...values: number[]): false {
  if (showTip) tip(text(why, ...values));
  return false;
}
