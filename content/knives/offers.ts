import { KNIFE, PLAQUE } from '../../src/activity/knives/rows';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, soldFor } from '../shop/goods';

/** A title that is only available in this event. */
export const TITLE = 10_127;

const tab = ShopTab.Activities;
const { Daily, Event } = LimitType;

/** The id of the offer is the id of the knife. */
const knife: Offer = { id: KNIFE, tab, gives: { [KNIFE]: 1 }, costs: { [Item.Jade]: 20 }, limit: 50, limitType: Daily };

export const offers: Offer[] = [
  knife,
  ...soldFor(
    PLAQUE,
    11_027_001,
    [
      [TITLE, 1, 80, Event, 1],
      [Item.Silk, 3, 24, Event, 4],
      [Item.KingFeather, 3, 16, Event, 5],
      [Item.Jade, 60, 15, Event, 8],
      [Item.Dye, 8, 12, Event, 6],
      [Item.BoxKey, 20, 10, Event, 10],
      [Item.Haste, 6, 6, Event, 10],
      [Item.Gold, 3000, 4, Event, 20],
    ],
    { tab },
  ),
];
