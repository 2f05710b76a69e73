import { Item, stacks } from '../kit';

/** The rewards of a week, with more on the third and the last day. */
const week = (first: number) => ({
  1: stacks([
    [Item.Gold, 5000],
    [Item.BoxKey, first],
  ]),
  2: stacks([
    [Item.Gold, 8000],
    [Item.Haste, 2],
  ]),
  3: stacks([
    [Item.Jade, 100],
    [Item.BoxKey, 2 * first],
  ]),
  4: stacks([
    [Item.Gold, 12_000],
    [Item.Feather, 1],
  ]),
  5: stacks([
    [Item.Gold, 15_000],
    [Item.Haste, 4],
  ]),
  6: stacks([
    [Item.BoxKey, 3 * first],
    [Item.Feather, 2],
  ]),
  7: stacks([
    [Item.Jade, 300],
    [Item.Dye, 5],
    [Item.BoxKey, 5 * first],
  ]),
});

/** The rewards for the entrances of the hosts. */
export const tables = {
  ConstConfig: {
    desktopReward: stacks([[Item.Jade, 100]]),
    myAppReward: stacks([[Item.BoxKey, 30]]),
    sideReward: stacks([
      [Item.Jade, 60],
      [Item.Gold, 6000],
    ]),
    tiktokPcReward: stacks([
      [Item.Jade, 200],
      [Item.BoxKey, 50],
      [Item.Haste, 5],
    ]),
    zfbPcLoginRewards: stacks([
      [Item.Jade, 120],
      [Item.Gold, 12_000],
    ]),
    whoIsTheLuckyDog: stacks([
      [Item.Jade, 200],
      [Item.BoxKey, 60],
      [Item.Haste, 10],
      [Item.Feather, 20],
    ]),
    tiktokDesktopReward: week(20),
    zfbDesktopReward: week(15),
  },
};
