const [JADE, COINS, KEYS, SPEED, FEATHERS, DYE] = [1, 2, 4, 6, 7, 118];
const stacks = (...items: [id: number, count: number][]) => items.map(([id, count]) => ({ id, count }));

/** A week of rewards, richer on the third and the last day. */
const week = (first: number) => ({
  1: stacks([COINS, 5000], [KEYS, first]),
  2: stacks([COINS, 8000], [SPEED, 2]),
  3: stacks([JADE, 100], [KEYS, 2 * first]),
  4: stacks([COINS, 12_000], [FEATHERS, 1]),
  5: stacks([COINS, 15_000], [SPEED, 4]),
  6: stacks([KEYS, 3 * first], [FEATHERS, 2]),
  7: stacks([JADE, 300], [DYE, 5], [KEYS, 5 * first]),
});

/** What the entrances of the hosts are worth. */
export const tables = {
  ConstConfig: {
    desktopReward: stacks([JADE, 100]),
    myAppReward: stacks([KEYS, 30]),
    sideReward: stacks([JADE, 60], [COINS, 6000]),
    tiktokPcReward: stacks([JADE, 200], [KEYS, 50], [SPEED, 5]),
    zfbPcLoginRewards: stacks([JADE, 120], [COINS, 12_000]),
    whoIsTheLuckyDog: stacks([JADE, 200], [KEYS, 60], [SPEED, 10], [FEATHERS, 20]),
    tiktokDesktopReward: week(20),
    zfbDesktopReward: week(15),
  },
};
