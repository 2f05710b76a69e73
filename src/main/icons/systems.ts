import { entry } from '../../ui/entries/entry';
import { secondRow, stillToCome } from '../../ui/entries/system';

/** A locked icon for a feature that will be unlocked later. */
export const MainLockIconRule = entry({ ...stillToCome, ...secondRow });
