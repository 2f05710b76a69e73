/*
 * Checks that stored records survive a restart with tables that have lost rows. Each case names a
 * table, selects the rows to drop and makes a player's records depend on them. A first server
 * prepares these records and closes; a second one opens the same folder with the reduced tables,
 * lets a player enter and ticks through ten simulated minutes.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import type { Tables } from '../../src/core/config/rows';
import { builtTables } from '../../tools/build/tables';
import { features } from '../features';
import { live } from '../island/live';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import type { Context } from './Context';
import { Server } from './Server';

// An update may remove rows of tables on which the records of players depend. `bench/removedRows.ts` tries all tables.

const tables: Tables = builtTables();
const MINUTE = 60_000;
/** During the fights of an island war. */
const START = Date.parse('2027-03-08T00:20:00+08:00');
/**
 * Number-like keys are listed in ascending order, so this is the row with the lowest key, whatever
 * the table contains.
 */
const [CROP, STAGE] = [tables.PlantConfig![Number(Object.keys(tables.PlantConfig!)[0])]!.id, 10];

const cases: Record<string, { table: keyof Tables; removes(id: number): boolean; prepare?(context: Context): void }> = {
  'the crop on all plots, just before a thief comes': {
    table: 'PlantConfig',
    removes: (id) => id === CROP,
    prepare({ player: { land }, now }) {
      // The crop finished 1e9 ms ago, about 11.6 days. With the thief due at `now`, he is already
      // overdue at the first tick of the second server, when the row of the crop is gone.
      for (const block of land.blocks) Object.assign(block, { rewardId: CROP, curCount: 100, finishTime: now - 1e9 });
      land.nextThief = now;
    },
  },
  'the first links of a formation board': {
    table: 'ValhallaFormationConnectItemConfig',
    // Asks the complete tables, which still list the initial links after the update has dropped
    // their rows.
    removes: (id) => tables.ValhallaFormationBaseConfig!.initialLinks.some((link) => link.id === id),
    prepare({ player }) {
      player.boards = { formation: [], knot: [], knotWash: [], connect: [], tasks: [] };
    },
  },
  'buildings of the island during a war': {
    table: 'IslandBuildingConfig',
    // Drops the buildings with even ids and keeps the odd ones, so a war finds some rows but not
    // others.
    removes: (id) => id % 2 === 0,
    prepare: (context) => void live(context),
  },
  'the stage of the story that was won last': {
    table: 'LevelConfig',
    removes: (id) => id === STAGE,
    prepare: ({ player }) => Object.assign(player.chapters, { id: STAGE, won: STAGE }),
  },
  'the floor of the tower that was won last': {
    table: 'DemonBossConfig',
    removes: (id) => id === 2,
    // Only row 2 is removed, so `won` points to a missing row.
    prepare: ({ player }) => Object.assign(player.tower, { stage: 1, won: 2 }),
  },
};

test.each(Object.entries(cases))('an update removes %s: the game goes on without errors', async (_name, one) => {
  const dataDir = mkdtempSync(join(tmpdir(), 'rows-'));
  let now = START;
  const before = new Server({ features, tables, dataDir, now: () => now });
  const { player } = await TestPlayer.enter(before);
  before.step(player.id, (context) => {
    Object.assign(context.player, { level: 80, createTime: now - 1e11 });
    context.player.unlock.unlocked = systemsOpenTo(context);
  });
  before.attemptEach(player.id, 'entered');
  // Runs after the `entered` handlers, so that these values are the last ones written before the
  // server closes.
  before.step(player.id, (context) => one.prepare?.(context));
  before.close();

  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Keys arrive as text and are converted, because a strict comparison such as `id === CROP` would
  // otherwise match no row.
  const rows = Object.entries(tables[one.table] as object).filter(([id]) => !one.removes(Number(id)));
  // Replaces one table in a shallow copy, so that `tables` stays complete for the other cases.
  const updated = { ...tables, [one.table]: Object.fromEntries(rows) };
  const server = new Server({ features, tables: updated, dataDir, now: () => now });
  await TestPlayer.enter(server);
  for (let minute = 0; minute < 10; minute++) {
    now += MINUTE;
    server.game.tick();
  }
  // Stacks show where an error arose. A logged text has no stack, but its undefined entry still
  // makes the list differ from an empty one.
  expect(errors.mock.calls.map(([error]) => error.stack)).toEqual([]);
  errors.mockRestore();
  server.close();
  rmSync(dataDir, { recursive: true });
});
