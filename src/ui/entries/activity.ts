import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { openWindow } from '../windows';
import { type EntryClass, type EntryRule, entry } from './entry';
import { Type } from './popRules';
import { type Any, activityOf, opens, table } from './questions';

/** An activity of the server. All questions are given its data. */
export interface ActivityEntry {
  type: number;
  window: ClassName;
  shown?(data: Any): unknown;
  red?(data: Any): unknown;
  draw?(rule: EntryRule, data: Any): void;
  tap?(data: Any): void;
}

export const timeLeft = (data: Any): boolean => data.getActivityTimeRemaining() > 0;

/** After the end a shop stays open for a day, and the icon counts it down. */
export const shopEnd = (data: Any): number => data.endTime + DateUtils.MS_PER_DAY;

export function countShopDay(rule: EntryRule, data: Any): void {
  const over = GameModules.GameServer.serverTimeMilli >= data.endTime;
  if (over && table('ActivityConfig')[data.id]) rule.countTo(shopEnd(data));
}

type WithData<More> = More & { getActivityData(): Any };

/** An activity's icon behind the activity button. It shows while the activity runs and its window would open. */
export function activity<More extends object>(row: ActivityEntry, more = {} as More): EntryClass<WithData<More>> {
  const getActivityData = () => activityOf(row.type);
  const ask = (question?: (data: Any) => unknown) =>
    question &&
    (() => {
      const data = getActivityData();
      return data && question(data);
    });
  const Rule = entry(
    {
      window: row.window,
      shown: ask((data) => opens(row.window) && (row.shown ? row.shown(data) : true)),
      red: ask(row.red),
      draw: (rule) => row.draw?.(rule, getActivityData()),
      tap: ask(row.tap) ?? (() => openWindow(row.window)),
    },
    { getActivityData, ...more },
  );
  return Type()(Rule);
}
