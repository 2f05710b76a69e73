import { Item } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { HAMMER, offers } from './offers';
import { DESCRIPTION, HELP, NAME, WAY } from './texts';

const [EVENT, KIND] = [3801, 38];
const ACTIVITY_WAY = -100;
const OPENS = 9;

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(OPENS), when: { from: 9, days: 6, pause: 22 } },
  },
  Activity38BaseConfig: {
    firstDrawCost: { id: Item.Gold, count: 3000 },
    drawCost: [1, 1, 2, 2, 3, 3, 4, 4, 5].map((count) => ({ id: HAMMER, count })),
    refreshCost: { id: Item.Gold, count: 2000 },
    drawWeight: { 2: 12, 3: 10, 4: 8, 5: 6, 6: 4, 7: 3 },
    showRate: { 2: 3000, 3: 3000, 4: 2400, 5: 1250, 6: 350 },
    finds: [{ id: HAMMER, rate: 60 }],
  },
  Activity38RefreshConfig: Object.fromEntries(
    [500, 800, 1200, 1800, 2600, 3600, 5000, 7000, 10_000].map((rateShow, i) => [i + 1, { rateShow }]),
  ),
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  AssetsConfig: {
    [HAMMER]: {
      id: HAMMER,
      name: NAME,
      desc: DESCRIPTION,
      icon: 'item_egg_hammer',
      quality: 5,
      type: 1,
      ifShow: 1,
      itemWay: [EVENT],
    },
  },
  ItemWayConfig: { [EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: EVENT, value: KIND } },
  RuleConfig: { 88: { id: 88, name: HELP, text: HELP + 1 } },
};
