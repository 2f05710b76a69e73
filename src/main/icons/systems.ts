import { System } from '../../core/ids';
import { entry } from '../../ui/entries/entry';
import { unlocked } from '../../ui/entries/questions';
import { secondRow, stillToCome } from '../../ui/entries/system';

/** A locked icon for a feature that will be unlocked later. */
export const MainLockIconRule = entry({ ...stillToCome, ...secondRow });

/** A second one, which fills the longer rows with pet souls. */
export const MainSecondLockIconRule = entry({
  ...stillToCome,
  shown: () => secondRow.shown() && unlocked(System.PetSouls),
});
