/*
 * Tests the homeland through a server running in the same process, with its clock moved by hand.
 * Each test unlocks the system directly on the player's record and then runs the 'entered' step
 * for it. They cover blessings, production across an upgrade, visitors during an absence and the
 * limits of the message board.
 */
import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { TREE } from '../../src/modes/homeland/HomelandConst';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

test('others see a blessing until midnight', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');
  const seen = () => me.ask('playerDetail', { playerId: me.player.id }).homeland;
  expect(seen()).toEqual({ lv: me.player.home.lv });
  me.player.home.buildingLv[TREE] ??= 1;
  me.ask('homePray', { free: 1 });
  expect(Object.keys(seen().attrs).length).toBeGreaterThan(0);
  // A full day crosses a midnight at whatever time the test starts.
  server.advance(24 * 3_600_000);
  server.game.tick();
  expect(seen()).toEqual({ lv: me.player.home.lv });
  server.close();
});

test('a building produces at its new level from the end of the upgrade, also while the player is away', async () => {
  // The milliseconds between two steps would count as production.
  const now = Date.now();
  const server = startInProcess({ tables: builtTables(), now: () => now });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');
  const HOUR = 3_600_000;
  const { home } = me.player;
  const [{ id }] = home.collects;
  // Sets the level and empties the stock first, so the result covers these hours alone.
  const stockAfter = (level: number, hours: number): number => {
    home.buildingLv[id] = level;
    Object.assign(home.collects[0], { count: 0, collectTime: server.now() });
    server.advance(hours * HOUR);
    me.ask('homeUpgrades');
    return me.ask('homeCollect', { id }).reward[0].count;
  };
  const [old, fresh] = [stockAfter(1, 1), stockAfter(2, 2)];
  // The upgrade ends after one of the three hours, so the stock must be one hour at level 1 plus
  // two hours at level 2, the two amounts measured above.
  home.collects[0].upgradeTime = server.now() + HOUR;
  expect(stockAfter(1, 3)).toBe(old + fresh);
  server.close();
});

test('visitors also come while the player is away, until the home is full', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');
  me.leave();
  server.advance(40 * 24 * 3_600_000);
  await TestPlayer.enter(server);
  // The absence is simulated in one jump, so the visitors must be made up for in these few ticks.
  for (let second = 0; second < 9; second++) server.game.tick();
  expect(Object.keys(server.players.get(me.player.id)!.home.visitorMap)).toHaveLength(4);
  server.close();
});

test('a visitor cannot fill the message board of a home', async () => {
  const server = startInProcess({ tables: builtTables() });
  const [owner, first, second] = [
    await TestPlayer.enter(server, 'a'),
    await TestPlayer.enter(server, 'b'),
    await TestPlayer.enter(server, 'c'),
  ];
  for (const { player } of [owner, first, second]) {
    player.unlock.unlocked.push(System.Homeland, System.HomelandMessages);
    server.attemptEach(player.id, 'entered');
  }
  const write = (who: TestPlayer, content: string) => who.ask('homeMessage', { playerId: owner.player.id, content });
  write(first, '你好');
  for (let i = 0; i < 9; i++) {
    // A second between messages is enough to be allowed; the one after the loop follows without a
    // pause and is refused.
    server.advance(1000);
    write(second, `你好${i}`);
  }
  expect(() => write(second, '你好')).toThrow('说得太快了');
  // Of the second visitor's nine messages only the last five remain, while the single one of the
  // first visitor is not pushed out.
  expect(owner.player.home.board.records.map(({ msg }) => msg)).toEqual([
    '你好',
    ...[4, 5, 6, 7, 8].map((i) => `你好${i}`),
  ]);
  server.close();
});
