/*
 * Offers samples for four windows that need an absence. Each one sends the GM command first and
 * opens its window from a timer two seconds later, so that the simulated return can arrive before
 * the window asks for it.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Sample, Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';

/** Simulates an absence, which the window requires. */
const afterDays = (window: ClassName): Sample => ({
  start() {
    GameModules.SendGM('return 10');
    TimerManager.ins().doTimer(2000, 1, () => openWindow(window));
  },
});

export const samples: Samples = {
  BackOldEntrancePanel: afterDays('BackOldEntrancePanel'),
  BackOldMainWin: afterDays('BackOldMainWin'),
  BackOldRewardFindBackPanel: afterDays('BackOldRewardFindBackPanel'),
  BackOldTipPanel: afterDays('BackOldTipPanel'),
};
