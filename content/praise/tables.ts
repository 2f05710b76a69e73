/*
 * Lists the rewards for three numbered social actions and for giving an opinion, and adds the
 * community as a system with a condition for level 8.
 */
import { Item, stacks, words } from '../kit';
import { fromLevel } from '../systems';

const COMMUNITY = 117;

export const tables = {
  ConstConfig: {
    fbShareCount: 3,
    fbRewards: {
      1: stacks({ [Item.Jade]: 60, [Item.BoxKey]: 30 }),
      2: stacks({ [Item.Jade]: 60, [Item.Haste]: 5 }),
      3: stacks({ [Item.Jade]: 30, [Item.Gold]: 5000 }),
    },
    opinionRewards: stacks({ [Item.Jade]: 100, [Item.BoxKey]: 50, [Item.Haste]: 5 }),
  },
  SystemConfig: {
    [COMMUNITY]: { id: COMMUNITY, name: words('云游社区'), conditions: fromLevel(8) },
  },
};
