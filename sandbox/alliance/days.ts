import { DAY, dayOf, startOfDay } from '../core/days';

const HOUR = 3_600_000;
/** Hour by which every bot has finished its daily actions. */
const EVENING = 20;
const [STEPS, BY_PERSON, BY_DAY, BY_DEED] = [1009, 7919, 104_729, 433];

/** Time on a day at which every bot has finished its daily actions. */
export const eveningOf = (day: number): number => startOfDay(day * DAY) + EVENING * HOUR;

/** Time of day at which a bot performs an action. The same inputs always give the same time. */
export function momentOf(now: number, id: string, deed: number): number {
  const turn = (Number(id.slice(-6)) * BY_PERSON + dayOf(now) * BY_DAY + deed * BY_DEED) % STEPS;
  return startOfDay(now) + (turn / STEPS) * EVENING * HOUR;
}
