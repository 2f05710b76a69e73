import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { dailyGift, forJade, type Offer, shortPack } from '../shop/goods';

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
  dailyGift(4_000_921, OPENS, '每日血晶', { [CRYSTAL]: 2, [Item.BloodEssence]: 20 }),
  shortPack(11, '血脉助力礼', { [Item.BloodEssence]: 240, [CRYSTAL]: 3 }),
];
