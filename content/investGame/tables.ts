import { items, joined, words } from '../kit';

/** Starts runs of the hub's games. */
export const ZEST = 137;
/** A source without a place: time. */
const BY_WAITING = 50_613;
const MINUTES = 20;

export const tables = joined(
  items([
    {
      id: ZEST,
      called: '游兴',
      says: '小游戏每局消耗一点，会慢慢恢复',
      icon: 'item_zest',
      quality: 4,
      itemWay: [BY_WAITING],
    },
  ]),
  {
    ItemWayConfig: { [BY_WAITING]: { name: words(`每${MINUTES}分钟恢复1点`), sceneId: 0 } },
    AssetsRefreshConfig: { [ZEST]: { id: ZEST, countMax: 12, time: MINUTES * 60 } },
    /** More time, a hint and an answer for the net of relations; help and revival among the knives and on the road. */
    AdvertisementConfig: { 16: { count: 5 }, 17: { count: 5 }, 18: { count: 5 }, 19: { count: 10 }, 22: { count: 5 } },
  },
);
