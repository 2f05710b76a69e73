import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { COIN, FEATHER_KING, HASTE, JADE, KEY, type Offer, SILK } from '../shop/goods';

/** What the event sells: something free every day, the rest for jade or money. */
export const offers: Offer[] = [
  { called: '每日小礼', gives: { [KEY]: 10, [COIN]: 500 }, limit: 1, limitType: LimitType.Daily },
  {
    called: '开箱补给',
    gives: { [KEY]: 100, [HASTE]: 10 },
    costs: { [JADE]: 180 },
    limit: 5,
    limitType: LimitType.Event,
  },
  {
    called: '云游行囊',
    gives: { [JADE]: 300, [KEY]: 150, [FEATHER_KING]: 5 },
    yuan: 12,
    showMultiple: 480,
    limit: 3,
    limitType: LimitType.Event,
  },
  {
    called: '锦绣行囊',
    gives: { [JADE]: 800, [KEY]: 300, [SILK]: 8 },
    yuan: 30,
    showMultiple: 560,
    limit: 3,
    limitType: LimitType.Event,
  },
].map((row, i) => ({ id: 11_000_401 + i, tab: ShopTab.Activities, ...row }));
