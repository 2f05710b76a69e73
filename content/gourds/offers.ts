/*
 * Lists the offers of the gourd event in the shop: packs that give bells, and goods paid for with
 * the event's own money. Of the packs, the first has no price, the second costs jade and the last
 * three cost yuan. Packs come before goods in the joined list.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

/** What the shop takes, and what shakes the vine. */
export const [MONEY, BELL] = [232, 233];
/** Only this shop has it. */
export const TITLE = 10_152;

const tab = ShopTab.Activities;
const { Daily, Event } = LimitType;

/**
 * The paid packs take their ids from their position: 11052003, 11052004 and 11052005. A row
 * inserted between them moves the ids after it.
 */
export const packs: Offer[] = [
  { id: 11_052_001, tab, called: '今日福铃', gives: { [BELL]: 2 }, limit: 1, limitType: Daily },
  {
    id: 11_052_002,
    tab,
    called: '一串福铃',
    gives: { [BELL]: 5 },
    costs: { [Item.Jade]: 150 },
    limit: 2,
    limitType: Daily,
  },
  ...(
    [
      ['福禄小礼', 6, { [BELL]: 10, [Item.Jade]: 60 }, 3],
      ['福禄锦礼', 30, { [BELL]: 50, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
      ['福禄大礼', 68, { [BELL]: 120, [Item.Jade]: 680, [Item.Silk]: 12 }, 2],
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
    [Item.Silk, 2, 45, Event, 6],
    [Item.KingFeather, 3, 36, Event, 6],
    [Item.Jade, 60, 40, Event, 8],
    [Item.Dye, 8, 24, Event, 8],
    [Item.SkillBook, 1, 18, Event, 5],
    [Item.BoxKey, 10, 15, Event, 15],
    [Item.Haste, 5, 12, Event, 10],
    [Item.Gold, 3000, 10, Event, 20],
  ],
  { tab },
);

export const offers: Offer[] = [...packs, ...goods];
