import { GameModules } from '../../core/modules/GameModules';
import { type ServerData, UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { SocketClient, SocketState } from '../../net/socket/SocketClient';
import { hideBusy, showBusy, withLoadingIndicator } from '../busy';
import { MainEx } from '../MainEx';
import { LoadingUI } from '../screens/LoadingUI';
import { LoginUI, LoginUINew } from '../screens/LoginUI';
import { openStartScreen } from './login';

const CLOSED_STATES = [0, 4, 5];

export async function StartLoadGame(server: ServerData | undefined): Promise<void> {
  const main = MainEx.Instance;
  // The maintenance may have ended since the list was loaded.
  if (server && !mayEnter(server)) await withLoadingIndicator(updateState(server));
  main.ConnectServer(server, () => {
    UserInfo.ServerInfo = server;
    main.ShowLoadingUI();
  });
  HttpLogic.getInst().LogPlayerLogin();
}

async function updateState(server: ServerData): Promise<void> {
  const reply = await HttpLogic.getInst().getServerInfo([server.serverId]);
  Object.assign(server, reply?.servers?.[0]);
}

export const isClosed = ({ running, state = 1 }: ServerData): boolean =>
  running === false || CLOSED_STATES.includes(state);

/** Game masters may enter a server that is closed for others. */
export const mayEnter = (server: ServerData): boolean => UserInfo.isGM || !isClosed(server);

/** Opens the start screen so that the player can try again. New players may not have seen it yet. */
function offerStart(): void {
  if (![LoginUI, LoginUINew, LoadingUI].some((screen) => GameModules.ViewManager.isShow(screen))) openStartScreen();
}

export function _CheckServerState(server: ServerData | undefined): server is ServerData {
  if (!server) {
    void platform.alert(say('服务器数据为空，请重新登录')).finally(() => platform.reload());
    return false;
  }
  if (mayEnter(server)) return true;
  offerStart();
  void platform.alert(say('服务器维护中，请稍后重试'));
  return false;
}

/** Connects to a server, then calls `onOpen`. */
export function ConnectServer(server: ServerData | undefined, onOpen: () => void): void {
  const main = MainEx.Instance;
  if (!_CheckServerState(server)) return;
  const client = SocketClient.ins();
  const state = client.GetSocketState();
  if (state === SocketState.Connecting) {
    console.log('正在连接');
    return;
  }
  if (state === SocketState.Verified) {
    console.log('连接成功');
    onOpen();
    return;
  }
  // Otherwise the end of the old connection would be handled as the end of the new one.
  if (state === SocketState.Open) client.close();
  showBusy();
  main.m_ConCallback = onOpen;
  client.UpdateStateEvent = (next) => main.SocketUpdateState(next);
  client.connect(server.url);
}

export function SocketUpdateState(state: SocketState): void {
  const main = MainEx.Instance;
  if (state !== SocketState.Open && state !== SocketState.Closed) return;
  const step = main.m_ConCallback;
  main._ClearConData();
  if (state === SocketState.Open) step?.();
  else offerStart();
}

export function _ClearConData(): void {
  const main = MainEx.Instance;
  hideBusy();
  SocketClient.ins().UpdateStateEvent = null;
  main.m_ConCallback = null;
}
