/*
 * Checks the gathered tables as a whole for mistakes that no single content file shows: offers
 * nobody can see, looks given twice, wrong pack values and lookalike currencies. Each test
 * collects the offending entries and compares their names with the expected list, so a failure
 * says which entries to change.
 */
import { expect, test } from 'vitest';
import { Item, Measure } from '../../src/core/ids';
import { type PayRow, type ShopRow, ShopTab } from '../../src/shop/shop/rows';
import type { AssetsRow } from '../../src/ui/rows';
import { gather } from '../../tools/build/gather';

/** `showType` of goods that their window lists always; others it never lists, or only if the player owns some. */
const ALWAYS = 1;

test('a player who owns nothing can see every offer at some time', async () => {
  const { tables, texts } = await gather();
  const items = tables.AssetsConfig as Record<number, AssetsRow | undefined>;
  const offers = Object.values(tables.ShopConfig as Record<number, ShopRow>);
  /** Offers without a shop page are shown by the window that lists their goods. */
  const inOwnWindow = offers.filter(({ tab }) => tab === ShopTab.Baits || tab === ShopTab.Elsewhere);
  // Any table may hold the row of a sold item, so all of them are searched by the id of the first
  // reward. A missing row or `showType` counts as always visible.
  const lists = Object.values(tables as Record<string, Record<number, { showType?: number } | undefined>>);
  const hidden = inOwnWindow.filter(({ rewards }) =>
    lists.some((rows) => (rows[rewards[0]?.id ?? 0]?.showType ?? ALWAYS) !== ALWAYS),
  );
  // Levels are counted from 1 without gaps, so the number of rows serves as the highest level.
  const levels = Object.keys(tables.RoleLevelConfig).length;
  // One condition that cannot be met is enough: a level above the highest, or a system without a
  // row.
  const never = offers.filter(({ showConds = [], conditions = [] }) =>
    [...showConds, ...conditions].some(
      ({ type, value = 0 }) =>
        (type === Measure.Level && value > levels) || (type === Measure.System && !tables.SystemConfig[Number(value)]),
    ),
  );
  // Without this, a changed tab would leave the filter empty and the test would pass without
  // checking anything.
  expect(inOwnWindow.length).toBeGreaterThan(0);
  expect(
    [...hidden, ...never].map(
      ({ id, name, rewards }) => `${texts[name ?? items[rewards[0]?.id ?? 0]?.name ?? 0]} (${id})`,
    ),
  ).toEqual([]);
});

test('no offer sells a look that the levels of the battle pass also give', async () => {
  const { tables, texts } = await gather();
  const { ShopConfig, Activity29Config, FashionConfig, AssetsConfig } = tables as Record<string, object>;
  // Searches the JSON text, so rewards are found at any depth. It relies on `count` directly
  // following `id`: {"id":10301,"count":1} yields "10301". Ids that are not in `FashionConfig`,
  // such as currencies, are dropped.
  const looksIn = (rows: unknown): string[] =>
    [...JSON.stringify(rows).matchAll(/"id":(\d+),"count"/g)].flatMap(([, id]) => (id in FashionConfig ? id : []));
  const sold = looksIn(ShopConfig);
  const given = looksIn(Activity29Config);
  expect(given).not.toEqual([]);
  const nameOf = (id: string) => texts[(AssetsConfig as Record<string, AssetsRow>)[id].name];
  expect(given.filter((id) => sold.includes(id)).map(nameOf)).toEqual([]);
});

test('the value that a pack promises is that of its contents in the shop', async () => {
  const { tables, texts } = await gather();
  const offers = Object.values(tables.ShopConfig as Record<number, ShopRow>);
  const prices = tables.PayConfig as Record<number, PayRow>;
  const picks = Object.values(tables.Activity11Config as Record<number, object>);
  const promised = offers.filter(({ showMultiple }) => showMultiple);
  // Jade for one piece, from the jade page: 20 keys for 60 jade make 3 each.
  const inJade = new Map<number, number>([[Item.Jade, 1]]);
  for (const { tab, cost, rewards } of offers)
    if (tab === ShopTab.Diamonds) inJade.set(rewards[0].id, cost[0].count / rewards[0].count);
  let counted = 0;
  const wrong = promised.flatMap(({ id, name = 0, payId = 0, rewards, showMultiple = 0 }) => {
    // The player chooses a part of these packs.
    const isOpen = picks.some((packs) => id in packs) || !rewards.length || !payId;
    // Packs with a choice, without contents or price, or with an item that has no jade price
    // cannot be recalculated here. They must at least promise more than 100 percent.
    if (isOpen || !rewards.every((item) => inJade.has(item.id))) return showMultiple > 100 ? [] : [texts[name]];
    counted++;
    let jade = 0;
    for (const item of rewards) jade += item.count * inJade.get(item.id)!;
    const percent = (100 * jade) / (prices[payId].priceR * 10);
    // The promise is rounded down to tens. Contents worth 950 jade for 6 yuan, or 60 jade, give
    // 1583.3 percent, so 1580 passes while 1570 and 1590 fail.
    return showMultiple <= percent && percent < showMultiple + 10 ? [] : [`${texts[name]}: ${percent} %`];
  });
  // More than half of the promises must really have been recalculated, or the empty list below
  // would prove little.
  expect(counted).toBeGreaterThan(promised.length / 2);
  expect(wrong).toEqual([]);
});

test('no other currency looks like the token that replaces money', async () => {
  const { tables, texts } = await gather();
  const items = tables.AssetsConfig as Record<number, AssetsRow>;
  const token = items[Item.Token];
  // The token matches itself, so it is part of the expected names. The other one is its overseas
  // counterpart.
  const alike = Object.values(items).filter(({ icon, type }) => icon === token.icon && type === token.type);
  expect(alike.map(({ name }) => texts[name])).toEqual(['云符', '云符（海外）']);
});
