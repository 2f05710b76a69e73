import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { BackNewRewardPanel } from './choice';
import { NO_SYSTEM, returnWaits, tabWaits } from './dots';
import { FIND_BACK, RETURNING, Way } from './rows';
import { WELFARE_CHANGED } from './welfarePacks';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    /** Whether he has come from another server, where a gift waits for him. */
    returnInfo: { isExpected: boolean };
  }
}

export const BackOldIconRule = activity({ type: RETURNING, window: 'BackOldEntrancePanel' });
export const BackOldRewardFindBackIconRule = activity({ type: FIND_BACK, window: 'BackOldRewardFindBackPanel' });

const found = (): string[] => [
  MessageDef.ACTIVITY_INFO_UPDATE_TYPE + FIND_BACK,
  MessageDef.ACTIVITY_INIT_DATA,
  MessageDef.SYSTEM_CLICK_UPDATE + NO_SYSTEM,
];
const tab = (way: Way): RedCheck => ({ when: () => tabWaits(way), after: found });

export const returning = feature({
  red: {
    BackNew: {
      when: returnWaits,
      after: () => [
        ...found(),
        MessageDef.ACTIVITY_INFO_UPDATE_TYPE + RETURNING,
        MessageDef.PLAYER_DAY_UPDATE,
        WELFARE_CHANGED,
      ],
    },
    RewardFindBackTab_1: tab(Way.Buy),
    RewardFindBackTab_2: tab(Way.Claim),
    RewardFindBackTab_3: tab(Way.Earn),
  },
  record: {
    returnInfo: ({ isExpected }) => {
      BackNewRewardPanel.isExpected = isExpected;
    },
  },
  jumps: {
    5501: () => openWindow('BackOldRewardFindBackPanel'),
    5601: () => openWindow('BackOldEntrancePanel'),
  },
});
