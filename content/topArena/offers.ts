/*
 * Lists what the arena sells: packs for jade or money, the season's pass, tickets and the exchange
 * of arena coins. The packs are built first as a list of their own, because the tables read them
 * to fill the shop of each season, and are then merged into the full list of offers.
 */
import { TOPARENA_FUND_PAY_ID } from '../../src/modes/topArena/rounds';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';
import { fromLevel } from '../systems';
import { ARENA_COIN, CHIP, LEVEL, TICKET } from './things';

/**
 * Packs are weekly unless their row says otherwise: the row is spread after the default, so the
 * Daily of the first pack wins.
 */
const { Daily, Weekly } = LimitType;
/**
 * Pack ids count up from the first by position, 13322001 to 13322005. Inserting a pack in the
 * middle would shift the ids after it.
 */
const [FIRST_PACK, FIRST_EXCHANGE] = [13_322_001, 13_322_101];

/** The packs of a season, in addition to its pass. A season lasts a week. */
export const packs: Offer[] = [
  { called: '每日竞猜礼', gives: { [CHIP]: 100, [Item.BoxKey]: 5 }, limitType: Daily, limit: 1 },
  { called: '灵玉竞猜礼', gives: { [CHIP]: 600, [Item.Haste]: 2 }, costs: { [Item.Jade]: 120 }, limit: 3 },
  { called: '慧眼小礼', gives: { [CHIP]: 800, [Item.BoxKey]: 20 }, yuan: 6, limit: 2 },
  { called: '竞猜豪礼', gives: { [CHIP]: 3000, [Item.Jade]: 180 }, yuan: 18, limit: 2 },
  { called: '伯乐至尊礼', gives: { [CHIP]: 8000, [Item.Jade]: 480, [Item.Dye]: 10 }, yuan: 48, limit: 2 },
].map((row, i) => ({ id: FIRST_PACK + i, tab: ShopTab.TopArenaPacks, limitType: Weekly, ...row }));

/**
 * The pass gives no items itself and stays outside packs, so it doesn't enter the season's pack
 * table.
 */
export const offers: Offer[] = [
  ...packs,
  {
    id: TOPARENA_FUND_PAY_ID,
    tab: ShopTab.TopArenaPacks,
    called: '巅峰战令',
    gives: {},
    yuan: 30,
    limit: 1,
    limitType: Weekly,
  },
  {
    id: 1_000_027,
    tab: ShopTab.Diamonds,
    gives: { [TICKET]: 1 },
    costs: { [Item.Jade]: 20 },
    limit: 10,
    limitType: Daily,
    showConds: fromLevel(LEVEL),
  },
  ...soldFor(
    ARENA_COIN,
    FIRST_EXCHANGE,
    [
      [Item.BoxKey, 20, 60, Daily, 3],
      [Item.Gold, 5000, 80, Daily, 3],
      [Item.Haste, 2, 100, Daily, 2],
      [Item.SkillPage, 5, 150, Weekly, 5],
      [Item.Dye, 3, 300, Weekly, 3],
      [Item.Silk, 2, 500, Weekly, 3],
      [Item.Cinnabar, 5, 250, Weekly, 4],
      [Item.Jade, 100, 800, Weekly, 2],
    ],
    { tab: ShopTab.TopArena },
  ),
];
