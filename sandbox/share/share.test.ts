import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { gather } from '../../tools/build/gather';
import { peopleOf } from '../bots';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../TestPlayer';

const dataDir = mkdtempSync(join(tmpdir(), 'players-'));
afterAll(() => rmSync(dataDir, { recursive: true }));

test('shared fights can be seen when the server was started anew, the newest fifty of them', async () => {
  const { tables } = await gather();
  let now = Date.UTC(2026, 0, 1);
  const start = () => new Server({ features, tables, dataDir, now: () => now });
  const server = start();
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(110);
  const enemyid = peopleOf(server, server.worldOf(me.player))[0].id;
  const fight = (): string => {
    now += 60_000;
    return me.ask('startFight', { type: 100, enemyid }).fightResult.recordId;
  };
  const hidden = fight();
  const shown = Array.from({ length: 52 }, () => {
    const recordId = fight();
    expect(me.ask('shareFight', { recordId, channel: 0 })).toEqual({ result: 0 });
    return recordId;
  });
  expect(readdirSync(join(dataDir, 'fights'))).toHaveLength(50);

  const again = await TestPlayer.enter(start());
  const results = [hidden, shown[0], shown[2], shown[51]].map(
    (recordId) => again.ask('watchFight', { recordId }).result,
  );
  expect(results).toEqual([3, 3, 0, 0]);
  expect(again.pushed('fightReplay')).toMatchObject([
    { fightResult: { recordId: shown[2] } },
    { fightResult: { recordId: shown[51] } },
  ]);
});
