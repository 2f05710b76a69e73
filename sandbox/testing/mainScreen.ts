import { vi } from 'vitest';
import { maps } from '../../content/main/maps';
import { GameMap } from '../../src/battle/map/GameMap';
import { TileMapManager } from '../../src/battle/map/tiles/TileMapManager';
import { GameModules } from '../../src/core/modules/GameModules';
import { resources } from '../../src/engine';
import { MainEx, MainPanelHelper } from '../../src/features';
import { Main } from '../../src/launcher/start/Main';
import { completePlatform } from '../../src/login/feed/hostFallbacks';
import { joinMain } from '../../src/login/MainEx';
import type { Playing } from './playing';

/** Opens the main screen in a test with client and server. After that, a lost connection is restored as in the real game. */
export async function openMainScreen({ pass, gm }: Playing, level: number): Promise<void> {
  const [has, load] = [vi.spyOn(resources, 'has'), vi.spyOn(resources, 'load')];
  has.mockReturnValue(true);
  load.mockResolvedValue(JSON.stringify(maps[0].data) as never);
  await GameMap.InitMapData();
  for (const mock of [has, load]) mock.mockRestore();
  joinMain(new Main());
  completePlatform();
  GameModules.ViewManagerImpl.Init();
  Object.assign(MainEx.Instance, { readyEnterGame: true, m_HasLoading: false, m_UIGroup: undefined });
  const nothing = (): void => {};
  GameModules.RoleModel.sendKungfuSwitch(1, 0, nothing, nothing);
  await pass(1);
  await gm(`level ${level}`);
  MainPanelHelper.openMainPanel();
  await pass(3);
}

/** Opens the main screen of the complete game: with tutorials, and the maps from the files that `readBuiltFiles` provides. */
export async function openGame(playing: Playing, level: number): Promise<void> {
  GameModules.GuideUtil.Init();
  await openMainScreen(playing, level);
  await GameMap.InitMapData();
  await TileMapManager.loadTileMapConfig();
}
