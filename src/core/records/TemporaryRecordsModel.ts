import { storage } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { DateUtils } from '../dates/DateUtils';
import { BaseSystem } from '../modules/BaseSystem';
import { GameModules } from '../modules/GameModules';
import { UserInfo } from '../session/UserInfo';

/** Key → when it was recorded, in the server's ms. Stored in this form. */
type Times = Record<string, { time: number } | undefined>;
type Key = string | null | undefined;

const now = (): number => GameModules.GameServer.serverTimeMilli;
const playerKey = (name: string): string => `TemporaryRecord_${name}_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** What the player has seen: since the page was loaded, today, or this week. Features choose the keys. */
export class TemporaryRecordsModel extends BaseSystem {
  private readonly _loginRecords = new Map<string, { record: unknown }>();
  private _sameDayRecords: Times = {};
  private _weekDayRecords: Times = {};

  /** Takes what this device has stored for the player who has come in. */
  initData(): void {
    this._sameDayRecords = load(this.getPlayerKey());
    this._weekDayRecords = load(this.getWeekPlayerKey());
  }

  getPlayerKey = (): string => playerKey('SameDayRecord');
  getWeekPlayerKey = (): string => playerKey('WeekDayRecord');

  /** Forgets everything until the next `initData`; what is stored stays. */
  clear(): void {
    this._loginRecords.clear();
    this._sameDayRecords = {};
    this._weekDayRecords = {};
  }

  // ---- since the page was loaded

  setLoginRecord(key: Key, value: unknown): void {
    if (!key) return;
    this._loginRecords.set(key, { record: value });
    MessageCenter.ins().dispatch(MessageDef.SAME_LOGIN_RECORD_UPDATE + key);
  }

  /** The recorded value; false without one. */
  // biome-ignore lint/suspicious/noExplicitAny: whatever the feature has recorded
  checkLoginRecord(key: Key): any {
    return (key ? this._loginRecords.get(key)?.record : undefined) ?? false;
  }

  // ---- today and this week

  setSameDayRecord(key: Key, time = now()): void {
    if (!key) return;
    keep(this._sameDayRecords, key, time, this.getPlayerKey());
    MessageCenter.ins().dispatch(MessageDef.SAME_DAY_RECORD_UPDATE + key);
  }

  /** True as long as it has not been recorded today. */
  checkSameDayRecord(key: Key): boolean {
    return isDue(this._sameDayRecords, key, DateUtils.isSameDay);
  }

  setWeekDayRecord(key: Key, time = now()): void {
    if (!key) return;
    keep(this._weekDayRecords, key, time, this.getWeekPlayerKey());
    MessageCenter.ins().dispatch(MessageDef.WEEK_DAY_RECORD_UPDATE + key);
  }

  /** True as long as it has not been recorded this week. */
  checkWeekDayRecord(key: Key): boolean {
    return isDue(this._weekDayRecords, key, DateUtils.isSameWeek);
  }
}

/** Unreadable records count as none. */
function load(storageKey: string): Times {
  try {
    return { ...JSON.parse(storage.getItem(storageKey) || '{}') };
  } catch {
    return {};
  }
}

function keep(records: Times, key: string, time: number, storageKey: string): void {
  records[key] = { time };
  storage.setItem(storageKey, JSON.stringify(records));
}

function isDue(records: Times, key: Key, isSamePeriod: (a: number, b: number) => boolean): boolean {
  if (!key) return false;
  const time = Object.hasOwn(records, key) ? records[key]?.time : 0;
  return !time || !isSamePeriod(now(), time);
}
