/*
 * Registers the two composing windows under the same numbers for jumps and for guides. The second
 * name in an entry is a page of the window before it.
 */
import { feature } from '../../../core/modules/feature';
import { BOARDS } from '../boards/rules';

export const valhallaLinks = feature({
  system: BOARDS,
  jumps: {
    51162: ['ValhallaFormationComposeMainView', 'ValhallaFormationComposePanel'],
    51163: ['ValhallaFormationComposeAutoView'],
  },
  guides: {
    51162: ['ValhallaFormationComposeMainView', 'ValhallaFormationComposePanel'],
    51163: ['ValhallaFormationComposeAutoView'],
  },
});
