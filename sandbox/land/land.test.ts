import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { Building, FarmItem } from '../../src/modes/land/rules';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { chooseNeighbors } from './steal';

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
