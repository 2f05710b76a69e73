/** Ranks from the lowest to the highest. `careless` is the percentage of cards that an opponent chooses at random. */
export const ranks: [name: string, stars: number, careless: number][] = [
  ['竹筏', 3, 60],
  ['轻舟', 3, 45],
  ['楼船', 4, 30],
  ['金帆', 4, 20],
  ['龙舟', 5, 10],
  ['镇海王', 5, 0],
];
export const rankNames = ranks.map(([name]) => name);
