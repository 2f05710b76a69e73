/*
 * Supplies the arguments with which the event's windows are opened as samples. Most entries are
 * tied to one event through `during`.
 */
import { GameModules } from '../../core/modules/GameModules';
import { during, type Samples } from '../../core/view/samples';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { TICKET } from './rules';

const EVENT = 4901;
const nothing = (): void => {};

/**
 * The tickets come from a GM command; the empty list means no opening arguments.
 */
const withTickets = during(EVENT, () => {
  GameModules.SendGM(`give ${TICKET} 10`);
  return [];
});

export const samples: Samples = {
  BoxDrawMainWin: withTickets,
  BoxDrawPackage: during(EVENT),
  BoxDrawTaskView: during(EVENT),
  BoxDrawStageRewardsView: during(EVENT),
  BoxDrawChangeInfoPanel: during(EVENT, () => [EVENT, 101]),
  BoxDrawRewardShow: during(EVENT, () => [ActivityBoxDrawData.getActivityData()?.getConfig()]),
  // Uses fixed values and idle callbacks, so no event is needed.
  BoxDrawRewardView: () => [2, [{ id: 1, count: 5 }], nothing, nothing, false],
};
