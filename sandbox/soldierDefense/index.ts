import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

/** More than a second of the best play brings. */
const MOST_A_SECOND = 400;

export const soldierDefense: Feature = {
  hubGames: {
    [HubGame.SoldierDefense]: {
      // The game goes on as long as the player gains points without a pause.
      most: (_context, _chapter, ms) => (ms / 1000) * MOST_A_SECOND,
      scoreAt: (level) => 1500 + 210 * level,
    },
  },
};
