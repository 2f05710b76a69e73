import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { TeamFightEntranceMainPanel } from './TeamFightEntranceMainPanel';
import { TeamFightTaskPanel } from './TeamFightTaskPanel';

const { Game_Task_Update, TEAMFIGHT_INFO_UPDATE, TEAMFIGHT_SCORE_UPDATE, TEAMFIGHT_SEASON_REWARD_RECEIVE } = MessageDef;

export const teamFight = feature({
  system: System.TeamFight,
  red: {
    tiaozhan: {
      when: () => TeamFightEntranceMainPanel.checkShowRedPoint(),
      after: () => TeamFightEntranceMainPanel.redPointEventList(),
    },
    TeamFightTask: { when: () => TeamFightTaskPanel.checkShowRedPoint(), after: () => [Game_Task_Update] },
    TeamFightRankReward: {
      when: () => registry.has('TeamFightRankRewardsWin') && GameModules.TeamFightModel.checkRankFirstRewardRed(),
      after: () => [TEAMFIGHT_INFO_UPDATE, TEAMFIGHT_SCORE_UPDATE, TEAMFIGHT_SEASON_REWARD_RECEIVE],
    },
  },
  jumps: { 410: ['TeamFightEntranceMainPanel'] },
  guides: {
    410: ['TeamFightEntranceMainPanel'],
    4102: ['TeamFightStartBattlePanel'],
    4103: ['TeamFightShopPanel'],
  },
});
