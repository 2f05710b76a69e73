import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { MainPanel } from '../../main/panel';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  GameModules.ViewManager.open(MainPanel);
  await playing.pass(3);
});

test('a server may omit all optional parts of the player record', async () => {
  const { name, level, createTime, avatar, changeName, ...parts } = GameModules.PlayerInfoModel.playerInfo!;
  const { equipInfo, raidInfo, swordInfo, roleInfo } = parts;
  const { stage, stageFailedTime, rewardedStage, kungfuId, subJob } = roleInfo!;
  const general = { name, level, createTime, avatar, changeName };
  const role = { stage, stageFailedTime, rewardedStage, kungfuId, subJob };
  const { pets, skillWashLevel, skillWashExp } = parts.petInfo!;
  const petInfo = { pets, skillWashLevel, skillWashExp } as typeof parts.petInfo;
  const errors = vi.spyOn(console, 'error').mockReturnValue();
  GameModules.PlayerInfoModel.onPlayerInfo({ ...general, equipInfo, raidInfo, swordInfo, petInfo, roleInfo: role });
  await playing.pass(5);
  expect(errors.mock.calls).toEqual([]);
});
