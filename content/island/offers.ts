/*
 * Builds the shop rows of the island war. The packs carry hand-written contents and get their ids,
 * tab and daily limit from a shared step, while the goods priced in ore go through `soldFor`. Both
 * lists end up in `offers`, and `packs` is also exported alone because `tables.ts` reads the pack
 * ids from it.
 */
import { Item } from '../../src/core/ids';
import { IslandItem } from '../../src/modes/island/constants';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { fromDay, type Offer, soldFor } from '../kit';
import { PACK_BOX, Wood } from './things';

const { Daily, Weekly } = LimitType;
/**
 * Passed to the ore goods only; the pack rows carry no `showConds`. `tables.ts` writes the same 16
 * and 40 for the war itself, so change both together.
 */
const OPENS = fromDay(16, 40);
/**
 * Pack ids follow the row order: the first is 13323001 and the fifth 13323005. Append new packs at
 * the end, since a row put in between shifts the ids after it.
 */
const [FIRST_PACK, FIRST_GOOD] = [13_323_001, 13_323_101];

/** Packs for the war. Each purchase counts for the player's whole camp. */
export const packs: Offer[] = [
  { called: '每日军需', gives: { [Wood.Pine]: 5, [IslandItem.SupplyBox]: 1 }, limit: 1 },
  {
    called: '造舟礼',
    gives: { [Wood.Cedar]: 5, [Wood.Pine]: 10, [IslandItem.FollowToken]: 2 },
    costs: { [Item.Jade]: 60 },
    limit: 3,
  },
  { called: '军粮礼', gives: { [IslandItem.SupplyBox]: 4, [Wood.Cedar]: 3 }, costs: { [Item.Jade]: 120 }, limit: 3 },
  { called: '统帅小礼', gives: { [PACK_BOX]: 4, [Wood.Sandal]: 4, [Item.Jade]: 60 }, yuan: 6, limit: 2 },
  { called: '建木豪礼', gives: { [PACK_BOX]: 12, [Wood.Spirit]: 5, [Item.Jade]: 300 }, yuan: 30, limit: 2 },
].map((row, i) => ({ id: FIRST_PACK + i, tab: ShopTab.IslandPacks, limitType: Daily, ...row }));

export const offers: Offer[] = [
  ...packs,
  ...soldFor(
    IslandItem.Ore,
    FIRST_GOOD,
    [
      [Item.BoxKey, 20, 80, Daily, 5],
      [Item.Gold, 5000, 100, Daily, 5],
      [Item.Haste, 2, 120, Daily, 3],
      [Item.SkillPage, 5, 200, Weekly, 5],
      [Item.SkillBook, 1, 500, Weekly, 3],
      [Item.Dye, 3, 400, Weekly, 3],
      [Item.Silk, 2, 600, Weekly, 3],
      [Item.Cinnabar, 5, 300, Weekly, 5],
      [Item.Jade, 100, 1000, Weekly, 3],
    ],
    { tab: ShopTab.Island, showConds: OPENS },
  ),
];
