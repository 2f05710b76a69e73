import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { storage, system, TouchEvent, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { SessionNotice } from '../../ui/popups/warn/SessionNotice';
import { GameUtil } from '../../ui/values/GameUtil';
import { AgreementBox } from '../agreement/AgreementBox';
import { rememberAgreement, reportChoice } from '../agreement/agreement';
import { MainEx } from '../MainEx';
import { StartMsgBox } from '../notice/StartMsgBox';
import { deviceStep, UserStep, userStep } from '../steps';
import { LoginAnimUINew } from './LoginAnimUI';
import { messageClosed } from './open';
import { hideParts, playOpening } from './opening';

const COUNTDOWN = 3000;
/** Delay in ms before the announcements are requested again. */
const NOTICE_RETRY = 1000;

export interface LoginUI extends LoginUISkin {}
/** Shows the selected server and the start button. */
export class LoginUI extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private counting = false;
  /** True while the player is asked to accept the agreement. */
  private isAsking = false;

  protected override initUI(): void {
    this.name = 'LoginUI';
    const main = MainEx.Instance;
    this.noticeBtn.visible = !AppInfo.ckState;
    this.ageBtn.visible = AppInfo.inChina;
    this.kefuBtn.visible = this.kefuBtn.includeInLayout = AppInfo.params.hideKefu === 0;
    this.thirdInfoBtn.visible = this.thirdInfoBtn.includeInLayout = RuntimeUtil.isRuntime;
    this.newServerLabel.text = UserInfo.newServerName;
    this.countLabel.visible = false;
    this.SetCurServerName();
    this._AddClick(this.noticeBtn, main.ShowNoticeUI);
    this._AddClick(this.ageBtn, main.ShowAgeTipsUI);
    this._AddClick(this.serverGroup, main.ShowServerUI);
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.agreementBtn, main.userAgreement);
    this._AddClick(this.privacypolicyBtn, main.showPrivacyPolicy);
    this._AddClick(this.childrenBtn, main.showChildrenPrivacyPolicy);
    this._AddClick(this.thirdInfoBtn, main.showThirdInfo);
    this._AddClick(this.infoBtn, main.ShowPersonalInfoUI);
    this._AddClick(this.kefuBtn, () => registry.get('CustomerServiceView')?.open());
    void this.askAgreement();
  }

  protected override initRuleIcons(): void {
    for (const [name, button] of Object.entries({
      TTScanCodeIconRule: this.codeBtn,
      TTScanLoginIconRule: this.scanBtn,
    })) {
      const Rule = registry.get(name);
      button.visible = button.includeInLayout = !!Rule;
      if (Rule) this.addIconRule(button, Rule);
    }
  }

  SetCurServerName(): void {
    this.serverLabel.text = UserInfo.ServerName;
  }

  // ---- agreement

  private async askAgreement(): Promise<void> {
    const asked = MainEx.Instance.tryShowAgreementBox(2, false, () => this.agree());
    this.setUpCheckBox();
    if (GameModules.ViewManager.isShow(AgreementBox)) {
      this.isAsking = true;
      await asked;
      this.isAsking = false;
      if (this.isShow() && this.sceneHasEnded && system.runtime !== 'alipay') this.startByItself();
    } else this.tickByDefault();
    if (this.popsNotice) await this.popNotice();
  }

  /** Opens the announcements as soon as the server answers, but not above a message or after the player has started the game. */
  private async popNotice(): Promise<void> {
    while (!(await MainEx.Instance.reqNoticeInfo())) {
      await new Promise((done) => setTimeout(done, NOTICE_RETRY));
      if (!this.stage) return;
    }
    while (GameModules.ViewManager.isShow(StartMsgBox)) await messageClosed();
    // After a failed start there is a new screen, which opens them itself.
    if (this.stage) await MainEx.Instance.ShowNoticeUI();
  }

  /** Whether the opening scene has ended, so that the player can start. */
  protected get sceneHasEnded(): boolean {
    return true;
  }

  private get popsNotice(): boolean {
    return GameUtil.getNoticePopSetting() && AppInfo.params.notice.pop;
  }

  private agree(): void {
    this.agreeBox.selected = true;
    reportChoice(true);
  }

  private setUpCheckBox(): void {
    const { checkBoxShow } = AppInfo.params;
    this.agreeBox.visible = this.agreeBox.includeInLayout = AppInfo.inChina && checkBoxShow > 0;
    this._AddClick(this.agreeBox, () => {
      rememberAgreement(this.agreeBox.selected);
      reportChoice(this.agreeBox.selected);
    });
    this.agreeBox.selected = UserInfo.UserArgeement;
  }

  /** Sets the check box to the default chosen by the operator, if the player has never answered. */
  private tickByDefault(): void {
    const { checkBoxShow } = AppInfo.params;
    const answered = storage.getItem('HAS_SHOW_AGREEMENT') !== null;
    if (!answered && [0, 1, 2].includes(checkBoxShow)) {
      // Outside mainland China the check box is hidden, so the agreement counts as accepted.
      UserInfo.UserArgeement = !AppInfo.inChina || checkBoxShow !== 2;
      reportChoice(UserInfo.UserArgeement);
    }
    this.agreeBox.selected = UserInfo.UserArgeement;
  }

  // ---- start

  protected start(): void {
    this.stopCountdown();
    userStep(UserStep.StartTapped);
    platform.ssReport('click_login', () => ({}));
    const enter = (): void => {
      userStep(UserStep.LoadBegins);
      void MainEx.Instance.StartLoadGame(UserInfo.ServerInfo);
    };
    if (UserInfo.UserArgeement) {
      enter();
      return;
    }
    deviceStep(11);
    void MainEx.Instance.tryShowAgreementBox(3, true, () => {
      this.agree();
      enter();
    });
  }

  protected override OnOpen(): void {
    userStep(UserStep.ServerPick);
    this.observe('WX_START_CHALLENGE', this.start);
    if (system.runtime === 'alipay') this.startOnceADay();
    else this.startByItself();
    playOpening(this);
  }

  /** Starts the game automatically at the first launch of a day. Returns whether it did so. */
  protected startOnceADay(): boolean {
    const key = `ZFBLogin_SameDayRecord_${UserInfo.UserID}`;
    const last = Number(storage.getItem(key));
    if (last && DateUtils.isSameDay(last, Date.now())) return false;
    storage.setItem(key, String(Date.now()));
    this.start();
    return true;
  }

  /** Starts automatically after a countdown, unless the player touches the screen. */
  protected startByItself(): void {
    if (this.isAsking || this.popsNotice || AppInfo.params.loginCountdown !== 1) return;
    this.counting = this.countLabel.visible = true;
    this.AddTimer(COUNTDOWN, 1, this.countdownEnded);
    this.AddEvent(TouchEvent.BEGIN, this.stopCountdown, this, MainEx.Instance as never, true);
  }

  private countdownEnded(): void {
    const isReading = [StartMsgBox, SessionNotice].some((message) => GameModules.ViewManager.isShow(message));
    if (isReading) this.stopCountdown();
    else if (this.counting) this.start();
  }

  private stopCountdown(): void {
    this.counting = this.countLabel.visible = false;
  }

  protected override OnClose(): void {
    Tween.removeTweens(this.startBtn);
  }
}

/** The version for collaborations. Waits for the end of the opening scene. */
export class LoginUINew extends LoginUI {
  /** True if the game was started without a tap. If that fails, the player uses the button. */
  private hasStarted = false;

  protected override OnOpen(): void {
    userStep(UserStep.ServerPick);
    this.observe('WX_START_CHALLENGE', this.start);
    hideParts(this);
    this.hasStarted = system.runtime === 'alipay' && this.startOnceADay();
    this.observe('ON_LOGIN_INFO_UPDATE_AUTO_LOGIN', this.sceneEnded);
    this.sceneEnded();
  }

  protected override get sceneHasEnded(): boolean {
    return LoginAnimUINew.isPlayAnim;
  }

  private sceneEnded(): void {
    if (!this.sceneHasEnded) return;
    if (!this.hasStarted) this.startByItself();
    playOpening(this);
  }
}
