import { FIND_BACK } from '../../../src/activity/returning/rows';
import { missedIn, ownTurn } from '../../returning/absence';
import { earnAgain, finding, missedBy } from '../../returning/missed';
import type { Kind } from '../Kind';

/** Rewards of missed days can be bought, claimed for free, or earned again. */
export const findBack: Kind = {
  type: FIND_BACK,
  turn: ownTurn,
  start: (run) => ({ score: missedIn(run), records: missedBy(run) }),
  answered: earnAgain,
  operate: finding,
};
