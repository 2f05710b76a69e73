/*
 * Lists what the farm sells: the mouse, whose price climbs with each purchase, and goods paid for
 * with farm material or jade. The tables of the farm read this list as well, to decide which items
 * point to the farm shop.
 */
import { FarmItem } from '../../src/modes/land/rules';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item, type Offer, soldFor, stacks } from '../kit';

const { Daily, Weekly, Once } = LimitType;
/** Prices in corn for each mouse after the first one. */
const PRICES = [60, 150, 300];

/**
 * The mouse costs 30 corn at first, then 60, 150 and 300. Its limit is derived as 3 + 1 = 4, so
 * adding a price to PRICES also allows one more purchase.
 */
export const offers: Offer[] = [
  {
    id: FarmItem.Mouse,
    tab: ShopTab.Elsewhere,
    gives: { [FarmItem.Mouse]: 1 },
    costs: { [FarmItem.Corn]: 30 },
    costAgain: PRICES.map((price) => stacks({ [FarmItem.Corn]: price })),
    limitType: Once,
    limit: PRICES.length + 1,
  },
  ...soldFor(
    FarmItem.Material,
    600_601,
    [
      [FarmItem.Seed, 1, 40, Daily, 5],
      [FarmItem.GoodSeed, 1, 120, Daily, 2],
      [FarmItem.GoodFertilizer, 1, 30, Daily, 5],
      [FarmItem.Cheese, 1, 50, Daily, 3],
      [Item.Haste, 2, 50, Daily, 3],
      [Item.SpiritDew, 2, 60, Daily, 3],
      [Item.PetDew, 2, 60, Daily, 3],
      [FarmItem.GoldMouse, 1, 1500, Once, 1],
    ],
    { tab: ShopTab.Farm },
  ),
  ...soldFor(Item.Jade, 600_621, [[FarmItem.RareSeed, 1, 60, Weekly, 5]], { tab: ShopTab.Farm }),
];
