/*
 * Registers the errand windows under the boards system: when their red mark shows, and which ids
 * for jumps and guides lead to the list or to the dispatch window.
 */
import { feature } from '../../../core/modules/feature';
import { BOARDS } from '../boards/rules';
import { ValhallaFormationMakeView } from './ValhallaFormationMakeView';

export const valhallaErrands = feature({
  system: BOARDS,
  red: {
    ValhallaFormationDispatch: () => ValhallaFormationMakeView.checkRedPoint(),
  },
  jumps: { 51164: ['ValhallaFormationMakeView'], 51165: ['ValhallaFormationDispatchView'] },
  guides: { 51164: ['ValhallaFormationMakeView'], 51165: ['ValhallaFormationDispatchView'] },
});
