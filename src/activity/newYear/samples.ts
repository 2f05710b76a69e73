import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';

const [FAIR, BEAST] = [4301, 4401];

/** Starts the events, which are later in the calendar. */
const begun = (open: () => boolean) => ({
  start() {
    for (const id of [FAIR, BEAST]) GameModules.SendGM(`event ${id} on 7`);
    TimerManager.ins().doTimer(2000, 1, open);
  },
});

export const samples: Samples = {
  NewYearMainPanel: begun(() => openWindow('NewYearMainPanel')),
  NewYearDailyTaskPanel: begun(() => openWindow('NewYearDailyTaskPanel')),
  NewYearPackagePanel: begun(() => openWindow('NewYearPackagePanel')),
  NewYearExchangeShopPanel: begun(() => openWindow('NewYearExchangeShopPanel')),
  NewYearDrawPanel: begun(() => openWindow('NewYearDrawPanel')),
  NewYearDrawRewardShowPanel: begun(() => openWindow('NewYearDrawRewardShowPanel')),
  NewYearSpDrawPreviewPanel: begun(() => openWindow('NewYearSpDrawPreviewPanel')),
  NewYearSpDrawPanel: begun(() => openWindow('NewYearSpDrawPanel', [{ id: 801, count: 10 }])),
  NewYearDriveAwayPanel: begun(() => openWindow('NewYearDriveAwayPanel')),
  NewYearRankMainWin: begun(() => openWindow('NewYearRankMainWin')),
};
