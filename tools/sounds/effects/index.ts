import type { Effect } from '../materials';
import { daily } from './daily';
import { events } from './events';
import { fights } from './fights';
import { games } from './games';
import { places } from './places';

/** All effects. What is heard most often is softest: steps −32 LUFS, buttons −27, hits −22, rewards −20, rare great moments −17. */
export const effects: readonly Effect[] = [...daily, ...fights, ...places, ...games, ...events];
