/*
 * Logs the player in on the game socket and handles the verdict. An accepting reply marks the
 * client as verified, reports the login, tells the game and then releases the waiting requests. A
 * refusal ends the session and shows a message. It also leaves a count in storage, tied to the
 * session token, which `wasUnknownSession` reads to decide whether that session should be given
 * up.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import type { Wording } from '../../core/text/words';
import { storage, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { TTReport } from '../../launcher/host/TTReport';
import { masked } from '../../launcher/secrets';
import { crc32Helper } from '../../launcher/zlib';
import { adSdk } from '../account/adSdk';
import { showNotice } from '../notice';
import { type AcceptedPlayer, EntryResult, type FieldsOf, type ReplyOf, RequestId } from '../protocol/messages';
import { SOCKET_CONNECTED, type SocketClient, SocketState } from './SocketClient';

/** Refusal code → message for the player. The other codes share one message. */
const REFUSALS: Record<number, Wording> = {
  // A code listed here also affects the count in `refused`: except for `Unknown`, it sets the
  // count to 0, because the reason is known and does not lie in the session.
  [EntryResult.Unknown]: () => say('登录已过期，请重新登录'),
  [EntryResult.Closed]: () => say('服务器正在维护，请稍后再来'),
  [EntryResult.NotNow]: () => say('未成年玩家仅可在周五、周六、周日和法定节假日的20时至21时登录游戏'),
  [EntryResult.Full]: () => say('服务器已满，请稍后再来'),
};
const REFUSED = 30032731; // 登录没有成功，请重试
/** Storage key for the checksum of the last refused session, and the number of its refusals in a row that may mean that it is unknown. */
const REFUSED_SESSION = 'refusedSession';
/** A single refusal with a code that the client does not know may stand for maintenance. */
const CERTAIN = 2;
/**
 * Storage gets this checksum instead of the token. It is enough to tell whether a later refusal
 * concerns the same session.
 */
const checksum = (token: string): string => crc32Helper.crc32JS(new TextEncoder().encode(token));

/**
 * The entry has the form `checksum count`. Without an entry, or with one of another token, the
 * result is 0, so a new session starts counting from the beginning.
 */
function refusalsOf(token: string): number {
  const [session, times] = storage.getItem(REFUSED_SESSION)?.split(' ') ?? [];
  return session === checksum(token) ? Number(times) : 0;
}

/** Whether the game server does not know this session. Forgets it, so that the next start tries the session again. */
export function wasUnknownSession(token: string): boolean {
  const isUnknown = refusalsOf(token) >= CERTAIN;
  // A count of 1 stays stored, so that a second refusal of the same session can raise it to 2.
  if (isUnknown) storage.removeItem(REFUSED_SESSION);
  return isUnknown;
}

/** Identifies the player to the game server after each connection. */
export class AccountCheck {
  constructor(private readonly client: SocketClient) {}

  sendCheckAccount(): void {
    console.log('开始验证账号');
    console.log('#######getQuery', masked(AppInfo.query));
    platform.ssSetDynamicSuperProperties('dynamic_super_properties', () => ({ server_id: String(UserInfo.ServerID) }));
    const request: FieldsOf<typeof RequestId.checkAccount> = {
      userid: UserInfo.UserID,
      userToken: UserInfo.Token,
      version: AppInfo.VersionNum,
      serverid: UserInfo.ServerID,
      platformuid: UserInfo.openId,
      lang: AppInfo.lang,
      appid: AppInfo.appId,
      appName: AppInfo.appName,
      firstName: AppInfo.FirstName,
      batchMsgEnabled: true,
      os: AppInfo.OSName,
      query: JSON.stringify(AppInfo.query),
      page: this.client.page,
      unanswered: this.client.unanswered,
    };
    const sdk = adSdk()?.info?.();
    if (sdk) {
      const { appId, mediaId, adId, options, channelId } = sdk;
      const info = { appId, mediaId, adId, options: JSON.stringify(options), channelId, openId: UserInfo.openId };
      // `options` is already a JSON string inside this JSON string, so a reader has to parse
      // twice.
      request.redozClientInfo = JSON.stringify(info);
    }
    // The error callback passes no code, so `refused` uses its default 0.
    this.client.Rpc(RequestId.checkAccount, request, this.doCheckAccount, this, () => this.refused());
  }

  private doCheckAccount(reply: ReplyOf<typeof RequestId.checkAccount>): void {
    // Servers may leave out the zero.
    if (!reply.result) this.accepted(reply);
    else this.refused(reply.result);
  }

