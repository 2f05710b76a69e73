import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { YoungPlayManager } from '../../net/account/YoungPlayManager';
import { HttpLogic } from '../../net/http/HttpLogic';
import { keepUserInfo } from '../../net/http/keepLogin';
import { withLoadingIndicator } from '../busy';
import { MainEx } from '../MainEx';

const LONGEST_NAME = 20;

/** Returns an error message, or undefined if both can be sent. */
export function wrongIdentity(name: string, number: string): string | undefined {
  if (name.length < 1 || name.length > LONGEST_NAME) return say('请输入正规的名字');
  if (!YoungPlayManager.ins().localCheckIdentityCard(number)) return say('身份证号填写有误');
  return undefined;
}

/** Sends the player's identity. Returns an error message, or undefined on success. */
export async function sendIdentity(name: string, number: string): Promise<string | undefined> {
  const reply = await withLoadingIndicator(HttpLogic.getInst().RealNameAuth(name, number));
  if (!reply) return say('网络错误，请稍后重试');
  if (reply.iResult !== 0) return reply.strMsgTxt || say('实名认证失败');
  const { age, canPlayToday, beginTime, endTime } = reply;
  keepUserInfo({ age, canPlayToday, canPlayBeginTime: beginTime, canPlayEndTime: endTime });
  registry.get('TTMini2AppRecord')?.reportInNative('#microgameAppAuth');
  return undefined;
}

/** Shows a message in the game, or in a dialog if the game's messages are not available yet. */
function tell(text: string): void {
  const { UserTips } = GameModules;
  if (UserTips) tip(text);
  else void MainEx.Instance.showMsgBox(text);
}

export interface RealNameUI extends RealNameUISkin {}
/** Asks for the player's real name and identity number, as the rules for minors require. */
export class RealNameUI extends BaseEuiView {
  protected override initUI(): void {
    this.name = 'RealNameUI';
    this.textName.describe(say('姓名'), say('请输入真实姓名'));
    this.textIdcard.describe(say('身份证'), say('请输入18位身份证号'));
    this._AddClick(this.submitBtn, () => void this.onSubmitCLick());
    this._AddClick(this.closeBtn, this.Close);
  }

  async onSubmitCLick(): Promise<void> {
    const [name, number] = [this.textName.text, this.textIdcard.text];
    const problem = wrongIdentity(name, number) ?? (await sendIdentity(name, number));
    if (problem) {
      void MainEx.Instance.showMsgBox(problem);
      return;
    }
    tell(say('实名认证成功'));
    this.Close();
  }

  Close(): void {
    this.CloseSelf();
  }
}
