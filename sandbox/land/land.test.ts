/*
 * Checks the farm on a server in the same process, with the built tables. Each test unlocks the
 * farm directly in the player's record and then runs `entered` again, since the farm was still
 * locked at the real login. Where chance matters, a fixed seed makes the results repeatable.
 */
import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { Building, FarmAttr, FarmItem } from '../../src/modes/land/rules';
import { Card } from '../../src/shop/shop/rows';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { attributeOf } from './record';
import { chooseNeighbors, letThievesCome } from './steal';

// One farmer has buildings of level 4, the other has level 3 with upgrades that end during the
// absence. After two days, both must have been given the same number of daily seeds.
test('a building that is finished while the player is away already adds seeds on the day of his return', async () => {
  const server = startInProcess({ tables: builtTables() });
  const seeds: number[] = [];
  for (const isLate of [false, true]) {
    const me = await TestPlayer.enter(server, `farmer${isLate}`);
    me.player.unlock.unlocked.push(System.Farm);
    server.attemptEach(me.player.id, 'entered');
    const { land, id } = me.player;
    for (const type of [Building.Scarecrow, Building.Well, Building.House]) {
      land.buildLv[type] = isLate ? 3 : 4;
      if (isLate) land.buildUpgrade[type] = server.now() + 1;
    }
    me.leave();
    server.advance(2 * DAY);
    await TestPlayer.enter(server, `farmer${isLate}`);
    seeds.push(server.players.get(id)!.items[FarmItem.DailySeed]);
  }
  expect(seeds[1]).toBe(seeds[0]);
  server.close();
});

// Three choices of two among five others have six places. A choice that sticks to the same pair
// would meet only 2, so more than 3 shows that the neighbors change.
test('all farmers of a server meet each other, two at a time', async () => {
  const server = startInProcess({ tables: builtTables(), random: chanceFrom(1) });
  const farmers = [];
  for (const name of ['a', 'b', 'c', 'd', 'e', 'f']) {
    const one = await TestPlayer.enter(server, `farmer-${name}`);
    one.player.unlock.unlocked.push(System.Farm);
    server.attemptEach(one.player.id, 'entered');
    farmers.push(one);
  }
  const [me, ...others] = farmers;
  const ids = others.map(({ player }) => player.id);
  const met = new Set<string>();
  for (let times = 0; times < 3; times++) {
    server.step(me.player.id, chooseNeighbors);
    const players = me.player.land.neighbors.filter((id) => ids.includes(id));
    expect(players).toHaveLength(2);
    for (const id of players) met.add(id);
  }
  expect(met.size).toBeGreaterThan(3);
  server.close();
});

test('small harvest bonuses and the returned part of single stolen units count on average', async () => {
  const FUNGUS = 39;
  const server = startInProcess({ tables: builtTables(), random: chanceFrom(1) });
  const me = await TestPlayer.enter(server, 'farmer');
  me.player.unlock.unlocked.push(System.Farm);
  server.attemptEach(me.player.id, 'entered');
  const grow = (): void =>
    server.step(me.player.id, ({ player: { land }, now }) => {
      // The crop is ripe at once, and the number serves both as crop and as item id.
      Object.assign(land.blocks[0], { rewardId: FUNGUS, curCount: 8, finishTime: now });
    });
  const amount = (): number => me.player.items[FUNGUS] ?? 0;
  const TIMES = 200;
  const harvestAll = (): number => {
    const before = amount();
    for (let i = 0; i < TIMES; i++) {
      grow();
      me.ask('landHarvest');
    }
    // The average must be near 8.24. Dropping the fraction would give 8, which is 0.24 off and
    // outside the tolerance of 0.15.
    return (amount() - before) / TIMES;
  };
  // The first level of the house adds 3 %, the card another 20 %.
  expect(Math.abs(harvestAll() - 8 * 1.03)).toBeLessThan(0.15);
  me.player.cards[Card.Land] = { expireTime: server.now() + DAY } as never;
  expect(Math.abs(harvestAll() - 8 * 1.23)).toBeLessThan(0.15);

  let stolen = 0;
  for (let i = 0; i < TIMES; i++)
    server.step(me.player.id, (context) => {
      const { land } = context.player;
      Object.assign(land.blocks[0], { rewardId: FUNGUS, curCount: 8, finishTime: 0 });
      // Makes a thief due at once. What he takes shows as the drop from 8 units.
      land.nextThief = 0;
      letThievesCome(context);
      stolen += 8 - land.blocks[0].curCount;
    });
  const returned = me.player.land.cacheRecover.find(({ id }) => id === FUNGUS)!.count;
  server.step(me.player.id, (context) => expect(attributeOf(context, FarmAttr.Recovery)).toBe(5000));
  expect(stolen).toBeGreaterThan(TIMES);
  // A recovery of 5000 stands for half. If the halves of single units were rounded down, the share
  // would fall far below 0.5.
  expect(Math.abs(returned / stolen - 0.5)).toBeLessThan(0.2);
  server.close();
});
