/*
 * Checks the arguments against the database of the local server, applies a change if there is one,
 * then prints one record, the records of a kind or the list of kinds. Printing queries the
 * database file directly, while a change goes through Stores. The stores are closed before the
 * record is read back and printed.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import Database from 'libsql';
import { Stores } from '../sandbox/core/Stores';
import { fail } from './fail';
import { root } from './files';

// Shows or changes the records of the local server: npm run records [KIND [ID ['{"MEMBER": VALUE}']]]
const folder = join(root, 'sandbox/data');
const [kind, id, change] = process.argv.slice(2);
if (!existsSync(join(folder, 'game.db'))) fail('There are no records yet. They appear after the first ./play.');

function rows(sql: string, ...values: string[]): Record<string, unknown>[] {
  return new Database(join(folder, 'game.db'), { fileMustExist: true }).prepare(sql).all(values) as never;
}

const kinds = rows("SELECT name AS kind FROM sqlite_master WHERE type = 'table'");
// A table name cannot be a bound parameter, so the kind becomes part of the SQL text below. This
// check must come first, as it lets only names of existing tables through.
if (kind && !kinds.some((row) => row.kind === kind))
  fail(`There are no records of "${kind}". Without it, all kinds are listed.`);

/** Reads the changed members. */
function readChange(text: string): object {
  try {
    return JSON.parse(text);
  } catch {
    fail(`A change is JSON, such as '{"isGM": true}'.`);
  }
}

function openStores(): Stores {
  try {
    return new Stores(folder);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ERR_RECORDS_IN_USE') throw error;
    fail('Stop ./play first. It reads the records only at the start.');
  }
}

if (change) {
  const changed = readChange(change);
  const stores = openStores();
  const store = stores.of(kind);
  const record = store.get(id);
  if (!record) fail(`There is no record "${id}" of "${kind}".`);
  store.lend(id);
  // Only the top level is merged: a nested object in the change replaces the stored one as a
  // whole.
  stores.change(() => Object.assign(record, changed));
  stores.disk!.close();
}
if (id) {
  const members = rows(`SELECT member, value FROM "${kind}" WHERE id = ?`, id);
  if (!members.length) fail(`There is no record "${id}" of "${kind}".`);
  console.log(
    JSON.stringify(Object.fromEntries(members.map((row) => [row.member, JSON.parse(`${row.value}`)])), null, 2),
  );
} else if (kind) {
  // Each member has its own row. CASE gives NULL for the other members and max skips NULL, so the
  // name remains.
  const name = `max(CASE member WHEN 'name' THEN value END) AS name`;
  const found = rows(`SELECT id, ${name}, sum(length(value)) AS size FROM "${kind}" GROUP BY id`);
  console.table(found.map((row) => ({ ...row, name: JSON.parse(`${row.name}`) })));
} else console.table(kinds);
