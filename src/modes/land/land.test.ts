import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { tap } from '../../ui/testStage';
import { openWindow, windowOf } from '../../ui/windows';
import type { LandPlantSelectPanel } from './plant/LandPlantSelectPanel';
import { FarmItem } from './rules';
import type { LandMainPanel } from './screen/LandMainPanel';

const HOUR = 3_600_000;
let playing: Playing;
const shown = <View>(name: string) => GameModules.ViewManager.getView(windowOf(name) as never) as View;
const model = () => GameModules.LandModel;
const owned = (id: number) => GameModules.ItemModel.GetItemCount(id);

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 12');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
});

test('a seed is planted, grows over night, loses a part to thieves, and is harvested', async () => {
  openWindow('LandMainPanel');
  await playing.pass(4);
  const farm = shown<LandMainPanel>('LandMainPanel');
  const seeds = owned(FarmItem.DailySeed);
  tap(farm.getBlockItem(0).plantBtn);
  await playing.pass(1);
  tap(shown<LandPlantSelectPanel>('LandPlantSelectPanel').plantBtn);
  await playing.pass(4);
  expect(owned(FarmItem.DailySeed)).toBe(seeds - 1);
  expect(model().getAvailable(FarmItem.DailySeed)).toBe(seeds - 1);
  expect(farm.getBlockItem(0).growingGr.visible).toBe(true);

  playing.server.advance(10 * HOUR);
  await playing.pass(3);
  const { land } = playing.me;
  expect(land.logs.filter(({ type }) => type === 2).length).toBeGreaterThan(0);
  expect(model().getEnemyList().length).toBeGreaterThan(0);
  await playing.gm('farm ripe');
  await playing.pass(1);
  tap(farm.getBlockItem(0).harvestBtn);
  await playing.pass(2);
  expect(land.blocks[0].rewardId).toBe(0);
  expect(owned(FarmItem.BuildingPoints)).toBeGreaterThan(0);
});
