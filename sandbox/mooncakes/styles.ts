import type { StyleRow } from '../../src/activity/mooncakes/rules';
import type { Run } from '../activity/Kind';
import { DAY } from '../core/days';
import { Refusal } from '../core/Feature';

/** Returns a style that is available on this day of the event. */
export function styleToday({ context, row, turn }: Run, id: number): StyleRow {
  const day = Math.floor((context.now - turn.start) / DAY) + 1;
  const { styleId = [] } = context.row('Activity51TypeConfig', row.id)?.[day] ?? {};
  const style = context.row('Activity51RewardConfig', row.id)?.[id];
  if (!style || !styleId.includes(id)) throw new Refusal('今日没有这种样式');
  return style;
}
