/*
 * Joins the progress functions of the snowmen with the shared pass helpers, which get the pass
 * through `passOf`.
 */
import { SNOWMEN } from '../../../src/activity/snowmen/rows';
import { melt, newEvent, passOf, record, sendStages } from '../../snowmen/progress';
import { findsIn } from '../finds';
import type { Kind } from '../Kind';
import { passEnd, passModules } from '../passes';

const atEnd = passEnd(passOf);

/** Snowmen with a pass. The other requests of this event are in `sandbox/snowmen`. */
export const snowmen: Kind = {
  type: SNOWMEN,
  start: newEvent,
  record,
  ...atEnd,
  operate: passModules(passOf),
  // The keys of the pass's `scores` are the task ids; without a pass there are none.
  tasks: (run) => Object.keys(passOf(run)?.scores ?? {}).map(Number),
  finds: (run, boxes) => findsIn(run, boxes, run.context.row('Activity54Config', run.row.id)?.finds),
  newDay({ progress }) {
    progress.extra.likeList = [];
  },
  over(run) {
    // This `over` replaces the one spread in from `atEnd`, so it has to call it.
    atEnd.over(run);
    sendStages(run);
  },
  ended: melt,
};
