/*
 * Plays a native app that the game talks to by text messages. The game calls `nativeApp.call` with
 * a JSON command; the script checks the command's name and parameters, records it in
 * `strict.calls` and later sends an answer with the same id to `externalInterface.receive`. An
 * unknown message or command, or wrong parameters, is recorded as a fault and throws. `strict`
 * must be in the page before this script runs.
 */
import type { Page } from 'playwright-core';
import type { Strictness } from './strict';

interface Command {
  id: number;
  cmd: string;
  params: Record<string, unknown>;
}

/** The native app, as a script of its page. It has no `platform`: it answers commands. */
function nativeApp(): void {
  const page = globalThis as unknown as {
    strict: Strictness;
    externalInterface: { receive(name: string, text: string): void };
  };
  const { strict } = page;
  const user = 'u1';
  /** Command → the names of its parameters, and the answer. */
  const commands: Record<string, [names: string, answer?: unknown]> = {
    check_permission: [''],
    getAppInfo: [
      '',
      {
        os: 'Android',
        model: 'phone',
        firstName: 'app_',
        ifType: 12,
        inChina: true,
        nativeVersion: 3,
        haveSSSdk: true,
      },
    ],
    sdkLogin: ['', { iResult: 0, reqData: { openId: user, token: `proof of ${user}`, ext: { region: 1 } } }],
    getPrepayParam: ['extra payIndex payType productId productName', { appId: 'a1', platformId: 7 }],
    sdkPay: ['clientExtra extra orderId payIndex payType platformOrderNo productId', { iResult: 0 }],
    setKeepScreenOn: ['value'],
    finishOrder: ['centerOrderId'],
    checkUnopenedOrders: ['', { value: [] }],
    getNativeUserInfo: ['', { name: '阿云' }],
    sendGameEvent: ['event params'],
    setUserDefault: ['key value'],
    getNativeRes: ['', { value: '' }],
    getSingleNativeRes: ['url', { value: '' }],
    ssReport: ['eventName extraData'],
    fb_report: ['eventName fbExtraInfo'],
    af_log: ['afExtraInfo eventName'],
  };
  /** Commands whose parameters are a record of the game. */
  const free = ['ssSuperProperties', 'ssDynamicSuperProperties'];

  function call(name: string, text: string): void {
    if (name === 'closeSplash' && text === '') {
      strict.calls.push([name]);
      return;
    }
    if (name !== '__callNative__') strict.fault(`the app does not know the message ${name}`);
    const { id, cmd, params } = JSON.parse(text) as Command;
    const [names, answer] = commands[cmd] ?? (free.includes(cmd) ? [] : strict.fault(`the app does not know ${cmd}`));
    // Sorted, so the order in which the game writes the parameters does not matter, but the table
    // must list them alphabetically: { value, key } becomes 'key value'. No parameters give '',
    // which matches the entries with an empty string. The free commands have no names and skip the
    // comparison.
    const given = Object.keys(params).sort().join(' ');
    if (names !== undefined && given !== names) strict.fault(`${cmd} has the parameters "${given}"`);
    if (cmd === 'getSingleNativeRes' && !/\.\w+$/.test(String(params.url))) strict.fault(`"${params.url}" is no file`);
    strict.calls.push([cmd, params]);
    // Later commands are answered first.
    const reply = JSON.stringify({ id, params: answer });
    // Id 1 waits 19 ms and id 2 waits 18 ms, so the game must match answers by id, not by order.
    // At id 20 the delay starts again at 20 ms. A command without an answer still gets a reply,
    // holding only its id.
    setTimeout(() => page.externalInterface.receive('__nativeCallback__', reply), 20 - (id % 20));
  }
  Object.assign(globalThis, { HOST_KIND: 'native', nativeApp: strict.object('nativeApp', { call }) });
}

/**
 * An init script runs before the scripts of the page, so the game finds `nativeApp` from its
 * start.
 */
export const startNativeApp = (page: Page): Promise<unknown> => page.addInitScript(nativeApp);
