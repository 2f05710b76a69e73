import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { SystemSetting } from '../../core/util/SystemSetting';
import type { BaseEuiView, WindowClass } from '../../core/view/BaseEuiView';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';

const USER_LOG = 200;
const FIRST_ROLE = { kungfu: 4, gender: 0 };

/** The layout that serves this player. */
const panelClass = (): WindowClass | undefined =>
  (MainPanelHelper.isNewMainPanel() && registry.get('MainPanelNew')) || registry.get('MainPanel');

/** Opens the main screen in the layout that the player has chosen, and answers for it. */
export class MainPanelHelper {
  private static holders = 0;

  private static get key(): string {
    return `${UserInfo.UserID}${UserInfo.ServerID}Use_New_MainPanel`;
  }

  static isNewMainPanel(): boolean {
    const chosen = storage.getItem(MainPanelHelper.key);
    if (chosen === null) storage.setItem(MainPanelHelper.key, '0');
    return chosen === '1';
  }

  /** True while a mode keeps its windows over a reconnection. Each that sets it takes it back. */
  static get holdViews(): boolean {
    return MainPanelHelper.holders > 0;
  }

  static set holdViews(hold: boolean) {
    MainPanelHelper.holders = Math.max(0, MainPanelHelper.holders + (hold ? 1 : -1));
  }

  static openMainPanel(): void {
    const { playerInfo } = GameModules.PlayerInfoModel;
    platform.onGameEvent('EVENT_ENTER_GAME', {
      userRoleId: GameModules.ActorModel.actorID,
      userName: playerInfo?.name,
      userLevel: playerInfo?.level,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
    });
    if (GameModules.RoleModel.kungfuId) MainPanelHelper.open();
    else MainPanelHelper.createRole();
    SystemSetting.Init();
  }

  private static createRole(): void {
    if (AppInfo.ckState || GameModules.RoleModel.checkCloseRoleViewAB()) {
      const { kungfu, gender } = FIRST_ROLE;
      GameModules.RoleModel.sendKungfuSwitch(kungfu, gender, () => {
        GameModules.FashionModel.InitShowData(kungfu, gender);
        MainPanelHelper.open();
      });
      return;
    }
    HttpLogic.getInst().UserRecordLog(USER_LOG, 8, true);
    const server = { serverId: String(UserInfo.ServerID), serverName: UserInfo.ServerName };
    platform.onGameEvent('EVENT_ROLE_PAGE', { userRoleId: '', userName: '', ...server });
    GameModules.ViewManager.open(registry.get('RoleCreateView'), () => MainPanelHelper.open());
  }

  private static open(): void {
    const panel = panelClass();
    if (panel) GameModules.ViewManager.open(panel);
    HttpLogic.getInst().UserRecordLog(USER_LOG, 10, true);
  }

  static reConnetOpenMainPanel(): void {
    if (!MainPanelHelper.holdViews) GameModules.ViewManager.closeAll();
    MainPanelHelper.openMainPanel();
    MessageCenter.ins().dispatch('RECONNET_SUCCESS');
  }

  static getView(): BaseEuiView | undefined {
    const panel = panelClass();
    return panel && GameModules.ViewManager.getView(panel);
  }

  static isShow(): boolean {
    const panel = panelClass();
    return !!panel && GameModules.ViewManager.isShow(panel);
  }

  static isBtnGroupShowButtonShowRed(): boolean {
    return false;
  }
}
