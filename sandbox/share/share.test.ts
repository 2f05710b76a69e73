/*
 * Runs a server in process with a test player to check the sharing of recorded fights. The first
 * test starts a second server on the same data directory, so what it can replay must have been
 * read back from disk. The second test follows one recorded fight through a refused share, the
 * joining of a guild and a successful share. Both set the clock themselves and work through
 * requests and the messages pushed in return.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

const dataDir = mkdtempSync(join(tmpdir(), 'players-'));
afterAll(() => rmSync(dataDir, { recursive: true }));

test('the latest fifty shared fights can be watched after a restart of the server', async () => {
  const tables = builtTables();
  let now = Date.UTC(2026, 0, 1);
  // Both servers use the same directory and read the same `now` variable, so the clock goes on
  // from where the last fight left it.
  const start = () => new Server({ features, tables, dataDir, now: () => now });
  const server = start();
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(110);
  const enemyid = peopleOf(server, server.worldOf(me.player))[0].id;
  const fight = (): string => {
    // Each fight gets its own minute, which gives the records a clear order in time.
    now += 60_000;
    return me.ask('startFight', { type: 100, enemyid }).fightResult.recordId;
  };
  const hidden = fight();
  const shown = Array.from({ length: 52 }, () => {
    const recordId = fight();
    expect(me.ask('shareFight', { recordId, channel: 0 })).toEqual({ result: 0 });
    return recordId;
  });
  // 52 fights were shared, so the two oldest, shown[0] and shown[1], are gone. The hidden one was
  // not shared and does not count.
  expect(server.stores.of('fights').values()).toHaveLength(50);

  server.close();
  const again = await TestPlayer.enter(start());
  const results = [hidden, shown[0], shown[2], shown[51]].map(
    (recordId) => again.ask('watchFight', { recordId }).result,
  );
  // The unshared fight and the dropped shown[0] give 3; shown[2], the oldest one kept, and
  // shown[51], the newest, give 0.
  expect(results).toEqual([3, 3, 0, 0]);
  // An array must match in length too, so the two failed requests may not push a replay.
  expect(again.pushed('fightReplay')).toMatchObject([
    { fightResult: { recordId: shown[2] } },
    { fightResult: { recordId: shown[51] } },
  ]);
});

test('a guild member can share a fight with the guild', async () => {
  const tables = builtTables();
  const server = new Server({ features, tables, now: () => Date.UTC(2026, 0, 1) });
  const me = await TestPlayer.enter(server);
  const enemyid = peopleOf(server, server.worldOf(me.player))[0].id;
  const { recordId } = me.ask('startFight', { type: 100, enemyid }).fightResult;
  const share = () => me.ask('shareFight', { recordId, channel: -1 });
  // Without a guild the share is refused, and the same record must still be shareable afterwards.
  expect(share).toThrow();
  server.accounts.get(me.player.account)!.isGM = true;
  me.ask('gmLine', { cmd: 'guild 云游' });
  expect(share()).toEqual({ result: 0 });
  const { record } = me.pushed('guildRecord').at(-1);
  expect([record.type, JSON.parse(record.chatinfo.str).recordId]).toEqual([4, recordId]);
  expect(me.ask('watchFight', { recordId })).toEqual({ result: 0 });
});
