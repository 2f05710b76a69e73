/*
 * Gives the game one set of host functions that work both in a plain web page and inside the
 * native app. In the app, most calls become named commands whose answers are brought into the form
 * callers expect; in a page, they use browser functions or return a neutral result. Analytics
 * calls share one helper that decides whether a payload is built at all. Answers from the app can
 * be missing, so methods that read them provide a fallback.
 */
import { system } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { externalInterface, RuntimeUtil } from './RuntimeUtil';

// biome-ignore lint/suspicious/noExplicitAny: hosts answer in their own forms
type Any = any;

const native = (cmd: string, params: unknown = {}): Promise<Any> => RuntimeUtil.callNativeCmd(cmd, params);
const onIOS = (): boolean => system.os === 'iOS';
/**
 * The extra test is needed because typeof null is "object" too.
 */
const isObject = (value: unknown): boolean => typeof value === 'object' && value !== null;

/** Sends a report. The payload is only built if the report is enabled. */
function report(title: string, build: () => Any, send: (payload: Any) => void): void {
  // Returns before the payload is built, so a disabled report costs nothing.
  if (!AppInfo.haveSSSdk) return;
  try {
    // Built inside the try, so an error in the caller's builder is logged and does not interrupt
    // the game.
    const payload = build();
    if (AppInfo.testMode) {
      const line = '=================================';
      console.log(`${line}  ${title}  ${line}`);
      console.log(payload);
      console.log(line.repeat(3));
    }
    send(payload);
  } catch (error) {
    console.error(error);
  }
}

/** Removes the page's own loading screen, if it has one. */
export const removePageSplash = (): void => (globalThis as { __RemoveLoading?: () => void }).__RemoveLoading?.();

/** The default host functions: for a plain web page, or through commands for the native app. */
export class DebugPlatform {
  init(): Promise<void> {
    return RuntimeUtil.init();
  }

  closeSplash(): void {
    removePageSplash();
    externalInterface.call('closeSplash', '');
  }

  /**
   * Returns null when no login took place. The app's openId and ext become uid and extend.
   */
  async login(): Promise<{ uid: string; token: string; extend: Any } | null> {
    if (AppInfo.FirstName === 'gc_') return null;
    const answer = await native('sdkLogin');
    // Also true for a missing answer, since undefined is not 0.
    if (answer?.iResult !== 0) return null;
    const { openId, token, ext } = answer.reqData;
    return { uid: openId, token, extend: ext };
  }

  async getDevice(): Promise<Any> {
    if (!RuntimeUtil.isRuntime) return { model: 'pc', supportAd: AppInfo.testMode };
    const facts = (await native('getAppInfo')) ?? {};
    // Fills in missing values only. A field the app did send, even 0 or an empty string, is kept.
    facts.nativeVersion ??= 0;
    facts.infullType ??= facts.ifType;
    facts.rechargePlat ??= facts.ifPlat;
    return facts;
  }

  onGameEvent = (name: string, params: unknown): Promise<Any> => RuntimeUtil.sendGameEvent(name, params);

  getPrepayParam(payType: number, productId: unknown, productName: string, extra: unknown): Promise<Any> {
    // The payment type is sent under two names, payType and payIndex; only the command differs on
    // iOS.
    return native(onIOS() ? 'getIAPParam' : 'getPrepayParam', {
      payType,
      payIndex: payType,
      productId,
      productName,
      extra,
    });
  }

  pay(
    payType: number,
    productId: unknown,
    orderId: unknown,
    platformOrderNo: unknown,
    extra: unknown,
    clientExtra: unknown,
  ): Promise<Any> {
    // The extra value always goes out as an object: "abc" becomes { value: "abc" }, and null
    // becomes { value: null }.
    return native(onIOS() ? 'IAPPay' : 'sdkPay', {
      payType,
      payIndex: payType,
      productId,
      orderId,
      platformOrderNo,
      extra: isObject(extra) ? extra : { value: extra },
      clientExtra,
    });
  }

  setKeepScreenOn(value: boolean): void {
    void native('setKeepScreenOn', { value });
  }

  copyToClipboard(text: string): Promise<Any> {
    return RuntimeUtil.isRuntime ? native('copyToClipboard', { text }) : this.web_copyToClipboard(text);
  }

