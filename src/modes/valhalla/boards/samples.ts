/*
 * Supplies sample arguments for one panel: a single unlocked knot.
 */
import type { Samples } from '../../../core/view/samples';

export const samples: Samples = {
  ValhallaFormationAutoWashPanel: () => [
    { mapId: 1, id: 3, quality: 3, add: 6000, extra: false, lock: false, entries: [] },
  ],
};
