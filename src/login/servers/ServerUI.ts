/*
 * Shows the servers page by page and starts the game on the one that is tapped. The pages are
 * loaded once when the view is set up, and the handler of the page list waits for them before it
 * reads the selection. The servers of a page are requested at its first selection and kept as a
 * promise, so later selections reuse them. Outside China the view also offers the choice of
 * region, whose label is refreshed when that window closes.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { type ServerData, UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer, Point } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { HttpLogic } from '../../net/http/HttpLogic';
import type { ServerPage } from '../../net/http/messages';
import { openWindow } from '../../ui/windows';
import { withLoadingIndicator } from '../busy';
import { isClosed } from '../entering/connect';
import { MainEx } from '../MainEx';
import { ServerAreaSwitchLangId, ServerAreaSwitchListView } from './ServerAreaSwitchListView';

/** The page with the servers on which the player has a role. */
const OWN_PAGE = -1;
const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试
const NOT_STARTED = 'login_bm_weihu';
/** Server state → picture of its flag. */
const FLAGS: Record<number, string | undefined> = { 1: 'login_bm_xin', 3: 'login_bm_baoman' };

const show = Util.setIncludeInLayoutVisible;

export interface ServerUIItem1 extends ServerUIItem1Skin {}
export class ServerUIItem1 extends ItemRenderer<ServerPage> {
  protected override dataChanged(): void {
    this.nameLabel.text = this.data.pageName;
  }
}

export interface ServerUIItem2 extends ServerUIItem2Skin {}
/** A server in the list, with its flag and the player's role. */
export class ServerUIItem2 extends ItemRenderer<ServerData & { name: string }> {
  protected override dataChanged(): void {
    const { name, running, state = 0, serverId, openTime } = this.data;
    this.nameLabel.text = name;
    // A server that is closed or not running gets the picture for that, whatever its state.
    // Otherwise the state decides: 1 and 3 have a picture, while 2 has none and hides the image.
    const flag = running && !isClosed(this.data) ? FLAGS[state] : NOT_STARTED;
    this.flagImg.source = flag ?? null;
    this.flagImg.visible = !!flag;
    const newest = !!openTime && serverId === UserInfo.NewServerInfo?.serverId;
    show(this.labOpenTime, newest);
    if (newest) this.labOpenTime.text = text(30020225) + DateUtils.format_14(openTime); // 开服时间：
    this.SetHeadData();
  }

  SetHeadData(): void {
    const { kungfuId, level } = (this.data.playerData ?? {}) as { kungfuId?: number; level?: number };
    // A missing role and a kungfuId of 0 both hide the group, and the icon is then not looked up.
    show(this.infoGr, !!kungfuId);
    if (!kungfuId) return;
    this.raceImg.source = ResDataPath.GetKungfuTypeIcon(kungfuId, true);
    this.labLevel.text = say('{0}级', level);
  }
}

/** Shows an error if the server list could not be loaded. */
function tellFailure(reply: { strMsgTxt?: string } | null): void {
  void MainEx.Instance.showMsgBox(reply?.strMsgTxt || text(NO_ANSWER));
}

export interface ServerUI extends ServerUISkin {}
/** The server list: pages on the left, the servers of the selected page on the right. */
export class ServerUI extends BaseEuiView {
  private serverPages: ServerPage[] = [];
  /**
   * Page id → its request. Promises are kept instead of results, so a page that is selected again
   * while it loads waits for the same request.
   */
  private readonly serverList = new Map<number, Promise<ServerData[] | undefined>>();
  private reqPromise: Promise<void> = Promise.resolve();
  /**
   * Index of the page that is shown or loading. -1 matches no page, so the next selection loads.
   */
  private m_oldLeftIndex = -1;
  private servers: ServerData[] = [];

  static IsNewServer = (_server: ServerData): boolean => false;

