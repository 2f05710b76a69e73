/*
 * Checks the host layer from two sides: a `DebugPlatform` talks to a simulated native shell, and
 * freshly loaded modules meet stubbed page globals. A command passes through `callNativeCmd` to
 * the stub, which records it in `told` and `ids` and answers at once if `answers` has its name.
 * The tests share `system` and `AppInfo`, so each starts with a native Android setup and ends with
 * the saved values put back. Tests that import `platform.ts` reset the module cache and set their
 * globals first, because that module reads them while loading.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { storage, system } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { settings } from '../settings';
import { startAdSdk } from './adSdk';
import { DebugPlatform } from './DebugPlatform';
import { optionalAnswer } from './optionalAnswer';
import { externalInterface, RuntimeUtil } from './RuntimeUtil';
import { TTReport } from './TTReport';

const untouched = { ...AppInfo };
const before = { ...system };
const host = new DebugPlatform();
/** Commands sent to the native shell, with their parameters. */
let told: [string, unknown][];
let ids: number[];
/** Immediate answers of the shell by command. Other commands wait. */
let answers: Record<string, unknown>;

/**
 * Takes the same way as a real answer: the text reaches `RuntimeUtil.receive`, which finds the
 * waiting promise by `id`.
 */
const answer = (id: number, params: unknown) =>
  externalInterface.receive('__nativeCallback__', JSON.stringify({ id, params }));

beforeEach(async () => {
  [told, ids, answers] = [[], [], {}];
  system.runtime = 'native';
  system.os = 'Android';
  vi.stubGlobal('nativeApp', {
    call(name: string, text: string): void {
      if (name !== '__callNative__') return;
      const { id, cmd, params } = JSON.parse(text);
      told.push([cmd, params]);
      ids.push(id);
      // This answers while the command is still being sent, which works because `callNativeCmd`
      // stores its resolver before it calls the app. `in` also accepts a command whose answer is
      // set to undefined.
      if (cmd in answers) answer(id, answers[cmd]);
    },
  });
  // The runtime and the stub must be set by now: `RuntimeUtil.init` registers the answer callback
  // only in a native runtime and logs an error without the app.
  await host.init();
});
afterEach(() => {
  Object.assign(AppInfo, untouched);
  Object.assign(system, before);
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('each command gets its own answer, in any order', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const done: string[] = [];
  const [first, second] = ['first', 'second'].map((cmd) =>
    RuntimeUtil.callNativeCmd(cmd, {}).then((value) => done.push(`${cmd} ${value}`)),
  );
  // The id counter is static and keeps growing from test to test, so only the step between two ids
  // is checked.
  expect(ids[1]).toBe(ids[0] + 1);
  answer(ids[1], 2);
  await second;
  expect(done).toEqual(['second 2']);
  // The first answer removed the resolver from the map, so a repeated id finds nothing and is
  // logged instead of resolving twice.
  answer(ids[1], 3);
  expect(error).toHaveBeenCalledWith('__nativeCallback__ fail');
  answer(ids[0], 1);
  await first;
  system.runtime = 'web';
  expect(await RuntimeUtil.callNativeCmd('third', {})).toBeNull();
});

test('an app that has not set up the connection does not stop the game', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('nativeApp', undefined);
  await host.init();
  expect(error).toHaveBeenCalledOnce();
  // Null comes back although the runtime is still native; a promise waiting for the absent app
  // would never settle.
  expect(await RuntimeUtil.callNativeCmd('check_permission', {})).toBeNull();
});

test('device data comes from the shell, also under older names', async () => {
  // `infullType` 0 has to win over `ifType` 3, so zero counts as a given value. The 4 of
  // `rechargePlat` can only come from `ifPlat`.
  answers.getAppInfo = { infullType: 0, ifType: 3, ifPlat: 4 };
  expect(await host.getDevice()).toMatchObject({ nativeVersion: 0, infullType: 0, rechargePlat: 4 });
  system.runtime = 'web';
  expect(await host.getDevice()).toMatchObject({ model: 'pc' });
});

