import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit';
import { fromLevel } from '../systems';
import { things } from './things';
import { wayRows } from './ways';

const ITEM = 91_000_000;
const ITEM_SAYS = 92_000_000;

const items: Record<number, Partial<AssetsRow>> = Object.fromEntries(
  things.map(({ id, icon, quality, called, says }) => [
    id,
    { id, name: words(called), desc: words(says), icon, quality, type: 1, ifShow: 1 },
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
  ...Object.fromEntries([...Object.values(pages), ...Object.values(groups)]),
  ...Object.fromEntries(
    things.flatMap(({ id, called, says }) => [
      [ITEM + id, called],
      [ITEM_SAYS + id, says],
    ]),
  ),
};

export const tables = {
  ShopBaseConfig: { shopTabName: ids(pages), shopTagName: ids(groups) },
  AssetsConfig: items,
  ItemWayConfig: wayRows,
  SystemConfig: {
    108: { id: 108, name: words('商城'), icon: 'entry_shop_png', conditions: fromLevel(2) },
  },
};
