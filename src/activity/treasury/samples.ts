import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { SkeletonAnimation } from '../../ui/spine';
import { openWindow } from '../../ui/windows';

const EVENT = 1601;

const during = (window: ClassName) => ({
  start(): void {
    GameModules.SendGM(`event ${EVENT} on 7`);
    TimerManager.ins().doTimer(2000, 1, () => openWindow(window));
  },
});

export const samples: Samples = {
  KingTreasuryPanel: during('KingTreasuryPanel'),
  KingTreasuryPreviewPanel: during('KingTreasuryPreviewPanel'),
  KingTreasuryRewardView: () => [[{ id: 1, count: 5, isSpec: true }], new SkeletonAnimation(), () => {}],
};
