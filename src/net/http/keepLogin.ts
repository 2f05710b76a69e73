import { UserInfo } from '../../core/session/UserInfo';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import type { LoginRecord } from './messages';

/** Stores the login data from the account server. */
export function keepLogin(reply: Partial<LoginRecord>): void {
  Object.assign(UserInfo, {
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
  if (channelId !== undefined && channelId !== AppInfo.ChannelID) {
    AppInfo.ChannelID = channelId;
    LocalStorageUtil.setItem('channelid', String(channelId));
  }
  if (clueToken !== undefined && clueToken !== AppInfo.ClueToken) {
    AppInfo.ClueToken = clueToken;
    LocalStorageUtil.setItem('cluetoken', clueToken);
  }
  Object.assign(UserInfo, {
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
