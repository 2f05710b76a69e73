import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { ActivityPagodaData } from './ActivityPagodaData';

const items = [
  { id: 4, count: 6 },
  { id: 1, count: 15 },
];

export const samples: Samples = {
  PagodaGetRewardPanel: {
    start() {
      GameModules.SendGM('event 2301 on 7');
      const open = () => openWindow('PagodaGetRewardPanel', ActivityPagodaData.getActivityData()!, { items });
      TimerManager.ins().doTimer(2000, 1, open);
    },
  },
};
