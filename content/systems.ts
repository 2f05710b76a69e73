import { Compare, Measure } from '../src/core/ids';

/** The condition that a player has reached a level. */
export const fromLevel = (level: number) => [{ type: Measure.Level, value: level, cond: Compare.AtLeast }];

/** A place in the calendar of what opens when, with its picture and the gift of the day on which it opens. */
export const inCalendar = (order: number, poster: string, id: number, count: number) => ({
  order,
  banner: `poster_${poster}_png`,
  rewards: [{ type: 1, id, count }],
});
