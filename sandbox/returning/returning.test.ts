import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { movingTo } from '.';

const EVENT = 5601;

test('a returning player can start again on another server and receives a gift there once', async () => {
  const tables = builtTables();
  const server = startInProcess({ tables });
  const old = await TestPlayer.enter(server);
  const account = { id: old.player.account };
  server.accounts.get(account.id)!.isGM = true;
  expect(() => old.ask('returnMove', { id: EVENT })).toThrow();
  old.ask('gmLine', { cmd: 'level 20' });
  old.ask('gmLine', { cmd: 'return 10' });
  expect(movingTo(server, account)).toBeUndefined();
  const { serverId } = old.ask('returnMove', { id: EVENT });
  // A repeated request gives the same answer, in case the first one was lost.
  expect(old.ask('returnMove', { id: EVENT })).toEqual({ serverId });
  expect([server.worlds.values().length, movingTo(server, account)?.id]).toEqual([2, serverId]);
  expect(() => old.ask('returnWelcome')).toThrow();
  const login = await old.post('login', { firstName: 'gc_', uid: 'wanderer', token: 'secret1' });
  expect(login.defaultServerData.serverId).toBe(serverId);

  const anew = await TestPlayer.enter(server);
  const told = () => anew.pushed('playerInfo').at(-1).returnInfo;
  expect([anew.player.world, told(), movingTo(server, account)]).toEqual([serverId, { isExpected: true }, undefined]);
  expect(anew.ask('returnWelcome').rewardInfo.items).toEqual(tables.ActivityBaseConfig.activity56New);
  expect(() => anew.ask('returnWelcome')).toThrow();
});
