import { type EventRow, SNOWMEN } from '../../../src/activity/snowmen/rows';
import { melt, newEvent, passOf, record, sendStages } from '../../snowmen/progress';
import type { Kind } from '../Kind';
import { passEnd, passModules } from '../passes';

const ALL = 10_000;
const atEnd = passEnd(passOf);

/** Snowmen with a pass beside them. What else the player does has messages of its own, in `sandbox/snowmen`. */
export const snowmen: Kind = {
  type: SNOWMEN,
  start: newEvent,
  record,
  ...atEnd,
  operate: passModules(passOf),
  tasks: (run) => Object.keys(passOf(run)?.scores ?? {}).map(Number),
  finds({ context, row }, boxes) {
    const { finds = [] } = context.row<EventRow>('Activity54Config', row.id) ?? {};
    return finds.flatMap(({ id, rate }) => {
      const count = Array.from({ length: boxes }).filter(() => context.random() * ALL < rate).length;
      return count ? [{ id, count }] : [];
    });
  },
  newDay({ progress }) {
    progress.extra.likeList = [];
  },
  over(run) {
    atEnd.over(run);
    sendStages(run);
  },
  ended: melt,
};
