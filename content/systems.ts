import { Compare, Measure } from '../src/core/ids';

/** The condition for a minimum player level. */
export const fromLevel = (level: number) => [{ type: Measure.Level, value: level, cond: Compare.AtLeast }];

/** The condition for a maximum level. */
export const untilLevel = (level: number) => [{ type: Measure.Level, value: level, cond: Compare.AtMost }];

/** The condition for a minimum age of the character in days (1: the first 24 hours), and a minimum level. */
export const fromDay = (day: number, level: number) => [
  { type: Measure.PlayerDay, value: day, cond: Compare.AtLeast },
  ...fromLevel(level),
];

/** The conditions for the poster of a new feature: it is unlocked, and the character is at most this many days old. */
export const newUntil = (day: number, system: number) => [
  { type: Measure.System, value: system, cond: Compare.Equal },
  { type: Measure.PlayerDay, value: day, cond: Compare.AtMost },
];

/** Days after which an event comes again. With shorter rounds, more events run at once than a player can follow. */
const ROUND = 70;

/** The calendar of an event that begins on this day after the opening of the world. `systems.test.ts` limits the number at once. */
export const eachRound = (from: number, days: number) => ({ from, days, pause: ROUND - days });

/** An entry in the calendar of new features, with its picture and the gift of that day. */
export const inCalendar = (order: number, poster: string, id: number, count: number) => ({
  order,
  banner: `poster_${poster}_png`,
  rewards: [{ type: 1, id, count }],
});
