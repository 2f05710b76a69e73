import { GameModules } from '../modules/GameModules';
import { Util } from '../util/Util';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
/** The game's days and weeks are those of UTC+8, wherever the player is. */
const ZONE = 8 * HOUR;

const two = (value: number): string => String(value).padStart(2, '0');
const word = (id: number): string => Util.ConvertLanguageToText(id);

const UNITS = [
  { length: DAY, word: 30020044 },
  { length: HOUR, word: 30020045 },
  { length: MINUTE, word: 30020046 },
  { length: SECOND, word: 30020047 },
];

/** The units from one to another that are not zero; the first stands plain, later ones with two digits. */
function inWords(ms: number, from: number, to: number, most = 4): string {
  let rest = ms;
  let text = '';
  let written = 0;
  for (let i = from; i <= to && written < most; i++) {
    const { length, word: id } = UNITS[i];
    const value = Math.floor(rest / length);
    if (value <= 0) continue;
    rest -= value * length;
    text += (written++ ? two(value) : value) + word(id);
  }
  return text;
}

/** "HH:MM:SS" without a limit for the hours. */
const clock = (ms: number): string =>
  `${two(Math.floor(ms / HOUR))}:${two(Math.floor((ms % HOUR) / MINUTE))}:${two(Math.floor((ms % MINUTE) / SECOND))}`;

const monthDay = (date: Date): string => `${two(date.getMonth() + 1)}-${two(date.getDate())}`;
const hourMinute = (date: Date): string => `${two(date.getHours())}:${two(date.getMinutes())}`;

