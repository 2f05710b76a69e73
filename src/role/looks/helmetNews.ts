import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

/** Storage key of the hint that helmets can be hidden: 1 unread, 0 read. */
export const helmetNewsKey = (): string => `DISGUISE_TOUKUI_EQUIP_RED_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** The first new helmet is news, the later ones are not. */
export function tellOfHelmet(): void {
  if (!storage.getItem(helmetNewsKey())) storage.setItem(helmetNewsKey(), '1');
}
