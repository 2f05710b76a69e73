import { GameModules } from '../../core/modules/GameModules';
import type { Sample, Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import type { LandBlock } from './rules';

const HOUR = 3_600_000;
const robber = { dbid: '1', name: 'Ann', avatar: 0, avatarFrame: 0 };

const EMPTY: LandBlock = { index: 0, rewardId: 0, curCount: 0, finishTime: 0 };

/** For windows of a plot with a crop. */
const onPlot = (more?: Partial<LandBlock>): Sample => ({
  with() {
    const { LandModel: model } = GameModules;
    const finishTime = GameServer.serverTimeMilli + HOUR;
    model.updateLandBlockInfo(model.getCurDbid(), { index: 0, rewardId: 101, curCount: 8, finishTime, ...more });
    return [0];
  },
  end: () => GameModules.LandModel.updateLandBlockInfo(GameModules.LandModel.getCurDbid(), EMPTY),
});

export const samples: Samples = {
  LandPlantSelectPanel: () => [0],
  LandSpeedUpPanel: onPlot(),
  LandCropDetailPanel: onPlot(),
  LandStealingDetailPanel: onPlot({ robber, robCount: 1 }),
  LandStealSettlementPanel: () => [[{ id: 101, count: 6 }]],
  LandRobberBattleResultPanel: () => [1, robber],
  LandBuildLvupPanel: () => [2],
};
