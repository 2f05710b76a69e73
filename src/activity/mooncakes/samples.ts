import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { WindowClass } from '../../core/view/BaseEuiView';
import type { Sample, Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';

const AUTUMN = 5101;
const [PLAIN, SPECIAL] = [1, 15];

/** Starts the event, which is later in the calendar. */
const during = (name: string, ...args: unknown[]): Sample => ({
  start() {
    GameModules.SendGM(`event ${AUTUMN} on 7`);
    TimerManager.ins().doTimer(2000, 1, () => openWindow(registry.find(name) as WindowClass, ...args));
  },
});

export const samples: Samples = {
  MooncakeMakeMainPanel: during('MooncakeMakeMainPanel'),
  MooncakeMakingPanel: during('MooncakeMakingPanel', PLAIN),
  MooncakeMakeDetailPanel: during('MooncakeMakeDetailPanel', SPECIAL),
  MooncakeMakingQuickPanel: during('MooncakeMakingQuickPanel', PLAIN),
  MooncakeMakePassPanel: during('MooncakeMakePassPanel'),
  MooncakeMakePassBuyLvPanel: during('MooncakeMakePassBuyLvPanel'),
  MooncakeMakePassRechargePanel: during('MooncakeMakePassRechargePanel'),
  MooncakeMakePassTaskPanel: during('MooncakeMakePassTaskPanel'),
};
