import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root } from '../files';
import type { World } from './gather';

/** Operators number their texts so; no other numbers in the code look like that. */
const TEXT_NUMBER = /(?<![\w.#])(?:20|30)_?\d{3}_?\d{3}(?!\w)/g;
/** Smaller numbers in tables count something. */
const LOWEST = 1_000_000;

/** Texts that the code and its skins name by a number that has none. The first of a row may have none: 30010200 + stage. */
export function missingInCode(texts: World['texts']): string[] {
  const isThere = (number: number): boolean => number in texts || number + 1 in texts;
  const files = filesBelow('src', (file) => /\.(ts|xml)$/.test(file) && !/\.test\.ts$|^src\/generated\//.test(file));
  return files.flatMap((file) => {
    const numbers = new Set(readFileSync(join(root, file), 'utf8').match(TEXT_NUMBER));
    return [...numbers]
      .filter((number) => !isThere(Number(number.replaceAll('_', ''))))
      .map((number) => `${file}: there is no text ${number}. Our own texts are written say('…')`);
  });
}

/** The numbers in a table by their column; ids between rows and columns count for nothing. */
function* numbersIn(value: unknown, column: string): Generator<[column: string, number: number]> {
  if (typeof value === 'number') yield [column, value];
  else if (value && typeof value === 'object')
    for (const [key, inner] of Object.entries(value)) yield* numbersIn(inner, /^\d+$/.test(key) ? column : key);
}

/** Texts that tables name by a number that has none: those in columns of which most other numbers are texts. */
export function missingInTables(tables: World['tables'], texts: World['texts']): string[] {
  const columns = new Map<string, { known: number; missing: string[] }>();
  for (const [table, rows] of Object.entries(tables))
    for (const [column, number] of numbersIn(rows, '')) {
      if (number < LOWEST) continue;
      const found = columns.get(column) ?? { known: 0, missing: [] };
      columns.set(column, found);
      if (number in texts) found.known++;
      else found.missing.push(`${table}.${column}: there is no text ${number}. Write words('…')`);
    }
  return [...columns.values()].flatMap(({ known, missing }) => (known > missing.length ? missing : []));
}
