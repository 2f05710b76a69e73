/*
 * Supplies sample data with which the windows of the soul hunt can be opened. An entry is either a
 * function that returns the arguments of the window, or an object that adds steps for its start or
 * end. The functions read the models when called, not when the module loads.
 */
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries';

const [SOUL, DEPTHS] = [64_053, 20_002];
const ownSoul = () => GameModules.PetSoulModel.getPetSouls()[0];
const wild = { pos: 0, quality: 3, state: 0, round: 0, maxLoyalty: 12 };
/**
 * Built anew on each call, so that the end time is 90 seconds ahead of the server clock.
 */
const attempt = () => ({
  uid: 1,
  index: 1,
  mapId: DEPTHS,
  monsterId: 1,
  petSoulID: SOUL,
  catchCount: 1,
  maxCatchCount: 3,
  loyalty: 2,
  maxLoyalty: 12,
  time: GameServer.serverTimeMilli + 90_000,
});

export const samples: Samples = {
  DungeonPetSoulMutlMainPanel: {
    start: () => GameModules.CommonRaidModel.enterLocalPetSoulMap(),
    end: () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  },
  // The fields of `wild` come last and so override those of an owned soul.
  DungeonPetSoulMultiCatchPanel: () => [GameModules.PetSoulModel.getSummonPetSoulData(0) ?? { ...ownSoul(), ...wild }],
  // Closing this window asks for a confirmation.
  DungeonPetSoulCatchPanel: { with: () => [attempt()], end: () => closeWindow('DungeonPetSoulCatchPanel') },
  DungeonPetSoulCatchResultView: () => [ownSoul()],
  DungeonPetSoulConversionPanel: () => [[{ id: Item.PetSoulDew, count: 30 }], SOUL],
};
