/*
 * Tests the item rules through a real `Server` with small tables made for the purpose, so that
 * each expected number can be worked out by hand. `begin` enters a player and returns `step`,
 * which runs code on the server and then applies the pushed changes to `shown`, the counts as a
 * client would know them. Comparing `shown` with the player's own record reveals changes that were
 * not sent. Reading a kind of message with `pushed` uses it up, so a later read returns only newer
 * ones.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { LimitType } from '../../src/shop/shop/rows';
import type { Context } from '../core/Context';
import type { Feature } from '../core/Feature';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { countOf, give, type Stack, take } from './counts';

const NOON = Date.parse('2025-03-05T12:00:00+08:00');
const MINUTE = 60_000;
const ENERGY = 24;

/**
 * The position of a reward in the box matters: requests choose by index, so 0 is the hat, 1 the
 * gold and 2 the item with `canGetDay`.
 */
const [BOX, ELIXIR, HAT, LATER] = [901, 902, 903, 904];
const tables = {
  AssetsConfig: {
    [HAT]: { type: 10 },
    [LATER]: { type: 1, canGetDay: 9 },
    [BOX]: { price: { id: Item.Gold, count: 7 } },
  },
  AssetsUseConfig: {
    [BOX]: { type: 101, rewards: [HAT, Item.Gold, LATER].map((id) => ({ id, count: 1 })) },
    [ELIXIR]: { type: 103, attrs: { 1: 5 }, limit: 3, limitType: LimitType.Once },
  },
  AssetsRefreshConfig: { [ENERGY]: { countMax: 5, time: 60 } },
  RoleLevelConfig: { 1: { exp: 10 }, 2: { exp: 20 }, 3: { exp: 30 } },
  ConstConfig: {
    desktopReward: [{ id: Item.Gold, count: 50 }],
    fbRewards: { 1: [{ id: Item.Gold, count: 3 }], 3: [{ id: Item.Gold, count: 4 }] },
    fbShareCount: 2,
    tiktokDesktopReward: {
      1: [{ id: Item.Gold, count: 1 }],
      2: [{ id: Item.Gold, count: 2 }],
      7: [{ id: Item.Gold, count: 7 }],
    },
  },
};

async function begin() {
  // The clock starts at a fixed time and moves only through `server.advance`, which makes the
  // expected timestamps exact.
  const server = new Server({ features, tables, now: () => NOON });
  const player = await TestPlayer.enter(server);
  const [{ items }] = player.pushed('items');
  /** Item counts according to the messages that the client received. */
  const shown = new Map<number, number>(items.map(({ id, count }: Stack) => [id, count]));
  // Reads the `itemChange` messages after the step, so a test cannot find them again with
  // `pushed`.
  const step = (run: (context: Context) => void): void => {
    server.step(player.player.id, run);
    for (const { items } of player.pushed('itemChange'))
      for (const { id, count } of items) shown.set(id, (shown.get(id) ?? 0) + count);
  };
  return { server, player, shown, step };
}

test('costs that cannot be paid in full take nothing, also when they list an item twice', async () => {
  const { player, step } = await begin();
  const gold = player.player.items[Item.Gold];
  // Each half is affordable alone, but both cost two more than the player has. This fails only if
  // `take` adds up entries with the same id before it checks them.
  const half = { id: Item.Gold, count: gold / 2 + 1 };
  expect(() => step((context) => take(context, [half, half]))).toThrow('道具不足');
  // Here the gold suffices and the second item is missing. The gold must stay, so every cost is
  // checked before the first one is taken.
  expect(() => step((context) => take(context, [half, { id: 999, count: 1 }]))).toThrow('道具不足');
  expect(player.player.items[Item.Gold]).toBe(gold);
});

