/*
 * Tests the share codes of layouts: a new code for each changed layout, the same code for an
 * unchanged one, ten new codes a day, and small writes to disk.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { System } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import type { Disk } from '../core/Disk';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const tables = builtTables();

test('a player shares some layouts a day, each with little writing', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'layouts-'));
  const server = startInProcess({ tables, dataDir });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');

  const write = vi.spyOn(server.stores.disk as Disk, 'write');
  const share = (): string => {
    const [[id, places]] = Object.entries(me.player.home.layout);
    // Adds a place on each call, so the layout no longer matches the stored one and a new code is
    // drawn.
    me.player.home.layout = { [id]: [...places, { x: 1, y: 1, dir: 1 }] } as never;
    return me.ask('homeShareLayout').code;
  };
  const codes = Array.from({ length: 10 }, share);
  expect(me.ask('homeShareLayout').code, 'the same layout keeps its code').toBe(codes.at(-1));
  expect(new Set(codes).size).toBe(10);
  expect(me.ask('homeSharedLayout', { code: codes[0] }).layoutData.mapId).toBe(1);
  expect(share).toThrow('今日分享次数已用完');
  // Each layout is a record of its own, so a write does not grow with the number of codes.
  for (const [changes] of write.mock.calls) expect(JSON.stringify(changes).length).toBeLessThan(20_000);
  // A day later the count starts again, and sharing works once more.
  server.advance(24 * 3_600_000);
  expect(share()).toHaveLength(8);
  server.close();
  rmSync(dataDir, { recursive: true });
});
