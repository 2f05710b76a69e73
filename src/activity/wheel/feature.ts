import { MessageDef } from '../../core/bus/MessageDef';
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
    LuckyTurntable: {
      when: spinWaits,
      after: () => [
        MessageDef.ACTIVITY_LUCKY_TURNTABLE_UPDATE,
        MessageDef.ACTIVITY_INFO_UPDATE_TYPE + WHEEL,
        MessageDef.ACTIVITY_INIT_DATA,
        MessageDef.Recharge_Info_Update,
      ],
    },
  },
});
