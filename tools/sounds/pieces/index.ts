import type { Piece } from '../notation';
import { fights } from './fights';
import { games } from './games';
import { map } from './map';
import { places } from './places';

/** All music by name. */
export const pieces: Readonly<Record<string, Piece>> = { ...map, ...places, ...fights, ...games };