  private accepted(reply: AcceptedPlayer): void {
    const { playerId, newCreated, createTime, name, level } = reply;
    console.log('验证成功');
    // Only refusals in a row count: after a refusal, a login and another refusal, the count is 1,
    // not 2.
    storage.removeItem(REFUSED_SESSION);
    // Set before the reports, the game's login hook and the event below, so their code already
    // finds the client verified.
    this.client.updateStatus(SocketState.Verified);
    const { ActorModel } = GameModules;
    // The model has its own names for these fields; the existing object is changed, not replaced.
    if (ActorModel) Object.assign(ActorModel, { actorID: playerId, newCreated, mCreateTime: createTime });
    this.reportLogin(reply);
    if (newCreated) this.reportCreation(reply);
    platform.onGameEvent('EVENT_ROLE_LOGIN', {
      userRoleId: playerId,
      userName: name,
      userLevel: level,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
      time: createTime,
    });
    const MainEx = registry.get('MainEx');
    MainEx?.Instance?.onGameServerLoginOK();
    dispatch(SOCKET_CONNECTED);
    this.client.startSpeedCheck();
    // Comes last, after the game has been told about the login.
    this.client.sendUnsent();
  }

  /**
   * Runs for each accepted login, so also after a reconnection, and for a new player before
   * `reportCreation`.
   */
  private reportLogin({ playerId, name, level }: AcceptedPlayer): void {
    platform.onGameEvent('EVENT_LOGIN_GAMESERVER', {
      type: AppInfo.FirstName,
      userRoleId: playerId,
      userName: name,
      userLevel: level,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
    });
    adSdk()?.loginRole?.(UserInfo.UserID, playerId, name, Date.now());
    if (system.runtime === 'meituan')
      platform.reportChangeRole?.({
        serverId: UserInfo.ServerID,
        serverName: UserInfo.ServerName,
        roleId: playerId,
        roleName: name,
        roleLevel: level,
      });
  }

  /**
   * Nothing here remembers that a creation was reported. Whether it is reported again depends on
   * `newCreated` in the next reply.
   */
  private reportCreation({ playerId, name, createTime }: AcceptedPlayer): void {
    platform.onGameEvent('EVENT_CREATE_ROLE', {
      userRoleId: playerId,
      userName: name,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
      time: createTime,
    });
    TTReport.getInstance().report('create_gamerole', { gamerole_id: playerId, gamerole_sum: 1 });
    adSdk()?.createRole?.(UserInfo.UserID, playerId, '', Date.now());
    adSdk()?.activate?.(Date.now());
    if (system.runtime === 'meituan')
      platform.reportCreateRole?.({
        serverId: UserInfo.ServerID,
        serverName: UserInfo.ServerName,
        roleId: playerId,
        roleName: name,
        roleLevel: 1,
      });
    platform.fblog('fb_level_1');
    platform.fblog('fb_first_login');
    platform.aflog('af_level_1');
    platform.aflog('af_first_login');
    platform.fblog('fb_package_level_1');
    platform.aflog('af_package_level_1');
  }

  private refused(code = 0): void {
    // The page starts again, and an unknown session from its address would be refused again. Other servers may have their own code for that.
    const suspected = REFUSALS[code] ? 0 : refusalsOf(UserInfo.Token) + 1;
    // `Unknown` gives 2 at once. A code without its own message gives 1 the first time and 2 the
    // second time with the same token. A code such as `Full` gives 0 and so interrupts the row.
    const times = code === EntryResult.Unknown ? CERTAIN : suspected;
    // Must be stored before the notice, whose callback reloads the page: the count has to outlast
    // that.
    storage.setItem(REFUSED_SESSION, `${checksum(UserInfo.Token)} ${times}`);
    this.client.endSession();
    GameModules.ViewManagerImpl?.HideLoading();
    const newest = UserInfo.ServerInfo?.serverId === UserInfo.NewServerInfo?.serverId;
    const LineUpWarn = registry.get('LineUpWarn');
    // The `LineUpWarn` view replaces the notice only if the full server is the newest one and the
    // view is registered. Otherwise `Full` gets its ordinary message, and a code without an entry
    // gets the general one.
    if (code === EntryResult.Full && newest && LineUpWarn) GameModules.ViewManager.open(LineUpWarn);
    else showNotice(REFUSALS[code] ?? REFUSED, () => platform.reload());
  }
}
