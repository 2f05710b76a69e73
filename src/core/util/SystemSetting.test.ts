/*
 * Checks that settings are kept apart by user and that unusable stored texts fall back to the
 * defaults.
 */
import { beforeEach, expect, test } from 'vitest';
import { storage } from '../../engine';
import { UserInfo } from '../session/UserInfo';
import { SystemSetting } from './SystemSetting';

const enterAs = (user: number) => {
  // The storage key contains the user, so the id has to be set before `Init`.
  UserInfo.UserID = user;
  SystemSetting.Init();
};
beforeEach(() => storage.clear());

test('each user has separate settings', () => {
  enterAs(1);
  SystemSetting.settingData.battleSpeed = 3;
  SystemSetting.settingData.fishSceneRecord[4] = 1;
  // Without this the changes would be lost when the second user's settings replace `settingData`.
  SystemSetting.updateData();
  enterAs(2);
  expect(SystemSetting.settingData).toEqual({ battleSpeed: 1, fishSceneRecord: {} });
  enterAs(1);
  expect(SystemSetting.settingData).toEqual({ battleSpeed: 3, fishSceneRecord: { 4: 1 } });
});

test.each(['{"battle', '[1]', '7', 'null', '{"battleSpeed": 0}'])('a stored %s is replaced by the defaults', (text) => {
  storage.setItem('system_normal_setting_1_0', text);
  enterAs(1);
  expect(SystemSetting.settingData).toEqual({ battleSpeed: 1, fishSceneRecord: {} });
});
