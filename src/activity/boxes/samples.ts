import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { TICKET } from './rules';

const EVENT = 4901;

/** Opens a window as soon as the event runs. */
const during = (open: () => void) => ({
  start(): void {
    for (const line of [`event ${EVENT} on 7`, `give ${TICKET} 10`]) GameModules.SendGM(line);
    TimerManager.ins().doTimer(2000, 1, open);
  },
});
const nothing = (): void => {};

export const samples: Samples = {
  BoxDrawMainWin: during(() => openWindow('BoxDrawMainWin')),
  BoxDrawPackage: during(() => openWindow('BoxDrawPackage')),
  BoxDrawTaskView: during(() => openWindow('BoxDrawTaskView')),
  BoxDrawStageRewardsView: during(() => openWindow('BoxDrawStageRewardsView')),
  BoxDrawChangeInfoPanel: during(() => openWindow('BoxDrawChangeInfoPanel', EVENT, 101)),
  BoxDrawRewardShow: during(() => {
    const row = ActivityBoxDrawData.getActivityData()?.getConfig();
    if (row) openWindow('BoxDrawRewardShow', row);
  }),
  BoxDrawRewardView: () => [2, [{ id: 1, count: 5 }], nothing, nothing, false],
};
