import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';

const SUITS = [28301, 28302];

const begun = (then: () => void) => ({
  start() {
    GameModules.SendGM('event 4001 on 7');
    TimerManager.ins().doTimer(2000, 1, then);
  },
});

export const samples: Samples = {
  FashionDrawMainView: begun(() => openWindow('FashionDrawMainView')),
  FashionDrawWishPanel: begun(() => openWindow('FashionDrawWishPanel', 101)),
  FashionDrawShop: begun(() => openWindow('FashionDrawShop')),
  FashionDrawRewardShow: () => [GameModules.Config.Activity40Config![4001]![101]],
  FashionDrawSkillDetail: () => SUITS,
  FashionDrawSkillUpDetail: () => SUITS,
  FashionDrawSummonPanel: () => [[...SUITS, 801].map((id) => ({ id, count: 1 })), [1], 101],
};
