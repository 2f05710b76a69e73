import { UserInfo } from '../../core/session/UserInfo';
import { launchOption } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { settings } from '../../launcher/settings';
import { GameServer } from '../clock/GameServer';
import { packMessage, unpackReply } from '../protocol/envelope';
import { HttpId } from '../protocol/messages';
import { HttpBaseClient } from './HttpBaseClient';
import { keepLogin } from './keepLogin';
import { requestPlain, type ThirdApi } from './plain';

// biome-ignore lint/suspicious/noExplicitAny: each message has its own fields
type Fields = any;
export type HttpReply = Fields & { iResult: number; strMsgTxt?: string };
type Answer = Promise<HttpReply | null>;

const HEADERS = [['binary-version', '1']] as const;
const LAST_LOGIN = 'USER_LAST_LOGIN_TYPE_KEY';

function endpoint(): string {
  const { mainland, overseas, mainlandTest, overseasTest } = settings.messageService;
  const [home, abroad] = AppInfo.testMode ? [mainlandTest, overseasTest] : [mainland, overseas];
  return (AppInfo.inChina ? home : abroad) || (globalThis.location?.origin ?? '');
}

/** What goes with every message. */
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

/** The account server: logins, server lists, parameters, orders and reports, one numbered message each. */
export class HttpLogic {
  private static instance: HttpLogic | undefined;
  readonly domain = endpoint();
  readonly headers = HEADERS;
  private readonly m_pHttpClient = new HttpBaseClient();

  constructor() {
    this.m_pHttpClient.setUrl(`${this.domain}/gameMsg.do`);
  }

  static getInst(): HttpLogic {
    HttpLogic.instance ??= new HttpLogic();
    return HttpLogic.instance;
  }

  /** Sends a message. Nothing comes back when it failed; a refusal is an answer like any other. */
  requestJson(id: number, params: Fields, callback?: (reply: HttpReply) => void): Answer {
    Object.assign(params, session());
    return new Promise((resolve) => {
      this.m_pHttpClient.request(id, packMessage(id, params), HEADERS, (bytes) => {
        const reply = bytes?.length ? readReply(bytes) : null;
        try {
          if (reply) callback?.(reply);
        } finally {
          if (reply?.serverTime) GameServer.setServerTime(reply.serverTime);
          resolve(reply);
        }
      });
    });
  }

  /** One of the few plain addresses beside the messages. */
  requestThirdApi = (options: ThirdApi): Promise<Fields> => requestPlain({ domain: this.domain, ...options });

  // ---- login and accounts

