import { SNOWMEN } from '../../../src/activity/snowmen/rows';
import { melt, newEvent, passOf, record, settle } from '../../snowmen/progress';
import type { Kind } from '../Kind';
import { passModules } from '../passes';
import { isOpen } from '../runs';

/** Snowmen with a pass beside them. What else the player does has messages of its own, in `sandbox/snowmen`. */
export const snowmen: Kind = {
  type: SNOWMEN,
  start: newEvent,
  record,
  operate: passModules(passOf),
  tasks: (run) => Object.keys(passOf(run)?.scores ?? {}).map(Number),
  newDay({ progress }) {
    progress.extra.likeList = [];
  },
  /** Who pays in the last moment has what he paid for, though nobody can claim it any more. */
  bought(run) {
    if (!isOpen(run)) settle(run);
    return false;
  },
  ended(run) {
    settle(run);
    melt(run);
  },
};
