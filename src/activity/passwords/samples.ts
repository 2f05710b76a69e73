import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Sample, Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';

const [EVENT, DAY, TASK] = [3001, 1, 63_001];
const winner = { dbid: 'A', name: 'A', level: 12, kungfuId: 1, serverName: 'S1', score: 52_113 };

/** Starts the event, which is later in the calendar. */
const opened = (open: () => void): Sample => ({
  start() {
    GameModules.SendGM(`event ${EVENT} on 5`);
    TimerManager.ins().doTimer(2000, 1, open);
  },
});

export const samples: Samples = {
  SecretTreasureMainView: opened(() => openWindow('SecretTreasureMainView')),
  SecretTreasureInputPassword: opened(() => openWindow('SecretTreasureInputPassword', DAY, TASK)),
  SecretTreasureForecastListView: opened(() => openWindow('SecretTreasureForecastListView', DAY, TASK)),
  SecretTreasureRewardView: opened(() => openWindow('SecretTreasureRewardView', DAY)),
  SecretTreasureResultShow: opened(() => openWindow('SecretTreasureResultShow', winner)),
};
