const WEEK = 7 * 86_400_000;
/** A Monday. All events with fixed dates go on until then; to continue them, change it here. */
const END = Date.parse('2035-12-24T00:00:00+08:00');

/** Number of weeks from a time in ms until the end of all calendars. */
export const weeksFrom = (first: number): number => Math.ceil((END - first) / WEEK);
