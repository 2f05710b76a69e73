import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { MOONCAKES } from './rules';

const gifts: RedCheck = {
  when: () => ActivityMooncakeMakeData.getActivityData()?.CheckRedPoint(),
  after: () => [`ACTIVITY_INFO_UPDATE_TYPE${MOONCAKES}`, 'ACTIVITY_INIT_DATA', 'Game_Task_Update'],
};

export const MooncakeMakeIconRule = activity({
  type: MOONCAKES,
  window: 'MooncakeMakeMainPanel',
  red: (data: ActivityMooncakeMakeData) => data.CheckRedPoint(),
  events: ['Game_Task_Update'],
  draw: (rule, data: ActivityMooncakeMakeData) => rule.setIcon(data.look.icon),
});

export const mooncakes = feature({
  red: { MooncakeMakeReward: gifts, MooncakeMakeReward_2: gifts },
  jumps: { 1751: ['MooncakeMakePassPanel'] },
});
