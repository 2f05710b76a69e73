/*
 * Defines the packs and shop goods of the event and joins them in one list. The shop is split into
 * shelves that keep the required spending, 0, 100 or 300, beside their goods.
 */
import { eventPacks, eventShop, Item, type Offer } from '../kit';

export const [DEW, LETTER, PETAL] = [202, 203, 204];
/** Looks that are only available in this event. */
export const [FRAME, CARD, TITLE] = [10_346, 20_046, 10_146];

/**
 * Paid contents are keyed by item id, hence the brackets around DEW and the names of Item.
 */
export const packs = eventPacks(11_046_001, DEW, {
  free: ['晨露', 1],
  forJade: ['朝露', 5, 150, 2],
  paid: [
    ['花匠小盒', 6, { [DEW]: 10, [Item.Jade]: 60 }, 3],
    ['花匠锦盒', 30, { [DEW]: 50, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
    ['花匠宝盒', 68, { [DEW]: 120, [Item.Jade]: 680, [Item.Silk]: 12 }, 2],
  ],
});

/** The goods of the shop, by the amount that the player must have spent there. */
export const shelves: [from: number, goods: Offer[]][] = [
  [
    0,
    eventShop(11_048_001, LETTER, [
      [Item.BoxKey, 10, 10, 15],
      [Item.Gold, 3000, 6, 20],
      [Item.Haste, 5, 8, 10],
      [Item.Dye, 8, 15, 8],
      [Item.Feather, 10, 8, 10],
      [Item.SkillBook, 1, 12, 5],
    ]),
  ],
  [
    100,
    eventShop(11_048_011, LETTER, [
      [Item.KingFeather, 3, 24, 6],
      [Item.Silk, 2, 30, 6],
      [Item.Jade, 60, 25, 8],
    ]),
  ],
  [
    300,
    eventShop(11_048_021, LETTER, [
      [TITLE, 1, 200, 1],
      [Item.Silk, 5, 60, 3],
      [Item.Jade, 200, 75, 3],
    ]),
  ],
];

/**
 * Drops the required spending of each shelf, so code that needs it has to read shelves instead.
 */
export const offers: Offer[] = [...packs, ...shelves.flatMap(([, goods]) => goods)];
