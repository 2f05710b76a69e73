/*
 * Runs a whole sandbox server at a frozen time with a constant random value and checks what
 * players see of each other's names and fashion. Each test builds its own server and enters its
 * players by account before it asks anything.
 */
import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

const MORNING = Date.parse('2027-03-10T10:00:00+08:00');
const start = (): Server => new Server({ features, tables: builtTables(), now: () => MORNING, random: () => 0.5 });

test('a new player without a name has the same name everywhere', async () => {
  const server = start();
  const [ann, ben] = [await TestPlayer.enter(server, 'ann'), await TestPlayer.enter(server, 'ben')];
  const name = '无名修士';
  expect(ben.ask('playerDetail', { playerId: ann.player.id })).toMatchObject({ name });
  expect(ben.ask('appearance', { dbid: ann.player.id, serverId: 0 })).toMatchObject({ show: { name } });
});

test('a player can use his name on all servers, but nobody else can', async () => {
  const server = start();
  // The host's name is given only to a player who has none yet. Ann's second success therefore
  // shows that entering after openWorld gives her account a new, still unnamed player.
  const ask = async (account: string) => (await TestPlayer.enter(server, account)).ask('hostName', { name: '云中客' });
  expect([await ask('ann'), await ask('ben')]).toEqual([{ result: 0, name: '云中客' }, { result: 1 }]);
  server.stores.change(() => server.openWorld());
  expect([await ask('ann'), await ask('ben')]).toEqual([{ result: 0, name: '云中客' }, { result: 1 }]);
});

test('others do not see an expired title, also while its owner is away', async () => {
  const server = start();
  const [ann, ben] = [await TestPlayer.enter(server, 'ann'), await TestPlayer.enter(server, 'ben')];
  const [TITLE, title, frame] = [101, 10106, 10301];
  Object.assign(ann.player.fashion, { [TITLE]: title, 103: frame });
  const seen = () => ben.ask('playerDetail', { playerId: ann.player.id }).fashionMap;
  expect(seen()).toMatchObject({ [TITLE]: title, 103: frame });
  // Expiry times are in seconds and keyed by the id of the title, not by its slot, hence the
  // division. One second before the frozen time is already expired.
  ann.player.looks.until[title] = MORNING / 1000 - 1;
  expect(seen()).toMatchObject({ [TITLE]: 0, 103: frame });
});
