/*
 * Tests how `learnDevice` combines the host's facts, the launch options and the storage into
 * `AppInfo`. The helper `start` resets `AppInfo`, replaces the host's answer and runs
 * `learnDevice` on a stage 720 wide. Storage survives between calls of `start` within a test,
 * which is how a second start of the same installation is simulated, and is cleared before the
 * next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Stage, storage, system } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { type DeviceFacts, learnDevice } from './device';
import { logAppInfo } from './logging';

/**
 * A copy taken before any test has run, because `learnDevice` writes into the shared `AppInfo`
 * object itself.
 */
const untouched = { ...AppInfo };
const device = { os: system.os };

/** Starts the program on a device. Its stored values are kept. */
function start(facts: DeviceFacts = {}, options: Record<string, string> = {}, height = 1280): Promise<DeviceFacts> {
  // Members that the previous start changed would otherwise look like defaults, since
  // `learnDevice` skips missing facts.
  Object.assign(AppInfo, untouched);
  platform.launchOptions = { query: options };
  vi.spyOn(platform, 'getDevice').mockResolvedValue({ ...facts });
  return learnDevice(new Stage(720, height));
}

beforeEach(() => storage.clear());
afterEach(async () => {
  // Leaves `AppInfo` with the values of a plain start. This comes before the mocks are restored,
  // because `start` itself installs a spy.
  await start();
  Object.assign(system, device);
  vi.restoreAllMocks();
});

test('the channel of the first start is kept, and 0 means none', async () => {
  await start({ agentId: 0 });
  expect([AppInfo.AgentID, AppInfo.ChannelID, storage.getItem('channelid')]).toEqual([0, 0, '0']);
  // The stored '0' counts as no channel, so the option 55 is still accepted and stored. From then
  // on, 55 wins over both the option 66 and the device's 7.
  await start({ agentId: 0 }, { channel: '55' });
  expect([AppInfo.ChannelID, storage.getItem('channelid')]).toEqual([55, '55']);
  await start({ channelId: 7 }, { channel: '66' });
  expect(AppInfo.ChannelID).toBe(55);
});

test('a device without an id gets a permanent one', async () => {
  await start();
  const id = AppInfo.Mac;
  expect(id).toMatch(/^_gc_[0-9a-zA-Z]{20}$/);
  // The new prefix does not matter, because the stored id is returned before one is made. An id
  // from the device, as below, is preferred to the stored one.
  await start({ firstName: 'tt_' });
  expect(AppInfo.Mac).toBe(id);
  await start({ mac: 'own' });
  expect(AppInfo.Mac).toBe('own');
});

// A valid id has 20 to 63 printable ASCII characters after the first underscore. The third case
// has 23, so its length is accepted and only the kind of character makes it fail.
test.each([
  ['too long', `_gc_${'a'.repeat(100_000)}`],
  ['too short', '_gc_'],
  ['not printable', `_gc_${'云'.repeat(20)}`],
])('a stored device id that is %s is replaced', async (_what, damaged) => {
  storage.setItem('kqpw_virtual_mac', damaged);
  await start();
  expect(AppInfo.Mac).toMatch(/^_gc_[0-9a-zA-Z]{20}$/);
  expect(storage.getItem('kqpw_virtual_mac')).toBe(AppInfo.Mac);
});

// Each row has a title, the facts of the host, the launch options and the expected part of
// `AppInfo`. In the row with 'four', the text converts to 0, which counts as missing, so the
// default agent remains.
test.each([
  ['a value of the device takes precedence over the option', { agentId: 3 }, { agentId: '4' }, { AgentID: 3 }],
  ['an option is used if the device has no value', {}, { agentId: '4' }, { AgentID: 4 }],
  ['an option that is not a number is ignored', {}, { agentId: 'four' }, { AgentID: 15000001 }],
  ['an empty text of the device counts as missing', { firstName: '' }, {}, { FirstName: 'gc_' }],
  ['the language depends on the region', {}, { inChina: 'false' }, { inChina: false, lang: 'tw' }],
  ['an invalid region counts as mainland China', {}, { inChina: 'constructor' }, { inChina: true, lang: 'cn' }],
  [
    'the region of the device takes precedence over the option',
    { inChina: false },
    { inChina: 'true' },
    { inChina: false },
  ],
  ['on a desktop, players pay with a QR code', { os: 'Windows PC', inChina: false }, {}, { useQRCodeInfull: true }],
  ['without a payment type, payments are disabled', { infullType: 0 }, {}, { noInfull: true }],
  ['testers can always pay', { testMode: true }, {}, { noInfull: false, testMode: true }],
  [
    'a host with its own currency on iOS',
    { os: 'iOS', firstName: 'tt_', infullType: 2 },
    {},
    { TTIOSPay: true, noInfull: false },
  ],
  ['options for reviewers and developers', {}, { ckState: '1', showLog: '1' }, { ckState: true, showLog: true }],
  ['the id of the advert that the player came from', { adsId: 9 }, { exGameAds: 'x' }, { AdsID: 9 }],
] as [string, DeviceFacts, Record<string, string>, object][])('%s', async (_what, facts, options, expected) => {
  // Used by the rows that give no `os` of their own, so that the result does not depend on the
  // machine running the tests.
  system.os = 'Android';
  await start(facts, options);
  expect(AppInfo).toMatchObject(expected);
});

test('very long screens have safe areas for notch and home bar unless the device reports others', async () => {
  const safe = async (height: number, facts?: DeviceFacts) => {
    const { topSafe, bottomSafe } = await start(facts, {}, height);
    return [topSafe, bottomSafe];
  };
  // The limit itself is not yet a long screen: 1548 / 720 = 2.15. With 1560 the ratio is about
  // 2.17, and the default areas apply.
  expect(await safe(720 * 2.15)).toEqual([undefined, undefined]);
  expect(await safe(1560)).toEqual([44, 34]);
  // A reported 0 is a real value, so no defaults are filled in, not even for the missing bottom
  // area.
  expect(await safe(1560, { topSafe: 0 })).toEqual([0, undefined]);
});

test('the log contains no tokens', async () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  await start({ query: { token: 'secret-1', scene: '7' } }, { clue_token: 'secret-2' });
  expect(AppInfo.ClueToken).toBe('secret-2');
  logAppInfo();
  const line = JSON.stringify(log.mock.calls);
  // Shows that the query was logged at all; otherwise the next check would pass with an empty log.
  expect(line).toContain('"scene":"7"');
  expect(line).not.toContain('secret');
});
