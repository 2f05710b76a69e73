/*
 * Prepares the host's ad adapter and then starts the ad service. The adapter first gets default
 * functions where it has none, then the game's own storage, system and listener functions. The
 * service is initialised last, so these functions are in place when it starts. Without an adapter
 * nothing happens.
 */
import { hostObject, storage, system } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { settings } from '../settings';
import { platform } from './platform';

// biome-ignore lint/suspicious/noExplicitAny: the service belongs to the operator
type Any = any;

const nothing = (): void => {};
const noText = (): string => '';
const none = (): number => 0;

function osPlatform(): string {
  // Windows counts as 'pc' only in the web runtime; on Windows inside wechat the answer is
  // 'unknown', as it is for a system name outside the table below.
  if (system.os === 'Windows PC') return system.runtime === 'web' ? 'pc' : 'unknown';
  return ({ Android: 'android', iOS: 'ios' } as Record<string, string>)[system.os] ?? 'unknown';
}

/** Functions that the ad-attribution service requires from the host. */
const answers = {
  setStorage: (key: string, text: string): boolean => storage.setItem(key, text),
  getStorage: (key: string): string | null => storage.getItem(key),
  removeStorage: (key: string): void => storage.removeItem(key),
  addSwitchInListener: (listener: Any): void => platform.addSwitchInListener(listener),
  addSwitchOutListener: (listener: Any): void => platform.addSwitchOutListener(listener),
  getOsPlatform: osPlatform,
  getOs: noText,
  getOsVer: noText,
  getBrand: noText,
  getModel: noText,
  getUserAgent: noText,
};

/** Default functions, used if the host does not provide its own. */
const usual = {
  getMediaId: none,
  getAdId: none,
  getPublishChannelId: none,
  getPublishSubChannelId: noText,
  getSdkVersion: (): null => null,
  login: nothing,
  getUserInfo: nothing,
  pay: nothing,
  getOaid: nothing,
};

/** Starts the ad-attribution service on hosts that support it. */
export function startAdSdk(): void {
  const { adSdkAdapter } = globalThis as { adSdkAdapter?: Any };
  if (!adSdkAdapter) return;
  // `??=` keeps what the host provides, so an adapter with its own `getAdId` is not reset to the
  // one that returns 0.
  for (const [name, answer] of Object.entries(usual)) adSdkAdapter[name] ??= answer;
  // Unlike the defaults, these replace host functions of the same name.
  Object.assign(adSdkAdapter, answers);
  const adSdk = hostObject<Any>('adSdk');
  const { appId, dataSourceId, secretKey, wechatAppId, endpoint, alipayEndpoint } = settings.adSdk;
  if (system.runtime === 'wechat') adSdk?.supportDataReport?.(dataSourceId, secretKey, wechatAppId);
  const { testMode, AgentID, nativeVersion, adSdkLaunchOptions } = AppInfo;
  const address = system.runtime === 'alipay' ? alipayEndpoint : endpoint;
  adSdk?.init?.(appId, testMode, address, false, AgentID, nativeVersion, undefined, adSdkLaunchOptions);
}
