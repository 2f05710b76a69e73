import { ownArena } from '../../src/modes/arena/arenas';
import { arenaOf } from './arenaOf';

/** The arena of each world. */
export const arena = arenaOf(ownArena, '武道大会');
