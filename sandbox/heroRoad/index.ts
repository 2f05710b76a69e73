/*
 * Registers a hub game whose `scoreAt` gives level / 11 rounded down, at most 8.
 */
import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

export const heroRoad: Feature = {
  hubGames: { [HubGame.HeroRoad]: { fastest: 8000, scoreAt: (level) => Math.min(8, Math.floor(level / 11)) } },
};
