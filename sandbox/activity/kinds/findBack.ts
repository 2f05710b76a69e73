import { FIND_BACK } from '../../../src/activity/returning/rows';
import { missedIn, ownTurn } from '../../returning/absence';
import { earnAgain, finding, missedBy } from '../../returning/missed';
import type { Kind } from '../Kind';

/** A few missed days: what they would have brought can be bought, taken or earned again. */
export const findBack: Kind = {
  type: FIND_BACK,
  turn: ownTurn,
  start: (run) => ({ score: missedIn(run), records: missedBy(run) }),
  answered: earnAgain,
  operate: finding,
};
