import { GameModules } from '../modules/GameModules';
import { text } from '../text/words';
import { startOfDay } from './days';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
/** The game's days and weeks use UTC+8, regardless of the player's time zone. */
const ZONE = 8 * HOUR;

const two = (value: number): string => String(value).padStart(2, '0');
const word = (id: number): string => text(id);

const UNITS = [
  { length: DAY, word: 30020044 }, // 天
  { length: HOUR, word: 30020045 }, // 时
  { length: MINUTE, word: 30020046 }, // 分
  { length: SECOND, word: 30020047 }, // 秒
];

/**
 * Formats a duration with the units between two indices and skips units that are zero. The first number is not padded, later ones have two
 * digits.
 */
function inWords(ms: number, from: number, to: number): string {
  let rest = ms;
  let text = '';
  for (const { length, word: id } of UNITS.slice(from, to + 1)) {
    const value = Math.floor(rest / length);
    if (value <= 0) continue;
    rest -= value * length;
    text += (text ? two(value) : value) + word(id);
  }
  return text;
}

/** "HH:MM:SS" without a limit for the hours. */
function clock(ms: number): string {
  const seconds = Math.floor(Math.max(0, ms) / SECOND);
  return `${two(Math.floor(seconds / 3600))}:${two(Math.floor(seconds / 60) % 60)}:${two(seconds % 60)}`;
}

const daysAndClock = (ms: number): string =>
  ms < DAY ? clock(ms) : `${Math.floor(ms / DAY)}${word(UNITS[0].word)}${clock(ms % DAY)}`;

