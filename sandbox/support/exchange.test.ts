/*
 * Tests the exchange of pieces between three members of a guild. Offers are published by calling
 * `offerPieces` in the owner's context, and are accepted or withdrawn by requests. The item counts
 * and the pushed messages then show that both sides of an exchange agree.
 */
import { beforeEach, expect, test } from 'vitest';
import { startGuild, type TestGuild } from '../alliance/testGuild';
import type { TestPlayer } from '../testing/TestPlayer';
import { offerPieces } from '.';

/** Arbitrary items. */
const [WANTED, GIVEN, OTHER] = [6, 7, 2];
let all: TestGuild;
let [ann, ben, cat]: TestPlayer[] = [];

beforeEach(async () => {
  all = await startGuild();
  [ann, ben, cat] = all.players;
  // Clears the three items, so that the counts compared later come from the exchange alone.
  for (const who of all.players) hold(who, { [WANTED]: 0, [GIVEN]: 0, [OTHER]: 0 });
  hold(ann, { [GIVEN]: 1, [OTHER]: 1 });
});

const hold = (who: TestPlayer, items: Record<number, number>) =>
  all.server.step(who.player.id, ({ player }) => void Object.assign(player.items, items));

const offer = (who: TestPlayer, pieces: number[]) =>
  all.server.step(who.player.id, (context) => offerPieces(context, WANTED, pieces));
const has = ({ player }: TestPlayer) => [WANTED, GIVEN, OTHER].map((id) => player.items[id] ?? 0);
const take = (who: TestPlayer, uid: number, chooseId: number) =>
  who.ask('guildExchange', { uid, itemId: WANTED, chooseId });

test('members exchange pieces, and no piece is lost or duplicated', () => {
  expect(() => offer(ben, [GIVEN])).toThrow('道具不足');
  // The repeated piece is dropped: the published offer lists each one once.
  offer(ann, [GIVEN, OTHER, GIVEN]);
  expect(() => offer(ann, [GIVEN])).toThrow('你已有一份交换');
  const { exchange } = ben.pushed('guildExchangeNew')[0];
  expect(exchange).toMatchObject({ itemId: WANTED, exchanges: [GIVEN, OTHER], summary: { name: 'ann001' } });
  const { uid } = exchange;

  expect(() => take(ben, uid, GIVEN), 'the player does not own the wanted piece').toThrow('道具不足');
  for (const who of [ben, cat]) hold(who, { [WANTED]: 1 });
  expect(() => take(ben, uid, WANTED)).toThrow('无法交换');
  // An offer reserves nothing, so its owner can use up a piece in the meantime. The other offered
  // piece can still be chosen.
  hold(ann, { [GIVEN]: 0 });
  expect(() => take(ben, uid, GIVEN)).toThrow('对方已用掉这种碎片');
  expect(take(ben, uid, OTHER).rewardInfo.items).toEqual([{ id: OTHER, count: 1 }]);
  // Ann gave OTHER for WANTED, and Ben the reverse.
  expect([has(ann), has(ben)]).toEqual([
    [1, 0, 0],
    [0, 0, 1],
  ]);
  expect(() => take(cat, uid, GIVEN), 'another player was faster').toThrow('这份交换已经不在了');
  // The refused request has not cost Cat her piece.
  expect(has(cat)).toEqual([1, 0, 0]);
  expect(cat.pushed('guildExchangeGone')).toEqual([{ uid }]);
});

test('an offer ends when its owner withdraws it or leaves the guild', () => {
  offer(ann, [GIVEN]);
  ann.ask('guildExchangeCancel');
  expect(all.guild.offers).toEqual([]);
  // Ben needs the piece first, as offering one he lacks is refused.
  hold(ben, { [GIVEN]: 1 });
  offer(ben, [GIVEN]);
  ben.ask('guildLeave');
  expect(all.guild.offers).toEqual([]);
});
