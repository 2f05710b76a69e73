import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

type Times = Record<string, number>;

/** What the player has seen or done since he came, or today. */
export class TemporaryRecordsModel extends BaseSystem {
  private login: Record<string, unknown> = {};
  private days: Times = {};
  private key = '';

  /** Comes again after a broken line; only another player begins anew. */
  initData(): void {
    const key = `TemporaryRecord_SameDayRecord_${UserInfo.UserID}_${UserInfo.ServerID}`;
    if (key === this.key) return;
    this.key = key;
    this.clear();
    try {
      this.days = { ...JSON.parse(storage.getItem(key) ?? '{}') };
    } catch {
      this.days = {};
    }
  }

  clear(): void {
    this.login = {};
  }

  setLoginRecord(name: string, value: unknown = true): void {
    this.login[name] = value;
    MessageCenter.ins().dispatch(MessageDef.SAME_LOGIN_RECORD_UPDATE + name);
  }

  checkLoginRecord(name: string): boolean {
    return !!this.login[name];
  }

  setSameDayRecord(name: string, time = GameModules.GameServer.serverTimeMilli): void {
    this.days[name] = time;
    storage.setItem(this.key, JSON.stringify(this.days));
    MessageCenter.ins().dispatch(MessageDef.SAME_DAY_RECORD_UPDATE + name);
  }

  /** True as long as it has not been recorded today. */
  checkSameDayRecord(name: string): boolean {
    const time = this.days[name];
    return !time || !DateUtils.isSameDay(time, GameModules.GameServer.serverTimeMilli);
  }
}
