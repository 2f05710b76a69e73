/*
 * Plays absences through against an in-process server and compares what the returning player can
 * recover or claim with exact results. Two tests send the GM line `return 10`, which starts the
 * events without any time passing. The other two let the player leave, advance the server's clock
 * and enter again, so the events start from the real difference in days. Each test starts its own
 * server, so worlds, cards and used-up rewards do not carry over between tests.
 */
import { expect, test } from 'vitest';
import { FightType } from '../../src/battle/fight/fightKinds';
import { records } from '../../src/core/config/rows';
import { Item, System } from '../../src/core/ids';
import { Card } from '../../src/shop/shop/rows';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { movingTo } from '.';

/**
 * Activity ids: the first runs after a few missed days, the second after a long absence, when both
 * can run together.
 */
const [SHORT_EVENT, EVENT] = [5501, 5601];
/** Row of the recoverable gifts of the month card. */
const MONTH_CARD = 6;

test('a returning player can start again on another server and receives a gift there once', async () => {
  const tables = builtTables();
  const server = startInProcess({ tables });
  const old = await TestPlayer.enter(server);
  const account = { id: old.player.account };
  server.accounts.get(account.id)!.isGM = true;
  expect(() => old.ask('returnMove', { id: EVENT })).toThrow();
  old.ask('gmLine', { cmd: 'level 20' });
  old.ask('gmLine', { cmd: 'return 10' });
  // The events are running, but no target is stored until `returnMove` is asked.
  expect(movingTo(server, account)).toBeUndefined();
  const { serverId } = old.ask('returnMove', { id: EVENT });
  // A repeated request gives the same answer, in case the first one was lost.
  expect(old.ask('returnMove', { id: EVENT })).toEqual({ serverId });
  // The old character already lives in the newest world, so `returnMove` had to open a second one.
  expect([server.worlds.values().length, movingTo(server, account)?.id]).toEqual([2, serverId]);
  expect(() => old.ask('returnWelcome')).toThrow();
  // If a portal has logged in the player, the client selects the first one of his servers.
  expect((await old.post('serversOfPage', { pageId: -1 })).servers[0].serverId).toBe(serverId);
  const login = await old.post('login', { firstName: 'gc_', uid: 'wanderer', token: 'secret1' });
  expect(login.defaultServerData.serverId).toBe(serverId);

  const anew = await TestPlayer.enter(server);
  const told = () => anew.pushed('playerInfo').at(-1).returnInfo;
  // Entering creates a character in the target world. That ends the pending move, so `movingTo`
  // finds nothing, while the unclaimed gift makes `isExpected` true.
  expect([anew.player.world, told(), movingTo(server, account)]).toEqual([serverId, { isExpected: true }, undefined]);
  expect(anew.ask('returnWelcome').rewardInfo.items).toEqual(tables.ActivityBaseConfig.activity56New);
  expect(() => anew.ask('returnWelcome')).toThrow();

  // Back in the old world, he can start again once more.
  const next = old.ask('returnMove', { id: EVENT }).serverId;
  // The stored target now has a character, so it no longer counts as a pending move and another
  // world is opened.
  expect([next === serverId, movingTo(server, account)?.id]).toEqual([false, next]);
});

test('missed gifts of a month card can also be recovered if it has expired during the absence, but not if it had before', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const { id } = me.player;
  me.player.level = 20;
  const recovers = async (cardDays: number): Promise<boolean> => {
    // Relative to the day of leaving: 20 expires halfway through the 40 days, -1 has expired a day
    // before them.
    me.player.cards[Card.Month] = { expireTime: server.now() + cardDays * DAY, claimTime: 0 };
    me.leave();
    server.advance(40 * DAY);
    await TestPlayer.enter(server);
    // `missedBy` enters each recoverable gift with 0 recovered times, so the presence of the key
    // counts, not its value.
    return MONTH_CARD in server.players.get(id)!.activities[EVENT].records;
  };
  expect([await recovers(20), await recovers(-1)]).toEqual([true, false]);
  server.close();
});

test('gifts of cards that were missed for some days can be recovered, but only once after a long absence', async () => {
  const server = startInProcess({ tables: builtTables() });
  let me = await TestPlayer.enter(server);
  me.player.level = 20;
  const gifts = records(server.tables.Activity55Config![SHORT_EVENT]).filter(({ card }) => card === Card.Lifetime);
  const [{ recoverId: id, rewards }] = gifts;
  const jade = (): number => me.player.items[Item.Jade] ?? 0;
  const recovers = async (days: number): Promise<number> => {
    // Long enough to hold through all three absences, so only their length decides the result.
    me.player.cards[Card.Lifetime] = { expireTime: server.now() + 400 * DAY, claimTime: 0 };
    me.leave();
    // One day more than `days`, because neither the day of leaving nor that of returning is
    // missed: advancing by 3 days leaves 2 between them.
    server.advance((days + 1) * DAY);
    me = await TestPlayer.enter(server);
    const before = jade();
    if (!(id in me.player.activities[SHORT_EVENT].records)) return 0;
    me.ask('activityOperate', { id: SHORT_EVENT, module: 1, index: id, param: 0 });
    // The gift is multiplied by the number of missed days, so dividing by a single gift gives that
    // number back.
    return (jade() - before) / rewards[0].count;
  };
  expect([await recovers(2), await recovers(3), await recovers(9)]).toEqual([2, 3, 0]);
  server.close();
});

test('a player who skips no floors of the climbing tower gets the rewards of missed days with his first victory', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const { player } = me;
  server.accounts.get(player.account)!.isGM = true;
  // The event after a short absence leaves out locked activities, so this comes before `return
  // 10`.
  player.unlock.unlocked.push(System.ClimbingTower);
  for (const cmd of ['level 40', 'dress 60 7', 'return 10']) me.ask('gmLine', { cmd });
  // Returns the gold that the reply shows for the fight and the gold actually received, which
  // includes the missed days.
  const climb = (): number[] => {
    const before = player.items[Item.Gold] ?? 0;
    const { rewards, fightResult } = me.ask('startFight', { type: FightType.Tower, enemyid: '', index: 0 });
    expect(fightResult.win).toBeTruthy();
    const { count } = rewards.find(({ id }: { id: number }) => id === Item.Gold);
    return [count, (player.items[Item.Gold] ?? 0) - before];
  };
  // Each event adds its days less one to the normal reward: 1 + (10 - 1) + (3 - 1) = 12. The
  // second victory finds both used up and pays once.
  const [first, second] = [climb(), climb()];
  // Both events give something: ten days, and the last three.
  expect([first[1] / first[0], second[1] / second[0]]).toEqual([12, 1]);
  server.close();
});
