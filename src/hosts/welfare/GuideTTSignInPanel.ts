/*
 * Shows the daily visit rewards as a list and offers buttons that help the player return. The
 * state of the days comes from visits, and each refresh builds the list from it again. Which
 * buttons appear depends on the host and on the abilities it reports.
 */
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { system } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { visits } from './calendars';
import { HostWindow, markSeen, on } from './HostWindow';
import { areVisitsOffered } from './offers';

const GROUNDS: Record<string, string> = {
  douyin: 'dysc_bg',
  alipay: 'dysc_bg_alipay',
  meituan: 'meituan_bg',
};

export interface GuideTTSignInPanel extends GuideTTSignInPanelSkin {}
/** Daily rewards for opening the game from the desktop or the side bar. */
export class GuideTTSignInPanel extends HostWindow {
  /**
   * A change in the count of any of these items refreshes the list.
   */
  protected override readonly items = [-12, -13, -14];

  static override openCheck = (): boolean => areVisitsOffered() && !visits.isOver;

  protected override initUI(): void {
    this._AddClick(this.desktopBtn, () => on('douyin') && platform.installShortcut?.());
    this._AddClick(this.sideBtn, () => on('douyin') && platform.requestPromotionActivity?.());
    this._AddClick(this.goBtn, () => void this.comeBack());
    this.bg.source = GROUNDS[system.runtime];
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // Must follow super.OnOpen, whose refresh fills the list that is scrolled here to the next
    // day.
    UIUtils.ScrollToIndex(this.cellList, visits.next, this.cellList.height);
    markSeen('GuideTTSignIn');
    if (on('alipay')) platform.reportCustomEvent?.('revisit_panel_expo', {});
  }

  protected refresh(): void {
    // An ability the host lacks hides its button, so no tap leads nowhere.
    Util.setIncludeInLayoutVisible(this.desktopBtn, on('douyin') && !!platform.installShortcut);
    Util.setIncludeInLayoutVisible(this.sideBtn, on('douyin') && !!platform.requestPromotionActivity);
    // On Meituan the button disappears after subscribing; on Alipay it stays.
    Util.setIncludeInLayoutVisible(this.goBtn, on('alipay') || (on('meituan') && !platform.isSubscribe));
    this.cellList.updateData(visits.show());
  }

  /** Opens the host's guide that shows how to find the game again tomorrow. */
  private async comeBack(): Promise<void> {
    if (on('alipay')) {
      platform.guideReturnVisit?.(
        () => {},
        (error: unknown) => console.log(error),
      );
      platform.reportCustomEvent?.('revisit_panel_click', {});
      // The window stays open on Alipay, while on Meituan it closes once the host's call has
      // finished.
      return;
    }
    await platform.updateSecondFloor?.(1);
    this.CloseSelf();
  }
}
