import type { PayRow, ShopRow } from '../../src/shop/shop/rows';
import type { AssetsRow } from '../../src/ui/rows';
import { eventOffers } from '../activity/events';
import { passOffers } from '../battlePass/offers';
import { growingCards } from '../cards/growing';
import { cardOffers } from '../cards/offers';
import { loopOffers } from '../loop/offers';
import { festivalOffers } from '../mooncakes/offers';
import { chainOffers } from '../offers/chains';
import { firstOffers } from '../offers/firsts';
import { soulOffers } from '../petSouls/offers';
import { snowmanOffers } from '../snowmen/offers';
import { fromLevel } from '../systems';
import { type Offer, offers } from './goods';
import { lookOffers } from './looks';
import { things } from './things';
import { soldIn, wayRows, wayTexts } from './ways';

const NAME = 95_001_000;
const ITEM = 91_000_000;
const ITEM_SAYS = 92_000_000;
const CENTS_FOR_A_YUAN = 15;

const all = [
  ...offers,
  ...lookOffers,
  ...firstOffers,
  ...chainOffers,
  ...cardOffers,
  ...growingCards,
  ...eventOffers,
  ...passOffers,
  ...loopOffers,
  ...soulOffers,
  ...snowmanOffers,
  ...festivalOffers,
];
const nameOf = (offer: Offer): number => NAME + 1 + all.indexOf(offer);
export const stacks = (items: Offer['gives'] = {}) =>
  // Whole numbers come in their order; the most precious thing, jade, stands first.
  (Array.isArray(items) ? items : Object.entries(items)).map(([id, count]) => ({ id: Number(id), count }));

function shopRow(offer: Offer): ShopRow {
  const { called, gives, first, daily, costs, yuan, ...row } = offer;
  return {
    limit: 0,
    priority: offer.id % 100,
    conditions: [],
    showConds: [],
    ...row,
    payId: yuan ? offer.id : 0,
    cost: stacks(costs),
    rewards: stacks(gives),
    ...(called && { name: nameOf(offer) }),
    ...(first && { firstRewards: stacks(first) }),
    ...(daily && { extraRewards: stacks(daily) }),
  };
}

const payRow = (offer: Offer): PayRow => ({
  id: offer.id,
  name: nameOf(offer),
  priceR: offer.yuan!,
  priceD: offer.yuan! * CENTS_FOR_A_YUAN,
});

const items: Record<number, Partial<AssetsRow>> = Object.fromEntries(
  things.map(({ id, icon, quality }) => [
    id,
    { id, name: ITEM + id, desc: ITEM_SAYS + id, icon, quality, type: 1, ifShow: 1, ...soldIn(id) },
  ]),
);

const pages: Record<number, [id: number, title: string]> = {
  1: [95_000_901, '灵玉'],
  2: [95_000_902, '充值'],
  3: [95_000_903, '特惠'],
  4: [95_000_904, '限购'],
  16: [95_000_905, '兑换'],
};
const groups: Record<number, [id: number, title: string]> = {
  1: [95_000_911, '每日'],
  2: [95_000_912, '每周'],
  3: [95_000_913, '名帖'],
  4: [95_000_914, '形象'],
};
const ids = (titles: Record<number, [id: number, title: string]>) =>
  Object.fromEntries(Object.entries(titles).map(([key, [id]]) => [key, id]));

/** What the shops say, by the ids of the rows above. */
export const shopTexts: Record<number, string> = {
  95000900: '商城',
  ...wayTexts,
  ...Object.fromEntries([...Object.values(pages), ...Object.values(groups)]),
  ...Object.fromEntries(all.flatMap((offer) => (offer.called ? [[nameOf(offer), offer.called]] : []))),
  ...Object.fromEntries(
    things.flatMap(({ id, called, says }) => [
      [ITEM + id, called],
      [ITEM_SAYS + id, says],
    ]),
  ),
};

export const tables = {
  ShopConfig: Object.fromEntries(all.map((offer) => [offer.id, shopRow(offer)])),
  PayConfig: Object.fromEntries(all.filter(({ yuan }) => yuan).map((offer) => [offer.id, payRow(offer)])),
  ShopBaseConfig: { shopTabName: ids(pages), shopTagName: ids(groups) },
  AssetsConfig: items,
  ItemWayConfig: wayRows,
  SystemConfig: {
    108: { id: 108, name: 95_000_900, icon: 'entry_shop_png', conditions: fromLevel(2) },
  },
};