test('the shell handles the login if the build supports it', async () => {
  answers.sdkLogin = { iResult: 0, reqData: { openId: 'u', token: 't', ext: 'e' } };
  // With the initial `FirstName`, login gives null and sends no command, even though the shell has
  // an answer ready.
  expect([await host.login(), told]).toEqual([null, []]);
  AppInfo.FirstName = 'x_';
  expect(await host.login()).toEqual({ uid: 'u', token: 't', extend: 'e' });
  answers.sdkLogin = { iResult: 1 };
  expect(await host.login()).toBeNull();
});

test("payments use the system's command, and an additional value is put into a record", async () => {
  Object.assign(answers, { sdkPay: 1, IAPPay: 2 });
  expect(await host.pay(5, 'p', 'o', 'n', 7, 'c')).toBe(1);
  system.os = 'iOS';
  expect(await host.pay(5, 'p', 'o', 'n', { a: 1 }, 'c')).toBe(2);
  const order = { payType: 5, payIndex: 5, productId: 'p', orderId: 'o', platformOrderNo: 'n', clientExtra: 'c' };
  // The number 7 arrives as `{ value: 7 }`, while the record `{ a: 1 }` is passed on as it is. The
  // first argument, 5, fills both `payType` and `payIndex`.
  expect(told).toEqual([
    ['sdkPay', { ...order, extra: { value: 7 } }],
    ['IAPPay', { ...order, extra: { a: 1 } }],
  ]);
});

// In the first case JSON drops the undefined `params`, so the command resolves with undefined and
// the advert still has to return a record.
test.each([
  [undefined, { result: null }],
  [{ value: true }, { result: true }],
  [{ result: 2 }, { result: 2 }],
])('an advert that ends with %j returns a result', async (given, result) => {
  answers.showRewardAd = given;
  expect(await host.showRewardAd(1)).toEqual(result);
});

test('a logout reloads the page unless the shell has done so', async () => {
  const reload = vi.spyOn(host, 'reload').mockImplementation(() => {});
  answers.logout = { value: true };
  await host.logout();
  expect(reload).not.toHaveBeenCalled();
  answers.logout = {};
  await host.logout();
  expect(reload).toHaveBeenCalledOnce();
});

test('reports are not computed without a service to receive them, and a failing report has no effect', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const build = vi.fn(() => ({ a: 1 }));
  host.ssReport('event', build);
  expect(build).not.toHaveBeenCalled();
  AppInfo.haveSSSdk = true;
  host.ssReport('event', build);
  host.ssSetSuperProperties('name', () => {
    throw new Error('broken');
  });
  // One command and one error: the throwing builder is logged and sends nothing. No `await` is
  // needed because `callNativeCmd` sends before it returns its promise.
  expect([told, error.mock.calls.length]).toEqual([[['ssReport', { eventName: 'event', extraData: { a: 1 } }]], 1]);
});

test.each([
  ['Version/17 AppleWebKit Safari', 'touchstart', 1],
  ['Version/17 AppleWebKit Safari', 'mousedown', 1],
  ['AppleWebKit Chrome', '', 0],
])('sound waits for a touch or click if the browser requires one: %s %s', async (userAgent, event, asked) => {
  system.runtime = 'web';
  const page = new EventTarget();
  vi.stubGlobal('navigator', { userAgent });
  vi.stubGlobal('document', page);
  const prepare = vi.fn(async () => true);
  const open = host.openAudio(prepare);
  // Lets pending promise steps run first, so that `openAudio` is already listening when the event
  // is dispatched.
  await new Promise((done) => setTimeout(done));
  if (event) page.dispatchEvent(new globalThis.Event(event));
  expect([await open, prepare.mock.calls.length]).toEqual([true, asked]);
  // No second event follows, so this call must finish without one and pass on the false of its own
  // `prepare`.
  if (asked) expect(await host.openAudio(async () => false)).toBe(false);
});

