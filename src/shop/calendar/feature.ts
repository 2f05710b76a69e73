/*
 * Decides when the calendar icon is shown and when it has a red dot. Both answers are computed
 * from the config table and the unlock state on each call, over the systems that are not
 * force-locked.
 */
import { records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { SystemRow } from '../../core/unlock/UnlockHints';
import { entry, Type, unlocked } from '../../ui/entries';

const rewarded = (id: number): boolean => GameModules.UnlockSystem.checkSystemRewarded(id);
const systems = (): SystemRow[] =>
  records(GameModules.Config.SystemConfig).filter(({ id }) => !GameModules.UnlockSystem.isSysForceLock(id));

/** Whether a system is still locked or has an unclaimed reward. */
const calendarHasMore = (): boolean =>
  systems().some(({ id, rewards }) => rewards?.length && !(unlocked(id) && rewarded(id)));

/**
 * Uses the same order, unlock and reward conditions as the view's claim, so the dot stands for
 * something a press would request.
 */
const calendarGiftWaits = (): boolean =>
  systems().some(({ id, order = 0 }) => order > 0 && unlocked(id) && !rewarded(id));

export const CalendarIconRule = Type()(
  entry({
    window: 'CalendarMainView',
    // The icon goes away once each system with rewards is both unlocked and claimed. Rows without
    // rewards do not keep it visible.
    shown: () => unlocked(System.Calendar) && calendarHasMore(),
    red: calendarGiftWaits,
  }),
);

export const calendar = feature({ red: { CalendarIcon: CalendarIconRule.checkShowRedPoint } });
