import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { frame } from '../../engine';
import { optionalAnswer } from '../../launcher/host/optionalAnswer';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { withLoadingIndicator } from '../busy';
import { MainEx } from '../MainEx';
import { sendIdentity, wrongIdentity } from '../policy/RealNameUI';
import { reportNewAccount } from '../screens/LoginToken';

const SHORTEST = 6;
const PLAIN = 'A-Z0-9a-z';
/** Longest wait in ms for a screenshot. The host may ask the player for his permission. */
const SCREENSHOT_WAIT = 15_000;

export interface RegistUI extends RegistUISkin {}
/** Registers a game account and logs in with it. */
export class RegistUI extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** The account of an attempt that failed, although the server has or may have created it. The next attempt logs in with it. */
  private unheard = '';

  protected override initUI(): void {
    this.name = 'RegistUI';
    this.textAccount.describe(text(30030051), text(30030057)); // 账号 / 请输入账号
    this.textPassword.describe(text(30030052), text(30030058)); // 密码 / 请输入密码
    this.textName.describe(text(30030068), text(30030066)); // 姓名 / 可以不填
    this.textID.describe(text(30030069), text(30030067)); // 身份证 / 可以不填
    this.textAccount.SetInputRestrict(PLAIN);
    this.textPassword.SetInputRestrict(PLAIN);
    this._AddClick(this.btn_login, () => void this.onRegistClick());
    this._AddClick(this.backBtn, () => {
      this.CloseSelf();
      MainEx.Instance.accountLogin();
    });
  }

  fill(account: string, password: string): void {
    this.textAccount.text = account;
    this.textPassword.text = password;
  }

  async onRegistClick(): Promise<void> {
    const main = MainEx.Instance;
    const [account, password] = [this.textAccount.text, this.textPassword.text];
    if (account.length < SHORTEST) {
      void main.showMsgBox(say('请输入六位以上的账号'));
      return;
    }
    if (password.length < SHORTEST) {
      void main.showMsgBox(say('请输入六位以上的密码'));
      return;
    }
    const mistake = this.identityMistake();
    if (mistake) {
      void main.showMsgBox(mistake);
      return;
    }
    this.btn_login.enabled = false;
    const problem = await this.register(account, password);
    this.btn_login.enabled = true;
    if (problem) void main.showMsgBox(problem);
  }

  /** Returns an error message if the identity is wrong or incomplete. It may be omitted. */
  private identityMistake(): string | undefined {
    const [name, number] = [this.textName.text, this.textID.text];
    if (!name && !number) return undefined;
    if (!name) return say('请输入姓名，或将姓名和身份证都留空');
    if (!number) return say('请输入身份证号，或将姓名和身份证都留空');
    return wrongIdentity(name, number);
  }

  /** Returns an error message, or undefined on success. */
  private async register(account: string, password: string): Promise<string | undefined> {
    const main = MainEx.Instance;
    const http = HttpLogic.getInst();
    const made = await withLoadingIndicator(http.RegisterAccount(account, password));
    if (!made) {
      this.unheard = account;
      return say('网络请求失败');
    }
    if (made.iResult !== 0 && account !== this.unheard) return made.strMsgTxt || say('注册失败');
    this.unheard = account;
    main.insertOrUpdateAccountInfo(account, password);
    await this.saveScreen();
    const reply = await withLoadingIndicator(http.AccountUserLogin(account, password));
    if (!reply) return say('网络请求失败');
    if (reply.iResult !== 0) return reply.strMsgTxt || text(30020138); // 登录失败，请稍后再试
    reportNewAccount(reply);
    const [name, number] = [this.textName.text, this.textID.text];
    // The account exists in any case. Players whose identity was refused can correct it in the real-name form.
    const refusal = name && (await sendIdentity(name, number));
    if (refusal) await main.showMsgBox(refusal);
    this.CloseSelf();
    void main.onLoginOK();
    return undefined;
  }

  /** Saves a screenshot with the account name in the photo album. The password is hidden. */
  async saveScreen(): Promise<void> {
    if (!platform.screenShot) return;
    await platform.alert(say('账号截图将保存到系统相册，方便你以后登录。')).catch(console.error);
    const { input } = this.textPassword;
    input.displayAsPassword = true;
    await new Promise<void>((drawn) => frame.afterRender(() => drawn()));
    await optionalAnswer(async () => platform.screenShot(), SCREENSHOT_WAIT);
    input.displayAsPassword = false;
  }
}
