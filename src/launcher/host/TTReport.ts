/*
 * Forwards named player actions to the ad adapter through one shared instance; `report` does
 * nothing without an adapter or outside wechat and douyin.
 */
import { hostObject, system } from '../../engine';

interface AdSdk {
  report?(event: string, time: number, record: object): void;
}

/** Reports player actions to the ad-attribution service on hosts that support it. */
export class TTReport {
  private static shared: TTReport | undefined;

  static getInstance(): TTReport {
    TTReport.shared ??= new TTReport();
    return TTReport.shared;
  }

  report(name: string, properties?: object, time = Date.now()): void {
    const adSdkAdapter = hostObject<AdSdk>('adSdkAdapter');
    if (!adSdkAdapter || !['wechat', 'douyin'].includes(system.runtime)) return;
    // An adapter without `report` is skipped, and missing properties go out as an empty object.
    adSdkAdapter.report?.('user_action_for_dy', time, { event_name: name, properties: properties ?? {} });
    console.log('TTReport type: ', name, properties);
  }
}
