import type { ServerData } from '../../core/session/UserInfo';

/** Fields that the server adds to every answer. */
export interface Envelope {
  /** 0 on success, also if the field is missing. */
  ret: number;
  /** The reason of a refusal. Shown to the player. */
  errInfo: string;
  /** The current time in ms. */
  serverTime: number;
}

/** Login data from the account server. Times are in ms. */
export interface LoginRecord {
  userId: number;
  userToken: string;
  /** The account name, or the user id of the host. */
  uid: string;
  unionId?: string;
  /** 1 if the user has no role yet. He then enters `defaultServerData` without choosing a server. */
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
 * The messages to the account server and their answers on success. Every message also contains the session. The server must not trust any
 * of the fields.
 */
export interface Posts {
  // session
  login(fields: {
    /** The kind of login: a game account, a phone number or a host. */
    firstName: string;
    /** The account name, phone number, or user id of the host. */
    uid: string;
    /** The password, text message code, or session of the host. */
    token: string;
    inviterId: unknown;
    inviteServer: unknown;
    [fact: string]: unknown;
  }): LoginRecord;
  register(fields: { account: string; password: string; openId: string }): object;
  randomAccount(fields: { withPWD: boolean; openId: string }): { strAccount: string; strPassword: string };
  deleteAccount(fields: object): object;
  phoneCode(fields: { phoneNumber: string; opr: 'bind' | 'unbind' }): object;
  /** `code` is a text message code, or a code with which the host confirms the number. */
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
  /** All values are texts, including numbers and lists. */
  params(fields: { keyList: string[]; appOpen: boolean; model: string }): { param: Record<string, string> };
  serverPages(fields: { includeUnopened: boolean }): { pages: ServerPage[] };
  /** Page −1 has the servers where the user already plays. */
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
   * Reports the progress of a device (0) or a user (1). For usage records, `value` is the duration in seconds, and the meaning of `values`
   * depends on the kind.
   */
  record(fields: { logType: number; value: number; keyType: 0 | 1; values?: number[] }): object;
}
