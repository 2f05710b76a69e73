import { crossArena as crossServer } from '../../src/modes/arena/arenas';
import { arenaOf } from '../arena/arenaOf';

/** The arena in which players of all worlds meet. */
export const crossArena = arenaOf(crossServer, '巅峰武道');
