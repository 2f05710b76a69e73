/*
 * Shows the reward for playing on a computer and closes when the reward has been received. The
 * same window serves both devices: platform.isBrowser decides whether the button claims or copies
 * the address.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { rewards } from './calendars';
import { HostWindow, markSeen, on } from './HostWindow';

const PC_REWARD = -16;
const model = () => GameModules.FuliModel;

export interface PCLoginMainPanel extends PCLoginMainPanelSkin {}
/** A reward for playing on a computer. On the phone, the window shows the address; on the computer, the reward can be claimed. */
export class PCLoginMainPanel extends HostWindow {
  protected override readonly items = [PC_REWARD];

  /**
   * The desktop shortcut reward has to be claimed first; until then this window stays unavailable
   * on Alipay.
   */
  static override openCheck = (): boolean =>
    on('alipay') && !model().isPCLoginRewardGet() && model().isGuideDesktopRewardGet();

  protected override initUI(): void {
    this._AddClick(this.getBtn, this.onButton);
    this.list.updateData(rewards().zfbPcLoginRewards ?? []);
    // Must follow the same condition as onButton, or the label would promise the wrong action.
    this.getBtn.label = platform.isBrowser ? say('领取') : say('复制链接');
  }

  protected override OnOpen(): void {
    super.OnOpen();
    markSeen('PCLoginReward');
  }

  protected refresh(): void {
    if (model().isPCLoginRewardGet()) this.CloseSelf();
  }

  private onButton(): void {
    // Claiming does not close the window; refresh does, once the reward is counted.
    if (platform.isBrowser) GameModules.PlayerInfoModel.sendItemReward(PC_REWARD);
    else void Util.copyToClipboard(`${settings.hostPages.portal}/game/tvk`);
  }
}
