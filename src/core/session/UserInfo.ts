/** An entry of the server list. */
export interface ServerData {
  serverId: number;
  serverName: string;
  /** Address and port. */
  url: string;
  /** False during maintenance. */
  running?: boolean;
  /** 1 new, 2 normal, 3 full. */
  state?: number;
  /** In ms. */
  openTime?: number;
  /** The user's role on this server: `kungfuId` and `level`. */
  playerData?: unknown;
  [more: string]: unknown;
}

/** The logged-in user, his server, and his account data. Set by the login, read by the whole game. */
export class UserInfo {
  static UserID = 0;
  static Token = '';
  static openId = '';
  static unionId = '';
  static ServerInfo: ServerData | undefined;
  static NewServerInfo: ServerData | undefined;
  static newServerName = '';
  static isNewReg = false;
  static isGM = false;
  static RegDate = 0;
  static activeDate = 0;
  static OnlineTime = 0;
  static dayOnlineTime = 0;
  static cancellation = 0;
  /** 0: age not verified. */
  static age = 0;
  static canPlayToday: boolean | undefined;
  static canPlayBeginTime: number | undefined;
  static canPlayEndTime: number | undefined;
  static TotalInfullNum = 0;
  static MonthInfullNum = 0;
  static noInfull: boolean | undefined;
  static bindPhone: string | null | undefined;
  static zfbShortcut: unknown;
  static exGameAds: unknown;
  static isStreamer: boolean | undefined;
  static UserArgeement = false;
  static InviteUserID = 0;
  static InviteServerID = 0;
  static InviteAgentID = 0;
  static InviteTitleID = 0;
  static InviteImgID = 0;
  static dyAppLinkOpenId = '';
  static dyAppLinkAppId = '';

  static get ServerID(): number {
    return UserInfo.ServerInfo?.serverId ?? 0;
  }

  static get ServerName(): string {
    return UserInfo.ServerInfo?.serverName ?? '';
  }

  static get ABTest(): number {
    return UserInfo.UserID % 2;
  }
}
