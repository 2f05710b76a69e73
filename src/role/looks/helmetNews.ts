import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

/** Where it is kept whether the player has yet to see that the helmet of his first day can be shown over another: 1, then 0. */
export const helmetNewsKey = (): string => `DISGUISE_TOUKUI_EQUIP_RED_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** The first new helmet is news, the later ones are not. */
export function tellOfHelmet(): void {
  if (!storage.getItem(helmetNewsKey())) storage.setItem(helmetNewsKey(), '1');
}
