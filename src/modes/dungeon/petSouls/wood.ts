import { GameModules } from '../../../core/modules/GameModules';
import type { DungeonPetSoulMutlMapRaid } from './DungeonPetSoulMutlMapRaid';

const WOOD = 5;

/** Returns the scene of the soul hunting ground; undefined while the player is elsewhere. */
export function woodScene(): DungeonPetSoulMutlMapRaid | undefined {
  const scene = GameModules.RaidMgr?.mMapRaid;
  return scene?.mFbType === WOOD ? (scene as DungeonPetSoulMutlMapRaid) : undefined;
}

/** An incense and its burner. */
export interface Incense {
  itemId: number;
  scale: number;
  icon: string;
  name1: string;
  name2: string;
}
