import { MessageDef } from '../../core/bus/MessageDef';
import { feature, type RedCheck } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { tasksWait } from '../../ui/tasks/TaskList';
import { openWindow } from '../../ui/windows';
import { taskListOf } from '../base/tables';
import { ActivityPlantRewardData } from './ActivityPlantRewardData';
import { GARDEN, LANDS, WATER } from './rows';

/** A question that is only asked while there is time. */
const asking = (question: (data: ActivityPlantRewardData) => boolean, ...events: string[]): RedCheck => ({
  when() {
    const data = ActivityPlantRewardData.getActivityData();
    return !!data && data.getActivityTimeRemaining() > 0 && question(data);
  },
  after: () => [MessageDef.ACTIVITY_INFO_UPDATE_TYPE + GARDEN, MessageDef.ACTIVITY_INIT_DATA, ...events],
});

const checks = {
  PlantRewardLandBlock: asking(
    (data) =>
      data.harvests.some(({ state }) => state === RewardState.Waiting) ||
      LANDS.some((land) => data.openRewards(land).length > 0),
  ),
  PlantRewardTask: asking(({ id }) => tasksWait(taskListOf(id)), MessageDef.Game_Task_Update),
  PlantRewardItem: asking((data) => data.canWater, MessageDef.ITEM_UPDATE + WATER),
};

export const PlantRewardIconRule = activity({
  type: GARDEN,
  window: 'PlantRewardActivityPanel',
  red: () => Object.values(checks).some(({ when }) => when()),
  events: ['Game_Task_Update', `ITEM_UPDATE ${WATER}`],
});

export const garden = feature({
  red: checks,
  jumps: {
    5001: () => openWindow('PlantRewardActivityPanel'),
    5002: () => openWindow('PlantRewardActivityTaskPanel'),
  },
});
