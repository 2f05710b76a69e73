import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { BOOK, COIN, DYE, FEATHER_KING, HASTE, JADE, KEY, type Offer, SILK, soldFor } from '../shop/goods';

/** What the shop takes, and what shakes the vine. */
export const [MONEY, BELL] = [232, 233];
/** Only this shop has it. */
export const TITLE = 10_152;

const tab = ShopTab.Activities;
const { Daily, Event } = LimitType;

export const packs: Offer[] = [
  { id: 11_052_001, tab, called: '今日福铃', gives: { [BELL]: 2 }, limit: 1, limitType: Daily },
  { id: 11_052_002, tab, called: '一串福铃', gives: { [BELL]: 5 }, costs: { [JADE]: 150 }, limit: 2, limitType: Daily },
  ...(
    [
      ['福禄小礼', 6, { [BELL]: 10, [JADE]: 60 }, 3],
      ['福禄锦礼', 30, { [BELL]: 50, [JADE]: 300, [KEY]: 60 }, 3],
      ['福禄大礼', 68, { [BELL]: 120, [JADE]: 680, [SILK]: 12 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_052_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];

/** What has no name of its own stands in the shop. */
export const goods: Offer[] = soldFor(
  MONEY,
  11_052_011,
  [
    [TITLE, 1, 360, Event, 1],
    [SILK, 2, 45, Event, 6],
    [FEATHER_KING, 3, 36, Event, 6],
    [JADE, 60, 40, Event, 8],
    [DYE, 8, 24, Event, 8],
    [BOOK, 1, 18, Event, 5],
    [KEY, 10, 15, Event, 15],
    [HASTE, 5, 12, Event, 10],
    [COIN, 3000, 10, Event, 20],
  ],
  { tab },
);

export const offers: Offer[] = [...packs, ...goods];
