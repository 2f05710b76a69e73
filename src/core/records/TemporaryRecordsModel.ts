import { storage } from '../../engine';
import { dispatch } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { DateUtils } from '../dates/DateUtils';
import { BaseSystem } from '../modules/BaseSystem';
import { GameModules } from '../modules/GameModules';
import { UserInfo } from '../session/UserInfo';

/** Key → server time of the record in ms. Also the storage format. */
type Times = Record<string, { time: number } | undefined>;
type Key = string | null | undefined;

const now = (): number => GameModules.GameServer.serverTimeMilli;
const playerKey = (name: string): string => `TemporaryRecord_${name}_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** Remembers what the player has already seen: since the page was loaded, today, or this week. Features choose the keys. */
export class TemporaryRecordsModel extends BaseSystem {
  private readonly _loginRecords = new Map<string, { record: unknown }>();
  private _sameDayRecords: Times = {};
  private _weekDayRecords: Times = {};

  /** Loads the records that this device stores for the current player. */
  initData(): void {
    this._sameDayRecords = load(this.getPlayerKey());
    this._weekDayRecords = load(this.getWeekPlayerKey());
  }

  getPlayerKey = (): string => playerKey('SameDayRecord');
  getWeekPlayerKey = (): string => playerKey('WeekDayRecord');

  /** Clears the records in memory. The stored ones remain. */
  clear(): void {
    this._loginRecords.clear();
    this._sameDayRecords = {};
    this._weekDayRecords = {};
  }

  // ---- since the page was loaded

  setLoginRecord(key: Key, value: unknown): void {
    if (!key) return;
    this._loginRecords.set(key, { record: value });
    dispatch(`${MessageDef.SAME_LOGIN_RECORD_UPDATE}${key}`);
  }

  /** Returns the recorded value, or false if there is none. */
  // biome-ignore lint/suspicious/noExplicitAny: whatever the feature has recorded
  checkLoginRecord(key: Key): any {
    return (key ? this._loginRecords.get(key)?.record : undefined) ?? false;
  }

  // ---- today and this week

  setSameDayRecord(key: Key, time = now()): void {
    if (!key) return;
    keep(this._sameDayRecords, key, time, this.getPlayerKey());
    dispatch(`${MessageDef.SAME_DAY_RECORD_UPDATE}${key}`);
  }

  /** True if the key was not recorded today. */
  checkSameDayRecord(key: Key): boolean {
    return isDue(this._sameDayRecords, key, DateUtils.isSameDay);
  }

  setWeekDayRecord(key: Key, time = now()): void {
    if (!key) return;
    keep(this._weekDayRecords, key, time, this.getWeekPlayerKey());
    dispatch(`${MessageDef.WEEK_DAY_RECORD_UPDATE}${key}`);
  }

  /** True if the key was not recorded this week. */
  checkWeekDayRecord(key: Key): boolean {
    return isDue(this._weekDayRecords, key, DateUtils.isSameWeek);
  }
}

/** Damaged storage counts as empty. */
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
