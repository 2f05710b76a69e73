import { items, joined } from '../kit';

/** Starts runs of the hub's games. */
export const ZEST = 137;

export const tables = joined(
  items([{ id: ZEST, called: '游兴', says: '小游戏每局消耗一点，会慢慢恢复', icon: 'item_zest', quality: 4 }]),
  { AssetsRefreshConfig: { [ZEST]: { id: ZEST, countMax: 12, time: 20 * 60 } } },
);
