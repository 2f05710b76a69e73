import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';

/** With four petals, the next draw starts the wheel. */
const atWheel = (window: 'SeasonalTurntablePanel' | 'SeasonalTurntableRewardsPanel') => ({
  start(): void {
    for (const line of ['event 4601 on 7', 'give 202 1', 'give 204 4']) GameModules.SendGM(line);
    const timers = TimerManager.ins();
    timers.doTimer(1500, 1, () => ActivitySeasonalLuckDrawData.getActivityData()?.sendDrawRequest(false));
    timers.doTimer(2400, 1, () => openWindow(window));
  },
});

export const samples: Samples = {
  SeasonalTurntablePanel: atWheel('SeasonalTurntablePanel'),
  SeasonalTurntableRewardsPanel: atWheel('SeasonalTurntableRewardsPanel'),
};
