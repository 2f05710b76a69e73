import { Card, ShopTab } from '../../src/shop/shop/rows';
import { AFFINITY, COIN, JADE, KEY, type Offer } from '../shop/goods';
import { fromLevel } from '../systems';
import { growingCards } from './growing';

/** Cards for parts of the game are sold as soon as these are open. */
const withSystem = (value: number) => [{ type: 7, value, cond: 0 }];
const [MINE, FISHING, LAND] = [305, 215, 303];

/** What a card brings at once and each day. */
const cards: Offer[] = [
  {
    id: Card.Month,
    called: '月卡',
    gives: { [JADE]: 300 },
    daily: { [JADE]: 80, [KEY]: 30 },
    yuan: 30,
    conditions: fromLevel(4),
  },
  {
    id: Card.Lifetime,
    called: '终身卡',
    gives: { [JADE]: 680 },
    daily: { [JADE]: 60, [AFFINITY]: 2 },
    yuan: 98,
    limit: 1,
    conditions: fromLevel(4),
  },
  {
    id: Card.Mine,
    called: '神殿残页卡',
    gives: { [JADE]: 300 },
    daily: { [COIN]: 2000, [KEY]: 20 },
    first: { [AFFINITY]: 10 },
    yuan: 30,
    conditions: withSystem(MINE),
  },
  {
    id: Card.Fishing,
    called: '垂钓卡',
    gives: { [JADE]: 300 },
    daily: { [COIN]: 2000, [KEY]: 20 },
    yuan: 30,
    conditions: withSystem(FISHING),
  },
  {
    id: Card.Land,
    called: '灵田卡',
    gives: { [JADE]: 300 },
    daily: { [COIN]: 3000 },
    yuan: 30,
    conditions: withSystem(LAND),
  },
].map((row) => ({ tab: ShopTab.Cards, ...row }));

export const offers: Offer[] = [...cards, ...growingCards];
