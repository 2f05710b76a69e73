/*
 * Plays piece exchanges between a player and bots in both directions: first a bot accepts the
 * player's offer, then the player takes up an offer by a bot. In between, the daily limit is
 * reached by filling in records.
 */
import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { startGuild } from '../alliance/testGuild';

const [POT, BAMBOO, TABLE] = [181_002, 181_003, 181_005];
const HOUR = 3_600_000;

test('bots offer pieces and accept an offer, until the daily exchanges are used up', async () => {
  const all = await startGuild();
  const [, ben] = all.players;
  ben.ask('guildLeave');
  all.sleep(HOUR);
  const { id } = ben.ask('guildList').guilds.find(({ name }: { name: string }) => name === '听雨轩');
  ben.ask('guildApply', { id });
  all.server.step(ben.player.id, ({ player }) => {
    player.unlock.unlocked.push(System.Homeland);
    Object.assign(player.items, { [POT]: 20, [BAMBOO]: 0, [TABLE]: 0 });
  });
  // The home is made by `entered`, so the system has to be unlocked before it runs.
  all.server.attemptEach(ben.player.id, 'entered');
  const own = (piece: number): number => ben.player.items[piece] ?? 0;

  ben.ask('homeOffer', { itemId: BAMBOO, exchanges: [POT] });
  all.pass(400);
  expect([own(POT), own(BAMBOO)], 'a bot has accepted the offer').toEqual([19, 1]);
  expect(ben.player.home.exchangeRecords).toMatchObject([{ itemId: POT, exchangeId: BAMBOO }]);

  const offers = ben.pushed('guildExchangeNew').map(({ exchange }) => exchange);
  // A fitting offer comes from someone else and asks for a piece that the player has.
  const theirs = offers.find(({ summary, itemId }) => summary.dbid !== ben.player.id && own(itemId) > 0);
  expect(theirs, 'bots offer an exchange for a piece that the player owns').toBeDefined();
  const take = () => ben.ask('guildExchange', { ...theirs, chooseId: theirs.exchanges[0] });
  const before = own(theirs.exchanges[0]);
  const [done] = ben.player.home.exchangeRecords;
  // Copies of a record made moments ago carry its time, so five of them use up the daily limit
  // without five exchanges.
  ben.player.home.exchangeRecords = Array.from({ length: 5 }, () => ({ ...done }));
  expect(take).toThrow('今日交换次数已用完');
  ben.player.home.exchangeRecords = [];
  take();
  expect(own(theirs.exchanges[0])).toBe(before + 1);
});
