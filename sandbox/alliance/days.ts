import { dayOf, startOfDay } from '../core/days';

const HOUR = 3_600_000;
/** By then everybody has done what he does on a day. */
const EVENING = 20;
const [STEPS, BY_PERSON, BY_DAY, BY_DEED] = [1009, 7919, 104_729, 433];

/** When on this day somebody whom nobody plays does something, by the number of the deed. It is always the same moment. */
export function momentOf(now: number, id: string, deed: number): number {
  const turn = (Number(id.slice(-6)) * BY_PERSON + dayOf(now) * BY_DAY + deed * BY_DEED) % STEPS;
  return startOfDay(now) + (turn / STEPS) * EVENING * HOUR;
}
