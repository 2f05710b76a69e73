import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { TeamFightEntranceMainPanel } from './TeamFightEntranceMainPanel';
import { TeamFightTaskPanel } from './TeamFightTaskPanel';

export const teamFight = feature({
  system: System.TeamFight,
  red: {
    tiaozhan: () => TeamFightEntranceMainPanel.checkShowRedPoint(),
    TeamFightTask: () => TeamFightTaskPanel.checkShowRedPoint(),
    TeamFightRankReward: () =>
      registry.has('TeamFightRankRewardsWin') && GameModules.TeamFightModel.checkRankFirstRewardRed(),
  },
  jumps: { 410: ['TeamFightEntranceMainPanel'] },
  guides: {
    410: ['TeamFightEntranceMainPanel'],
    4102: ['TeamFightStartBattlePanel'],
    4103: ['TeamFightShopPanel'],
  },
});
