/*
 * Keeps the settings of the current user in memory and in local storage. `Init` has to run after
 * `UserInfo` is filled, and again after a change of user; edits to `settingData` persist only
 * through `updateData`.
 */
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { dispatch } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { UserInfo } from '../session/UserInfo';

interface Settings {
  battleSpeed: number;
  /** Fishing scene → 1 after the player's first visit. */
  fishSceneRecord: Record<number, number>;
}

function stored(key: string): Partial<Settings> {
  try {
    const record = JSON.parse(LocalStorageUtil.getItem(key) ?? '{}');
    // null and arrays also have the type 'object', so they are ruled out separately.
    return typeof record === 'object' && record && !Array.isArray(record) ? record : {};
  } catch {
    return {};
  }
}

/** Small settings of one user, stored on this device. */
export class SystemSetting {
  static settingData: Settings = { battleSpeed: 1, fishSceneRecord: {} };

  static getLocalKey = (): string => `system_normal_setting_${UserInfo.UserID}_${UserInfo.ServerID}`;

  static Init(): void {
    const record = stored(SystemSetting.getLocalKey());
    // The stored record comes first so that the checked fields override it. `||` also replaces a
    // speed of 0.
    SystemSetting.settingData = {
      ...record,
      battleSpeed: record.battleSpeed || 1,
      fishSceneRecord: record.fishSceneRecord ?? {},
    };
    dispatch(MessageDef.SYSTEM_LOCAL_STORAGE_INFO_UPDATE);
  }

  static updateData(): void {
    LocalStorageUtil.setItem(SystemSetting.getLocalKey(), JSON.stringify(SystemSetting.settingData));
  }
}
