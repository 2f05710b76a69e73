/*
 * Checks to whom the playing time rules apply, when a player is stopped, and which identity
 * numbers pass. Each test starts from a minor within the permitted hour, and the cases change
 * single facts of that state. Server time, alert and reload are mocked where the time check runs.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { UserInfo } from '../../core/session/UserInfo';
import { launchSource } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { GameServer } from '../clock/GameServer';
import { YoungPlayManager } from './YoungPlayManager';

/**
 * The explicit offset keeps this hour the same in each time zone of the test machine.
 */
const BEGIN = Date.parse('2025-03-07T20:00:00+08:00');
const END = BEGIN + 3_600_000;

// Restoring mocks does not undo assignments to UserInfo, AppInfo and launchSource, so these are
// set again for each case.
beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  Object.assign(UserInfo, { age: 17, canPlayToday: true, canPlayBeginTime: BEGIN, canPlayEndTime: END });
  Object.assign(AppInfo, { testMode: false, inChina: true, FirstName: 'gc_' });
  launchSource.read = () => ({});
});

test.each<[what: string, change: object, app: object, native: boolean, applies: boolean]>([
  ['a minor in the native app', {}, {}, true, true],
  ['a player of unknown age', { age: 0 }, {}, true, true],
  ['an adult', { age: 18 }, {}, true, false],
  ['a minor outside mainland China', {}, { inChina: false }, true, false],
  ['a minor on a host with its own check', {}, { FirstName: 'rilu_' }, true, false],
  ['a minor in a browser', {}, {}, false, false],
])('the playing time rules apply only to some players: %s', (_what, change, app, native, applies) => {
  Object.assign(UserInfo, change);
  Object.assign(AppInfo, app);
  vi.spyOn(RuntimeUtil, 'isRuntime', 'get').mockReturnValue(native);
  expect(new YoungPlayManager().needCheckYoungPlay()).toBe(applies);
});

test('a page in test mode can enable the rules', () => {
  launchSource.read = () => ({ realname: '1' });
  // The launch option alone has no effect; it counts only together with testMode.
  expect(new YoungPlayManager().needCheckYoungPlay()).toBe(false);
  AppInfo.testMode = true;
  expect(new YoungPlayManager().needCheckYoungPlay()).toBe(true);
});

// Both limits are inclusive, so the cases lie on them and 1 ms outside.
test.each<[what: string, now: number, change: object, sent: boolean]>([
  ['just before the permitted time', BEGIN - 1, {}, true],
  ['at the start of the permitted time', BEGIN, {}, false],
  ['at the end of the permitted time', END, {}, false],
  ['just after the permitted time', END + 1, {}, true],
  ['on a day without permitted time', BEGIN, { canPlayToday: false }, true],
  ['an adult', END + 1, { age: 18 }, false],
])('a player outside of his permitted hours is disconnected once: %s', async (_what, now, change, sent) => {
  const reload = vi.spyOn(platform, 'reload').mockImplementation(() => {});
  const alert = vi.spyOn(platform, 'alert').mockResolvedValue(undefined);
  vi.spyOn(GameServer, 'serverTimeMilli', 'get').mockReturnValue(now);
  Object.assign(UserInfo, change);
  const minors = new YoungPlayManager();
  // The second call returns early, because the first one has set isShowingPopYoungAlert. That flag
  // is not reset, hence a new manager for each case.
  for (let i = 0; i < 2; i++) minors.checkYoungPlay();
  // The reload runs in a finally callback after the alert, so pending promise callbacks must run
  // before the calls are counted.
  await Promise.resolve();
  expect([alert.mock.calls.length, reload.mock.calls.length]).toEqual(sent ? [1, 1] : [0, 0]);
});

// For the first number the weighted sum is 153, the remainder by 11 is 10, and LAST[10] is the
// final digit 2. Region 99 is not in the table, and February 30 would roll over into March.
test.each([
  ['910000199001010012', true],
  ['11010519491231002X', true],
  ['11010519491231002x', true],
  ['110105194912310021', false],
  ['990105194912310023', false],
  ['110105194902300028', false],
  ['110105491231002', false],
])('an identity number consists of region, date of birth and check digit: %s', (number, right) => {
  expect(new YoungPlayManager().localCheckIdentityCard(number)).toBe(right);
});
