/*
 * Leads the player to support by the first route that is available: a configured web page, the
 * host's own service, or this window. The window has two variants, one with a contact number to
 * copy and one with a social page to open. Label, visibility, text and click action branch on the
 * same AppInfo.inChina and must stay in step.
 */
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { settings } from '../../launcher/settings';
import { openWindow } from '../../ui/windows';

const TITLE = 30031516; // 客服

export interface CustomerServiceView extends CustomerServiceViewSkin {}
/** Contact data of the customer service. */
export class CustomerServiceView extends BaseEuiView {
  /** Opens the operator's page or the host's own service where there is one, else this window. */
  static open(): void {
    const { kefuHttps } = AppInfo.params;
    // The order sets the priority: a configured page wins over the host's service, but only while
    // isRuntime holds.
    if (RuntimeUtil.isRuntime && kefuHttps) void platform.openUrl(kefuHttps);
    else if (platform.openNativeKefu) platform.openNativeKefu();
    else openWindow(CustomerServiceView);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.contactBtn, this.contact);
  }

  protected override OnOpen(): void {
    const { serviceTip, serviceQQ } = AppInfo.params;
    const { socialPage } = settings.hostPages;
    this.commonWin.Title = text(TITLE);
    this.contactBtn.label = AppInfo.inChina ? say('复制客服号') : say('前往FB');
    // Hidden if the variant in use has no number or page, so that contact has no empty value to
    // copy or open.
    Util.setIncludeInLayoutVisible(this.contactBtn, !!(AppInfo.inChina ? serviceQQ : socialPage));
    this.tipLabel.text = AppInfo.inChina
      ? serviceTip || say('客服繁忙，请稍后再来')
      : // biome-ignore lint/plugin: only for players abroad
        `請透過FB聯繫客服\n搜尋「《Tavrosk》」\n${socialPage}`;
  }

  private contact(): void {
    if (AppInfo.inChina) void Util.copyToClipboard(AppInfo.params.serviceQQ);
    else void platform.openUrl(settings.hostPages.socialPage);
  }
}