/** Turns durations and instants into texts. Who calls gives the time, from the server's clock. */
export class DateUtils {
  static readonly MS_PER_SECOND = SECOND;
  static readonly MS_PER_MINUTE = MINUTE;
  static readonly MS_PER_HOUR = HOUR;
  static readonly MS_PER_DAY = DAY;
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
  static readonly MONTH_LIST = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];
  private static readonly m_StrToDate = new Map<string, Date>();

  private static readonly formats: Record<number, (ms: number, parts: number) => string> = {
    1: clock,
    2: (ms) => DateUtils.format_2(ms),
    3: (ms) => DateUtils.format_3(ms),
    4: (ms) => DateUtils.format_4(ms),
    5: (ms, parts) => DateUtils.FormatType5(ms, parts),
    6: (ms) => hourMinute(new Date(ms)),
    7: (ms) => DateUtils.format_4(ms),
    8: (ms) => DateUtils.format_8(ms),
    9: clock,
    11: clock,
    14: (ms) => DateUtils.format_8(ms),
    15: clock,
    23: (ms) => DateUtils.format_4(ms),
    24: (ms) => DateUtils.format_24(ms),
    25: (ms) => DateUtils.format_25(ms),
    26: (ms) => DateUtils.format_24(ms),
  };

  static getFormatBySecond(seconds: number, code = DateUtils.TIME_FORMAT_1, parts = 2): string {
    return DateUtils.formats[code]?.(seconds * SECOND, parts) ?? '';
  }

  static GetFormatSecond = DateUtils.getFormatBySecond;

  static formatTimeNum = two;
  static Getdatanumber = two;

  static format_1 = clock;
  static format_9 = clock;
  static format_11 = clock;
  static format_15 = clock;

  /** "YYYY-MM-DD HH:MM:SS" */
  static format_2(ms: number): string {
    const date = new Date(ms);
    return `${date.getFullYear()}-${monthDay(date)} ${hourMinute(date)}:${two(date.getSeconds())}`;
  }

  /** "MM:SS", the minutes without a limit */
  static format_3 = (ms: number): string =>
    `${two(Math.floor(ms / MINUTE))}:${two(Math.floor((ms % MINUTE) / SECOND))}`;

  /** The two largest units in words. */
  static format_4 = (ms: number): string => inWords(ms, 0, 3, 2) || `0${word(UNITS[3].word)}`;
  static format_7 = DateUtils.format_4;
  static format_23 = DateUtils.format_4;

  /** "MM-DD HH:MM" */
  static format_8 = (ms: number): string => `${monthDay(new Date(ms))} ${hourMinute(new Date(ms))}`;
  static format_14 = DateUtils.format_8;

  static format_12 = (ms: number, parts = 2): string => inWords(ms, parts >= 4 ? 0 : parts >= 3 ? 1 : 2, 2);

  /** Unit words, or one separator between the numbers; units that are zero are left out, except the seconds. */
  static FormatType5(ms: number, parts = 2, separator = ''): string {
    let rest = ms;
    let text = '';
    for (let i = Math.max(0, 4 - parts); i < 3; i++) {
      const value = Math.floor(rest / UNITS[i].length);
      if (value <= 0) continue;
      rest -= value * UNITS[i].length;
      text += (text ? two(value) : value) + (separator || word(UNITS[i].word));
    }
    return text + two(Math.floor(rest / SECOND)) + (separator ? '' : word(UNITS[3].word));
  }

  static format_5 = DateUtils.FormatType5;

  /** From a day on days and "HH:MM:SS", below it the clock alone. */
  static format_16 = (ms: number): string =>
    ms < DAY ? clock(ms) : `${Math.floor(ms / DAY)}${word(30020044)}${clock(ms % DAY)}`;

  static format_17(ms: number): string {
    if (ms < DAY) return clock(ms);
    let rest = ms;
    return UNITS.map(({ length, word: id }) => {
      const value = Math.floor(rest / length);
      rest -= value * length;
      return value + word(id);
    }).join('');
  }

  static format_18 = DateUtils.format_16;

  /** Minutes, seconds and hundredths. */
  static format_19(ms: number): string {
    const seconds = two(Math.floor((ms % MINUTE) / SECOND));
    return `${two(Math.floor(ms / MINUTE))}${word(30020046)}${seconds}${word(30020047)}${two(Math.floor((ms % SECOND) / 10))}`;
  }

  /** Days and hours, or hours and minutes. */
  static format_22 = (ms: number): string => inWords(ms, 0, ms >= DAY ? 1 : 2);

  /** "YYYY-MM-DD HH:MM" */
  static format_24 = (ms: number): string => DateUtils.format_2(ms).slice(0, -3);
  static format_26 = DateUtils.format_24;

  /** The time of day so long after midnight. */
  static format_25 = (ms: number): string => clock(ms).slice(0, -3);
  static format_6 = (ms: number): string => hourMinute(new Date(ms));

  /** "2025.2.5-10:00:00" in the device's own time. The same text gives the same date object. */
  static StrToDate(text: string | null): Date | null {
    if (text === null || text === undefined) return null;
    const known = DateUtils.m_StrToDate.get(text);
    if (known) return known;
    const [day = '', time = ''] = text.split('-');
    const start = new Date(0);
    const given = [
      ...day.split('.').slice(0, 3),
      ...Array(Math.max(0, 3 - day.split('.').length)).fill(''),
      ...time.split(':'),
    ];
    const own = [
      start.getFullYear(),
      start.getMonth() + 1,
      start.getDate(),
      start.getHours(),
      start.getMinutes(),
      start.getSeconds(),
    ];
    const [y, m, d, h, min, s] = own.map((value, i) => (given[i] ? Number(given[i]) : value));
    const date = new Date(y, m - 1, d, h, min, s);
    if (Number.isNaN(date.getTime())) {
      console.log('invalid date => ', text);
      return null;
    }
    DateUtils.m_StrToDate.set(text, date);
    return date;
  }

  /** A date whose own fields, read as UTC, are those of the instant in UTC+8. */
  static getGMT8Date = (ms: number): Date => {
    const shifted = new Date(ms + ZONE);
    return new Date(ms + ZONE + shifted.getTimezoneOffset() * MINUTE);
  };

  static getGMT8TodayStartTime = (ms: number): number => Math.floor((ms + ZONE) / DAY) * DAY - ZONE;
  static getGMT8TodayEndTime = (ms: number): number => DateUtils.getGMT8TodayStartTime(ms) + DAY - 1;

  static getTodayEndTime = (): number => DateUtils.getGMT8TodayEndTime(now());

  static isSameDay = (a: number, b: number): boolean =>
    DateUtils.getGMT8TodayStartTime(a) === DateUtils.getGMT8TodayStartTime(b);

  /** Weeks begin on Monday. */
  static isSameWeek = (a: number, b: number): boolean => monday(a) === monday(b);

  /** 1 is Monday, 7 Sunday. */
  static GetDay = (ms: number): number => ((new Date(ms + ZONE).getUTCDay() + 6) % 7) + 1;

  /** The day of the player's role, counted from 1. */
  static getCurCreateTime(): number {
    const created = GameModules.PlayerInfoModel?.playerInfo?.createTime ?? now();
    return Math.floor((DateUtils.getGMT8TodayStartTime(now()) - DateUtils.getGMT8TodayStartTime(created)) / DAY) + 1;
  }
}

const monday = (ms: number): number => DateUtils.getGMT8TodayStartTime(ms) - (DateUtils.GetDay(ms) - 1) * DAY;

const now = (): number =>
  (GameModules as { GameServer?: { serverTimeMilli: number } }).GameServer?.serverTimeMilli ?? Date.now();
