/*
 * Connects the garden event to the rest of the game through red dot conditions, an entry that
 * opens the window, and two jump targets. The conditions read the current event data at each call.
 * The entry uses the same conditions as the red dots, so it is marked as soon as one of them
 * holds.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { tasksWait } from '../../ui/tasks/TaskList';
import { openWindow } from '../../ui/windows';
import { taskListOf } from '../base/tables';
import { ActivityPlantRewardData } from './ActivityPlantRewardData';
import { GARDEN, LANDS } from './rows';

/** Creates a condition that is only true before the end of the event. */
const asking = (question: (data: ActivityPlantRewardData) => boolean) => (): boolean => {
  const data = ActivityPlantRewardData.getActivityData();
  // Without a running event the answer is false and the question is not asked, so questions can
  // rely on existing data.
  return !!data && data.getActivityTimeRemaining() > 0 && question(data);
};

const checks = {
  PlantRewardLandBlock: asking(
    (data) =>
      data.harvests.some(({ state }) => state === RewardState.Waiting) ||
      LANDS.some((land) => data.openRewards(land).length > 0),
  ),
  PlantRewardTask: asking(({ id }) => tasksWait(taskListOf(id))),
  PlantRewardItem: asking((data) => data.canWater),
};

export const PlantRewardIconRule = activity({
  type: GARDEN,
  window: 'PlantRewardActivityPanel',
  red: () => Object.values(checks).some((waits) => waits()),
});

export const garden = feature({
  red: checks,
  jumps: {
    5001: () => openWindow('PlantRewardActivityPanel'),
    5002: () => openWindow('PlantRewardActivityTaskPanel'),
  },
});
