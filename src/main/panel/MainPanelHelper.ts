import { dispatch } from '../../core/bus/MessageCenter';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { SystemSetting } from '../../core/util/SystemSetting';
import type { BaseEuiView, WindowClass } from '../../core/view/BaseEuiView';
import { type DisplayObject, frame, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { isGameRunning } from '../../ui/interruptions';
import { isOpen, openWindow } from '../../ui/windows';
import type { MainPanel } from './MainPanel';
import type { MainScreen } from './MainScreen';
import { coverScreen } from './moments/cover';

const USER_LOG = 200;
const FIRST_ROLE = { kungfu: 4, gender: 0 };

/** The server sends all data of the mounts' window again. The editors would lose the designer's work. */
const HELD = ['MountMainWin', 'IslandMapEditorPanel', 'FlappyManEditorView', 'ValhallaEditorTactical'] as const;

const classOf = (isNew: boolean): WindowClass =>
  registry.get(isNew ? 'MainPanelNew' : 'MainPanel') as unknown as WindowClass;

/** Main screen class for the layout chosen by the player. */
const panelClass = (): WindowClass => classOf(MainPanelHelper.isNewMainPanel());

/** Opens the main screen in the layout chosen by the player, and provides its state to other code. */
export class MainPanelHelper {
  /** The end of the login sound, which the main screen stops. */
  static loginSoundEffect: { stop(): void } | undefined;

  private static get key(): string {
    return `${UserInfo.UserID}${UserInfo.ServerID}Use_New_MainPanel`;
  }

  static isNewMainPanel(): boolean {
    return storage.getItem(MainPanelHelper.key) === '1';
  }

  /** Selects the new layout, unless the player has chosen on this device. */
  static preferNew(): void {
    if (storage.getItem(MainPanelHelper.key) === null) MainPanelHelper.choose(true);
  }

  /** Selects the layout for the next `restart`. */
  static choose(isNew: boolean): void {
    storage.setItem(MainPanelHelper.key, isNew ? '1' : '0');
  }

  /** Whether the windows stay open during a reconnection. */
  static get holdViews(): boolean {
    return isGameRunning() || HELD.some((name) => isOpen(name));
  }

  static openMainPanel(): void {
    const { playerInfo } = GameModules.PlayerInfoModel;
    if (storage.getItem(MainPanelHelper.key) === null) MainPanelHelper.choose(false);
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
    GameModules.GuideUtil?.initLocalGuide();
    if (AppInfo.params.nativeInfoTrigger === 1) void GameModules.PlayerInfoModel.syncNativeUserInfoIfNeed();
  }

  private static createRole(): void {
    const { RoleModel: role, FashionModel: fashion, IMModel } = GameModules;
    const isInvited = AppInfo.ckState || IMModel?.checkIsIM();
    if (isInvited || role.checkCloseRoleViewAB()) {
      const kungfu = isInvited ? FIRST_ROLE.kungfu : role.getRandomJob();
      const gender = isInvited ? FIRST_ROLE.gender : role.getRandomGender();
      const enter = (): void => {
        fashion.InitShowData(kungfu, gender);
        MainPanelHelper.open();
      };
      role.sendKungfuSwitch(kungfu, gender, enter, MainPanelHelper.chooseRole);
    } else MainPanelHelper.chooseRole();
  }

  private static chooseRole(): void {
    HttpLogic.getInst().UserRecordLog(USER_LOG, 8, true);
    const server = { serverId: String(UserInfo.ServerID), serverName: UserInfo.ServerName };
    platform.onGameEvent('EVENT_ROLE_PAGE', { userRoleId: '', userName: '', ...server });
    openWindow(registry.get('RoleCreateView'), () => MainPanelHelper.open());
  }

  private static open(): void {
    if (!MainPanelHelper.isShow()) coverScreen();
    openWindow(panelClass());
    MainPanelHelper.onOpenMainPanelEnd();
  }

  static onOpenMainPanelEnd(): void {
    MainPanelHelper.openMainPanelEnd();
    HttpLogic.getInst().UserRecordLog(USER_LOG, 10, true);
  }

  static openMainPanelEnd(): void {
    if (MainPanelHelper.getView()) frame.afterRender(() => FlyIconAnimHelper.Init(), MainPanelHelper);
    MainPanelHelper.loginSoundEffect?.stop();
    MainPanelHelper.loginSoundEffect = undefined;
  }

  /** Replaces the main screen by the newly chosen layout. */
  static restart(): void {
    const { ViewManager: views } = GameModules;
    const isNew = MainPanelHelper.isNewMainPanel();
    if (views.isShow(classOf(!isNew))) {
      coverScreen();
      views.close(classOf(!isNew));
      openWindow(classOf(isNew));
    }
    MainPanelHelper.openMainPanelEnd();
  }

  /**
   * The server has accepted the player again: closes the windows from before. Repeated replies may now open new ones. The main screen stays
   * until the player's record arrives.
   */
  static closeOldWindows(): void {
    if (!MainPanelHelper.holdViews) GameModules.ViewManager.closeEach((type) => type !== panelClass());
  }

  static reConnetOpenMainPanel(): void {
    if (!MainPanelHelper.holdViews && MainPanelHelper.isShow()) {
      coverScreen();
      GameModules.ViewManager.close(panelClass());
    }
    MainPanelHelper.openMainPanel();
    dispatch('RECONNET_SUCCESS');
  }

  static getView(): BaseEuiView | undefined {
    return GameModules.ViewManager.getView(panelClass());
  }

  static isShow(): boolean {
    return GameModules.ViewManager.isShow(panelClass());
  }

  /** Whether the second row of growth buttons is visible. The new layout has a separate window for them. */
  static isShowRoleBtn(): boolean {
    return MainPanelHelper.isNewMainPanel() || !!(MainPanelHelper.getView() as MainPanel | undefined)?.isShowRoleBtn;
  }

  /** The button to which reward icons fly. */
  static getBagBtn(): DisplayObject | undefined {
    const view = MainPanelHelper.getView() as MainScreen | undefined;
    const bag = view?.services.bagBtn;
    return bag?.stage && bag.visible ? bag : view?.headGroup;
  }

  static isBtnGroupShowButtonShowRed(): boolean {
    return false;
  }
}
