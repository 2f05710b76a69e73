/*
 * Plays a chain of packs with two players, one who pays for the second step and one who doesn't,
 * and lets the offer run out while both are away. Both then enter again, and the letters in their
 * mail show whether the free steps behind the payment were delivered.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const [CHAIN, SECOND] = [1, 13_000_102];

test('after the end of a chain of packs, the free ones that a payment has opened arrive by mail, also if the player was away', async () => {
  const server = startInProcess({ tables: builtTables() });
  const enter = async (name: string, buys: boolean): Promise<TestPlayer> => {
    const one = await TestPlayer.enter(server, name);
    one.player.level = 12;
    // The next request brings the offer.
    one.ask('readMail', { handles: [] });
    // Taking step 1 makes the paid step current. A payment advances a chain only if its current
    // step sells the entry, so this must come first.
    one.ask('chainPackReward', { id: CHAIN, index: 1 });
    if (buys) one.ask('gmLine', { cmd: `rechargeself ${SECOND}` });
    one.leave();
    return one;
  };
  await enter('buyer', true);
  await enter('guest', false);
  // Long enough for the offer to end while nobody is playing.
  server.advance(4 * DAY);
  const gifts = async (name: string) => {
    const { player } = await TestPlayer.enter(server, name);
    server.advance(1000);
    server.advance(1000);
    return player.mail.letters.filter(({ title }) => title === '连环礼包').map(({ rewardData }) => rewardData);
  };
  const opened = [
    { id: Item.Haste, count: 5 },
    { id: Item.Jade, count: 30 },
    { id: Item.Gold, count: 2000 },
  ];
  // The buyer has exactly one letter, whose goods may come in any order; the guest has none.
  expect([await gifts('buyer'), await gifts('guest')]).toEqual([[expect.arrayContaining(opened)], []]);
});
