import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

/** More than a second of the best play brings. */
const MOST_A_SECOND = 400;
/** Maximum number of points gained after the goal is reached, from stones that still disappear while the game ends. */
const MOST_AFTER_GOAL = 5000;

export const soldierDefense: Feature = {
  hubGames: {
    [HubGame.SoldierDefense]: {
      most({ tables }, chapter, ms) {
        const { victoryScore = 0 } = tables.SoldierDefenseChapterConfig?.[chapter] ?? {};
        return Math.min((ms / 1000) * MOST_A_SECOND, victoryScore + MOST_AFTER_GOAL);
      },
      scoreAt: (level) => 1500 + 210 * level,
    },
  },
};
