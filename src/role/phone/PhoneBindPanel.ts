/*
 * Binds a phone number to the account or removes it, either with a code sent to the number or with
 * a number supplied by the host. Opening fills the window from UserInfo.bindPhone, which decides
 * which of the two buttons shows, and then chooses the host or the code path. The click handlers
 * check the input, send an HTTP request and hand its reply to a result method, which on success
 * updates UserInfo.bindPhone and closes the window. The pause between codes is a static time,
 * compared with the server clock.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { hostAnswer } from '../../core/view/hostAnswer';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { HttpLogic, type HttpReply } from '../../net/http/HttpLogic';
import { CountDownLabel } from '../../ui/progress';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/phone': {
      ConstConfig?: { phoneNumRewards?: object[] };
    };
  }
}

const REWARD_FLAG = -20;
const CODE_PAUSE = 60;
const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试

const tell = (text: string): void => tip(text);
const show = Util.setIncludeInLayoutVisible;

/**
 * Merges with the class below, so that the parts of the skin, such as bindBtn, are typed as its
 * members.
 */
export interface PhoneBindPanel extends PhoneBindPanelSkin {}
/** Connects a phone number to the account, for a reward. */
export class PhoneBindPanel extends BaseEuiView {
  /** The server time in seconds before which no further code can be sent. Static, so that it is kept when the window is closed. */
  static nextSendTime = 0;
  /** True if the host provides the phone number, so that the player need not type it. */
  useWxApi = false;

  protected override initUI(): void {
    this._AddClick(this.bindBtn, () => void this.onBindBtnClick());
    this._AddClick(this.unbindBtn, () => void this.onUnbindBtnClick());
    this._AddClick(this.sendVerifyCodeGr, this.onSendVerifyCodeGrClick);
    this.timeLab.SetTextFormat(say('{0}秒'));
  }

