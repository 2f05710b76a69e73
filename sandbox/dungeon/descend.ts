/*
 * Builds a playing session in which a level 30 player with a full set of equipment stands on the
 * given dungeon floor. The map data comes from the content folder through spies on `resources`,
 * which must be in place before `GameMap.InitMapData` and are removed right after it. Unlocking
 * and equipping come before the request to enter, and the final wait lets that request take
 * effect.
 */
import { vi } from 'vitest';
import { maps } from '../../content/dungeon/maps';
import { slots } from '../../content/main/equipment';
import { GameMap } from '../../src/battle/map/GameMap';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { Group, resources } from '../../src/engine';
import { makePiece } from '../equip/pieces';
import { type Playing, startPlaying } from '../testing/playing';
import { mapOf } from './parts';

/** For tests: creates a strong player on a floor. */
export async function descend(floor: number): Promise<Playing> {
  // A constant random value makes the session repeatable.
  const playing = await startPlaying({ random: () => 0.5 });
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockImplementation(async (name) => {
    const map = maps.find(({ file }) => name.startsWith(`${file}/`)) ?? maps[0];
    return JSON.stringify(map.data) as never;
  });
  await GameMap.InitMapData();
  vi.restoreAllMocks();
  const battleGroup = Object.assign(new Group(), { width: 720, height: 1280 });
  playing.stage.addChild(battleGroup);
  GameMap.Init(battleGroup);
  await playing.gm('level 30');
  playing.server.step(playing.me.id, ({ player }) => {
    player.unlock.unlocked.push(System.Dungeon, System.SecondDungeon, System.PetSouls);
    // Slots are numbered from 1, while the index of the array starts at 0.
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 60, 7, slot + 1));
  });
  GameModules.CommonRaidModel.sendEnterDungeonMap(mapOf(floor));
  await playing.pass(2);
  return playing;
}
