import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer } from '../shop/goods';
import { soulId } from './kinds';
import { MATERIAL, PILLS } from './tables';

const [CALM, INSIGHT] = [263, 264];
const { Daily, Weekly, Once } = LimitType;
const OPENS = 26;
const [PILL, RARE_PILL] = PILLS;

/** Souls and their upgrade materials. More souls can be caught on the hunting ground, and materials are obtained by sending souls out. */
export const offers: Offer[] = forJade(1_000_141, OPENS, [
  [Item.PetSoulDew, 20, 60, Daily, 5],
  [Item.CalmIncense, 3, 40, Daily, 3],
  [CALM, 1, 60, Weekly, 5],
  [INSIGHT, 1, 120, Weekly, 3],
  ...([1, 2, 3, 4, 5] as const).map((element) => [MATERIAL + element, 10, 50, Daily, 2] as const),
  ...([1, 2, 3, 4, 5] as const).map((race) => [soulId(3, race), 1, 120, Once, 1] as const),
  ...([1, 2, 3, 4, 5] as const).map((race) => [soulId(5, race), 1, 680, Once, 1] as const),
  [PILL, 5, 50, Weekly, 5],
  [RARE_PILL, 1, 60, Weekly, 5],
]);
