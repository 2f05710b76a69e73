/*
 * Turns typed calls into packed messages for one address of the account server and unpacks the
 * answers. The named methods collect their fields and pass them to requestJson(), which adds the
 * session data, queues the message in the instance's own HttpBaseClient and resolves with the
 * answer or null. A successful login is written to UserInfo by keepLogin, and session() reads it
 * from there for later messages, so a login has to be answered before a message that depends on
 * its token is created. Each answer with a server time also sets the game clock.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { launchOption } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { settings } from '../../launcher/settings';
import { GameServer } from '../clock/GameServer';
import { packMessage, unpackReply } from '../protocol/envelope';
import { HttpId, type HttpName } from '../protocol/messages';
import { HttpBaseClient } from './HttpBaseClient';
import { keepLogin } from './keepLogin';
import type { Envelope, Posts } from './messages';
import { requestPlain, type ThirdApi } from './plain';

/** An answer. The fields of its message exist only if `ret` is 0. */
export type HttpReply<Name extends HttpName = HttpName> = Envelope & {
  /** `ret` and `errInfo` again, under the names that hosts use. */
  iResult: number;
  strMsgTxt?: string;
} & Partial<ReturnType<Posts[Name]>>;
/**
 * Three outcomes are possible: null if there was no readable answer, an answer with `iResult`
 * other than 0 for a refusal, and one with `iResult` 0 for success. Callers must check for null
 * before they read `iResult`.
 */
type Answer<Name extends HttpName> = Promise<HttpReply<Name> | null>;

const HEADERS = [['binary-version', '1']] as const;
const LAST_LOGIN = 'USER_LAST_LOGIN_TYPE_KEY';

/**
 * Picks the pair of addresses by test mode first, then one of the pair by region. In test mode
 * outside China, for example, the result is `overseasTest`. An empty setting falls back to the
 * origin of the page, and where there is no `location` the result is an empty text, which makes
 * the message address relative.
 */
function endpoint(): string {
  const { mainland, overseas, mainlandTest, overseasTest } = settings.messageService;
  const [home, abroad] = AppInfo.testMode ? [mainlandTest, overseasTest] : [mainland, overseas];
  return (AppInfo.inChina ? home : abroad) || (globalThis.location?.origin ?? '');
}

/** Fields that are added to every message. */
const session = (): object => ({
  userId: UserInfo.UserID,
  userToken: UserInfo.Token,
  serverId: UserInfo.ServerID,
  agentId: AppInfo.AgentID,
  channelId: AppInfo.ChannelID,
  mac: AppInfo.Mac,
  os: AppInfo.OSName,
  version: AppInfo.VersionNum,
  lang: AppInfo.lang,
  nativeVersion: AppInfo.nativeVersion ?? null,
});

/** Client for the account server: logins, server lists, parameters, orders and reports. Each has a numbered message. */
export class HttpLogic {
  private static instance: HttpLogic | undefined;
  /**
   * Computed once, when the instance is created. Changes to the settings, the region or the test
   * mode after the first getInst() have no effect on it.
   */
  readonly domain = endpoint();
  readonly headers = HEADERS;
  /**
   * A separate client rather than HttpBaseClient.getInst(), so the address set in the constructor
   * belongs to these messages alone.
   */
  private readonly m_pHttpClient = new HttpBaseClient();

  constructor() {
    this.m_pHttpClient.setUrl(`${this.domain}/gameMsg.do`);
  }

  static getInst(): HttpLogic {
    HttpLogic.instance ??= new HttpLogic();
    return HttpLogic.instance;
  }

  /** Sends a message. Returns null if it fails; a refusal is returned as an ordinary answer. */
  requestJson<Name extends HttpName>(
    name: Name,
    fields: Parameters<Posts[Name]>[0],
    callback?: (reply: HttpReply<Name>) => void,
  ): Answer<Name> {
    const id = HttpId[name];
    // The session is spread last, so it wins over a field of the same name: a `userId` in `fields`
    // would be replaced by UserInfo.UserID. It is read at the time of the call; a message that
    // waits in the queue keeps the token it was packed with.
    const params = { ...fields, ...session() };
    return new Promise((resolve) => {
      this.m_pHttpClient.request(id, packMessage(id, params), HEADERS, (bytes) => {
        // A failed request delivers null and an empty answer has length 0. Both become null here
        // without an attempt to unpack them.
        const reply: HttpReply<Name> | null = bytes?.length ? readReply(bytes) : null;
        try {
          if (reply) callback?.(reply);
        } finally {
          // Stands in `finally` so that an exception in the callback neither skips the clock nor
          // leaves the promise pending. The callback has already run when the promise resolves, so
          // code after `await` sees its effects.
          if (reply?.serverTime) GameServer.setServerTime(reply.serverTime);
          resolve(reply);
        }
      });
    });
  }

