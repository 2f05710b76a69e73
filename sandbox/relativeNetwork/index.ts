/*
 * Registers one hub game whose `scoreAt` gives 1 per 14 full levels, at most 6: level 30 gives 2.
 */
import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

export const relativeNetwork: Feature = {
  hubGames: { [HubGame.RelativeNetwork]: { fastest: 10_000, scoreAt: (level) => Math.min(6, Math.floor(level / 14)) } },
};
