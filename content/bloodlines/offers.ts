/*
 * Lists what the shop sells for bloodlines: goods for jade, a weekly gift and a short pack, all
 * made by the shop helpers. The item ids must equal those in tables.ts.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, shortPack, weeklyGift } from '../shop/goods';

const [AMBER, CRYSTAL, TOKEN] = [213, 28_001, 28_002];
const { Daily, Weekly } = LimitType;
const OPENS = 22;

export const offers: Offer[] = [
  ...forJade(1_000_921, OPENS, [
    [Item.BloodEssence, 20, 40, Daily, 10],
    [CRYSTAL, 1, 60, Daily, 5],
    [TOKEN, 5, 100, Weekly, 4],
    [AMBER, 1, 300, Weekly, 2],
  ]),
  weeklyGift(4_000_921, OPENS, '每周血晶', { [CRYSTAL]: 14, [Item.BloodEssence]: 140 }),
  shortPack(11, '血脉助力礼', { [Item.BloodEssence]: 240, [CRYSTAL]: 3 }),
];
