import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

/** Storage key of the hint that helmets can be hidden: 1 unread, 0 read. */
export const helmetNewsKey = (): string => `DISGUISE_TOUKUI_EQUIP_RED_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** Shows the hint only for the first new helmet. */
export function tellOfHelmet(): void {
  if (!storage.getItem(helmetNewsKey())) storage.setItem(helmetNewsKey(), '1');
}
