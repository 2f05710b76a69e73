/*
 * Connects the activity to its icon, red dots and jump targets. The icon lights up if at least one
 * of the three checks is true, while the entries below it use a single check each, so both stay
 * consistent.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { likesWait, passWaits, starsWait } from './dots';
import { SNOWMEN } from './rows';

export const SnowmanMakeIconRule = activity({
  type: SNOWMEN,
  window: 'SnowmanMakingMainPanel',
  red: () => passWaits() || starsWait() || likesWait(),
});

export const snowmen = feature({
  red: {
    SnowmanMake: { icon: SnowmanMakeIconRule },
    SnowmanMakeReward: passWaits,
    SnowmanMakeReward_2: passWaits,
    SnowmanMakeStar: starsWait,
    SnowmanMakeLikeBtn: likesWait,
  },
  jumps: {
    5401: () => openWindow('SnowmanMakingMainPanel'),
    5402: () => openWindow('SnowmanMakePassPanel'),
  },
});
