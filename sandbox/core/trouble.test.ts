/*
 * Tests the simulated network trouble: the delay line on a fake clock, and the configured failures
 * on a real server, from setting them to ending them by console.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { packMessage, unpackReply } from '../../src/net/protocol/envelope';
import { HttpId } from '../../src/net/protocol/messages';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { Server } from './Server';
import { lateLine } from './trouble';

afterEach(() => vi.useRealTimers());

test('delayed messages keep their order, also when the delay becomes shorter', () => {
  vi.useFakeTimers();
  let delay = 150;
  const heard: number[] = [];
  const late = lateLine(() => delay);
  for (let i = 0; i < 20; i++) late(() => heard.push(i));
  vi.advanceTimersByTime(149);
  expect(heard).toEqual([]);
  delay = 0;
  // The delay is now 0, but others still wait, so this one has to queue. Its timer fires first and
  // releases the oldest callback, number 0, not number 20.
  late(() => heard.push(20));
  vi.advanceTimersByTime(151);
  late(() => heard.push(21));
  expect(heard).toEqual(Array.from({ length: 22 }, (_, i) => i));
});

test('messages fail as configured until a console command ends the fault', async () => {
  const server = new Server({ features });
  const me = await TestPlayer.enter(server);
  server.accounts.get(me.player.account)!.isGM = true;
  me.ask('gmLine', { cmd: 'trouble hostName silent' });
  expect(me.ask('hostName', { name: '云中客' })).toBeUndefined();
  server.trouble = { hostName: 7, all: 'refused' };
  expect(me.ask('hostName', { name: '云中客' })).toEqual({ result: 7 });
  expect(() => me.ask('boxReward')).toThrow('服务器繁忙');
  expect(unpackReply(await server.http.answer(packMessage(HttpId.params, { keyList: [] })))).toMatchObject({ ret: 1 });
  // The name is still empty, so the failed requests had not renamed the player behind the
  // simulated reply.
  expect(me.player.name).toBe('');
  for (const name of ['hostName', 'all']) me.ask('gmLine', { cmd: `trouble ${name} off` });
  expect(me.ask('hostName', { name: '云中客' })).toEqual({ result: 0, name: '云中客' });
});
