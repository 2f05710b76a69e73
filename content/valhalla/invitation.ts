import { UseKind } from '../../src/shop/items/rows';
import { Item, items } from '../kit';
import { type Offer, RIBBON } from '../shop/goods';
import { fromLevel } from '../systems';
import { kinds } from './kinds';

const INVITATION = 126_911;
const [CANDLE, OPENS] = [81, 32];
/** The quality of invited heroes. */
const QUALITY = 6;

/** An item that brings one of ten heroes, chosen by the player. */
export const invitation = {
  ...items([
    {
      id: INVITATION,
      called: '英灵请帖',
      says: '写上一位神话英灵的名字，他就会应邀而来',
      icon: 'item_hero_invitation',
      quality: QUALITY,
      useType: UseKind.ChoiceBox,
      itemWay: [],
    },
  ]),
  AssetsUseConfig: {
    [INVITATION]: {
      type: UseKind.ChoiceBox,
      rewards: kinds.filter(({ quality }) => quality === QUALITY).map(({ id }) => ({ id, count: 1 })),
    },
  },
};

/** A one-time offer. */
export const firstHeroOffer: Omit<Offer, 'tab'> = {
  id: 11_000_011,
  called: '自选英灵礼',
  gives: [
    [INVITATION, 1],
    [CANDLE, 5],
    [Item.Jade, 300],
  ],
  yuan: 30,
  ...RIBBON,
  conditions: fromLevel(OPENS),
};
