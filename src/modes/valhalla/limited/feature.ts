import { feature } from '../../../core/modules/feature';
import { redOf } from '../../../ui/entries';
import { activity } from '../../../ui/entries/activity';
import type { ActivityLimitValhallaData } from './ActivityLimitValhallaData';
import { BOAT, LIMITED } from './rules';

/** A draw needs no jade, or a mark is reached. */
const waits = (data: ActivityLimitValhallaData): boolean => data.hasDraw || data.hasMark;

export const LimitValhallaIconRule = activity({
  type: LIMITED,
  window: 'LimitValhallaView',
  red: waits,
  events: [`ITEM_CHANGE ${BOAT}`],
});

/** Boats that bring heroes, for a while. */
export const limitedHeroes = feature({ red: { LimitValhallaIcon: redOf(LimitValhallaIconRule) } });
