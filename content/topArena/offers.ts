import { TOPARENA_FUND_PAY_ID } from '../../src/modes/topArena/rounds';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { JADE, KEY, type Offer, soldFor } from '../shop/goods';
import { fromLevel } from '../systems';
import { ARENA_COIN, CHIP, LEVEL, TICKET } from './things';

const [COIN, HASTE, DYE, SCROLL, SILK, CINNABAR] = [2, 6, 118, 5, 801, 5062];
const { Daily, Weekly } = LimitType;
const [FIRST_PACK, FIRST_EXCHANGE] = [13_322_001, 13_322_101];

/** What a season sells beside its pass. A season is a week. */
export const packs: Offer[] = [
  { called: '每日竞猜礼', gives: { [CHIP]: 100, [KEY]: 5 }, limitType: Daily, limit: 1 },
  { called: '灵玉竞猜礼', gives: { [CHIP]: 600, [HASTE]: 2 }, costs: { [JADE]: 120 }, limit: 3 },
  { called: '慧眼小礼', gives: { [CHIP]: 800, [KEY]: 20 }, yuan: 6, limit: 2 },
  { called: '竞猜豪礼', gives: { [CHIP]: 3000, [JADE]: 180 }, yuan: 18, limit: 2 },
  { called: '伯乐至尊礼', gives: { [CHIP]: 8000, [JADE]: 480, [DYE]: 10 }, yuan: 48, limit: 2 },
].map((row, i) => ({ id: FIRST_PACK + i, tab: ShopTab.TopArenaPacks, limitType: Weekly, ...row }));

export const offers: Offer[] = [
  ...packs,
  {
    id: TOPARENA_FUND_PAY_ID,
    tab: ShopTab.TopArenaPacks,
    called: '巅峰竞技战令',
    gives: {},
    yuan: 30,
    limit: 1,
    limitType: Weekly,
  },
  {
    id: 1_000_027,
    tab: ShopTab.Diamonds,
    gives: { [TICKET]: 1 },
    costs: { [JADE]: 20 },
    limit: 10,
    limitType: Daily,
    showConds: fromLevel(LEVEL),
  },
  ...soldFor(
    ARENA_COIN,
    FIRST_EXCHANGE,
    [
      [KEY, 20, 60, Daily, 3],
      [COIN, 5000, 80, Daily, 3],
      [HASTE, 2, 100, Daily, 2],
      [SCROLL, 5, 150, Weekly, 5],
      [DYE, 3, 300, Weekly, 3],
      [SILK, 2, 500, Weekly, 3],
      [CINNABAR, 5, 250, Weekly, 4],
      [JADE, 100, 800, Weekly, 2],
    ],
    { tab: ShopTab.TopArena },
  ),
];