  protected override OnOpen(): void {
    this.updateUI();
    // The host path needs the runtime, the host function and the parameter together; if one is
    // missing, the player types number and code.
    this.setHostMode(system.runtime === 'wechat' && !!platform.getPhoneNumber && !!AppInfo.params.wxApiPhoneNumber);
    GameModules.TemporaryRecordsModel?.setLoginRecord('PhoneBind', true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  private setHostMode(on: boolean): void {
    this.useWxApi = on;
    show(this.numberGroup, !on);
    show(this.codeGroup, !on);
    show(this.wxBindLabel, on);
  }

  updateUI(): void {
    const { phoneNumRewards = [] } = GameModules.Config.ConstConfig ?? {};
    const taken = GameModules.FuliModel?.isPhoneBindRewardGet();
    // Copies the rows instead of marking them, because they belong to the shared configuration.
    const rewards = taken ? phoneNumRewards.map((reward) => ({ ...reward, state: 'get' })) : phoneNumRewards;
    this.rewardList.updateData(rewards);
    this.phoneNumberInput.text = UserInfo.bindPhone ?? '';
    show(this.bindBtn, !UserInfo.bindPhone);
    show(this.unbindBtn, !!UserInfo.bindPhone);
    this.updateSendVerifyCodeUI();
  }

  /**
   * Eleven digits without spaces or country prefix: a 1, then 3 to 9, then nine more.
   */
  isChineseMainlandPhone = (text: string): boolean => /^1[3-9]\d{9}$/.test(text);

  verifyPhone(text: string): boolean {
    if (this.isChineseMainlandPhone(text)) return true;
    tell(text ? say('请输入正确的手机号') : say('请输入手机号'));
    return false;
  }

  onSendVerifyCodeGrClick(): void {
    const number = this.phoneNumberInput.text;
    if (!this.verifyPhone(number)) return;
    // Runs up to its first await and returns, so the pause set below precedes the reply, and a
    // failed reply can reset it to 0.
    void this.requestCode(number);
    PhoneBindPanel.nextSendTime = GameServer.serverTime + CODE_PAUSE;
    this.updateSendVerifyCodeUI();
  }

  /** If no code was sent, the player can request another one at once. */
  private async requestCode(number: string): Promise<void> {
    const reply = await HttpLogic.getInst().SendPhoneCode(number, UserInfo.bindPhone ? 'unbind' : 'bind');
    // Both a missing reply and a non-zero ret count as failure and end the pause.
    if (reply && !reply.ret) return;
    tip(reply?.strMsgTxt || NO_ANSWER);
    PhoneBindPanel.nextSendTime = 0;
    if (this.m_IsOpen) this.updateSendVerifyCodeUI();
  }

  updateSendVerifyCodeUI(): void {
    // A code requested at 1000 sets the time to 1060: at 1059 the countdown shows, at 1060 the
    // button is back. The label gets this method as its callback, so that the two are swapped when
    // the countdown ends.
    const waits = PhoneBindPanel.nextSendTime > GameServer.serverTime;
    show(this.sendVerifyCodeGr, !waits);
    show(this.timeLab, waits);
    this.timeLab.SetCallbackFunc(waits ? this.updateSendVerifyCodeUI : null, this);
    if (waits) this.timeLab.SetEndTime(PhoneBindPanel.nextSendTime, CountDownLabel.TIMETEXT_TYPE_ONLYSS);
    else this.timeLab.Stop();
  }

  // ---- bind

  async onBindBtnClick(): Promise<void> {
    if (UserInfo.bindPhone) {
      tell(say('已绑定手机号'));
      return;
    }
    this.bindBtn.enabled = false;
    // Null means that there is nothing to evaluate, for example after a refused input; the button
    // is enabled again all the same.
    const reply = this.useWxApi ? await this.bindThroughHost() : await this.bindWithCode();
    if (reply) this.onBindResult(reply);
    this.bindBtn.enabled = true;
  }

  private async bindThroughHost(): Promise<HttpReply<'bindPhone'> | null> {
    try {
      const answer = await hostAnswer<{ code?: string; errMsg?: string } | undefined>(
        platform.getPhoneNumber({ isRealtime: false, phoneNumberNoQuotaToast: true }),
      );
      if (answer?.code) {
        console.log('getPhoneNumber success');
        // Returned without await, so the catch below deals with the host call and not with a later
        // rejection of this request.
        return HttpLogic.getInst().WXBindPhone(answer.code);
      }
      console.error('getPhoneNumber', answer?.errMsg);
    } catch (error) {
      console.log('getPhoneNumber fail', error);
      platform.realtimeLog(3, `getPhoneNumber失败${JSON.stringify(error)}`);
      this.setHostMode(false);
      void platform.alert(say('微信授权失败，请使用手机号+验证码绑定'));
    }
    return null;
  }

  private async bindWithCode(): Promise<HttpReply<'bindPhone'> | null> {
    const [number, code] = [this.phoneNumberInput.text, this.verifyCodeInput.text];
    if (!code) tell(say('请输入验证码'));
    return code && this.verifyPhone(number) ? HttpLogic.getInst().BindPhone(number, code) : null;
  }

  onBindResult(reply: HttpReply<'bindPhone'>): void {
    if (reply.ret !== 0) {
      if (reply.strMsgTxt) tell(reply.strMsgTxt);
      return;
    }
    // Any non-empty text marks the account as bound, so '1' serves if the reply has no number.
    UserInfo.bindPhone = reply.phoneNumber || '1';
    this.updateUI();
    const { FuliModel, PlayerInfoModel } = GameModules;
    // The reward is given only once.
    if (PlayerInfoModel && !FuliModel?.isPhoneBindRewardGet())
      PlayerInfoModel.sendItemReward(REWARD_FLAG, () => this.CloseSelf());
    else this.CloseSelf();
  }

  // ---- unbind

  async onUnbindBtnClick(): Promise<void> {
    if (!UserInfo.bindPhone) {
      tell(say('还未绑定手机号'));
      return;
    }
    if (this.useWxApi) return;
    const code = this.verifyCodeInput.text;
    if (!code) tell(say('请输入验证码'));
    if (!code || !this.verifyPhone(this.phoneNumberInput.text)) return;
    this.unbindBtn.enabled = false;
    const reply = await HttpLogic.getInst().UnbindPhone(code);
    if (reply) this.onUnBindResult(reply);
    this.unbindBtn.enabled = true;
  }

  onUnBindResult(reply: HttpReply<'unbindPhone'>): void {
    if (reply.ret !== 0) {
      if (reply.strMsgTxt) tell(reply.strMsgTxt);
      return;
    }
    tell(say('已解除绑定'));
    // Cleared before closing, so that the next opening offers binding.
    UserInfo.bindPhone = null;
    this.CloseSelf();
  }
}
