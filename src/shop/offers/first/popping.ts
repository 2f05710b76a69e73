import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { storage } from '../../../engine';

// Storage keys: whether offers may open automatically, and which ones were seen.

const MAY_POP = 'POP_FIRST_RECHARGE';
const ANSWERED = 'POP_FIRST_RECHARGE_TIME';

export function allowPop(allowed: boolean): void {
  storage.setItem(MAY_POP, allowed ? '1' : '0');
}

/** Stores the player's answer for the rest of the day. */
export function answerPop(allowed: boolean): void {
  allowPop(allowed);
  storage.setItem(ANSWERED, String(DateUtils.getTodayEndTime()));
}

export function mayPop(): boolean {
  const answered = Number.parseInt(storage.getItem(ANSWERED) ?? '', 10) || 0;
  if (!DateUtils.isSameDay(answered, GameModules.GameServer.serverTimeMilli)) answerPop(true);
  return storage.getItem(MAY_POP) === '1';
}

export const getShowListKey = (): string => `${UserInfo.UserID}_${UserInfo.ServerID}_FIRST_RECHARGE_SHOWD_LIST`;

/** Null if nothing or invalid data is stored. */
export function readShown(): number[] | null {
  try {
    const ids: unknown = JSON.parse(storage.getItem(getShowListKey()) || 'null');
    return Array.isArray(ids) ? ids.map((id) => Number.parseInt(id, 10)).filter(Boolean) : null;
  } catch {
    return null;
  }
}
