import { launchOption, system } from '../../engine';

// biome-ignore lint/suspicious/noExplicitAny: each command has its own answer
type Answer = any;

/** Receives the messages of the game. The native app sets it as the global variable `nativeApp` before the game's scripts run. */
interface NativeApp {
  call(name: string, text: string): void;
}

const nativeApp = (): NativeApp | undefined => (globalThis as { nativeApp?: NativeApp }).nativeApp;

/** Communication between the page and the native app, with named text messages. A global variable, so that the app can use it. */
export const externalInterface = {
  receivers: new Map<string, (text: string) => void>(),

  call(name: string, text: string): void {
    nativeApp()?.call(name, text);
  },

  addCallback(name: string, receive: (text: string) => void): void {
    externalInterface.receivers.set(name, receive);
  },

  /** Called by the native app. */
  receive(name: string, text = ''): void {
    const receive = externalInterface.receivers.get(name);
    if (receive) receive(text);
    else console.warn(`Nothing receives the message "${name}"`);
  },
};

/** Sends commands to the native app and returns the answers. */
export class RuntimeUtil {
  static nativeCallId = 0;
  static readonly nativeCallbackMap = new Map<number, (answer: Answer) => void>();
  static readonly EVENT_REGIST = 'EVENT_REGIST';
  static readonly EVENT_LOGIN = 'EVENT_LOGIN';
  static readonly EVENT_CREATE_ROLE = 'EVENT_CREATE_ROLE';
  static readonly EVENT_ENTER_GAME = 'EVENT_ENTER_GAME';
  static readonly EVENT_LEVEL_UP = 'EVENT_LEVEL_UP';
  static readonly EVENT_PAY = 'EVENT_PAY';
  static readonly EVENT_FACEBOOK_REPORT = 'EVENT_FACEBOOK_REPORT';
  static readonly EVENT_LOGIN_GAMESERVER = 'EVENT_LOGIN_GAMESERVER';
  static readonly EVENT_PAY_START = 'EVENT_PAY_START';
  static readonly EVENT_PAY_FAILED = 'EVENT_PAY_FAILED';
  static readonly EVENT_SERVER_LIST = 'EVENT_SERVER_LIST';
  static readonly EVENT_ROLE_PAGE = 'EVENT_ROLE_PAGE';
  static readonly EVENT_ROLE_LOGIN = 'EVENT_ROLE_LOGIN';
  static readonly EVENT_FIRST_RECHARGE_EXIT = 'EVENT_FIRST_RECHARGE_EXIT';
  static readonly EVENT_CUSTOM = 'EVENT_CUSTOM';

  static get isRuntime(): boolean {
    return system.runtime === 'native' || launchOption('native') === '1';
  }

  static get isNativeShell(): boolean {
    return system.runtime === 'native';
  }

  static async init(): Promise<void> {
    if (!RuntimeUtil.isRuntime) return;
    externalInterface.addCallback('__nativeCallback__', RuntimeUtil.receive);
    if (!nativeApp()) console.error('The native app has not set `nativeApp`. The game runs without it.');
  }

  /** Sends a command to the native app and returns the answer. Outside the app, the answer is null. */
  static callNativeCmd(cmd: string, params: unknown): Promise<Answer> {
    // Without the app, the answer would never come.
    if (!RuntimeUtil.isRuntime || !nativeApp()) return Promise.resolve(null);
    const id = ++RuntimeUtil.nativeCallId;
    return new Promise((resolve) => {
      RuntimeUtil.nativeCallbackMap.set(id, resolve);
      externalInterface.call('__callNative__', JSON.stringify({ id, cmd, params }));
    });
  }

  private static receive(text: string): void {
    const { id, params } = JSON.parse(text);
    const done = RuntimeUtil.nativeCallbackMap.get(id);
    RuntimeUtil.nativeCallbackMap.delete(id);
    if (done) done(params);
    else console.error('__nativeCallback__ fail');
  }

  static sendGameEvent = (event: string, params: unknown): Promise<Answer> =>
    RuntimeUtil.callNativeCmd('sendGameEvent', { event, params });

  static async returnUrl(): Promise<string> {
    if (RuntimeUtil.isNativeShell) return (await RuntimeUtil.callNativeCmd('returnUrl', {}))?.value || 'about:blank';
    const { platform } = globalThis as { platform?: { returnUrl?(): Promise<string> } };
    return platform?.returnUrl?.() ?? globalThis.location?.href ?? '';
  }
}
