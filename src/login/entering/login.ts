import { GameModules } from '../../core/modules/GameModules';
import { type ServerData, UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Event, launchOption, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { masked } from '../../launcher/secrets';
import { YoungPlayManager } from '../../net/account/YoungPlayManager';
import { HttpLogic, type HttpReply } from '../../net/http/HttpLogic';
import { wasUnknownSession } from '../../net/socket/AccountCheck';
import { featuresStarted } from '../boot/features';
import { withLoadingIndicator } from '../busy';
import { festive } from '../festive';
import { MainEx } from '../MainEx';
import { RealNameUI } from '../policy/RealNameUI';
import { RegistUI } from '../register/RegistUI';
import { LoginAnimUI, LoginAnimUINew } from '../screens/LoginAnimUI';
import { LoginToken, LoginTokenNew } from '../screens/LoginToken';
import { LoginUI, LoginUINew } from '../screens/LoginUI';
import { deviceStep, UserStep, userStep } from '../steps';
import { reportLogin, reportRegistration } from './reports';

/** The channel prefix with game accounts. For all others, the host handles the login. */
const OWN_ACCOUNTS = 'gc_';
const HOST_LOGIN_FAILED = 30032731; // 登录没有成功，请重试
const REFUSED = 30020138; // 登录失败，请稍后再试
const NO_ANSWER = 30030072; // 网络连接失败，请稍后再试
const NATIVE_PAUSE = 500;
const MINORS_PERIOD = 5000;
/** The page of the server list with the servers on which the player has a role. */
const OWN_SERVERS = -1;

export interface SpecificLogin {
  uid: number;
  token: string;
  firstName: string;
}

const views = () => GameModules.ViewManager;

function givenLogin(): SpecificLogin | undefined {
  const [uid, token, firstName] = [Number.parseInt(launchOption('uid'), 10), launchOption('token'), launchOption('fn')];
  return uid && token && firstName && !wasUnknownSession(token) ? { uid, token, firstName } : undefined;
}

export function _LoginLaunch(): void {
  const main = MainEx.Instance;
  main.specific_login = givenLogin();
  if (main.specific_login) void main.sdkAuth();
  else ordinaryLogin();
}

/** Logs in through the login screen or the host. */
function ordinaryLogin(): void {
  const main = MainEx.Instance;
  if (AppInfo.FirstName === OWN_ACCOUNTS) main.accountLogin();
  else {
    main.m_UIGroup?.ShowLoadingImg();
    const step = (): void => {
      void main.sdkAuth();
      if (AppInfo.showLoginBtn) offerLogin();
    };
    if (RuntimeUtil.isRuntime) setTimeout(step, NATIVE_PAUSE);
    else step();
  }
}

/**
 * Shows the button for another login attempt through the host. It is moved from the first screen, which is covered now, to the current one.
 */
function offerLogin(): void {
  const button = MainEx.Instance.m_UIGroup?.loginBtn;
  const screen = views().getView(festive() ? LoginAnimUINew : LoginAnimUI);
  if (button) screen?.addChild(Object.assign(button, { visible: true, horizontalCenter: 0, bottom: 240 }));
}

export function accountLogin(): void {
  views().open(festive() ? LoginTokenNew : LoginToken);
}

/** Shows an error message, then tries again. */
async function failed(text: string): Promise<void> {
  const main = MainEx.Instance;
  main.m_UIGroup?.HideLoadingImg();
  await main.showMsgBox(text);
  void main.sdkAuth();
}

/**
 * Uses the login from the launch options and selects the last server of the player, or the newest one. Returns false if there is none: either
 * the account server does not answer and is asked again, or it accepts nothing from this session. Then the player logs in as usual, because
 * a reload would use the same session again.
 */
async function useGivenLogin({ uid, token, firstName }: SpecificLogin): Promise<boolean> {
  const main = MainEx.Instance;
  const http = HttpLogic.getInst();
  const { FirstName } = AppInfo;
  Object.assign(UserInfo, { UserID: uid, Token: token });
  AppInfo.FirstName = firstName;
  const [own] = await withLoadingIndicator(
    Promise.all([http.GetServerDetailInfo(OWN_SERVERS), http.checkLatestServer()]),
  );
  UserInfo.ServerInfo = own?.servers?.[0] ?? UserInfo.NewServerInfo;
  if (UserInfo.ServerInfo) return true;
  if (!own) {
    await failed(text(NO_ANSWER));
    return false;
  }
  main.specific_login = undefined;
  Object.assign(UserInfo, { UserID: 0, Token: '' });
  AppInfo.FirstName = FirstName;
  main.m_UIGroup?.HideLoadingImg();
  await main.showMsgBox(own.strMsgTxt || text(REFUSED));
  ordinaryLogin();
  return false;
}

/** Logs in through the host, or with an account from the launch options. */
export async function sdkAuth(): Promise<void> {
  const main = MainEx.Instance;
  main.m_UIGroup?.ShowLoadingImg();
  platform.ssSetDynamicSuperProperties('dynamic_super_properties', () => ({ language: AppInfo.lang }));
  const given = main.specific_login;
  let reply: HttpReply<'login'> | null = null;
  if (given) {
    if (!(await useGivenLogin(given))) return undefined;
  } else {
    // Some hosts report a cancelled login as an error.
    const answer = await platform.login().catch((error: unknown) => {
      console.error(error);
      return null;
    });
    console.log('loginRes', masked(answer));
    if (!answer) return failed(text(HOST_LOGIN_FAILED));
    await featuresStarted();
    deviceStep(8);
    const { token, uid, extend } = answer;
    reply = await withLoadingIndicator(HttpLogic.getInst().SDKAuth(AppInfo.FirstName, token, uid, extend));
    platform.onUserLoginEnd(reply?.iResult === 0, reply);
    if (reply?.iResult !== 0) return failed(reply?.strMsgTxt || text(REFUSED));
  }
  if (main.m_UIGroup) main.m_UIGroup.loginBtn.visible = false;
  if (reply?.newReg) reportRegistration();
  platform.onGameEvent('EVENT_SERVER_LIST', { userRoleId: '', userName: '', serverId: '', serverName: '' });
  if (main.feedExitFun) return undefined;
  await main.onLoginOK();
  const early = main.feedEarlyBreakFun;
  main.feedEarlyBreakFun = null;
  early?.();
  return undefined;
}

/** Whether the rules for minors forbid playing now. */
async function keptFromPlaying(): Promise<boolean> {
  const minors = YoungPlayManager.ins();
  if (!minors.needCheckYoungPlay()) return false;
  if (!UserInfo.age) {
    const form = views().open(RealNameUI);
    await new Promise((left) => form?.once(Event.REMOVED_FROM_STAGE, left));
  }
  minors.checkYoungPlay();
  if (minors.isShowingPopYoungAlert) return true;
  TimerManager.ins().doTimer(MINORS_PERIOD, 0, minors.checkYoungPlay, minors);
  return false;
}

/** If the game was launched from a chat room, returns the server of that room. */
async function roomServer(): Promise<ServerData | undefined | null> {
  const room = GameModules.IMModel?.getIMParam();
  if (!room?.isIMCreate && !room?.isIMJoin) return null;
  const reply = room.isIMJoin && room.serverId ? await HttpLogic.getInst().getServerInfo([room.serverId]) : null;
  return reply?.servers?.[0] ?? UserInfo.ServerInfo;
}

/** Continues to the server after any kind of login. */
export async function onLoginOK(): Promise<void> {
  const main = MainEx.Instance;
  await featuresStarted();
  userStep(UserStep.LoggedIn);
  main.m_UIGroup?.HideLoadingImg();
  reportLogin();
  if (await keptFromPlaying()) return;
  if (system.runtime === 'alipay') platform.reportLoadingCompleted?.();
  const room = await roomServer();
  const { launchView } = AppInfo;
  if (room !== null) enterServer(room);
  else if (launchView === 'ttfeed_new') {
    views().closeAll();
    main.openExtraLaunchView();
  } else if ((!AppInfo.ckState && UserInfo.isNewReg) || launchView.startsWith('ttfeed_'))
    enterServer(UserInfo.ServerInfo);
  else openStartScreen();
}

/** Opens the screen with the selected server and the start button. */
export function openStartScreen(): void {
  views().getView(LoginAnimUI)?.playAnim();
  const screen = festive() ? LoginUINew : LoginUI;
  // Opening it again would cover a message above it.
  if (views().isShow(screen)) views().getView(screen)?.SetCurServerName();
  else views().open(screen);
}

export function enterServer(server: ServerData | undefined): void {
  userStep(UserStep.LoadBegins);
  MainEx.Instance.StartLoadGame(server);
}

/** Opens the registration with account data suggested by the server. */
export function _loginRegist({ strAccount = '', strPassword = '' }): void {
  const main = MainEx.Instance;
  const view = views().open(RegistUI);
  view?.fill(strAccount, strPassword);
  if (AppInfo.inChina) main.ShowAntiAddictionUI();
}
