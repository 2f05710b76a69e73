/*
 * Supplies example arguments by view name; as functions, they read the config and the clock only
 * when a sample is requested.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';
import { attributesOf } from '../rules';

const CARP = 5222;
const fish = () => {
  const attrs = attributesOf(GameModules.Config, CARP, 12_000);
  return { id: CARP, value: 12_000, multi: 12_000, type: 2, attr: attrs, attrs };
};

export const samples: Samples = {
  FishInfoPanel: () => [fish(), 0],
  FishNewLevelPnael: () => [2, true],
  ChatFishDetailPanel: () => [fish()],
  ChatFishShipLogDetail: () => [{ id: 1, time: Date.now() }, 'Yun'],
};
