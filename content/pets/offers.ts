import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, soldFor } from '../shop/goods';

const [FEATHER, SWAP_TOKEN] = [48, 162];
/** The tab value for offers that only windows show, and the shop tab of the pets. */
const [ELSEWHERE, MARKET] = [-9, 7];
const { Daily, Weekly } = LimitType;
const PETS_COME = 7;

export const offers: Offer[] = [
  {
    id: Item.PetEgg,
    tab: ELSEWHERE,
    gives: { [Item.PetEgg]: 1 },
    costs: { [Item.Jade]: 30 },
    limit: 20,
    limitType: Daily,
  },
  // Goods for feathers, which players get by merging pets.
  ...soldFor(
    FEATHER,
    7_000_001,
    [
      [Item.PetEgg, 1, 10, Daily, 5],
      [Item.PetFruit, 100, 15, Daily, 5],
      [Item.PetDew, 5, 15, Daily, 5],
      [25_040, 1, 40, Daily, 2],
      [Item.RarePetEgg, 1, 60, Daily, 2],
      [SWAP_TOKEN, 2, 80, Weekly, 10],
      [25_060, 1, 200, Weekly, 1],
    ],
    { tab: MARKET },
  ),
  ...forJade(1_000_181, PETS_COME, [
    [Item.PetFruit, 100, 40, Daily, 5],
    [Item.PetDew, 5, 40, Daily, 5],
    [Item.RarePetEgg, 1, 160, Weekly, 3],
  ]),
];
