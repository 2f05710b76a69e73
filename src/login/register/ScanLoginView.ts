/*
 * Fetches a login code from the server, shows it as a picture and polls until another device has
 * confirmed it. Opening the view starts the request; once a code arrives, its deadline is set and
 * a repeating timer asks for the result. The first successful reply finishes the login and closes
 * the view. After the deadline, an unsuccessful reply closes it with a message instead.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BitmapData, Event, fromBase64, Texture, TouchEvent, transport } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { masked } from '../../launcher/secrets';
import { GameServer } from '../../net/clock/GameServer';
import { HttpLogic } from '../../net/http/HttpLogic';
import { MainEx } from '../MainEx';

const CODE_LIFE = 300_000;
const POLL = 3000;
const CLOSABLE_AFTER = 1000;

export interface ScanLoginView extends ScanLoginViewSkin {}
/** Shows a code that the player scans with another device to log in here. */
export class ScanLoginView extends BaseEuiView {
  /**
   * Server time in ms at which the code expires. It stays 0 until a code has arrived, which keeps
   * the expiry check off.
   */
  private _scanTimeOutTime = 0;
  private _scanLoginTimer = false;
  /** With a slow connection, several requests are under way, and each of them may succeed. */
  private isLoggedIn = false;

  protected override OnOpen(): void {
    void this.getScanLoginCode();
    this.AddTimer(CLOSABLE_AFTER, 1, () => this.AddEvent(TouchEvent.TAP, this.CloseSelf, this, this));
  }

  async getScanLoginCode(): Promise<void> {
    this.img.source = null;
    const body = { userId: UserInfo.UserID, token: UserInfo.Token };
    const request = { func: '/ttGetLoginQRCode.do', method: 'POST', resType: 'text', body } as const;
    const code = await HttpLogic.getInst()
      .requestThirdApi(request)
      .catch(() => '');
    // A failed request gives an empty string. Then, or if the view has closed meanwhile, no
    // polling starts.
    if (!code || !this.stage) return;
    console.log('getScanLoginCode res', '***');
    this._scanTimeOutTime = GameServer.serverTimeMilli + CODE_LIFE;
    this.startScanLoginTimer();
    // Drops a data URL prefix: 'data:image/png;base64,AAAA' becomes 'AAAA', while plain base64
    // stays unchanged.
    const picture = fromBase64(code.replace(/^data:[^,]*,/, ''));
    const texture = new Texture(new BitmapData(await transport.imageOf(picture.buffer)));
    // If the view closed during decoding, the removal event has already passed and the listener
    // below would never release the texture.
    if (!this.stage) {
      texture.dispose();
      return;
    }
    this.img.source = texture;
    this.once(Event.REMOVED_FROM_STAGE, () => texture.dispose());
  }

  startScanLoginTimer(): void {
    if (this._scanLoginTimer) return;
    this._scanLoginTimer = true;
    this.AddTimer(POLL, 0, this.onScanLoginTimer);
  }

  stopScanLoginTimer(): void {
    this._scanLoginTimer = false;
    this.RemoveTimer(this.onScanLoginTimer);
  }

  onScanLoginTimer(): void {
    void this.onScanLogin();
  }

  async onScanLogin(): Promise<void> {
    const main = MainEx.Instance;
    const extend = { QRLoginId: UserInfo.UserID, QRLoginToken: UserInfo.Token };
    const reply = await HttpLogic.getInst().SDKAuth(AppInfo.FirstName, '', '', extend);
    console.log('#### tokenLoginResult', masked(reply));
    // Polls can overlap, so a reply that arrives after the successful one must not run the login
    // again.
    if (this.isLoggedIn) return;
    // Success counts even if the view has closed meanwhile; expiry counts only while it is open.
    if (reply?.iResult === 0) {
      this.isLoggedIn = true;
      platform.onUserLoginEnd(true, reply);
      void main.onLoginOK();
      void main.showMsgBox(say('扫码登录成功'));
      this.CloseSelf();
    } else if (this.m_IsOpen && this._scanTimeOutTime && GameServer.serverTimeMilli > this._scanTimeOutTime) {
      void main.showMsgBox(say('二维码已过期'));
      this.CloseSelf();
    }
  }
}
