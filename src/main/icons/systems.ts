import { entry } from '../../ui/entries/entry';
import { secondRow, stillToCome } from '../../ui/entries/system';

/** Keeps the place of a part of the game that is still to come. */
export const MainLockIconRule = entry({ ...stillToCome, ...secondRow });
