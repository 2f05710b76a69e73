import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import { splitTables, withoutNulls } from '../../src/core/config/packed';
import { completeTable, useForms } from '../../src/core/forms/complete';
import { bin2json } from '../../src/launcher/json';
import { root } from '../files';
import { namesIn } from '../versions';
import type { Rows } from './gather';

/**
 * Returns the tables of the last build or of the release in a folder, and the texts as `LanguageConfig`. Each table is unpacked and
 * completed on first access. All objects that copy the members of the result share the rows, but can replace whole tables.
 */
export function builtTables(folder = root): Record<string, Rows> {
  // The build writes this file, so it cannot be imported.
  useForms(JSON.parse(readFileSync(join(root, 'src/generated/forms.json'), 'utf8')));
  const names = namesIn(folder);
  const tables = {};
  for (const file of ['config.bin', 'config_lang.bin']) {
    const packed = new Uint8Array(readFileSync(join(folder, 'resource', names[file] ?? file)));
    for (const [name, body] of splitTables(packed)) {
      let rows: Rows | undefined;
      // A plain member is faster to read than a getter.
      const keep = (target: object, value: Rows): Rows => {
        Object.defineProperty(target, name, { value, writable: true, enumerable: true, configurable: true });
        return value;
      };
      Object.defineProperty(tables, name, {
        enumerable: true,
        configurable: true,
        get() {
          rows ??= completeTable(name, withoutNulls(bin2json(new Uint8Array(inflateSync(body))))) as Rows;
          return keep(this, rows);
        },
        set(value) {
          keep(this, value);
        },
      });
    }
  }
  return tables;
}
