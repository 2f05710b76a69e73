import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { splitTables } from '../src/core/config/packed';
import { bin2json } from '../src/launcher/json';
import { inflate } from '../src/launcher/zlib';
import { writeChanged } from './files';
import { packTables } from './pack';
import { addVersions, namesIn } from './versions';

// biome-ignore lint/suspicious/noExplicitAny: each table has its own rows
type Tables = Record<string, any>;

const START = 'start_tables.json';

/** Changes tables in a release. `file` is `config.bin`, or `config_lang.bin` for texts. */
export function changeTables(folder: string, file: string, edit: (tables: Tables) => void): void {
  const path = join(folder, 'resource', file);
  const current = existsSync(path) ? path : join(folder, 'resource', namesIn(folder)[file]);
  const packed = splitTables(new Uint8Array(readFileSync(current)));
  const tables = Object.fromEntries([...packed].map(([name, body]) => [name, bin2json(inflate(body))])) as Tables;
  edit(tables);
  writeChanged(path, packTables(tables));
  changeStart(folder, tables);
  addVersions(folder);
}

/** Repeats the changes in the rows that the login needs before these tables are loaded. */
function changeStart(folder: string, tables: Tables): void {
  const file = namesIn(folder)[START];
  if (!file) return;
  const start: Tables = JSON.parse(readFileSync(join(folder, 'resource', file), 'utf8'));
  for (const [name, rows] of Object.entries(start))
    for (const id of Object.keys(rows)) if (tables[name]?.[id]) rows[id] = tables[name][id];
  writeChanged(join(folder, 'resource', START), JSON.stringify(start));
}
