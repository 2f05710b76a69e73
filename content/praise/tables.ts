import { stacks } from '../items/things';
import { fromLevel } from '../systems';
import { SYSTEM_NAME } from './texts';

const [JADE, COIN, KEY, HASTE] = [1, 2, 4, 6];
const COMMUNITY = 117;

export const tables = {
  ConstConfig: {
    fbShareCount: 3,
    fbRewards: {
      1: stacks({ [JADE]: 60, [KEY]: 30 }),
      2: stacks({ [JADE]: 60, [HASTE]: 5 }),
      3: stacks({ [JADE]: 30, [COIN]: 5000 }),
    },
    opinionRewards: stacks({ [JADE]: 100, [KEY]: 50, [HASTE]: 5 }),
  },
  SystemConfig: {
    [COMMUNITY]: { id: COMMUNITY, name: SYSTEM_NAME, icon: 'entry_friends_png', conditions: fromLevel(8) },
  },
};
