/*
 * Logs the player in with an account and password, or requests a new account from the server. The
 * list of known accounts fills the two fields: a row reports a tap as an event on the list, and
 * the screen then either uses or removes that account. Both buttons follow the same path: a
 * request with a loading indicator, a message on failure, and on success closing the screen and
 * handing over to MainEx.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { ArrayCollection, type Event, storage, type TouchEvent } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { type AccountInfoData, passwordOf } from '../accounts/list';
import { withLoadingIndicator } from '../busy';
import { MainEx } from '../MainEx';

const KICKED_OUT_PAUSE = 5000;

export interface AccountListItem extends AccountListItemSkin {}
/** An account in the list of accounts used on this device. */
export class AccountListItem extends ItemRenderer {
  static readonly EVENT_ITEM_SELECT = 'EVENT_ITEM_SELECT';
  static readonly EVENT_ITEM_DEL = 'EVENT_ITEM_DEL';

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.tapped, this);
  }

  /**
   * One listener serves the whole row, and the tap target decides between delete and select. The
   * event is sent from the parent list, with this row as its data, so the screen needs listeners
   * on the list only.
   */
  private tapped({ target }: TouchEvent): void {
    const name = target === this.delBtn ? AccountListItem.EVENT_ITEM_DEL : AccountListItem.EVENT_ITEM_SELECT;
    this.parent?.dispatchEventWith(name, false, this);
  }

  protected override dataChanged(): void {
    this.accountLabel.text = this.data.account;
  }
}

/**
 * Merges with the class of the same name, so the skin's parts can be used as typed members.
 */
export interface LoginToken extends LoginTokenSkin {}
/** Login with a game account, with a link to the registration. */
export class LoginToken extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private readonly accounts = new ArrayCollection<AccountInfoData>();

  protected override initUI(): void {
    this.name = 'LoginToken';
    this.textAccount.describe(text(30030051), text(30030057)); // 账号 / 请输入账号
    // The button of the account list lies at the end of the field.
    this.textAccount.input.textDisplay!.right = 68;
    this.textPassword.describe(text(30030052), text(30030058)); // 密码 / 请输入密码
    this.textPassword.input.displayAsPassword = true;
    this.accounts.source = MainEx.Instance.m_accountInfoList;
    this.accountList.dataProvider = this.accounts;
    this.listGroup.visible = false;
    this._AddClick(this.dropBtn, () => this.showList(!this.listGroup.visible));
    this._AddClick(this.listShade, () => this.showList(false));
    this._AddEvent(AccountListItem.EVENT_ITEM_SELECT, this.accountList, this.choose);
    this._AddEvent(AccountListItem.EVENT_ITEM_DEL, this.accountList, this.forget);
    this._AddClick(this.loginBtn, () => void this.login());
    this._AddClick(this.registBtn, () => void this.register());
    // Prefills the first account in the list; with an empty list there is no entry and both fields
    // are cleared.
    this.show(this.accounts.getItemAt(0));
    this.currentState = this.accounts.length ? 'known' : 'fresh';
    this.dropBtn.visible = this.accounts.length > 0;
  }

  private fill(account: string, password: string): void {
    this.textAccount.text = account;
    this.textPassword.text = password;
  }

  private show(entry: AccountInfoData | undefined): void {
    if (entry) this.fill(entry.account, passwordOf(entry));
    else this.fill('', '');
  }

  private showList(shown: boolean): void {
    this.listGroup.visible = shown;
    this.dropBtn.rotation = shown ? 270 : 90;
  }

  private choose({ data }: Event): void {
    this.showList(false);
    this.show((data as AccountListItem).data);
  }

  private forget({ data }: Event): void {
    const cell = data as AccountListItem;
    // Scrolls up by the height of the removed row, but not past the top: with rows of 60, an
    // offset of 100 becomes 40, and 40 becomes 0.
    this.accountList.scrollV = Math.max(0, this.accountList.scrollV - cell.height);
    this.accounts.removeItemAt(cell.itemIndex);
    this.stage?.touches.rowRemoved();
    MainEx.Instance.saveAccountInfoList();
    // When the last account is gone, the list and the button that opens it have nothing to offer
    // and are hidden.
    if (this.accounts.length) return;
    this.showList(false);
    this.dropBtn.visible = false;
  }

  private async login(): Promise<void> {
    const main = MainEx.Instance;
    // Refuses a login within 5 seconds of the stored kick-out time: after 2000 ms it is refused,
    // after 5000 ms it goes ahead. A missing entry counts as 0 and does not block.
    if (Date.now() - Number(storage.getItem('kickOutTime') ?? 0) < KICKED_OUT_PAUSE) {
      void main.showMsgBox(text(30030071)); // 账号刚刚在别处登录，请稍等几秒再试
      return;
    }
    // Read once before the request, so that the account stored after success is the one that was
    // sent, even if the fields have changed meanwhile.
    const [account, password] = [this.textAccount.text, this.textPassword.text];
    // Disabled until the reply is there, so a second tap cannot start a parallel login.
    this.loginBtn.enabled = false;
    const reply = await withLoadingIndicator(HttpLogic.getInst().AccountUserLogin(account, password));
    this.loginBtn.enabled = true;
    // No reply means that the connection failed. A reply with a nonzero iResult is a refusal,
    // shown with the server's own text if it has one.
    if (!reply)
      void main.showMsgBox(text(30030072)); // 网络连接失败，请稍后再试
    else if (reply.iResult !== 0)
      void main.showMsgBox(reply.strMsgTxt || text(30020138)); // 登录失败，请稍后再试
    else {
      reportNewAccount(reply);
      main.insertOrUpdateAccountInfo(account, password);
      this.CloseSelf();
      void main.onLoginOK();
    }
  }

  private async register(): Promise<void> {
    const main = MainEx.Instance;
    // The question appears only if accounts are already listed; declining it leaves before any
    // request is sent.
    if (this.accounts.length && !(await main.showMsgBox(text(30030070), true))) return; // 这台设备上已有账号，还要再注册一个新账号吗？
    this.registBtn.enabled = false;
    const reply = await withLoadingIndicator(HttpLogic.getInst().GetRandomAccount(true));
    this.registBtn.enabled = true;
    if (!reply)
      void main.showMsgBox(text(30030072)); // 网络连接失败，请稍后再试
    else if (reply.iResult !== 0)
      void main.showMsgBox(reply.strMsgTxt || text(30030073)); // 暂时无法注册，请稍后再试
    else {
      // Unlike login(), this stores no account itself but passes the whole reply to MainEx.
      this.CloseSelf();
      main._loginRegist(reply);
    }
  }
}

/**
 * Reports a registration only if the reply marks the account as new. The id and date come from
 * UserInfo, not from the reply, so UserInfo must already describe this account when this is
 * called.
 */
export function reportNewAccount({ newReg }: { newReg?: unknown }): void {
  const { UserID: userId, RegDate: regDate } = UserInfo;
  if (newReg) platform.onGameEvent('EVENT_REGIST', { type: 'random', userId, regDate });
}

/** The version of this screen for collaborations. */
export class LoginTokenNew extends LoginToken {}