test('functions missing on a host have defaults', async () => {
  vi.resetModules();
  const reload = vi.fn();
  vi.stubGlobal('location', { reload, search: '' });
  // Has to be stubbed before the import, since `platform.ts` picks its host once, while loading.
  vi.stubGlobal('platform', { getDevice: async () => ({}), openUrl: async () => 'own' });
  const __RemoveLoading = vi.fn();
  vi.stubGlobal('__RemoveLoading', __RemoveLoading);
  const { platform } = await import('./platform');
  platform.closeSplash();
  expect(__RemoveLoading).toHaveBeenCalledOnce();
  platform.onUserLoginEnd(true);
  expect([await platform.openUrl(''), await platform.login(), platform.isWxSupportAddToHomeScreen()]).toEqual([
    'own',
    null,
    false,
  ]);
  // These have no default and stay undefined, so that callers can test for them or use `?.()`.
  expect([platform.loadSubPackage, platform.predealLocalRes, platform.pay]).toEqual([undefined, undefined, undefined]);
  // The default `logout` calls `platform.reload`, which calls `platform.exit`, which reloads the
  // page. A host that replaces one of the later steps is therefore used by the earlier ones.
  platform.logout();
  expect(reload).toHaveBeenCalledOnce();
});

test('a host may be an unchangeable object of a class, and may answer without promises', async () => {
  vi.resetModules();
  class Host {
    /**
     * Private fields can be read only on the real object, so the getter and methods fail if they
     * run with a wrapper as `this`.
     */
    #options = { query: { channel: '7' } };
    get launchOptions() {
      return this.#options;
    }
    getDevice() {
      return { model: this.#options.query.channel };
    }
    alert() {}
    appVersion() {
      return 3;
    }
  }
  const own = Object.freeze(new Host());
  vi.stubGlobal('platform', own);
  const { platform } = await import('./platform');
  expect([platform.launchOptions, await platform.getDevice()]).toEqual([{ query: { channel: '7' } }, { model: '7' }]);
  // The host's `alert` returns undefined; `then` works only because the plain answer is wrapped in
  // a promise.
  await expect(platform.alert('').then(() => 'closed')).resolves.toBe('closed');
  // The frozen host cannot take this assignment, so it has to land in the separate `additions`
  // object.
  platform.alert = async () => {};
  expect(Object.keys(own)).toEqual([]);
  const shared = (globalThis as { platform?: object }).platform as typeof platform & Host;
  // `appVersion` gives 3 and not a promise, because the page's view is built without `answered`.
  // Both views share `additions`, so both see the new `alert`.
  expect([shared.appVersion(), shared.alert === platform.alert], "for the host's own scripts").toEqual([3, true]);
});

test('functions of the host that throw do not interrupt the game', async () => {
  vi.resetModules();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = (): never => {
    throw new Error('broken');
  };
  vi.stubGlobal('platform', {
    getDevice: async () => ({}),
    onGameEvent: fail,
    login: fail,
    registFeedStatusChange: fail,
  });
  vi.stubGlobal('tt', Object.freeze({ reportScene: fail }));
  const [{ platform }, { feedSceneReady }] = await Promise.all([import('./platform'), import('./tt')]);
  // Nobody waits for this failed promise; the empty `catch` in `failed` keeps it from becoming an
  // unhandled rejection.
  platform.onGameEvent('EVENT_REGIST');
  feedSceneReady();
  // Functions with an answer: callers handle a failed promise, but would take one for an answer that is expected at once.
  await expect(platform.login()).rejects.toThrow('broken');
  // Listed in `AT_ONCE`, so a failure gives undefined. A rejected promise would be truthy and pass
  // for a yes.
  expect(platform.registFeedStatusChange(() => {})).toBeUndefined();
  // One error for each failing call: `onGameEvent`, `reportScene`, `login` and
  // `registFeedStatusChange`.
  expect(error).toHaveBeenCalledTimes(4);
});

test('the game does not wait for optional answers of a host that fails or is silent', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The rejection ends the race at once, long before the 60 seconds are over.
  await optionalAnswer(() => Promise.reject(new Error('unsupported')), 60_000);
  expect(error).toHaveBeenCalledOnce();
  // This promise never settles, so only the 1 ms timer lets the test finish.
  await optionalAnswer(() => new Promise(() => {}), 1);
});

