import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { frame, storage } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { showNotice } from '../notice';
import { PushId } from '../protocol/messages';
import { SocketClient } from '../socket/SocketClient';

const left = (time: number | null | undefined): number => Math.max(0, (time || 0) - GameServer.serverTime);
const positive = (time: number | null | undefined): number => Math.max(0, time || 0);

/** The time and day of the game server. They are based only on server messages, not on the device clock. */
export class GameServer {
  private static _serverTime = 0;
  private static _dayEndTime = 0;
  /** The opening day is day 1. */
  static serverOpenDay: number;
  static mergeDay = 0;
  /** True if the account was logged in elsewhere or was refused. The end of the connection is then not reported. */
  static mOtherLogin = false;

  constructor() {
    SocketClient.ins().AddHandler(PushId.serverTime, this.doServerTime, this);
    SocketClient.ins().AddHandler(PushId.accountReplaced, this._DoBaseReplaceAccount, this);
  }

  static get serverTimeMilli(): number {
    return GameServer._serverTime + frame.now();
  }

  /** The server time in seconds. */
  static get serverTime(): number {
    return Math.floor(GameServer.serverTimeMilli / 1000);
  }

  static get dayEndTime(): number {
    return GameServer._dayEndTime;
  }

  /** The start of the day on which the server opened. */
  static get openTime(): number {
    const end = Math.floor(DateUtils.getGMT8TodayEndTime(GameServer.serverTimeMilli) / 1000) * 1000;
    return end - GameServer.serverOpenDay * DateUtils.MS_PER_DAY + 1000;
  }

  static setServerTime(ms: number): void {
    GameServer._serverTime = ms - frame.now();
    GameServer.updateTheDayEndTime();
  }

  static updateTheDayEndTime(): void {
    GameServer._dayEndTime = new Date(GameServer.serverTimeMilli).setHours(23, 59, 59);
  }

  /** Converts a configured time to a timestamp. Type 2 is a point in time, type 3 a day counted from the server opening. */
  static timeConvert(type: number, value: number): number {
    if (!value) return 0;
    if (type === 2) return value;
    return type === 3 ? GameServer.openTime + (value - 1) * DateUtils.MS_PER_DAY : 0;
  }

  static IsMerge = (): boolean => GameServer.mergeDay > 0;

  doServerTime({ serverRunDay, timeMS }: { serverRunDay: number; timeMS: number }): void {
    const before = GameServer.serverOpenDay;
    GameServer.serverOpenDay = serverRunDay;
    GameServer.updateTheDayEndTime();
    dispatch(MessageDef.GAME_SERVER_UPDATE_DAY);
    if (before && before !== serverRunDay) GameModules.OnDayTimer();
    GameServer.setServerTime(timeMS);
  }

  private _DoBaseReplaceAccount(): void {
    GameServer.mOtherLogin = true;
    storage.setItem('kickOutTime', String(Date.now()));
    showNotice(30030074, () => platform.reload()); // 您的账号已在别处登录
  }

  // The static members again, for code that has an instance.

  get serverTimeMilli(): number {
    return GameServer.serverTimeMilli;
  }

  get serverTime(): number {
    return GameServer.serverTime;
  }

  get serverOpenDay(): number {
    return GameServer.serverOpenDay;
  }

  get mOtherLogin(): boolean {
    return GameServer.mOtherLogin;
  }

  // Functions that format the remaining time, each with its default format.

  static GetSurplusTime = (time?: number, format = DateUtils.TIME_FORMAT_5, parts = 2): string =>
    DateUtils.getFormatBySecond(left(time), format, parts);
  static GetPkTime = (time?: number, format = DateUtils.TIME_FORMAT_11, parts = 2): string =>
    DateUtils.getFormatBySecond(left(time), format, parts);
  static GettreeTime = (time?: number, format = DateUtils.TIME_FORMAT_11, parts = 3): string =>
    DateUtils.getFormatBySecond(left(time), format, parts);
  static Redbag = (time?: number, format = DateUtils.TIME_FORMAT_15, parts = 3): string =>
    DateUtils.getFormatBySecond(positive(time), format, parts);
  static JfShow = (time?: number, format = DateUtils.TIME_FORMAT_9, parts = 3): string =>
    DateUtils.getFormatBySecond(positive(time), format, parts);
  static PanTaoHui = (time?: number, format = DateUtils.TIME_FORMAT_2, parts = 3): string =>
    DateUtils.getFormatBySecond(positive(time), format, parts);
  static JieHun = (time?: number, format = DateUtils.TIME_FORMAT_14, parts = 3): string =>
    DateUtils.getFormatBySecond(positive(time), format, parts);
}
