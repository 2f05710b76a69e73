import { crossArena as crossServer } from '../../src/modes/arena/arenas';
import { arenaOf } from '../arena/arenaOf';

/** The arena for players of all worlds. */
export const crossArena = arenaOf(crossServer, '跨服论剑');
