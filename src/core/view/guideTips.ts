import { tip } from '../text/words';

/** Guide id → text id of the message, for guides that only show a message. */
const TIPS: Record<number, number> = {
  70010: 30032702,
  70030: 30032703,
  70040: 30032704,
  70020: 30032705,
  1028: 0,
  2000: 30032706,
};
const WITH_VALUE = 70040;

/** Returns false for an unknown guide. */
export function showGuideTip(index: number, value: unknown): boolean {
  if (!(index in TIPS)) {
    console.warn('not def goto index => ', index);
    return false;
  }
  if (TIPS[index]) tip(TIPS[index], ...(index === WITH_VALUE ? [value] : []));
  return true;
}