/** "YYYY-MM-DD HH:MM:SS" */
function dateAndTime(ms: number): string {
  const date = new Date(ms);
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-');
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`;
}

type Format = (ms: number, parts?: number) => string;

/** Formats durations and timestamps. The caller passes the time, normally from the server's clock. */
export class DateUtils {
  static readonly MS_PER_SECOND = SECOND;
  static readonly MS_PER_MINUTE = MINUTE;
  static readonly MS_PER_HOUR = HOUR;
  static readonly MS_PER_DAY = DAY;
  static readonly MONTH_LIST = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

  // Codes for `getFormatBySecond`: 4 selects `format_4`.
  static readonly TIME_FORMAT_1 = 1;
  static readonly TIME_FORMAT_2 = 2;
  static readonly TIME_FORMAT_3 = 3;
  static readonly TIME_FORMAT_4 = 4;
  static readonly TIME_FORMAT_5 = 5;
  static readonly TIME_FORMAT_6 = 6;
  static readonly TIME_FORMAT_7 = 7;
  static readonly TIME_FORMAT_8 = 8;
  static readonly TIME_FORMAT_9 = 9;
  static readonly TIME_FORMAT_11 = 11;
  static readonly TIME_FORMAT_14 = 14;
  static readonly TIME_FORMAT_15 = 15;
  static readonly TIME_FORMAT_23 = 23;
  static readonly TIME_FORMAT_24 = 24;
  static readonly TIME_FORMAT_25 = 25;
  static readonly TIME_FORMAT_26 = 26;

  private static readonly m_StrToDate = new Map<string, Date>();

  /** Returns an empty text for an unknown code. */
  static getFormatBySecond(seconds: number, code = DateUtils.TIME_FORMAT_1, parts = 2): string {
    if (!(`TIME_FORMAT_${code}` in DateUtils)) return '';
    const formats = DateUtils as unknown as Record<string, Format>;
    return formats[`format_${code}`](seconds * SECOND, parts);
  }

  static GetFormatSecond = DateUtils.getFormatBySecond;
  static formatTimeNum = two;
  static Getdatanumber = two;

  // ---- durations in ms

  /** "HH:MM:SS" without a limit for the hours. */
  static format_1 = clock;
  static format_9 = clock;
  static format_11 = clock;
  static format_15 = clock;

  /** "MM:SS" without a limit for the minutes. */
  static format_3(ms: number): string {
    const seconds = Math.floor(Math.max(0, ms) / SECOND);
    return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;
  }

  /** The largest non-zero unit and the one below it, with unit words. */
  static format_4(ms: number): string {
    const largest = UNITS.findIndex(({ length }) => ms >= length);
    return largest < 0 ? `0${word(UNITS[3].word)}` : inWords(ms, largest, largest + 1);
  }
  static format_7 = DateUtils.format_4;
  static format_23 = DateUtils.format_4;

  /** Formats with unit words, or with one separator between the numbers. Skips units that are zero, except the seconds. */
  static FormatType5(ms: number, parts = 2, separator = ''): string {
    let rest = ms;
    let text = '';
    for (const { length, word: id } of UNITS.slice(Math.max(0, 4 - parts), 3)) {
      const value = Math.floor(rest / length);
      if (value <= 0) continue;
      rest -= value * length;
      text += (text ? two(value) : value) + (separator || word(id));
    }
    return text + two(Math.floor(rest / SECOND)) + (separator ? '' : word(UNITS[3].word));
  }
  static format_5 = DateUtils.FormatType5;

  /** Minutes; with 3 or 4 parts also hours and days. Never seconds. */
  static format_12 = (ms: number, parts = 2): string => inWords(ms, Math.max(0, 4 - Math.max(2, parts)), 2);

  /** Days and "HH:MM:SS"; only "HH:MM:SS" below one day. */
  static format_16 = daysAndClock;
  static format_18 = daysAndClock;

  /** Like `format_16`, but with unit words for all parts. */
  static format_17(ms: number): string {
    if (ms < DAY) return clock(ms);
    let rest = ms;
    return UNITS.map(({ length, word: id }) => {
      const value = Math.floor(rest / length);
      rest -= value * length;
      return value + word(id);
    }).join('');
  }

  /** Minutes, seconds and hundredths. */
  static format_19(ms: number): string {
    const [minutes, seconds] = [Math.floor(ms / MINUTE), Math.floor((ms % MINUTE) / SECOND)];
    const hundredths = two(Math.floor((ms % SECOND) / 10));
    return two(minutes) + word(UNITS[2].word) + two(seconds) + word(UNITS[3].word) + hundredths;
  }

  /** Days and hours; below one day hours and minutes. */
  static format_22 = (ms: number): string => inWords(ms, 0, ms >= DAY ? 1 : 2);

  /** "HH:MM" for a time of day, given as ms since midnight. */
  static format_25 = (ms: number): string => clock(ms).slice(0, -3);

  // ---- timestamps in ms, shown in the device's time zone

  /** "YYYY-MM-DD HH:MM:SS" */
  static format_2 = dateAndTime;

  /** "YYYY-MM-DD HH:MM" */
  static format_24 = (ms: number): string => dateAndTime(ms).slice(0, -3);
  static format_26 = DateUtils.format_24;

  /** "MM-DD HH:MM" */
  static format_8 = (ms: number): string => dateAndTime(ms).slice(5, -3);
  static format_14 = DateUtils.format_8;

  /** "HH:MM" */
  static format_6 = (ms: number): string => dateAndTime(ms).slice(11, -3);

  /** Parses "2025.2.5-10:00:00" in the device's time zone. Results are cached: the same text returns the same date object. */
  static StrToDate(text: string | null): Date | null {
    if (text === null || text === undefined) return null;
    const known = DateUtils.m_StrToDate.get(text);
    if (known) return known;
    const [day, time = ''] = text.split('-');
    const [year, month, date] = day.split('.');
    const [hours, minutes, seconds] = time.split(':');
    // Missing parts take their value from the timestamp 0.
    const result = new Date(0);
    const or = (part: string | undefined, otherwise: number): number => (part ? Number(part) : otherwise);
    const monthIndex = month ? Number(month) - 1 : result.getMonth();
    result.setFullYear(or(year, result.getFullYear()), monthIndex, or(date, result.getDate()));
    result.setHours(or(hours, result.getHours()), or(minutes, result.getMinutes()), or(seconds, result.getSeconds()));
    if (Number.isNaN(result.getTime())) {
      console.log('invalid date => ', text);
      return null;
    }
    DateUtils.m_StrToDate.set(text, result);
    return result;
  }

  /** Returns a date whose local fields (hours, day…) show the time in UTC+8. */
  static getGMT8Date(ms: number): Date {
    const at = new Date(ms + ZONE);
    const day = [at.getUTCFullYear(), at.getUTCMonth(), at.getUTCDate()] as const;
    return new Date(...day, at.getUTCHours(), at.getUTCMinutes(), at.getUTCSeconds(), at.getUTCMilliseconds());
  }

  static getGMT8TodayStartTime = startOfDay;
  static getGMT8TodayEndTime = (ms: number): number => DateUtils.getGMT8TodayStartTime(ms) + DAY - 1;

  static getTodayEndTime = (): number => DateUtils.getGMT8TodayEndTime(now());

  static isSameDay = (a: number, b: number): boolean =>
    DateUtils.getGMT8TodayStartTime(a) === DateUtils.getGMT8TodayStartTime(b);

  /** Weeks begin on Monday. */
  static isSameWeek = (a: number, b: number): boolean => monday(a) === monday(b);

  /** Day of the week: 1 is Monday, 7 is Sunday. A timestamp is read in UTC+8, a date by its local fields. */
  static GetDay = (at: number | Date): number =>
    (typeof at === 'number' ? DateUtils.getGMT8Date(at) : at).getDay() || 7;

  /** Number of days since the player created his character, starting with 1. */
  static getCurCreateTime(): number {
    const created = GameModules.PlayerInfoModel?.playerInfo?.createTime ?? now();
    return Math.floor((DateUtils.getGMT8TodayStartTime(now()) - DateUtils.getGMT8TodayStartTime(created)) / DAY) + 1;
  }
}

const monday = (ms: number): number => DateUtils.getGMT8TodayStartTime(ms) - (DateUtils.GetDay(ms) - 1) * DAY;

const now = (): number => GameModules.GameServer?.serverTimeMilli ?? Date.now();
