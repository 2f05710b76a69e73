/*
 * Checks the texts and the calendar arithmetic of DateUtils. The unit words come from a small
 * language table that is put into the shared configuration before the tests run. Date texts and
 * UTC+8 days are tested under three time zones, because the former follow the device's zone and
 * the latter must not.
 */
import { afterAll, beforeAll, describe, expect, test, vi } from 'vitest';
import { GameModules } from '../modules/GameModules';
import { DateUtils } from './DateUtils';

const { MS_PER_DAY: DAY, MS_PER_HOUR: HOUR, MS_PER_MINUTE: MINUTE, MS_PER_SECOND: SECOND } = DateUtils;

beforeAll(() => {
  // The order of the characters matters: 天 gets id 30020044 and 秒 gets 30020047, the ids under
  // which DateUtils looks up its units.
  const words = [...'天时分秒'].map((cn, i) => [30020044 + i, { cn }]);
  Object.assign(GameModules.Config, { LanguageConfig: Object.fromEntries(words) });
});

/**
 * Hours and minutes are zero here, which separates the formats: format_4 looks only one unit below
 * the days and gives "1天", while format_17 prints the zeros.
 */
const long = DAY + 5 * SECOND;
test.each([
  ['format_1', [30 * HOUR + 61 * SECOND], '30:01:01'],
  ['format_1', [-1], '00:00:00'],
  ['format_3', [61 * MINUTE], '61:00'],
  ['format_4', [2 * DAY + 3 * HOUR + MINUTE], '2天03时'],
  ['format_4', [long], '1天'],
  ['format_4', [999], '0秒'],
  ['format_12', [3660000], '61分'],
  ['format_12', [3660000, 3], '1时01分'],
  ['FormatType5', [3603000, 3, ':'], '1:03'],
  ['FormatType5', [3603000, 1], '3603秒'],
  ['format_16', [long], '1天00:00:05'],
  ['format_17', [long], '1天0时0分5秒'],
  ['format_19', [61 * MINUTE + 2345], '61分02秒34'],
  ['format_22', [DAY], '1天'],
  ['format_22', [2 * HOUR + 5 * MINUTE], '2时05分'],
  ['format_22', [59 * SECOND], ''],
  ['format_25', [9.5 * HOUR], '09:30'],
  ['getFormatBySecond', [3661], '01:01:01'],
  ['getFormatBySecond', [3661, 5, 3], '1时01分01秒'],
  ['getFormatBySecond', [3661, 12], ''],
] as [keyof typeof DateUtils, number[], string][])('%s of %j is %s', (format, args, text) => {
  expect((DateUtils[format] as (...args: number[]) => string)(...args)).toBe(text);
});

// The last column is the local clock time of timestamp 0, which fills in a missing time. Each zone
// needs its own year: parsed dates are cached by text, so a shared text would return the date from
// the previous zone.
describe.each([
  ['America/New_York', 2025, '19:00:00'],
  ['Asia/Shanghai', 2026, '08:00:00'],
  ['Pacific/Kiritimati', 2027, '13:20:00'],
])('in the time zone %s', (timeZone, year, startOfTime) => {
  beforeAll(() => void vi.stubEnv('TZ', timeZone));
  afterAll(() => void vi.unstubAllEnvs());

  test("a date text is read in the device's time zone, and equal texts return the same date", () => {
    const date = DateUtils.StrToDate(`${year}.2.5-10:00:00`)!;
    expect(DateUtils.format_2(date.getTime())).toBe(`${year}-02-05 10:00:00`);
    expect(DateUtils.StrToDate(`${year}.2.5-10:00:00`)).toBe(date);
    expect(DateUtils.format_2(DateUtils.StrToDate(`${year}.2.5`)!.getTime())).toBe(`${year}-02-05 ${startOfTime}`);
  });

  test('days, weeks and times use UTC+8', () => {
    // 23:59:59 on a Sunday in UTC+8; one second later both the day and the week change.
    const sunday = Date.UTC(2025, 1, 9, 15, 59, 59);
    const monday = sunday + SECOND;
    expect([sunday, monday].map(DateUtils.GetDay)).toEqual([7, 1]);
    expect(DateUtils.GetDay(DateUtils.getGMT8Date(monday))).toBe(1);
    expect(DateUtils.getGMT8Date(sunday).getHours()).toBe(23);
    expect([DateUtils.isSameDay(sunday, monday), DateUtils.isSameWeek(sunday, monday)]).toEqual([false, false]);
    expect(DateUtils.isSameWeek(monday, monday + 7 * DAY - 1)).toBe(true);
    expect(DateUtils.getGMT8TodayEndTime(sunday)).toBe(monday - 1);
  });
});

test('an invalid date is reported once and returns null', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  expect([DateUtils.StrToDate('soon'), DateUtils.StrToDate(null)]).toEqual([null, null]);
  // Only "soon" is logged, because null returns before parsing.
  expect(log).toHaveBeenCalledExactlyOnceWith('invalid date => ', 'soon');
  log.mockRestore();
});
