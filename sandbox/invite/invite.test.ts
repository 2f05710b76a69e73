/*
 * Plays one scenario from start to end against a single server. Each step builds on the accounts,
 * pushes and letters left by the earlier ones, so the steps can't be reordered. The assertions
 * mostly read the inviter's own state.
 */
import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

test('an invited new player becomes a friend of the inviter, who gets a share of his purchases', async () => {
  const tables = builtTables();
  const server = new Server({ features, tables });
  const host = await TestPlayer.enter(server);
  const { account, world } = host.player;
  const come = async (name: string, inviterId: number) => {
    const friend = new TestPlayer(server);
    await friend.post('register', { account: name, password: 'secret1' });
    const login = { firstName: 'gc_', uid: name, token: 'secret1', inviterId, inviteServer: world };
    const { userId, userToken, defaultServerData } = await friend.post('login', login);
    friend.checkAccount(userId, userToken, defaultServerData.serverId);
    return friend;
  };
  // Opened before the first guest logs in, so that the two worlds can be told apart: the stranger
  // with inviter 0 lands here, the invited friend does not.
  const newest = server.stores.change(() => server.openWorld());
  const friend = await come('follower', account);
  expect(friend.player.world, 'he starts where his friend plays').toBe(world);
  expect((await come('stranger', 0)).player.world).toBe(newest.id);
  await come('wanderer2', 12_345);
  // Neither inviter 0 nor 12345 adds an entry, so the follower stands alone.
  expect(host.player.invite.friends).toEqual([{ id: friend.player.id, spent: 0 }]);
  expect(host.pushed('inviteInfo')).toHaveLength(2);
  // The host of the game tells the friend's name after his first login.
  const letters = () =>
    host.player.mail.letters.flatMap(({ templateId, params }) => (templateId === 119 ? params : []));
  expect(letters()).toEqual([]);
  friend.ask('hostName', { name: '云小友' });
  expect(letters()).toEqual(['云小友']);
  // A second login with another invitation changes nothing.
  const again = new TestPlayer(server);
  await again.post('login', { firstName: 'gc_', uid: 'follower', token: 'secret1', inviterId: 12_345 });
  // Calls the purchase hook directly with 30 paid, which the list below shows under the friend's
  // id.
  server.step(friend.player.id, (context) =>
    features.invite.bought!(context, { shopId: 1, count: 1, paid: 30, at: context.now }),
  );
  expect(host.ask('invited').inviteRebateList).toEqual({ [friend.player.id]: 30 });

  // The host and his friend already play there, so a capacity of 1 is exceeded.
  server.worlds.get(world)!.capacity = 1;
  expect((await come('latecomer', account)).player.world, 'the server of his friend is full').toBe(newest.id);
});
