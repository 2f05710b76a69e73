import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import { openWindow } from '../../ui/windows';
import type { LandBlock } from './rules';

const HOUR = 3_600_000;
const robber = { dbid: '1', name: 'Ann', avatar: 0, avatarFrame: 0 };

const EMPTY: LandBlock = { index: 0, rewardId: 0, curCount: 0, finishTime: 0 };

/** Sample that opens a window for a plot with a crop. */
const onPlot = (
  window: 'LandSpeedUpPanel' | 'LandCropDetailPanel' | 'LandStealingDetailPanel',
  more?: Partial<LandBlock>,
) => ({
  start: () => {
    const { LandModel: model } = GameModules;
    const finishTime = GameServer.serverTimeMilli + HOUR;
    model.updateLandBlockInfo(model.getCurDbid(), { index: 0, rewardId: 101, curCount: 8, finishTime, ...more });
    openWindow(window, 0);
  },
  end: () => GameModules.LandModel.updateLandBlockInfo(GameModules.LandModel.getCurDbid(), EMPTY),
});

export const samples: Samples = {
  LandPlantSelectPanel: () => [0],
  LandSpeedUpPanel: onPlot('LandSpeedUpPanel'),
  LandCropDetailPanel: onPlot('LandCropDetailPanel'),
  LandStealingDetailPanel: onPlot('LandStealingDetailPanel', { robber, robCount: 1 }),
  LandStealSettlementPanel: () => [[{ id: 101, count: 6 }]],
  LandRobberBattleResultPanel: () => [1, robber],
  LandBuildLvupPanel: () => [2],
};
