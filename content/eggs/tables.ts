/*
 * Defines the egg event with its item, packs and help, then joins the tables made from that with
 * the costs and rates of the nests.
 */
import { eachRound, event, eventPacks, Item, joined, numbered, stack } from '../kit';

const EVENT = 3801;
const HAMMER = 157;

const eggs = event({
  id: EVENT,
  kind: 38,
  called: '灵蛋奇缘',
  opens: 9,
  when: eachRound(6, 6),
  help: [
    88,
    '每窝九枚灵蛋，每次敲开其中一枚，里面的灵宠与灵蛋同品质。蛋上标着它下一个被敲开的几率。',
    '一窝里敲开得越多，要的灵木槌越多。每窝第一枚可以只花铜钱。',
    '每天可以免费换一窝。至尊灵蛋迟迟不来，下一窝出现它的几率就会升高。',
    '没有空位时，灵宠会随邮件寄来。活动结束后灵木槌会保留。',
  ],
  items: [
    {
      id: HAMMER,
      called: '灵木槌',
      says: '轻轻一敲，蛋壳就开了。没用完的可以留到下次',
      icon: 'item_egg_hammer',
      quality: 5,
    },
  ],
  packs: eventPacks(11_038_001, HAMMER, {
    free: ['林间木槌', 1],
    forJade: ['一把木槌', 3, 160, 3],
    paid: [
      ['雏鸟小礼', 6, { [HAMMER]: 6, [Item.Jade]: 60 }, 3],
      ['百灵礼匣', 30, { [HAMMER]: 32, [Item.Jade]: 300, [Item.PetFruit]: 300 }, 3],
      ['灵木宝箱', 98, { [HAMMER]: 110, [Item.Jade]: 980, [Item.PetDew]: 40, [Item.RarePetEgg]: 5 }, 2],
    ],
  }),
});

export const { offers } = eggs;

/**
 * The nine entries of drawCost match the nine eggs of a nest and add up to 25 hammers, while
 * firstDrawCost is in gold. The values of showRate add up to 10000 over the qualities 2 to 6;
 * quality 7 has a drawWeight but no entry there.
 */
export const tables = joined(eggs.tables, {
  Activity38BaseConfig: {
    firstDrawCost: stack(Item.Gold, 3000),
    drawCost: [1, 1, 2, 2, 3, 3, 4, 4, 5].map((count) => stack(HAMMER, count)),
    refreshCost: stack(Item.Gold, 2000),
    drawWeight: { 2: 12, 3: 10, 4: 8, 5: 6, 6: 4, 7: 3 },
    showRate: { 2: 3000, 3: 3000, 4: 2400, 5: 1250, 6: 350 },
    finds: [{ id: HAMMER, rate: 60 }],
  },
  Activity38RefreshConfig: numbered(
    [500, 800, 1200, 1800, 2600, 3600, 5000, 7000, 10_000].map((rateShow) => ({ rateShow })),
  ),
});
