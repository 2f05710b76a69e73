/** 9 → 09 */
export const compTimeShow = (value: number): string => (value <= 9 ? `0${value}` : String(value));

/** "HH:MM:SS" without a limit for the hours. */
export const changTimeShow = (seconds: number): string =>
  [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60].map(compTimeShow).join(':');

/** "2025-2-5 09:00:00" in the device's time zone. */
export function getDateByTime(ms: number): string {
  const date = new Date(ms);
  // Months count from 0, hence the + 1. Month and day are not padded, unlike the time.
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('-');
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(compTimeShow).join(':')}`;
}

/** Truncates a number to `digits` decimals. */
export const toFixed = (value: number, digits: number): number => Math.floor(value * 10 ** digits) / 10 ** digits;

/**
 * The dots come on top of `length`: '1234567' becomes '123456...', which has nine characters.
 */
export const simplifyString = (text: string, length = 6): string =>
  text.length > length ? `${text.slice(0, length)}...` : text;

/**
 * `trim` also removes line breaks and the wide space U+3000, so a text of these counts as empty.
 */
export const checkStrIsEmptyOrWhitespace = (text: string): boolean => !text.trim();
