/*
 * Sets the limits of a hub game: scoreAt gives 4 at level 50, and 8 from level 88 on.
 */
import { HubGame } from '../../src/modes/investGame/games';
import type { Feature } from '../core/Feature';

export const rotateKnife: Feature = {
  hubGames: { [HubGame.RotateKnife]: { fastest: 20_000, scoreAt: (level) => Math.min(8, Math.floor(level / 11)) } },
};
