/*
 * Ties the wheel window to its entry and lights the red mark while the event has time left and a
 * spin is unused.
 */
import { feature } from '../../core/modules/feature';
import { activity, timeLeft } from '../../ui/entries/activity';
import { ActivityLuckytableData } from './ActivityLuckytableData';
import { WHEEL } from './rows';

export const LuckyTurntableIconRule = activity({ type: WHEEL, window: 'LuckyTurntableView' });

const spinWaits = (): boolean => {
  const data = ActivityLuckytableData.getActivityData();
  return !!data && timeLeft(data) && data.getLastTimes() > 0;
};

export const wheel = feature({
  red: {
    LuckyTurntable: spinWaits,
  },
});
