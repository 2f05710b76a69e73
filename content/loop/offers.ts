import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';

const daily = {
  tab: ShopTab.Activities,
  called: '每日小礼',
  gives: { [Item.BoxKey]: 10, [Item.Gold]: 500 },
  limit: 1,
  limitType: LimitType.Daily,
};

/** The free daily gift of the fishing contest. Offers are sorted by id, so this one comes before the fishing rods. */
export const contestGift: Offer = { id: 11_000_100, ...daily };

/** The offers of the box event: a daily free one, the others for jade or money. */
export const boxOffers: Offer[] = [
  daily,
  {
    called: '开箱补给',
    gives: { [Item.BoxKey]: 100, [Item.Haste]: 10 },
    costs: { [Item.Jade]: 180 },
    limit: 5,
    limitType: LimitType.Event,
  },
  {
    called: '云游行囊',
    gives: { [Item.Jade]: 300, [Item.BoxKey]: 150, [Item.KingFeather]: 5 },
    yuan: 12,
    ...RIBBON,
    limit: 3,
    limitType: LimitType.Event,
  },
  {
    called: '锦绣行囊',
    gives: { [Item.Jade]: 800, [Item.BoxKey]: 300, [Item.Silk]: 8 },
    yuan: 30,
    ...RIBBON,
    limit: 3,
    limitType: LimitType.Event,
  },
].map((row, i) => ({ id: 11_000_401 + i, tab: ShopTab.Activities, ...row }));

export const offers = [contestGift, ...boxOffers];