test('experience raises the level up to the highest one', async () => {
  const { player, step, shown } = await begin();
  // Level 1 uses 10 and level 2 uses 20 of the 35, which leaves 5 at level 3.
  step((context) => give(context, [{ id: Item.Experience, count: 35 }]));
  expect(player.pushed('playerLevel')).toEqual([{ level: 3, exp: 5 }]);
  // `itemChange` carries the full amount received. What the level-ups used is told only by
  // `playerLevel`, with the remaining experience.
  expect(shown.get(Item.Experience)).toBe(35);
  step((context) => give(context, [{ id: Item.Experience, count: 100 }]));
  // There is no row for level 4, so 5 + 100 stays as experience and no `playerLevel` is sent.
  expect([player.pushed('playerLevel'), player.player.level, player.player.items[Item.Experience]]).toEqual([
    [],
    3,
    105,
  ]);
});

test('items stored as records are created by their feature, or sent by letter if it has no room', async () => {
  const [DOVE, BIRD] = [905, 999];
  const nests: number[] = [];
  const doves: Feature = {
    arrivals: {
      [BIRD](_context, id, count) {
        // All or nothing: the first two doves fill the room, and the next two are refused as a
        // whole, which makes `give` send them by letter.
        if (nests.length + count > 2) return undefined;
        nests.push(...Array<number>(count).fill(id));
        return { pets: [{ id }] };
      },
    },
  };
  const AssetsConfig = { ...tables.AssetsConfig, [DOVE]: { type: BIRD } };
  const server = new Server({ features: { ...features, doves }, tables: { ...tables, AssetsConfig } });
  const { player } = await TestPlayer.enter(server);
  const gift = [DOVE, Item.Gold].map((id) => ({ id, count: 2 }));
  const rewards: unknown[] = [];
  for (let i = 0; i < 2; i++) server.step(player.id, (context) => rewards.push(give(context, gift)));
  expect(rewards).toEqual([{ pets: [{ id: DOVE }], items: [gift[1]] }, { items: [gift[1]] }]);
  // Doves never show up in `items`, because their maker returns no `items` for them. The gold of
  // the second gift still arrives directly, so the letter holds doves only.
  expect([player.items[DOVE], player.mail.letters.map(({ rewardData }) => rewardData)]).toEqual([
    undefined,
    [[gift[0]]],
  ]);
});

test('energy regenerates up to its limit, and the client computes the same count', async () => {
  const { server, player, step, shown } = await begin();
  const count = () => {
    let now = 0;
    step((context) => {
      now = countOf(context, ENERGY);
    });
    return now;
  };
  // A new player starts full, so the ten minutes that follow add nothing and the first period
  // begins when energy is taken.
  expect(count()).toBe(5);
  server.advance(10 * MINUTE);
  step((context) => take(context, [{ id: ENERGY, count: 4 }]));
  expect(player.pushed('itemTimes')).toEqual([{ timeRecords: { [ENERGY]: NOON + 10 * MINUTE } }]);
  // One unit takes 60 seconds, so 2.5 minutes add two to the one that is left. `since` moves on by
  // two whole periods, to minute 12, and the half minute still counts towards the next unit.
  server.advance(2.5 * MINUTE);
  expect(count()).toBe(3);
  step((context) => take(context, [{ id: ENERGY, count: 1 }]));
  // The message includes the two regenerated items. A third is partly regenerated.
  expect([shown.get(ENERGY), player.pushed('itemTimes')]).toEqual([
    2,
    [{ timeRecords: { [ENERGY]: NOON + 12 * MINUTE } }],
  ]);
  // Only three units are missing, so the count stops at 5 and `since` becomes 0.
  server.advance(60 * MINUTE);
  expect(count()).toBe(5);
  const again = await TestPlayer.enter(server);
  const [{ items, timeRecords }] = again.pushed('items');
  expect([items.find(({ id }: Stack) => id === ENERGY).count, timeRecords]).toEqual([5, { [ENERGY]: 0 }]);
});

