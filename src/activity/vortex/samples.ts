import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Sample, Samples } from '../../core/view/samples';
import { openWindow } from '../../ui/windows';
import type { Bottle } from './messages';

const [GAMES, KINGS, SEA] = [3301, 3302, 3303];
const bottle: Bottle = {
  textId: 0,
  title: 'Reader',
  content: '<font color=red>wind</font>',
  score: 3,
  titles: ['Guest'],
  contents: ['Yes!'],
};

const opened = (window: ClassName, event: number, ...args: unknown[]): Sample => ({
  start() {
    GameModules.SendGM(`event ${event} on 7`);
    TimerManager.ins().doTimer(2000, 1, () => {
      const data = GameModules.ActivityModel.getActivityDataById(event);
      if (event === GAMES) data.records = { 1: 1, 2: 1, 3: 1 };
      if (event === SEA) data.extra = { applaud: false, comment: false };
      openWindow(window, ...(args as []));
    });
  },
});

export const samples: Samples = {
  VortexFishActivityPopPanel: opened('VortexFishActivityPopPanel', GAMES),
  VortexFishActivityGameView: opened('VortexFishActivityGameView', GAMES),
  VortexFishShopPanel: opened('VortexFishShopPanel', GAMES),
  FishKingRankMainWin: opened('FishKingRankMainWin', KINGS),
  DriftBottleMainPanel: opened('DriftBottleMainPanel', SEA),
  DriftBottleCommentPanel: opened('DriftBottleCommentPanel', SEA, bottle),
  DriftBottleEmptyPanel: opened('DriftBottleEmptyPanel', SEA),
};
