import { HubGame } from '../../src/modes/investGame/games';
import { mostPoints } from '../../src/modes/survive/rules';
import type { Feature } from '../core/Feature';

/** The survivor game. The server limits the reported score by the number of spawned monsters. */
export const survive: Feature = {
  hubGames: {
    [HubGame.Survive]: {
      most: ({ tables }, chapter, ms) => mostPoints(tables, chapter, ms),
      scoreAt: (level) => 900 + 65 * level,
    },
  },
};