test('each reward of the host is given once, also after repeated requests', async () => {
  const { server, player } = await begin();
  const claim = (id: number): Stack[] => player.ask('itemReward', { id }).rewardInfo.items;
  const [DESKTOP, DAY, SIGN_IN] = [-3, -12, -14];
  expect([claim(DESKTOP), claim(DESKTOP)]).toEqual([[{ id: Item.Gold, count: 50 }], []]);
  expect(claim(DAY)).toEqual([]);
  const days: number[] = [];
  // Signing in and claiming twice a day must count once. The table has rewards for days 1, 2 and
  // 7, so days 8 and 9 add nothing.
  for (let day = 1; day <= 9; day++) {
    for (const id of [SIGN_IN, SIGN_IN]) claim(id);
    days.push(...[claim(DAY), claim(DAY)].flat().map(({ count }) => count));
    server.advance(24 * 60 * MINUTE);
  }
  expect(days).toEqual([1, 2, 7]);
  expect([player.player.items[DAY], player.player.items[SIGN_IN]]).toEqual([7, 7]);
  expect(() => claim(-999)).toThrow('没有这个奖励');
  // Type 1 pays once and type 3 twice, as `fbShareCount` is 2. Type 2 has no reward, and the text
  // '3' is not accepted as a number.
  const social = ['3', 1, 1, 2, 3, 3, 3].map((type) => {
    try {
      return player.ask('socialReward', { type }).rewardInfo.items[0].count;
    } catch {
      // Stands for a refusal as well as for an empty reward, where reading `items[0].count` throws
      // too.
      return 0;
    }
  });
  expect(social).toEqual([0, 3, 0, 0, 4, 4, 0]);
});

test('a choice box gives the chosen contents, and exactly one choice per box is accepted', async () => {
  const { player, step } = await begin();
  step((context) => give(context, [{ id: BOX, count: 5 }]));
  const pick = (count: number, selects: unknown) => player.ask('useItem', { index: BOX, count, selects });
  // In order: no choice, two choices for one box, a negative choice hidden in a correct sum, an
  // index outside the list, an item with `canGetDay` 9, two copies of a hat, more boxes than
  // owned, and no box at all.
  const refused: [number, unknown][] = [
    [1, null],
    [1, { 1: 2 }],
    [2, { 1: 3, 0: -1 }],
    [1, { 3: 1 }],
    [1, { 2: 1 }],
    [2, { 0: 2 }],
    [6, { 1: 6 }],
    [0, {}],
  ];
  for (const [count, selects] of refused)
    expect(() => pick(count, selects), JSON.stringify([count, selects])).toThrow();
  // A refused request must not use up boxes.
  expect(player.player.items[BOX]).toBe(5);
  expect(pick(3, { 0: 1, 1: 2 }).rewardInfo).toEqual({
    fashion: [{ id: HAT, status: 0 }],
    items: [{ id: Item.Gold, count: 2 }],
  });
  // The two remaining boxes are sold below, which also shows that this refusal cost none.
  expect(() => pick(1, { 0: 1 }), 'the player already owns the hat').toThrow();
  const gold = player.player.items[Item.Gold];
  player.ask('saleItem', { id: BOX, count: 2 });
  expect(() => player.ask('saleItem', { id: BOX, count: 1 })).toThrow();
  // Two boxes at 7 gold each.
  expect([player.player.items[BOX], player.player.items[Item.Gold] - gold]).toEqual([0, 14]);
});

test('an elixir raises attributes permanently, up to its usage limit', async () => {
  const { server, player, step } = await begin();
  step((context) => give(context, [{ id: ELIXIR, count: 9 }]));
  const drink = (count: number) => player.ask('useItem', { index: ELIXIR, count, selects: null });
  drink(2);
  server.advance(2 * 24 * 60 * MINUTE);
  // Seven elixirs are left, so the usage limit is what refuses: 2 + 2 is more than 3. Two days
  // later the earlier uses still count.
  expect(() => drink(2)).toThrow();
  drink(1);
  // Each message holds the total so far, not the increase: 2 × 5, then 3 × 5.
  expect(player.pushed('otherAttributes')).toEqual([{ [ELIXIR]: { 1: 10 } }, { [ELIXIR]: { 1: 15 } }]);
  const again = await TestPlayer.enter(server);
  expect(again.pushed('playerInfo')[0].other_attr_info).toEqual({ [ELIXIR]: { 1: 15 } });
});
