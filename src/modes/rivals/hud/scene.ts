import { GameModules } from '../../../core/modules/GameModules';
import type { CrossRivalMapRaid } from '../scene/CrossRivalMapRaid';

/** The scene of the current map. */
export const scene = (): CrossRivalMapRaid | undefined =>
  GameModules.CrossRivalRoomModel.GetRaid() as CrossRivalMapRaid | undefined;
