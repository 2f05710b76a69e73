import type { Samples } from '../../core/view/samples';

const robber = { name: 'Ann', avatar: 0, avatarFrame: 0 };

export const samples: Samples = {
  LandPlantSelectPanel: () => [0],
  LandSpeedUpPanel: () => [0],
  LandCropDetailPanel: () => [0],
  LandStealingDetailPanel: () => [0],
  LandStealSettlementPanel: () => [[{ id: 101, count: 6 }]],
  LandRobberBattleResultPanel: () => [1, robber],
  LandBuildLvupPanel: () => [2],
};
