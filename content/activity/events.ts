import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON, soldBy } from '../shop/goods';

const SEVEN_DAYS = 99_901;
const [ROD, RIDE] = [17, 18];
const [STAFF, CLOUD_CAR, GOURD, FAN] = [301_009, 40_501, 40_502, 301_007];
const SEVEN_DAYS_PAY = 19_000_003;

/** Creates an offer that can be bought once in each run of the activity that lists it. */
const gift = (
  id: number,
  type: number,
  called: string,
  main: number,
  yuan: number,
  more: readonly number[] = [],
): Offer => ({
  id,
  tab: ShopTab.Activities,
  type,
  called,
  gives: [
    [main, 1],
    ...more.map((item) => [item, 1] as const),
    [Item.Jade, 10 * yuan],
    [Item.BoxKey, 5 * yuan],
    [Item.Haste, yuan],
  ],
  yuan,
  ...RIBBON,
  limit: 1,
  limitType: LimitType.Event,
});

/** Gifts of the fishing contest and of the fishing event. */
export const fisherGifts = {
  contest: [
    gift(11_000_101, ROD, '朱雀鱼竿礼', 5905, 12, [STAFF]),
    gift(11_000_102, ROD, '白虎鱼竿礼', 5906, 12),
    gift(11_000_106, ROD, '青龙鱼竿礼', 5907, 12),
    gift(11_000_107, ROD, '旺财鱼竿礼', 5908, 12),
  ],
  waters: [gift(11_000_202, RIDE, '踏云仙驾礼', CLOUD_CAR, 30), gift(11_000_203, RIDE, '御风葫芦礼', GOURD, 30)],
};

const sevenDays = {
  ...gift(SEVEN_DAYS_PAY, 0, '七日连礼', FAN, 6),
  gives: {},
  showMultiple: 0,
  limitType: LimitType.Once,
};

/** The offers of the activities below. */
export const eventOffers: Offer[] = [...Object.values(fisherGifts).flat(), sevenDays];

/** The rewards of the seven days after a single payment. */
const days = [
  [FAN, 1],
  [Item.BoxKey, 60],
  [Item.Haste, 10],
  [Item.Gold, 8000],
  [Item.BoxKey, 80],
  [Item.Haste, 20],
  [Item.Jade, 300],
].map(([id, count]) => ({ rewards: [{ id, count }] }));

export const eventTables = {
  ActivityConfig: {
    [SEVEN_DAYS]: { id: SEVEN_DAYS, activityType: 999, conditions: [] },
  },
  ActivityShopConfig: {
    [SEVEN_DAYS]: soldBy([sevenDays]),
  },
  Activity999Config: { [SEVEN_DAYS]: Object.fromEntries(days.map((day, i) => [i + 1, day])) },
  Activity999TypeConfig: { [SEVEN_DAYS]: { rechargeId: SEVEN_DAYS_PAY } },
};
