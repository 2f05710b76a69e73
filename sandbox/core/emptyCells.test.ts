/*
 * Checks that a new player can enter, open a box and get through a tick without logged errors when
 * empty cells are left out of the tables, or when one table has null in them. Each packer shapes
 * the built tables, which are packed into a temporary folder, read back with `builtTables(folder)`
 * and handed to a server. A separate test orders a shop entry without a tab.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { packTables } from '../../tools/pack';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { withoutEmpties } from './lean';
import { Server } from './Server';

type Members = Record<string, unknown>;

const HOME = 1001;
const WITHOUT_TAB = 990002;

/** Adds the columns that only other rows have, with null. */
function withNulls(rows: Members): Members {
  const columns = Object.values(rows).flatMap((row) => Object.keys(row as Members));
  const gaps = Object.fromEntries(columns.map((column) => [column, null]));
  // The row's own values are spread last and win over the gaps: rows { a: 1 } and { b: 2 } become
  // { a: 1, b: null } and { a: null, b: 2 }.
  return Object.fromEntries(Object.entries(rows).map(([id, row]) => [id, { ...gaps, ...(row as Members) }]));
}

const packers: Record<string, (tables: Members) => Members> = {
  'leaves out empty cells': (tables) => tables,
  'writes null for missing columns': (tables) => ({
    ...tables,
    MonsterConfig: withNulls(tables.MonsterConfig as Members),
  }),
};

test.each(Object.entries(packers))('a new player can play if the packer of the tables %s', async (_name, pack) => {
  const folder = mkdtempSync(join(tmpdir(), 'tables-'));
  mkdirSync(join(folder, 'resource'));
  // `LanguageConfig` goes into a file of its own, so the packers never see it.
  const { LanguageConfig, ...tables } = withoutEmpties({ ...builtTables() });
  writeFileSync(join(folder, 'resource/config.bin'), packTables(pack(tables)));
  writeFileSync(join(folder, 'resource/config_lang.bin'), packTables({ LanguageConfig }));

  // Set before the server is built, so that errors logged during its start count too.
  const errors = vi.spyOn(console, 'error');
  const server = new Server({ features, tables: builtTables(folder) });
  const me = await TestPlayer.enter(server);
  me.ask('enterMap', { mapId: HOME });
  expect(me.pushed('mapEntered')).toMatchObject([{ mapId: HOME }]);
  expect(me.ask('openBox', { count: 1 })).toMatchObject({ boxes: 1 });
  server.game.tick();
  expect(errors).not.toHaveBeenCalled();
  rmSync(folder, { recursive: true });
});

test('an entry of the shop table without a tab is not for sale', async () => {
  const me = await TestPlayer.enter(new Server({ features, tables: builtTables() }));
  me.player.items[Item.Jade] = 1000;
  expect(() => me.ask('buy', { id: WITHOUT_TAB, count: 1 })).toThrow('暂时无法购买');
});
