/*
 * Checks which replies are sent again after a player's connection was lost. Replies are kept by
 * player and page: a page first calls `resume`, and a later `resume` with the numbers it still
 * misses returns them. Most cases use `Replies` alone; the one about a failed step runs a whole
 * server.
 */
import { expect, test, vi } from 'vitest';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { Replies } from './Replies';
import { Server } from './Server';

const [PAGE, OTHER_PAGE] = [1, 2];

test('lost replies are repeated in order until they arrive, but only to the page that has asked', () => {
  const replies = new Replies();
  const resume = (page: number, ...unanswered: unknown[]) =>
    replies.resume('me', page, unanswered).map(({ msgUid }) => msgUid);
  resume(PAGE);
  for (const msgUid of [1, 2, 3, 4]) replies.keep('me', { tag: 7, msgUid });
  // The result follows the order of keeping, not that of asking, and 9 was never kept. As 1 and 3
  // are not listed, they count as arrived, so the next call no longer finds 1.
  expect(resume(PAGE, 4, 2, 9)).toEqual([2, 4]);
  expect(resume(PAGE, 4, 1), 'the connection was lost again; the first reply had arrived').toEqual([4]);
  expect(resume(OTHER_PAGE, 4)).toEqual([]);
  expect(replies.resume('me', OTHER_PAGE, undefined), 'an older client').toEqual([]);
});

test('rewards that came as pushes are repeated with their reply', () => {
  const replies = new Replies();
  replies.resume('me', PAGE, []);
  const reward = { tag: 8, msgUid: 0, data: { rewardInfo: { items: [] } } };
  const reply = { tag: 7, msgUid: 1 };
  // The reply is in its own list of packets too, yet must come back once. The push without
  // `rewardInfo` is dropped.
  replies.keep('me', reply, [reward, { tag: 9, msgUid: 0, data: {} }, reply]);
  expect(replies.resume('me', PAGE, [1])).toEqual([reward, reply]);
});

test('rewards of a step that could not be stored are not repeated', async () => {
  const server = new Server({ features });
  const account = await server.accounts.create('wanderer', 'secret1');
  const enter = (unanswered: number[]): TestPlayer => {
    const player = new TestPlayer(server);
    const userToken = server.accounts.startSession(account);
    player.ask('checkAccount', {
      userid: account.id,
      userToken,
      serverid: server.newestWorld.id,
      page: PAGE,
      unanswered,
    });
    return player;
  };
  const me = enter([]);
  // Gives the request a reward that can be lost.
  server.features.push({ answered: ({ push }) => push('dungeonBoxReward', { rewardInfo: {} }) });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Fails a single call, on this connection only; the later login gets a new one.
  vi.spyOn(me.connection, 'packets').mockImplementationOnce(() => {
    throw new Error('disk I/O error');
  });
  expect(() => me.ask('hostName', { name: '云中客' })).toThrow();
  me.leave();
  expect(enter([2]).pushed('dungeonBoxReward')).toEqual([]);
});

test('only a few replies are kept', () => {
  const replies = new Replies();
  replies.resume('me', PAGE, []);
  const all = Array.from({ length: 100 }, (_, msgUid) => msgUid);
  for (const msgUid of all) replies.keep('me', { tag: 7, msgUid });
  // Of 0 to 99, the last twenty remain: 80 to 99.
  expect(replies.resume('me', PAGE, all).map(({ msgUid }) => msgUid)).toEqual(all.slice(-20));
});
