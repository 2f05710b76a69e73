import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { openWindow } from '../../ui/windows';
import { LOOKED, likesWait, passWaits, starsWait } from './dots';
import { SNOWMEN } from './rows';

const CHANGES = [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + SNOWMEN, MessageDef.ACTIVITY_INIT_DATA];
const dot = (when: () => boolean, ...more: string[]): RedCheck => ({ when, after: () => [...CHANGES, ...more] });
const pass = dot(passWaits, MessageDef.Game_Task_Update);

export const SnowmanMakeIconRule = activity({
  type: SNOWMEN,
  window: 'SnowmanMakingMainPanel',
  red: () => passWaits() || starsWait() || likesWait(),
  events: ['Game_Task_Update', 'SNOWMAN_STAR_REWARD_UPDATE', `SAME_LOGIN_RECORD_UPDATE ${LOOKED}`],
});

export const snowmen = feature({
  red: {
    SnowmanMakeReward: pass,
    SnowmanMakeReward_2: pass,
    SnowmanMakeStar: dot(starsWait, MessageDef.SNOWMAN_STAR_REWARD_UPDATE),
    SnowmanMakeLikeBtn: dot(likesWait, MessageDef.SAME_LOGIN_RECORD_UPDATE + LOOKED),
  },
  jumps: {
    5401: () => openWindow('SnowmanMakingMainPanel'),
    5402: () => openWindow('SnowmanMakePassPanel'),
  },
});