  async web_copyToClipboard(text: string): Promise<boolean> {
    try {
      const input = document.createElement('input');
      input.value = text;
      document.body.append(input);
      // The copy command takes the current selection, so the field must be in the document and
      // selected first.
      input.select();
      const isCopied = document.execCommand('copy');
      input.remove();
      return isCopied;
    } catch (error) {
      console.log('Copy => ', error);
      return false;
    }
  }

  /**
   * Nothing to check here; callers get undefined.
   */
  async checkUnopenedOrders(): Promise<Any> {}

  finishOrder(order: unknown): void {
    void native('finishOrder', order);
  }

  async openUrl(url: string): Promise<Any> {
    return RuntimeUtil.isRuntime ? native('open', { url }) : false;
  }

  async returnUrl(): Promise<string> {
    if (!RuntimeUtil.isRuntime) return globalThis.location?.href ?? '';
    // An empty address counts as missing too, unlike with the ?? operator.
    return (await native('returnUrl'))?.value || 'https://127.0.0.1';
  }

  /** Enables sound. In browsers that require it, this waits for the next touch or click. */
  async openAudio(prepare: () => Promise<boolean>): Promise<boolean> {
    const agent = globalThis.navigator?.userAgent ?? '';
    // Chrome also names AppleWebKit in its user agent, so it has to be excluded explicitly.
    const strict = !RuntimeUtil.isRuntime && agent.includes('AppleWebKit') && !agent.includes('Chrome');
    if (!strict) return true;
    // Asked only where a touch is required. If it answers false, no listeners are added.
    if (!(await prepare())) return false;
    return new Promise((resolve) => {
      // Either event resolves the promise, and a second one has no effect. Capturing at the
      // document sees the event before an element below can stop it.
      for (const type of ['touchstart', 'mousedown'])
        document.addEventListener(type, () => resolve(true), { capture: true, once: true });
    });
  }

  async getNativeUserInfo(): Promise<Any> {
    return RuntimeUtil.isRuntime ? native('getNativeUserInfo') : undefined;
  }

  async showRewardAd(scene: unknown): Promise<Any> {
    // Web pages have no adverts: the tester is asked whether the advert counts as watched.
    if (!RuntimeUtil.isRuntime) return { result: globalThis.confirm?.('观看广告？') ? 1 : 2 };
    const answer = await native('showRewardAd', { scene });
    if (!answer) return { result: null };
    // A bare value is wrapped, so { value: 1 } becomes { result: 1 }. An answer without that field
    // is passed on unchanged.
    return 'value' in answer ? { result: answer.value } : answer;
  }

  ssReport(eventName: string, build: () => Any): void {
    report('数数打点数据', build, (extraData) => native('ssReport', { eventName, extraData }));
  }

  ssSetSuperProperties(_name: string, build: () => Any): void {
    report('数数设置静态公共事件属性', build, (payload) => native('ssSuperProperties', payload));
  }

  ssSetDynamicSuperProperties(_name: string, build: () => Any): void {
    report('数数设置动态公共事件属性', build, (payload) => native('ssDynamicSuperProperties', payload));
  }

  fblog(eventName: string, fbExtraInfo: object = {}): void {
    // Does nothing in a web page. Unlike the ss reports, this does not depend on haveSSSdk.
    if (RuntimeUtil.isRuntime) void native('fb_report', { eventName, fbExtraInfo });
  }

  aflog(eventName: string, afExtraInfo: object = {}): void {
    if (RuntimeUtil.isRuntime) void native('af_log', { eventName, afExtraInfo });
  }

  exit(): void {
    // In the app, leaving means starting the page again; a browser page goes blank instead.
    if (RuntimeUtil.isRuntime) this.reload();
    else if (globalThis.location) globalThis.location.href = 'about:blank';
  }

  async logout(): Promise<void> {
    // Only an explicit true prevents the reload, so a missing answer reloads as well.
    if ((await native('logout'))?.value !== true) this.reload();
  }

  reload(): void {
    globalThis.location?.reload();
  }

  /**
   * Has no effect on this platform; both arguments are ignored.
   */
  navigateTo(_appId: string, _details?: unknown): void {}
}
