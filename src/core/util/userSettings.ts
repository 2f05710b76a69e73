import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { GameConst } from '../constants/GameConst';
import { GameModules } from '../modules/GameModules';
import { UserInfo } from '../session/UserInfo';

const { HIGH, LOW } = GameConst.FRAME_RATE;

/** Prefix of this user's settings in the device's storage. */
export const getUserSerialInfo = (): string => `${UserInfo.UserID}-${UserInfo.ServerID}`;

/** Creates a getter for a stored number. Returns the default if it is missing, zero or not a number. */
const reader =
  (key: string, usual: number) =>
  (otherwise = usual): number =>
    Number(LocalStorageUtil.getItem(getUserSerialInfo() + key)) || otherwise;

const writer =
  (key: string) =>
  (value: number): void =>
    void LocalStorageUtil.setItem(getUserSerialInfo() + key, String(value));

export const getFrameRateSetting = reader('frameRate', HIGH);
export const setFrameRateSetting = writer('frameRate');
export const getOpenLowPowerLvSetting = reader('openLowPowerLv', 0);
export const setOpenLowPowerLvSetting = writer('openLowPowerLv');
export const getPowerSavingSetting = reader('powerSaving', 0);
export const setPowerSavingSetting = writer('powerSaving');
export const getCriShakeSetting = reader('criShake', 0);
export const setCriShakeSetting = writer('criShake');

/** Whether a switch with this key is on. Only this device stores it. */
export const getSwitch = (key: string, usual = false): boolean => {
  const stored = LocalStorageUtil.getItem(getUserSerialInfo() + key);
  return stored ? stored === '1' : usual;
};
export const setSwitch = (key: string, on: boolean): void => writer(key)(Number(on));

/** Whether the intro is skipped, for all users of the device. */
export const getSkipIntroSetting = (): boolean => LocalStorageUtil.getItem('skipIntro') === '1';
export const setSkipIntroSetting = (skip: boolean): void =>
  void LocalStorageUtil.setItem('skipIntro', skip ? '1' : '0');

export function setLowFrameRateSwitch(low: boolean): void {
  const rate = low ? LOW : HIGH;
  setFrameRateSetting(rate);
  GameModules.StageUtils?.SetFrameRate(rate);
}

/** Applies the saved frame rate. Only the native app supports the low one. */
export function initGameFrameRate(): void {
  if (!AppInfo.params.lowConsum) setLowFrameRateSwitch(false);
  else if (!GameModules.SettingModel?.lowEnergyModeOpenCheck()) setLowFrameRateSwitch(getFrameRateSetting() <= LOW);
  if (!RuntimeUtil.isRuntime) setLowFrameRateSwitch(false);
}
