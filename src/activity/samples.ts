import { GameModules } from '../core/modules/GameModules';
import { TimerManager } from '../core/timers/TimerManager';
import type { Samples } from '../core/view/samples';
import { openWindow } from '../ui/windows';

const FESTIVAL = 3901;

export const samples: Samples = {
  // It comes later in the calendar.
  LinkageWeekRewardView: {
    start() {
      GameModules.SendGM(`event ${FESTIVAL} on 7`);
      TimerManager.ins().doTimer(2000, 1, () => openWindow('LinkageWeekRewardView'));
    },
  },
};
