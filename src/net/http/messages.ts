import type { ServerData } from '../../core/session/UserInfo';

/** What the account server says of whoever has logged in. Times are in ms. */
export interface LoginRecord {
  userId: number;
  /** The same again. */
  userID: number;
  userToken: string;
  /** The name of the account, or who the player is on his host. */
  uid: string;
  unionId?: string;
  /** 1: he has no role yet. */
  newReg: number;
  defaultServerData: ServerData;
  newServerData: ServerData;
  newServerName: string;
  channelId?: number;
  clueToken?: string;
  exGameAds?: unknown;
  age: number;
  regDate: number;
  activeDate: number;
  isGM: boolean;
  isStreamer?: boolean;
  onlineTime: number;
  dayOnlineTime: number;
  totalInfullNum: number;
  monthInfullNum: number;
  noInfull?: boolean;
  cancellation: number;
  bindPhone: string | null;
  zfbShortcut: number;
  canPlayToday: boolean;
  canPlayBeginTime: number;
  canPlayEndTime: number;
}

export interface ServerPage {
  pageId: number;
  pageName: string;
}

/**
 * What the account server is asked, and answers when it does not refuse. Every message carries the session as well; who answers
 * cannot trust any of it.
 */
export interface Posts {
  // session
  login(fields: {
    /** The way of the login: an own account, a phone number, or a host. */
    firstName: string;
    uid: string;
    token: string;
    inviterId: unknown;
    inviteServer: unknown;
    [fact: string]: unknown;
  }): LoginRecord;
  register(fields: { account: string; password: string; openId: string }): object;
  randomAccount(fields: { withPWD: boolean; openId: string }): { strAccount: string; strPassword: string };
  deleteAccount(fields: object): object;
  phoneCode(fields: { phoneNumber: string; opr: 'bind' | 'unbind' }): object;
  /** With a code that was sent to the number, or with one of the host, who knows it. */
  bindPhone(fields: { phoneNumber: string | null; code: string; authType: 'wx' | null; appId: unknown }): {
    phoneNumber: string;
  };
  unbindPhone(fields: { code: string }): object;
  realName(fields: { firstName: string; openId: string; realName: string; idCardNum: string }): {
    age: number;
    canPlayToday: boolean;
    beginTime: number;
    endTime: number;
  };

  // servers and parameters
  /** All values are texts, also numbers and lists. */
  params(fields: { keyList: string[]; appOpen: boolean; model: string }): { param: Record<string, string> };
  serverPages(fields: { includeUnopened: boolean }): { pages: ServerPage[] };
  serversOfPage(fields: { pageId: number; includeUnopened: boolean }): { servers: ServerData[] };
  servers(fields: { serverIds: number[] }): { servers: ServerData[] };
  latestServer(fields: object): { newServerData: ServerData; newServerName: string };

  // payment, texts and gifts
  chargeOrder(fields: { orderInfo: unknown; [fact: string]: unknown }): {
    platformOrderNo: string;
    centerOrderId: string;
    extra?: object;
  };
  chargeError(fields: { orderId: unknown; error: unknown }): object;
  receipt(fields: { data: unknown }): object;
  checkText(fields: { word: string }): object;
  decodeData(fields: { openId: string; encryptedData: string; iv: string }): object;
  consumeCoupon(fields: { appId: unknown; openId: string; couponId: unknown }): object;
  giftPack(fields: { appId: unknown; openId: string; giftCode: unknown }): object;
  questionnaire(fields: { question: unknown }): object;
  /**
   * How far a device (0) or a user (1) has come. Usage records send the duration in seconds as `value`, and two `values` that
   * depend on their kind.
   */
  record(fields: { logType: number; value: number; keyType: 0 | 1; values?: number[] }): object;
}
