/*
 * Leads the player through adding a shortcut and then requests the reward for it. The hosts differ
 * in how they tell whether the shortcut exists, so claim splits into a path for Alipay, where the
 * state is kept in UserInfo, and one for the others. On JD a countdown can start the same claim
 * without a tap. All paths go through claim, which stops the countdown and blocks overlapping
 * requests.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { HOST_PATIENCE } from '../../core/view/hostAnswer';
import { frame, type RuntimeKind, system } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { HostWindow, level, on } from './HostWindow';
import { isShortcutOffered, Shortcut } from './offers';

const DESKTOP_REWARD = -3;
const ADDS_ITSELF_AFTER = 3;

const desktop = () => ({ title: say('添加桌面'), text: say('修仙路漫漫，桌面常相伴\n添加到桌面方便下次快速游玩~') });
/**
 * OnOpen relies on an entry for the current host, so a host added to openCheck needs one here too.
 * The texts are functions and are built when the window opens.
 */
const LOOKS: Partial<Record<RuntimeKind, () => { title: string; text: string; picture: string }>> = {
  alipay: () => ({
    title: say('添加首页'),
    text: say('修仙路漫漫，首页常相伴\n添加到首页方便下次快速游玩~'),
    picture: 'tjsy_bm_neirong',
  }),
  quick: () => ({ ...desktop(), picture: 'dysc_bm_mi' }),
  meituan: () => ({ ...desktop(), picture: 'meituan_banner_1' }),
  jd: () => ({ ...desktop(), picture: 'jingdong_banner_1' }),
};

const model = () => GameModules.FuliModel;

/** Whether the game is on the desktop. A host that cannot tell counts as no, so that the player can add it. */
async function isInstalled(): Promise<boolean> {
  if (on('alipay')) return UserInfo.zfbShortcut === Shortcut.Added;
  if (on('meituan')) return false;
  try {
    return !!(await platform.hasShortcutInstalled?.());
  } catch (error) {
    console.warn('The host does not tell whether the game is on the desktop.', error);
    return false;
  }
}
const report = (event: string): void => platform.reportCustomEvent?.(`center_setappc_${event}`, {});

export interface GuideDesktopWin extends GuideDesktopWinSkin {}
/** Asks the player to add the game to his desktop, for a reward. */
export class GuideDesktopWin extends HostWindow {
  protected override readonly items = [DESKTOP_REWARD];
  private secondsLeft = ADDS_ITSELF_AFTER;
  /**
   * Minus infinity means that no request is running: the time since then is infinite and never
   * below HOST_PATIENCE.
   */
  private askedAt = Number.NEGATIVE_INFINITY;

  static override openCheck(): boolean {
    // An unknown state, null during a query, is not Missing, so the window stays closed until the
    // answer is there.
    if (on('alipay')) return isShortcutOffered() && UserInfo.zfbShortcut === Shortcut.Missing;
    return on('quick', 'meituan', 'jd') && !model().isGuideDesktopRewardGet();
  }

  static checkPopUp = (): boolean => on('jd') && GuideDesktopWin.openCheck();

  protected override initUI(): void {
    this._AddClick(this.getBtn, () => void this.claim());
    this._AddClick(this.calcelAutoBtn, this.stopWaiting);
  }

  protected override OnOpen(): void {
    const { title, text, picture } = LOOKS[system.runtime]!();
    this.commonWin.Title = title;
    this.descLabel.text = text;
    this.contentImg.source = picture;
    super.OnOpen();
    if (on('alipay')) report('panel_expo');
    // At level 1 the countdown is left out and the player has to tap.
    Util.setIncludeInLayoutVisible(this.autoAddGr, on('jd') && level() !== 1);
    if (this.autoAddGr.visible) {
      this.showRest();
      this.AddTimer(1000, 0, this.countDown);
    }
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  // ---- automatic shortcut after a countdown

  private showRest(): void {
    this.closeTip.text = say('({0}秒后自动添加桌面)', this.secondsLeft);
  }

  /**
   * Counts 3, 2, 1 and claims on the third tick, when 0 is reached.
   */
  private countDown(): void {
    this.secondsLeft--;
    this.showRest();
    if (this.secondsLeft) return;
    void this.claim();
  }

  private stopWaiting(): void {
    Util.setIncludeInLayoutVisible(this.autoAddGr, false);
    this.RemoveTimer(this.countDown);
  }

  // ---- reward

  protected refresh(): void {
    void this.showButton();
  }

  private async showButton(): Promise<void> {
    const isThere = await isInstalled();
    // Read after the wait for the host, so that a reward that arrived meanwhile is shown as taken.
    const taken = model().isGuideDesktopRewardGet();
    this.getBtn.label = taken ? say('已领取') : isThere ? say('领取') : say('去试试');
    Util.setGaryEnabled(this.getBtn, taken);
  }

  private async claim(): Promise<void> {
    // Comes first, so that a tap also ends the countdown and it cannot claim a second time.
    this.stopWaiting();
    // Further taps are ignored while the host is busy. If it never answers, the block ends after
    // HOST_PATIENCE.
    if (model().isGuideDesktopRewardGet() || frame.now() - this.askedAt < HOST_PATIENCE) return;
    this.askedAt = frame.now();
    try {
      if (on('alipay')) await this.claimOnAlipay();
      else await this.claimAfterInstalling();
    } finally {
      this.askedAt = Number.NEGATIVE_INFINITY;
    }
  }

  private async claimAfterInstalling(): Promise<void> {
    const isThere = on('quick') && (await isInstalled());
    // An existing shortcut skips the installation.
    const isAdded = isThere || (await platform.installShortcut?.());
    // Only quick needs a confirmed shortcut. On the other hosts the result of the installation is
    // not looked at, but a reward taken during the wait still stops the request.
    if ((on('quick') && !isAdded) || model().isGuideDesktopRewardGet()) return;
    GameModules.PlayerInfoModel.sendItemReward(DESKTOP_REWARD);
    if (on('quick')) this.CloseSelf();
  }

  private async claimOnAlipay(): Promise<void> {
    if (UserInfo.zfbShortcut === Shortcut.Added) {
      model().claimShortcut();
      this.CloseSelf();
      return;
    }
    report('panel_click');
    const isAdded = await new Promise<boolean>((resolve) => {
      platform.guideAddShortcut?.(
        () => resolve(true),
        (error: unknown) => {
          console.log(error);
          // Resolved instead of rejected, so a refusal just ends the claim and the window stays
          // open.
          resolve(false);
        },
      );
    });
    if (!isAdded) return;
    model().zfbShortcutQueryFlag = true;
    UserInfo.zfbShortcut = Shortcut.Added;
    // Must come before the dispatch: FuliModel listens to that event and would claim by itself if
    // claimShortcut had not yet marked the claim as sent.
    model().claimShortcut();
    dispatch(MessageDef.DESTTOP_SHORT_UPDATE);
  }
}
