/*
 * Exercises the two kinds of temporary record, those kept for a day and those kept for a login,
 * through reloads with initData and a switch of player id.
 */
import { expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { storage } from '../../engine';

test('what was seen today stays seen until tomorrow, for this player only', async () => {
  await startPlaying();
  const records = GameModules.TemporaryRecordsModel;
  records.setSameDayRecord('poster');
  records.setLoginRecord('sign');
  records.initData();
  // The two checks have opposite senses: false means already recorded today, while true means
  // recorded in this login.
  expect([records.checkSameDayRecord('poster'), records.checkLoginRecord('sign')]).toEqual([false, true]);
  records.setSameDayRecord('old', GameModules.GameServer.serverTimeMilli - 25 * 3600 * 1000);
  expect(records.checkSameDayRecord('old')).toBe(true);

  const own = UserInfo.UserID;
  UserInfo.UserID = own + 1;
  // Text that cannot be parsed must load as no records.
  storage.setItem(`TemporaryRecord_SameDayRecord_${own + 1}_${UserInfo.ServerID}`, '{damaged');
  records.initData();
  expect([records.checkSameDayRecord('poster'), records.checkLoginRecord('sign')]).toEqual([true, false]);
  UserInfo.UserID = own;
  records.initData();
  expect(records.checkSameDayRecord('poster')).toBe(false);
});
