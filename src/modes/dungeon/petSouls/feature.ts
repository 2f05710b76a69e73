/*
 * Registers the soul hunt with the module system: its red dot, the jump targets that lead to its
 * windows, and the windows its guides refer to. It also adds the catch tables to the config types.
 */
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { openWindow } from '../../../ui/windows';
import { DungeonPetSoulMutlMainPanel as Wood } from './DungeonPetSoulMutlMainPanel';
import type { CatchTables } from './rules';
import { woodScene } from './wood';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/dungeon/petSouls': CatchTables;
  }
}

/**
 * Inside the wood it is enough to uncover the panel; a new visit starts only from elsewhere and
 * only if openCheck allows it.
 */
const goToWood = (): void => {
  if (woodScene()) GameModules.ViewManager.uncover(Wood);
  else if (Wood.openCheck()) GameModules.CommonRaidModel.visitPetSoulMap();
};

export const soulHunt = feature({
  system: System.PetSouls,
  red: { petSoulSummon: () => Wood.checkShowRedPoint() },
  jumps: {
    2065: goToWood,
    20652: (page = 0) => {
      // Gourds are also needed on the second floor of the dungeon.
      const isNeeded = GameModules.UnlockSystem.isSystemUnlock(System.SecondDungeon) || Wood.openCheck();
      // If neither condition holds, the jump does nothing. Without an argument it opens page 0.
      if (isNeeded) openWindow('DungeonPetSoulComposeMainView', page);
    },
  },
  guides: { 2065: ['DungeonPetSoulMutlMainPanel'], 20651: ['DungeonPetSoulChangePanel'] },
});
