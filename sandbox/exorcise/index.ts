/*
 * Adds one hub game; scoreAt gives 0 at level 13 and 6 from level 84.
 */
import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

export const exorcise: Feature = {
  hubGames: { [HubGame.Exorcise]: { fastest: 25_000, scoreAt: (level) => Math.min(6, Math.floor(level / 14)) } },
};