  /** Calls one of the few addresses that do not use numbered messages. */
  requestThirdApi = (options: ThirdApi): ReturnType<typeof requestPlain> =>
    requestPlain({ domain: this.domain, ...options });

  // ---- login and accounts

  async SDKAuth(firstName: string, token: string, uid: string, extend?: object | null): Answer<'login'> {
    const request = {
      appId: AppInfo.appId,
      inviterId: UserInfo.InviteUserID,
      inviteServer: UserInfo.InviteServerID,
      inviteAgent: UserInfo.InviteAgentID,
      inviteTitle: UserInfo.InviteTitleID,
      inviteImg: UserInfo.InviteImgID,
      firstName,
      uid,
      token,
      clueToken: AppInfo.ClueToken || '',
      adId: launchOption('ad_id'),
      creativeId: launchOption('creative_id'),
      ckState: AppInfo.ckState ?? null,
      extend: extend ?? {},
      exGameAds: AppInfo.AdsID,
    };
    // Runs before the returned promise resolves. Whoever awaits the login therefore finds UserInfo
    // filled, and a refused login leaves both UserInfo and the stored login type untouched.
    return this.requestJson('login', request, (reply) => {
      if (reply.iResult !== 0) return;
      this.SetUserLoginInfo(reply);
      LocalStorageUtil.setItem(LAST_LOGIN, 'token');
    });
  }

  /**
   * SDKAuth() takes the secret before the name, so the two arguments change places here: the
   * password becomes `token` and the account becomes `uid`.
   */
  AccountUserLogin = (account: string, password: string): Answer<'login'> => this.SDKAuth('gc_', password, account);
  /**
   * The text message code takes the place of the token and the phone number that of the uid.
   * `verifyType` travels inside `extend`.
   */
  PhoneLogin = (phone: string, verifyType: unknown, code: string): Answer<'login'> =>
    this.SDKAuth('ph_', code, phone, { verifyType });

  /**
   * The function itself, under the name that SDKAuth() calls through `this`.
   */
  SetUserLoginInfo = keepLogin;

  GetRandomAccount = (
    withPWD: boolean,
    callback?: (reply: HttpReply<'randomAccount'>) => void,
  ): Answer<'randomAccount'> => this.requestJson('randomAccount', { withPWD, openId: UserInfo.openId }, callback);
  RegisterAccount = (account: string, password: string): Answer<'register'> =>
    this.requestJson('register', { account, password, openId: UserInfo.openId });
  delAccount = (): Answer<'deleteAccount'> => this.requestJson('deleteAccount', {});
  SendPhoneCode = (phoneNumber: string, opr: 'bind' | 'unbind'): Answer<'phoneCode'> =>
    this.requestJson('phoneCode', { phoneNumber, opr });
  /**
   * Shares one message with WXBindPhone(). Here the player has typed the number, so `authType` and
   * `appId` are null.
   */
  BindPhone = (phoneNumber: string, code: string): Answer<'bindPhone'> =>
    this.requestJson('bindPhone', { phoneNumber, code, authType: null, appId: null });
  /**
   * The reverse case of BindPhone(): the number is null, and `code` together with `authType` 'wx'
   * and the app id stands for it.
   */
  WXBindPhone = (code: string): Answer<'bindPhone'> =>
    this.requestJson('bindPhone', { phoneNumber: null, code, authType: 'wx', appId: AppInfo.appId });
  UnbindPhone = (code: string): Answer<'unbindPhone'> => this.requestJson('unbindPhone', { code });
  RealNameAuth = (realName: string, idCardNum: string): Answer<'realName'> =>
    this.requestJson('realName', { firstName: AppInfo.FirstName, openId: UserInfo.openId, realName, idCardNum });
  /**
   * Resolves with null at once and sends nothing, as does CancelAccountConfirm().
   */
  GetReconnectData = async (): Promise<null> => null;
  CancelAccountConfirm = async (): Promise<null> => null;

  // ---- servers and parameters

  ReqParams = (keyList: string[], appOpen = false): Answer<'params'> =>
    this.requestJson('params', { keyList, appOpen, model: AppInfo.Model });
  GetServerPages = (): Answer<'serverPages'> => this.requestJson('serverPages', { includeUnopened: UserInfo.isGM });
  GetServerDetailInfo = (pageId: number): Answer<'serversOfPage'> =>
    this.requestJson('serversOfPage', { pageId, includeUnopened: UserInfo.isGM });
  getServerInfo = (serverIds: number[]): Answer<'servers'> => this.requestJson('servers', { serverIds });