  protected override initUI(): void {
    this.name = 'ServerUI';
    this._AddItemClick(this.pageList, () => void this._LeftClick());
    this._AddItemClick(this.serverListView, this._RightClick);
    this.reqPromise = this.loadPages();
    // Must follow the assignment of reqPromise. With the initial, already resolved promise it
    // would find no pages and return without showing the first one.
    void this._LeftClick();
  }

  private async loadPages(): Promise<void> {
    const reply = await withLoadingIndicator(HttpLogic.getInst().GetServerPages());
    if (reply?.ret === 0) this.serverPages = reply.pages ?? [];
    else tellFailure(reply);
    // Requested even if the page list failed. A filled answer stays in serverList, so the first
    // page can be shown without a second request.
    const own = await this.requestPageDetailInfo(OWN_PAGE);
    // The player's own page comes first, but only if it has servers. An empty or failed answer
    // adds no page and is forgotten.
    if (own?.length)
      this.serverPages.unshift({ pageId: OWN_PAGE, pageName: text(30030078) }); // 我的服务器
    else this.serverList.delete(OWN_PAGE);
    this.pageList.updateData(this.serverPages, true);
    this.pageList.selectedIndex = 0;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(30030097); // 选择服务器
    show(this.serverareaSwitchGr, !AppInfo.inChina);
    if (AppInfo.inChina) return;
    this.showArea();
    this.AddClick(this.langSwitchBtn, this.switchArea);
  }

  private showArea(): void {
    const area = ServerAreaSwitchListView.getServerAreaBuyCountry();
    this.langText.text = text(ServerAreaSwitchLangId[area]);
    this.turnImg.source = 'ui_settings_bt_xia';
  }

  private switchArea(): void {
    const { width, height } = this.langSwitchBtn;
    // The middle of the button's lower edge, 2 further down, in global coordinates, as the opened
    // view converts them to its own.
    const below = this.langSwitchBtn.localToGlobal(width / 2, height + 2, new Point());
    this.turnImg.source = 'ui_settings_bt_shang';
    openWindow(ServerAreaSwitchListView, below, () => this.showArea());
  }

  /** Loads a page of the server list once. After a failure, the next tap tries again. */
  requestPageDetailInfo(pageId: number): Promise<ServerData[] | undefined> {
    const request = HttpLogic.getInst()
      .GetServerDetailInfo(pageId)
      .then((reply) => {
        if (reply?.ret === 0) return reply.servers ?? [];
        // Runs after the set below, since a promise calls back later even if it is already
        // settled. The failed request is therefore really removed.
        this.serverList.delete(pageId);
        return undefined;
      });
    this.serverList.set(pageId, request);
    return request;
  }

  private async _LeftClick(): Promise<void> {
    await this.reqPromise;
    const index = this.pageList.selectedIndex;
    const page = this.serverPages[index];
    // Ignores a tap on the page already shown or loading, and an index without a page, such as
    // with an empty list.
    if (!page || index === this.m_oldLeftIndex) return;
    this.m_oldLeftIndex = index;
    const servers = await (this.serverList.get(page.pageId) ?? this.requestPageDetailInfo(page.pageId));
    // The player may have selected another page meanwhile.
    if (this.m_oldLeftIndex !== index) return;
    if (!servers) {
      // Forgets the selection, or a further tap on the same page would be ignored as a repetition.
      this.m_oldLeftIndex = -1;
      tellFailure(null);
      return;
    }
    // Writes the name into the loaded server objects themselves, because the list item reads name
    // and not serverName.
    this.servers = servers.map((server) => Object.assign(server, { name: server.serverName }));
    this.serverListView.updateData(this.servers, true);
  }

  private async _RightClick({ item }: { item?: ServerData }): Promise<void> {
    // Without the accepted user agreement no game is started.
    if (!UserInfo.UserArgeement) {
      void MainEx.Instance.showMsgBox(say('请同意用户协议'));
      return;
    }
    await MainEx.Instance.StartLoadGame(item);
    // The state of a closed server may have changed.
    this.serverListView.updateData(this.servers);
  }

  _OnClickClose(): void {
    this.Close();
  }

  Close(): void {
    this.CloseSelf();
  }
}
