/*
 * Sends conversion events from either side of the switch: reportInNative passes them to the native
 * shell of the app, reportInMini to the ad SDK of the mini program. Each returns silently outside
 * its own environment.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { adSdk } from '../../net/account/adSdk';

const said = (event: string): void => console.log(`TTMini2AppRecord type: ${event}`);

/** Reports to Douyin which players of its mini program switch to the app. */
export class TTMini2AppRecord {
  static reportInNative(eventName: string, eventTime = Date.now(), adSdkExtraInfo: object = {}): void {
    if (!RuntimeUtil.isRuntime || AppInfo.FirstName !== 'tt_') return;
    void RuntimeUtil.callNativeCmd('reportEventCustomTransAddition', { eventName, eventTime, adSdkExtraInfo });
    said(eventName);
  }

  static reportInMini(eventName: string, eventTime = Date.now()): void {
    if (system.runtime !== 'douyin') return;
    // The union id lets both sides refer to the same player. An absent SDK or method is skipped.
    adSdk()?.reportConversion?.(eventName, eventTime, { unionId: UserInfo.unionId });
    said(eventName);
  }
}
