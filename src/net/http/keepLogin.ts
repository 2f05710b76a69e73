/*
 * Copies the answer to a login into the global state of the program. User data goes to UserInfo
 * through keepUserInfo(), which skips undefined values; the channel and the clue token go to
 * AppInfo and also to local storage. All of it happens synchronously, so the state is complete
 * when keepLogin() returns.
 */
import { UserInfo } from '../../core/session/UserInfo';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import type { LoginRecord } from './messages';

/** Updates the user's data. Members that the server has left out keep their values. */
export function keepUserInfo(members: Partial<Record<keyof typeof UserInfo, unknown>>): void {
  // Just undefined counts as left out. A null, 0, false or empty text is stored and overwrites the
  // old value, so `bindPhone: null` clears a number.
  for (const [name, value] of Object.entries(members))
    if (value !== undefined) Object.assign(UserInfo, { [name]: value });
}

/** Stores the login data from the account server. */
export function keepLogin(reply: Partial<LoginRecord>): void {
  keepUserInfo({
    age: reply.age,
    OnlineTime: reply.onlineTime,
    dayOnlineTime: reply.dayOnlineTime,
    TotalInfullNum: reply.totalInfullNum,
    MonthInfullNum: reply.monthInfullNum,
    UserID: reply.userId,
    Token: reply.userToken,
    cancellation: reply.cancellation,
    RegDate: reply.regDate,
    activeDate: reply.activeDate,
    openId: reply.uid,
    unionId: reply.unionId,
    newServerName: reply.newServerName,
    isGM: reply.isGM,
    zfbShortcut: reply.zfbShortcut,
  });
  const { channelId, clueToken } = reply;
  // An unchanged or missing channel causes no write. Otherwise memory and storage change together,
  // and session() sends the new channel from the next message on.
  if (channelId !== undefined && channelId !== AppInfo.ChannelID) {
    AppInfo.ChannelID = channelId;
    LocalStorageUtil.setItem('channelid', String(channelId));
  }
  if (clueToken !== undefined && clueToken !== AppInfo.ClueToken) {
    AppInfo.ClueToken = clueToken;
    LocalStorageUtil.setItem('cluetoken', clueToken);
  }
  // `isNewReg` is the exception to the rule of keeping old values: `!!` turns a missing `newReg`
  // into false, so it is set at every login.
  keepUserInfo({
    ServerInfo: reply.defaultServerData,
    isNewReg: !!reply.newReg,
    NewServerInfo: reply.newServerData,
    bindPhone: reply.bindPhone,
    exGameAds: reply.exGameAds,
    isStreamer: reply.isStreamer,
    canPlayToday: reply.canPlayToday,
    canPlayBeginTime: reply.canPlayBeginTime,
    canPlayEndTime: reply.canPlayEndTime,
    noInfull: reply.noInfull,
  });
}
