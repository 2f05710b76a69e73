import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { openWindow } from '../windows';
import { type EntryClass, type EntryRule, entry } from './entry';
import { Type } from './popRules';
import { type Any, activityOf, opens, table } from './questions';

/** An activity (a limited-time event controlled by the server). All callbacks receive its data. */
export interface ActivityEntry {
  type: number;
  window: ClassName;
  shown?(data: Any): unknown;
  red?(data: Any): unknown;
  draw?(rule: EntryRule, data: Any): void;
  tap?(data: Any): void;
}

export const timeLeft = (data: Any): boolean => data.getActivityTimeRemaining() > 0;

/** The shop of an activity stays open for one more day. The icon counts down to its end. */
export const shopEnd = (data: Any): number => data.endTime + DateUtils.MS_PER_DAY;

export function countShopDay(rule: EntryRule, data: Any): void {
  const over = GameModules.GameServer.serverTimeMilli >= data.endTime;
  if (over && table('ActivityConfig')[data.id]) rule.countTo(shopEnd(data));
}

type WithData<More> = More & { getActivityData(): Any };

/** Rule of an activity's icon, shown after a tap on the activity button. Visible while the activity runs and its window can be opened. */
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
