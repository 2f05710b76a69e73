import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

test('a new player without a name has the same name everywhere', async () => {
  const tables = builtTables();
  const server = new Server({
    features,
    tables,
    now: () => Date.parse('2027-03-10T10:00:00+08:00'),
    random: () => 0.5,
  });
  const [ann, ben] = [await TestPlayer.enter(server, 'ann'), await TestPlayer.enter(server, 'ben')];
  const name = '无名修士';
  expect(ben.ask('playerDetail', { playerId: ann.player.id })).toMatchObject({ name });
  expect(ben.ask('appearance', { dbid: ann.player.id, serverId: 0 })).toMatchObject({ show: { name } });
});