  async checkLatestServer(callback?: () => void): Promise<void> {
    // The callback runs for every readable answer, including a refusal, but not if the request
    // fails. Without `newServerData` the known newest server and its name stay as they are.
    await this.requestJson('latestServer', {}, ({ newServerData, newServerName }) => {
      if (newServerData) Object.assign(UserInfo, { NewServerInfo: newServerData, newServerName });
      callback?.();
    });
  }

  // ---- payment, texts and gifts

  GetChargeOrder(
    orderInfo: unknown,
    extra: { appId?: string; centerAppId?: string; platformId?: number },
  ): Answer<'chargeOrder'> {
    const { appId, centerAppId, platformId } = extra;
    // An absent or empty `centerAppId` is replaced by `appId`: with `{ appId: 'a' }` both are sent
    // as 'a'. The whole `extra` is sent as well, with the values as the caller gave them.
    const request = {
      orderInfo,
      appId,
      centerAppId: centerAppId || appId,
      inChina: AppInfo.inChina,
      platformId,
      extra,
    };
    return this.requestJson('chargeOrder', request);
  }

  reportChargeError = (orderId: unknown, error: unknown): Answer<'chargeError'> =>
    this.requestJson('chargeError', { orderId, error });
  ReceiptCheck = (data: unknown): Answer<'receipt'> => this.requestJson('receipt', { data });
  msgSecCheck = (word: string): Answer<'checkText'> => this.requestJson('checkText', { word });
  wxDataDecode = (encryptedData: string, iv: string): Answer<'decodeData'> =>
    this.requestJson('decodeData', { openId: UserInfo.openId, encryptedData, iv });
  /**
   * Nobody receives the answer. A failed request resolves with null inside requestJson(), so it
   * passes without a rejection.
   */
  ttConsumeCoupon = (couponId: unknown): void =>
    void this.requestJson('consumeCoupon', { appId: AppInfo.appId, openId: UserInfo.openId, couponId });
  ttGiftPack = (giftCode: unknown): void =>
    void this.requestJson('giftPack', { appId: AppInfo.appId, openId: UserInfo.openId, giftCode });
  getWenjuanReward = (question: unknown): Answer<'questionnaire'> => this.requestJson('questionnaire', { question });

  // ---- progress of devices and users

  MacRecordLog(logType: number, value: number): void {
    // The key holds no user id, so all accounts on a device share one highest value.
    // UserRecordLog() puts the user id into its key and thus counts separately for each account.
    this.record(`mac_record_${logType}`, logType, value, 0);
  }

  UserRecordLog(logType: number, value: number, always = false): void {
    // With `always` the stored value is neither read nor written, so the same value can be sent
    // again and again; values below 1 are dropped.
    if (!always) this.record(`user_record_${UserInfo.UserID}_${logType}`, logType, value, 1);
    else if (value >= 1) void this.requestJson('record', { logType, value, keyType: 1 });
  }

  /** Reports a value only if it is higher than the last reported one. */
  private record(key: string, logType: number, value: number, keyType: 0 | 1): void {
    // A missing entry counts as 0, so 0 is never sent. After 3 has been stored, another 3 or a 2
    // ends here, while 4 is sent and becomes the new mark.
    if (value <= Number(LocalStorageUtil.getItem(key) ?? 0)) return;
    void this.requestJson('record', { logType, value, keyType });
    LocalStorageUtil.setItem(key, String(value));
  }

  onFeedStatusChange(status: string): void {
    // Passes `always`, so entering is reported each time and not just the first time.
    if (status === 'feedEnter') this.UserRecordLog(2000, 1, true);
  }

  // Reports that this build does not send.
  LogPlayerLogin(): void {}
  SetPlayerRoleInfo(): void {}
  SyncPlayerRoleInfo(): void {}
  RecordStayTimeInfo(): void {}
  SendToutiaoActivate(_data?: unknown, _callback?: () => void): void {}
}

/**
 * Unpacks an answer and adds the names that hosts use. Damaged data and content that is not an
 * object give null, the same result as a failed request, so callers have one case to handle.
 */
function readReply<Name extends HttpName>(bytes: Uint8Array<ArrayBuffer>): HttpReply<Name> | null {
  try {
    const reply = unpackReply(bytes);
    if (typeof reply !== 'object' || !reply) return null;
    // A missing `ret` means success: `{ pages: [] }` becomes an answer with `ret` 0 and `iResult`
    // 0, while `{ ret: 3, errInfo: 'x' }` gets `iResult` 3 and `strMsgTxt` 'x'.
    const { ret = 0, errInfo } = reply;
    return Object.assign(reply, { ret, iResult: ret, strMsgTxt: errInfo });
  } catch (error) {
    console.error('damaged answer of the account server', error);
    return null;
  }
}
