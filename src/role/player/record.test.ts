/*
 * Checks how PlayerInfoModel takes in records and level messages, using a started game with a
 * player of level 30. The tests share this one game and change its player, so each later test
 * begins with what the previous ones left. Levels and points are therefore read from the running
 * data or set by the test itself.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { completePush } from '../../core/forms/complete';
import { GameModules } from '../../core/modules/GameModules';
import { platform } from '../../launcher/host/platform';
import { MainPanel } from '../../main/panel';
import { PushId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups';
import type { PlayerInfo } from './PlayerInfoModel';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  GameModules.ViewManager.open(MainPanel);
  await playing.pass(3);
});

test('a server may omit all optional parts of the player record', async () => {
  const { name, level, createTime, avatar, changeName, ...parts } = GameModules.PlayerInfoModel.playerInfo!;
  const { equipInfo, raidInfo, swordInfo, roleInfo, systemUnlockInfo } = parts;
  const { stage, stageFailedTime, rewardedStage, kungfuId, subJob } = roleInfo!;
  const general = { name, level, createTime, avatar, changeName, systemUnlockInfo };
  const role = { stage, stageFailedTime, rewardedStage, kungfuId, subJob };
  const { pets, skillWashLevel, skillWashExp } = parts.petInfo!;
  const petInfo = { pets, skillWashLevel, skillWashExp } as typeof parts.petInfo;
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  // Parts that are not named here are absent, and roleInfo and petInfo are cut down to a few
  // fields.
  const sent = { ...general, equipInfo, raidInfo, swordInfo, petInfo, roleInfo: role };
  GameModules.PlayerInfoModel.onPlayerInfo(completePush(PushId.playerInfo, sent) as PlayerInfo);
  await playing.pass(5);
  // The spy silences console.error but records its calls, so an error logged by a system fails the
  // test.
  expect(errors.mock.calls).toEqual([]);
});

test('a part that is missing after a reconnection has become empty', () => {
  const { auctionInfo, ...others } = GameModules.PlayerInfoModel.playerInfo!;
  const records = [{ id: 5, time: 0 }];
  // This record puts an entry into the list, so that the empty list after the next one proves the
  // removal.
  GameModules.PlayerInfoModel.onPlayerInfo({ ...others, auctionInfo: { ...auctionInfo, records } } as never);
  expect(GameModules.AuctionModel.getRecordList()).toHaveLength(1);
  GameModules.PlayerInfoModel.onPlayerInfo(others as PlayerInfo);
  expect(GameModules.AuctionModel.getRecordList()).toEqual([]);
});

test('a repeated level message updates the experience, but shows the reward of the level only once', () => {
  const { level } = GameModules.PlayerInfoModel.playerInfo!;
  const next = records(GameModules.Config.FateLevelConfig).find(({ playerLevel }) => playerLevel > level)!.playerLevel;
  const shown = vi.spyOn(GetRewardView, 'OpenWithItems');
  // The first message raises the level and shows the reward; the second finds the level already
  // reached and changes the experience from 1 to 2.
  for (const exp of [1, 2]) GameModules.PlayerInfoModel.updatePlayerLevel({ level: next, exp });
  expect([shown.mock.calls.length, GameModules.PlayerInfoModel.getPlayerExp().exp]).toEqual([1, 2]);
  // A breakthrough can bring several levels, here two with points and one without.
  const later = records(GameModules.Config.FateLevelConfig).filter(({ playerLevel }) => playerLevel > next);
  const [first, second] = later;
  // One level beyond the second row, so that both rows are passed and their counts are added.
  GameModules.PlayerInfoModel.updatePlayerLevel({ level: second.playerLevel + 1, exp: 0 });
  expect(shown.mock.calls.at(-1)).toEqual([[{ id: 99, count: first.showCount + second.showCount }]]);
});

test('the host learns that level 15 was reached, also if a breakthrough skips it', () => {
  const told = vi.spyOn(platform, 'onGameEvent');
  const { playerInfo } = GameModules.PlayerInfoModel;
  // Set directly, because the player started above 15. The jump to 17 crosses that level, and the
  // step to 18 does not.
  playerInfo!.level = 14;
  for (const level of [17, 18]) GameModules.PlayerInfoModel.updatePlayerLevel({ level, exp: 0 });
  const milestones = told.mock.calls.filter(([name]) => name === 'EVENT_CUSTOM');
  expect(milestones).toMatchObject([['EVENT_CUSTOM', { eventName: 'level_achieved', userLevel: 15 }]]);
});
