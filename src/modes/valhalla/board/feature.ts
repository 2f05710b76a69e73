/*
 * Registers the board with the game: its red dot check, and the windows that its jump and guide
 * ids lead to.
 */
import { feature } from '../../../core/modules/feature';
import { openWindow } from '../../../ui/windows';
import { BOARDS } from '../boards/rules';
import { ValhallaFormationMainView } from './ValhallaFormationMainView';

export const valhallaBoard = feature({
  system: BOARDS,
  red: {
    ValhallaFormationConnectSet: () => ValhallaFormationMainView.checkRedPoint(),
  },
  jumps: {
    // The board view is opened through `ValhallaIMainWin`, while the element window is named
    // alone.
    5116: () => openWindow('ValhallaIMainWin', ValhallaFormationMainView),
    51166: ['ValhallaFormationElementChangeView'],
  },
  guides: {
    5116: ['ValhallaIMainWin', 'ValhallaFormationMainView'],
    51166: ['ValhallaFormationElementChangeView'],
  },
});
