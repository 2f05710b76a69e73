/*
 * Plugs the two events into the game: entry icons, red dots, a handler for one player record and
 * the jump ids that open their windows. The dot conditions are functions, so they read the
 * activity data when they are called, not when this module loads.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { BackNewRewardPanel } from './choice';
import { returnWaits, tabWaits } from './dots';
import { FIND_BACK, RETURNING, Way } from './rows';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    /** Whether the player has come from another server and has an unclaimed gift. */
    returnInfo: { isExpected: boolean };
  }
}

export const BackOldIconRule = activity({ type: RETURNING, window: 'BackOldEntrancePanel' });
export const BackOldRewardFindBackIconRule = activity({ type: FIND_BACK, window: 'BackOldRewardFindBackPanel' });

export const returning = feature({
  red: {
    BackNew: { when: returnWaits, icon: BackOldIconRule },
    RewardFindBack: { icon: BackOldRewardFindBackIconRule },
    RewardFindBackTab_1: () => tabWaits(Way.Buy),
    RewardFindBackTab_2: () => tabWaits(Way.Claim),
    RewardFindBackTab_3: () => tabWaits(Way.Earn),
  },
  record: {
    // Kept as a static flag on the panel class, so the value can arrive before a panel is created.
    returnInfo: ({ isExpected }) => {
      BackNewRewardPanel.isExpected = isExpected;
    },
  },
  jumps: {
    5501: () => openWindow('BackOldRewardFindBackPanel'),
    5601: () => openWindow('BackOldEntrancePanel'),
  },
});
