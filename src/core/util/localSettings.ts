import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { UserInfo } from '../session/UserInfo';

/** What the keys of this user's settings on the device begin with. */
export const getUserSerialInfo = (): string => `${UserInfo.UserID}-${UserInfo.ServerID}`;

/** A stored number; what is missing, zero or no number reads as the default. */
export const readNumber = (key: string, otherwise: number): number =>
  Number(LocalStorageUtil.getItem(getUserSerialInfo() + key)) || otherwise;

export const writeNumber = (key: string, value: number): void => {
  LocalStorageUtil.setItem(getUserSerialInfo() + key, String(value));
};
