import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';

const [GIFTS, RIDES, SEVEN_DAYS] = [601, 3301, 99_901];
const [WEAPON, RIDE] = [17, 18];
const [STAFF, CLOUD_CAR, GOURD, SWORD] = [301_009, 40_501, 40_502, 301_006];
const SEVEN_DAYS_PAY = 19_000_003;

/** Creates an offer that can be bought once in each run of the activity that lists it. */
const gift = (id: number, type: number, called: string, main: number, yuan: number, showMultiple: number): Offer => ({
  id,
  tab: ShopTab.Activities,
  type,
  called,
  gives: [
    [main, 1],
    [Item.Jade, 10 * yuan],
    [Item.BoxKey, 5 * yuan],
    [Item.Haste, yuan],
  ],
  yuan,
  showMultiple,
  limit: 1,
  limitType: LimitType.Event,
});

const gifts = {
  [GIFTS]: [gift(11_000_101, WEAPON, '紫云法杖礼', STAFF, 12, 680)],
  [RIDES]: [
    gift(11_000_202, RIDE, '踏云仙驾礼', CLOUD_CAR, 30, 880),
    gift(11_000_203, RIDE, '御风葫芦礼', GOURD, 30, 880),
  ],
};

const sevenDays = { ...gift(SEVEN_DAYS_PAY, 0, '七日连礼', SWORD, 6, 0), gives: {}, limitType: LimitType.Once };

/** The offers of the activities below. */
export const eventOffers: Offer[] = [...Object.values(gifts).flat(), sevenDays];

const idsOf = (offers: readonly Offer[]) => offers.map(({ id }) => id);

/** The rewards of the seven days after a single payment. */
const days = [
  [SWORD, 1],
  [Item.BoxKey, 60],
  [Item.Haste, 10],
  [Item.Gold, 8000],
  [Item.BoxKey, 80],
  [Item.Haste, 20],
  [Item.Jade, 300],
].map(([id, count]) => ({ rewards: [{ id, count }] }));

export const eventTables = {
  ActivityConfig: {
    [GIFTS]: { id: GIFTS, activityType: 6, conditions: fromLevel(5), when: { from: 1, days: 7, pause: 7 } },
    [RIDES]: { id: RIDES, activityType: 33, conditions: fromLevel(8), when: { from: 3, days: 7, pause: 7 } },
    [SEVEN_DAYS]: { id: SEVEN_DAYS, activityType: 999, conditions: [] },
  },
  ActivityShopConfig: {
    [GIFTS]: soldBy(gifts[GIFTS]),
    [RIDES]: soldBy(gifts[RIDES]),
    [SEVEN_DAYS]: soldBy([sevenDays]),
  },
  Activity6Config: { [GIFTS]: { type: 6, giftIds: idsOf(gifts[GIFTS]) } },
  Activity33Config: { [RIDES]: { type: 1, giftIds: idsOf(gifts[RIDES]) } },
  Activity999Config: { [SEVEN_DAYS]: Object.fromEntries(days.map((day, i) => [i + 1, day])) },
  Activity999TypeConfig: { [SEVEN_DAYS]: { rechargeId: SEVEN_DAYS_PAY } },
};
