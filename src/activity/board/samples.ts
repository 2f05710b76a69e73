import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import { Fate, House } from './rows';

const EVENT = 2101;

const begun = (then: () => void) => ({
  start() {
    GameModules.SendGM(`event ${EVENT} on 7`);
    TimerManager.ins().doTimer(2000, 1, then);
  },
});

export const samples: Samples = {
  MonopolyMainView: begun(() => openWindow('MonopolyMainView')),
  MonopolyShopView: begun(() => openWindow('MonopolyShopView')),
  MonopolyRewardView: begun(() => openWindow('MonopolyRewardView')),
  MonopolyFateView: begun(() => openWindow('MonopolyFateView', EVENT, Fate.Luck)),
  MonopolySpecialDiceView: () => [() => {}],
  MonopolyTipsView: () => [House.Tea],
};
