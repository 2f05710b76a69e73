/*
 * Builds the config rows of the shop window: titles, shop items, item sources and the entry with a
 * level 5 condition.
 */
import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit';
import { fromLevel } from '../systems';
import { things } from './things';
import { wayRows } from './ways';

const items: Record<number, Partial<AssetsRow>> = Object.fromEntries(
  things.map(({ id, icon, quality, called, says }) => [
    id,
    { id, name: words(called), desc: words(says), icon, quality, type: 1, ifShow: 1 },
  ]),
);

/** The pages and groups of the shop, by tab. */
const pages = { 1: '灵玉', 2: '充值', 3: '特惠', 4: '限购', 16: '兑换' };
const groups = { 1: '每日', 2: '每周', 3: '名帖', 4: '形象' };
/**
 * Keeps the keys and passes only the titles through `words`.
 */
const named = (titles: Record<number, string>) =>
  Object.fromEntries(Object.entries(titles).map(([key, title]) => [key, words(title)]));

/**
 * Key 108 is also the `systemId` in `wayRows`, so the two must change together.
 */
export const tables = {
  ShopBaseConfig: { shopTabName: named(pages), shopTagName: named(groups) },
  AssetsConfig: items,
  ItemWayConfig: wayRows,
  SystemConfig: {
    108: { id: 108, name: words('商城'), conditions: fromLevel(5) },
  },
};