  async SDKAuth(firstName: string, token: string, uid: string, extend: object = {}): Answer {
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
      extend,
      exGameAds: AppInfo.AdsID,
    };
    return this.requestJson(HttpId.login, request, (reply) => {
      if (reply.iResult !== 0) return;
      this.SetUserLoginInfo(reply);
      LocalStorageUtil.setItem(LAST_LOGIN, 'token');
    });
  }

  AccountUserLogin = (account: string, password: string): Answer => this.SDKAuth('gc_', password, account);
  PhoneLogin = (phone: string, verifyType: unknown, code: string): Answer =>
    this.SDKAuth('ph_', code, phone, { verifyType });

  SetUserLoginInfo = keepLogin;

  GetRandomAccount = (withPWD: boolean, callback?: (reply: HttpReply) => void): Answer =>
    this.requestJson(HttpId.randomAccount, { withPWD, openId: UserInfo.openId }, callback);
  RegisterAccount = (account: string, password: string): Answer =>
    this.requestJson(HttpId.register, { account, password, openId: UserInfo.openId });
  delAccount = (): Answer => this.requestJson(HttpId.deleteAccount, {});
  SendPhoneCode = (phoneNumber: string, opr: 'bind' | 'unbind'): Answer =>
    this.requestJson(HttpId.phoneCode, { phoneNumber, opr });
  BindPhone = (phoneNumber: string, code: string): Answer =>
    this.requestJson(HttpId.bindPhone, { phoneNumber, code, authType: null, appId: null });
  WXBindPhone = (code: string): Answer =>
    this.requestJson(HttpId.bindPhone, { phoneNumber: null, code, authType: 'wx', appId: AppInfo.appId });
  UnbindPhone = (code: string): Answer => this.requestJson(HttpId.unbindPhone, { code });
  RealNameAuth = (realName: string, idCardNum: string): Answer =>
    this.requestJson(HttpId.realName, { firstName: AppInfo.FirstName, openId: UserInfo.openId, realName, idCardNum });
  GetReconnectData = async (): Promise<null> => null;
  CancelAccountConfirm = async (): Promise<null> => null;

  // ---- servers and parameters

  ReqParams = (keyList: string[], appOpen = false): Answer =>
    this.requestJson(HttpId.params, { keyList, appOpen, model: AppInfo.Model });
  GetServerPages = (): Answer => this.requestJson(HttpId.serverPages, { includeUnopened: UserInfo.isGM });
  GetServerDetailInfo = (pageId: number): Answer =>
    this.requestJson(HttpId.serversOfPage, { pageId, includeUnopened: UserInfo.isGM });
  getServerInfo = (serverIds: number[]): Answer => this.requestJson(HttpId.servers, { serverIds });

  checkLatestServer(callback?: () => void): void {
    void this.requestJson(HttpId.latestServer, {}, ({ newServerData, newServerName }) => {
      if (newServerData) Object.assign(UserInfo, { NewServerInfo: newServerData, newServerName });
      callback?.();
    });
  }

  // ---- payment, texts and gifts

  GetChargeOrder(orderInfo: unknown, extra: Fields): Answer {
    const { appId, centerAppId, platformId } = extra;
    const request = {
      orderInfo,
      appId,
      centerAppId: centerAppId || appId,
      inChina: AppInfo.inChina,
      platformId,
      extra,
    };
    return this.requestJson(HttpId.chargeOrder, request);
  }

  reportChargeError = (orderId: unknown, error: unknown): Answer =>
    this.requestJson(HttpId.chargeError, { orderId, error });
  ReceiptCheck = (data: unknown): Answer => this.requestJson(HttpId.receipt, { data });
  msgSecCheck = (word: string): Answer => this.requestJson(HttpId.checkText, { word });
  wxDataDecode = (encryptedData: string, iv: string): Answer =>
    this.requestJson(HttpId.decodeData, { openId: UserInfo.openId, encryptedData, iv });
  ttConsumeCoupon = (couponId: unknown): void =>
    void this.requestJson(HttpId.consumeCoupon, { appId: AppInfo.appId, openId: UserInfo.openId, couponId });
  ttGiftPack = (giftCode: unknown): void =>
    void this.requestJson(HttpId.giftPack, { appId: AppInfo.appId, openId: UserInfo.openId, giftCode });
  getWenjuanReward = (question: unknown): Answer => this.requestJson(HttpId.questionnaire, { question });

  // ---- how far a device and a user have come

  MacRecordLog(logType: number, value: number): void {
    this.record(`mac_record_${logType}`, logType, value, 0);
  }

  UserRecordLog(logType: number, value: number, always = false): void {
    if (!always) this.record(`user_record_${UserInfo.UserID}_${logType}`, logType, value, 1);
    else if (value >= 1) void this.requestJson(HttpId.record, { logType, value, keyType: 1 });
  }

  /** Only a value that is higher than the last one is told. */
  private record(key: string, logType: number, value: number, keyType: number): void {
    if (value <= Number(LocalStorageUtil.getItem(key) ?? 0)) return;
    void this.requestJson(HttpId.record, { logType, value, keyType });
    LocalStorageUtil.setItem(key, String(value));
  }

  onFeedStatusChange(status: string): void {
    if (status === 'feedEnter') this.UserRecordLog(2000, 1, true);
  }

  // Reports that this build has no receiver for.
  LogPlayerLogin(): void {}
  SetPlayerRoleInfo(): void {}
  SyncPlayerRoleInfo(): void {}
  RecordStayTimeInfo(): void {}
  SendToutiaoActivate(_data?: unknown, _callback?: () => void): void {}
}

function readReply(bytes: Uint8Array<ArrayBuffer>): HttpReply | null {
  try {
    const reply = unpackReply(bytes);
    if (typeof reply === 'object' && reply) Object.assign(reply, { iResult: reply.ret, strMsgTxt: reply.errInfo });
    return reply;
  } catch (error) {
    console.error('damaged answer of the account server', error);
    return null;
  }
}
