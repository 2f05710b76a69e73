/*
 * Builds the shop rows of the privilege cards and joins them with the growing cards. A card can
 * give items at once and more each day, and one also adds a gift for the first purchase. The
 * conditions decide when a card is on sale: from level 6, or together with the feature it
 * supports. The tab is added to each row at the end, placed before the row's own fields so that a
 * row could override it.
 */
import { Card, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';
import { growingCards } from './growing';

/** Cards for features are sold as soon as these features are available. */
const withSystem = (value: number) => [{ type: 7, value, cond: 0 }];
/**
 * Numbers of the features that withSystem puts into a condition as its value.
 */
const [MINE, FISHING, LAND] = [311, 215, 303];

/** The rewards of a card, immediately and each day. */
const cards: Offer[] = [
  {
    id: Card.Month,
    called: '月卡',
    gives: { [Item.Jade]: 300 },
    daily: { [Item.Jade]: 80, [Item.BoxKey]: 30 },
    yuan: 30,
    conditions: fromLevel(6),
  },
  {
    id: Card.Lifetime,
    called: '终身卡',
    gives: { [Item.Jade]: 680 },
    daily: { [Item.Jade]: 60, [Item.Affinity]: 2 },
    yuan: 98,
    limit: 1,
    conditions: fromLevel(6),
  },
  {
    id: Card.Mine,
    called: '灵矿卡',
    gives: { [Item.Jade]: 300 },
    daily: { [Item.Gold]: 2000, [Item.BoxKey]: 20 },
    first: { [Item.Affinity]: 10 },
    yuan: 30,
    conditions: withSystem(MINE),
  },
  {
    id: Card.Fishing,
    called: '垂钓卡',
    gives: { [Item.Jade]: 300 },
    daily: { [Item.Gold]: 2000, [Item.BoxKey]: 20 },
    yuan: 30,
    conditions: withSystem(FISHING),
  },
  {
    id: Card.Land,
    called: '灵田卡',
    gives: { [Item.Jade]: 300 },
    daily: { [Item.Gold]: 3000 },
    yuan: 30,
    conditions: withSystem(LAND),
  },
].map((row) => ({ tab: ShopTab.Cards, ...row }));

export const offers: Offer[] = [...cards, ...growingCards];
