import { DAY, dayOf, startOfDay } from '../../core/dates/days';
import { TemplePart } from './messages';

// Schedule of the events on the square, shared with the local server.

const [MINUTE, HOUR] = [60_000, 3_600_000];
/** Hour of the day with fireworks all the time. Every other hour begins with some minutes of them. */
const EVENING = 20;
const HOURLY = 10 * MINUTE;

/** A bet fight every ten minutes: betting, the fight, its result, and a pause. */
export const GUESS_PERIOD = 10 * MINUTE;
const [BETS_END, RESULT_ENDS] = [5 * MINUTE, 7 * MINUTE];

export interface Opening {
  state: number;
  /** End of this state in ms. */
  endTime: number;
}

/** Number of the current bet fight. */
export const guessNumber = (now: number): number => Math.floor(now / GUESS_PERIOD);

function guess(now: number): Opening {
  const start = guessNumber(now) * GUESS_PERIOD;
  const passed = now - start;
  if (passed < BETS_END) return { state: 1, endTime: start + BETS_END };
  if (passed < RESULT_ENDS) return { state: 2, endTime: start + RESULT_ENDS };
  return { state: 0, endTime: start + GUESS_PERIOD };
}

function fireworks(now: number): Opening {
  const hour = Math.floor((now - startOfDay(now)) / HOUR);
  const start = startOfDay(now) + hour * HOUR;
  if (hour === EVENING) return { state: 1, endTime: start + HOUR };
  return now - start < HOURLY ? { state: 1, endTime: start + HOURLY } : { state: 0, endTime: start + HOUR };
}

/** 1970-01-01 was a Thursday. */
const weekday = (now: number): number => (dayOf(now) + 4) % 7;

function weekend(now: number): Opening {
  const day = weekday(now);
  const isOpen = day === 0 || day === 6;
  const daysLeft = isOpen ? (day === 6 ? 2 : 1) : 6 - day;
  return { state: isOpen ? 1 : 0, endTime: startOfDay(now) + daysLeft * DAY };
}

const allDay = (now: number): Opening => ({ state: 1, endTime: startOfDay(now) + DAY });

export const schedule: Partial<Record<TemplePart, (now: number) => Opening>> = {
  [TemplePart.Tasks]: allDay,
  [TemplePart.Firework]: fireworks,
  [TemplePart.Arena]: allDay,
  [TemplePart.Guess]: guess,
  [TemplePart.FestivalFirework]: weekend,
  [TemplePart.FestivalGift]: weekend,
};