test('a page sets its kind, its entrance and single settings before the start', async () => {
  vi.resetModules();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('HOST_KIND', 'douyin');
  vi.stubGlobal('AppInfo', { launchView: 'ttfeed_new', lang: 'en' });
  vi.stubGlobal('GAME_SETTINGS', {
    company: 'xy',
    updateEndpoints: { mainland: 'https://a.test' },
    feedContents: { farm: ['1'], arena: undefined },
  });
  const [page, { settings: own }, { AppInfo: info }] = await Promise.all([
    import('../../engine/host/system'),
    import('../settings'),
    import('../app/AppInfo'),
  ]);
  // The page may set `launchView`, but its `lang` 'en' is not taken over and stays 'cn'.
  expect([page.system.runtime, info.launchView, info.lang, own.company]).toEqual(['douyin', 'ttfeed_new', 'cn', 'xy']);
  // Nested records are merged key by key: setting `mainland` alone leaves the other endpoints in
  // place. Below, an undefined entry such as `arena` does not replace its default either.
  expect(own.updateEndpoints).toEqual({ mainland: 'https://a.test', overseas: '', mainlandTest: '', overseasTest: '' });
  expect(own.feedContents).toMatchObject({ farm: ['1'], arena: '', mine: '' });
  expect(error).not.toHaveBeenCalled();

  vi.resetModules();
  // The kind is case-sensitive: 'Douyin' is not recognised, so the runtime falls back to 'web' and
  // an error is logged.
  vi.stubGlobal('HOST_KIND', 'Douyin');
  expect((await import('../../engine/host/system')).system.runtime).toBe('web');
  expect(error).toHaveBeenCalledOnce();
});

test("the advertising service receives the player's actions on hosts that support it", () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const adSdkAdapter = { getAdId: () => 7, report: vi.fn() } as Record<string, ReturnType<typeof vi.fn> | unknown>;
  const adSdk = { init: vi.fn(), supportDataReport: vi.fn() };
  // There is no adapter yet, so this call must return without touching anything.
  startAdSdk();
  vi.stubGlobal('adSdkAdapter', adSdkAdapter);
  vi.stubGlobal('adSdk', adSdk);
  settings.adSdk.appId = 'game';
  system.runtime = 'wechat';
  startAdSdk();
  expect([adSdk.init.mock.calls[0][0], adSdk.supportDataReport.mock.calls.length]).toEqual(['game', 1]);
  const asked = adSdkAdapter as Record<string, (...args: unknown[]) => unknown>;
  asked.setStorage('k', 'v');
  // 7 is the adapter's own `getAdId`, while 0 is the default filled in for the absent
  // `getMediaId`. 'android' follows from the system set in `beforeEach`.
  expect([storage.getItem('k'), asked.getAdId(), asked.getMediaId(), asked.getOsPlatform()]).toEqual([
    'v',
    7,
    0,
    'android',
  ]);

  TTReport.getInstance().report('login', undefined, 5);
  // Alipay is outside the runtimes that `report` accepts, so the list below still holds just the
  // first call, with its given time 5.
  system.runtime = 'alipay';
  TTReport.getInstance().report('login');
  expect((adSdkAdapter.report as ReturnType<typeof vi.fn>).mock.calls).toEqual([
    ['user_action_for_dy', 5, { event_name: 'login', properties: {} }],
  ]);
});
