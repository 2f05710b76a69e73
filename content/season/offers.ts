import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

export const [DEW, LETTER, PETAL] = [202, 203, 204];
/** Looks that only this event has. */
export const [FRAME, CARD, TITLE] = [10_346, 20_046, 10_146];

const tab = ShopTab.Activities;
const { Daily, Event } = LimitType;

export const packs: Offer[] = [
  { id: 11_046_001, tab, called: '晨露', gives: { [DEW]: 1 }, limit: 1, limitType: Daily },
  { id: 11_046_002, tab, called: '朝露', gives: { [DEW]: 5 }, costs: { [Item.Jade]: 150 }, limit: 2, limitType: Daily },
  ...(
    [
      ['花匠小盒', 6, { [DEW]: 10, [Item.Jade]: 60 }, 3],
      ['花匠锦盒', 30, { [DEW]: 50, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
      ['花匠宝盒', 68, { [DEW]: 120, [Item.Jade]: 680, [Item.Silk]: 12 }, 2],
    ] as const
  ).map(([called, yuan, gives, limit], i) => ({
    id: 11_046_003 + i,
    tab,
    called,
    gives,
    yuan,
    limit,
    limitType: Event,
  })),
];

/** What the shop shows once so much was spent there. */
export const shelves: [from: number, goods: Offer[]][] = [
  [
    0,
    soldFor(
      LETTER,
      11_048_001,
      [
        [Item.BoxKey, 10, 10, Event, 15],
        [Item.Gold, 3000, 6, Event, 20],
        [Item.Haste, 5, 8, Event, 10],
        [Item.Dye, 8, 15, Event, 8],
        [Item.Feather, 10, 8, Event, 10],
        [Item.SkillBook, 1, 12, Event, 5],
      ],
      { tab },
    ),
  ],
  [
    100,
    soldFor(
      LETTER,
      11_048_011,
      [
        [Item.KingFeather, 3, 24, Event, 6],
        [Item.Silk, 2, 30, Event, 6],
        [Item.Jade, 60, 25, Event, 8],
      ],
      { tab },
    ),
  ],
  [
    300,
    soldFor(
      LETTER,
      11_048_021,
      [
        [TITLE, 1, 200, Event, 1],
        [Item.Silk, 5, 60, Event, 3],
        [Item.Jade, 200, 75, Event, 3],
      ],
      { tab },
    ),
  ],
];

export const offers: Offer[] = [...packs, ...shelves.flatMap(([, goods]) => goods)];
