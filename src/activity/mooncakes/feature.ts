/*
 * Connects the event to the shared parts of the game: its entry icon, its red dots and two jump
 * numbers that open its windows.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { MOONCAKES } from './rules';

/**
 * Returns undefined instead of failing while there is no activity data.
 */
const gifts = () => ActivityMooncakeMakeData.getActivityData()?.CheckRedPoint();

export const MooncakeMakeIconRule = activity({
  type: MOONCAKES,
  window: 'MooncakeMakeMainPanel',
  red: (data: ActivityMooncakeMakeData) => data.CheckRedPoint(),
  draw(rule, data: ActivityMooncakeMakeData) {
    rule.setIcon(data.look.icon);
    rule.tar.label = data.name;
  },
});

export const mooncakes = feature({
  red: { MooncakeMakeReward: gifts, MooncakeMakeReward_2: gifts },
  jumps: { 1751: ['MooncakeMakePassPanel'], 1752: ['MooncakeMakingPanel'] },
});
