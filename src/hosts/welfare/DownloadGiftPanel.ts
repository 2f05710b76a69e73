/*
 * Offers the app to players on Douyin, lists the rewards and starts the host's download. Showing
 * the window and tapping the button are both reported, with a name that depends on how the window
 * was opened.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { tt } from '../../launcher/host/tt';
import { rewards } from './calendars';
import { HostWindow, on } from './HostWindow';
import { TTMini2AppRecord } from './TTMini2AppRecord';

/**
 * Both limits are inclusive and must be met together; a taken reward or a host without download
 * support ends the offer.
 */
function isOffered(): boolean {
  const { ttDownloadRecharge, ttDownloadRegTime } = AppInfo.params;
  return (
    UserInfo.TotalInfullNum >= ttDownloadRecharge &&
    UserInfo.activeDate >= ttDownloadRegTime &&
    !GameModules.FuliModel.isDYMini2AppRewardGet() &&
    !!platform.supportDownload
  );
}

export interface DownloadGiftPanel extends DownloadGiftPanelSkin {}
/** Sends players of the mini program to the app, where they get a reward. */
export class DownloadGiftPanel extends HostWindow {
  /** Whether the window was already opened automatically since the login. This happens after a purchase. */
  static hasForcePopedThisLogin = false;
  /**
   * Does nothing until OnOpen replaces it with a function that knows how the window was opened.
   */
  private report = (_what: string): void => {};

  /**
   * Test mode skips the conditions of the offer, but not the host.
   */
  static override openCheck = (): boolean => on('douyin') && (AppInfo.testMode || isOffered());

  protected override initUI(): void {
    this._AddClick(this.downloadBtn, this.download);
  }

  protected override OnOpen(forced = false): void {
    super.OnOpen();
    // A forced opening gives "#microgamePopupShow", a normal one "#microgameWindowShow".
    this.report = (what) => TTMini2AppRecord.reportInMini(`#microgame${forced ? 'Popup' : 'Window'}${what}`);
    this.report('Show');
  }

  protected refresh(): void {
    this.list.updateData(rewards().tiktokPcReward ?? []);
  }

  private download(): void {
    const host = tt();
    if (!host?.downloadGame) return;
    this.report('Click');
    host.downloadGame({
      success: () => console.log('跳转下载成功'),
      fail: (error) => console.log('跳转下载失败', error),
    });
  }
}
