import { GameModules } from '../../../core/modules/GameModules';
import type { CrossRivalMapRaid } from '../scene/CrossRivalMapRaid';

/** The land on which the player is. */
export const scene = (): CrossRivalMapRaid | undefined =>
  GameModules.CrossRivalRoomModel.GetRaid() as CrossRivalMapRaid | undefined;
