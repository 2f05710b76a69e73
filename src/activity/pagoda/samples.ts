/*
 * Supplies the results window with sample arguments for event 2301: its activity data and two item
 * stacks.
 */
import { during, type Samples } from '../../core/view/samples';
import { ActivityPagodaData } from './ActivityPagodaData';

const items = [
  { id: 4, count: 6 },
  { id: 1, count: 15 },
];

export const samples: Samples = {
  PagodaGetRewardPanel: during(2301, () => [ActivityPagodaData.getActivityData(), { items }]),
};
