/*
 * Lets the player select one talisman in each group and activate a group for a limited time with
 * an advert. `records` holds the selected id by group and `buyRecords` the end of the activation;
 * `buffAttributes` reads both.
 */
import {
  BUFF_ADVERT,
  BUFFS,
  type BuffRow,
  BuffStep,
  buffAttributes,
  HELP_TIME,
  helpEnd,
  MONTH_CARD,
} from '../../../src/activity/buffs/rules';
import { records } from '../../../src/core/config/rows';
import { countAdvert } from '../../adverts';
import { isHeld } from '../../cards';
import { Refusal } from '../../core/Feature';
import type { Kind, Run } from '../Kind';

const rowsOf = ({ context, row }: Run): BuffRow[] => records(context.row('Activity15Config', row.id));

/** Talismans that increase the player's attributes for a limited time. */
export const buffs: Kind = {
  type: BUFFS,
  // Copied, because `Select` later writes to `records` and must not change the shared table.
  start: ({ context }) => ({ records: { ...context.tables.ActivityBaseConfig?.activity15InitAttrs } }),
  operate: {
    [BuffStep.Select](run, id, group) {
      const talisman = rowsOf(run).find((row) => row.id === id);
      // An unknown id gives undefined here and is refused as well.
      if (talisman?.group !== group) throw new Refusal('没有这道灵符');
      run.progress.records[group] = id;
      return undefined;
    },
    [BuffStep.Activate](run, group) {
      const { context, progress, turn } = run;
      const { now } = context;
      if (!rowsOf(run).some((row) => row.group === group)) throw new Refusal('没有这组灵符');
      if (now < helpEnd(progress, group, isHeld(context, MONTH_CARD))) throw new Refusal('灵符仍在生效');
      countAdvert(context, BUFF_ADVERT);
      // Stored in whole seconds, while `now` and `turn.end` are in milliseconds. Help never
      // outlasts the turn.
      progress.buyRecords[group] = Math.floor(Math.min(turn.end, now + HELP_TIME) / 1000);
      return undefined;
    },
  },
  attributes: ({ context, row, progress }) =>
    buffAttributes(context.tables, row.id, progress, isHeld(context, MONTH_CARD), context.now),
};
