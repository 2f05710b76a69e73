import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { fromDay, Item, type Offer, soldFor } from '../kit';
import { forJade, RIBBON, shortPack } from '../shop/goods';
import { PEARL, SCALE_COIN, SOLD } from './gear';

const OPENS = 16;
/** Replaces an order. */
const TICKET = 70;
/** Shop type of a purchase without a dialog. */
const AT_ONCE = 0;
/** Shop type of an entry in the special offers. */
const SPECIAL = 1;

const gear = (id: number, costs: Offer['costs']): Offer => ({
  id: SOLD[id],
  tab: ShopTab.Elsewhere,
  type: AT_ONCE,
  gives: { [id]: 1 },
  costs,
  limit: 1,
  limitType: LimitType.Once,
});

/** Pack offered when the player cannot afford an upgrade of rod or raft. */
const FISHING_PACK = 9;

export const offers: Offer[] = [
  shortPack(FISHING_PACK, '垂钓助力礼', { [SCALE_COIN]: 1500, [PEARL]: 80, 135: 20 }),
  gear(5902, { [SCALE_COIN]: 1200 }),
  gear(6205, { [PEARL]: 260 }),
  gear(6209, { [Item.Jade]: 2800 }),
  {
    id: SOLD[5903],
    tab: ShopTab.Special,
    type: SPECIAL,
    called: '金鳞竿',
    icon: 'gear_5903',
    gives: { 5903: 1, [SCALE_COIN]: 600, [Item.Jade]: 300 },
    yuan: 30,
    ...RIBBON,
    limit: 1,
    limitType: LimitType.Once,
    showConds: fromDay(2, OPENS),
  },
  ...forJade(1_000_271, OPENS, [[TICKET, 1, 20, LimitType.Daily, 5]]),
  ...soldFor(
    SCALE_COIN,
    1_005_502,
    [
      [5502, 1, 8, LimitType.Daily, 50],
      [5503, 1, 20, LimitType.Daily, 30],
    ],
    { tab: ShopTab.Baits },
  ),
  ...soldFor(
    Item.Jade,
    1_005_504,
    [
      [5504, 1, 20, LimitType.Daily, 10],
      [5505, 1, 60, LimitType.Daily, 3],
    ],
    { tab: ShopTab.Baits },
  ),
];
