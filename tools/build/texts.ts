import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { FIRST as WORDS } from '../../content/kit/words';
import { filesBelow, root } from '../files';
import type { World } from './gather';

/** The format of the operators' text ids: eight or nine digits. No other numbers in the code look like this, except a row of nines. */
const TEXT_NUMBER = /(?<![\w.#])(?!9+(?:_9+)*\b)(?:20|28|30|95|99)[\d_]{6,9}(?!\w)/g;
/** Smaller numbers in tables are not text ids. */
const LOWEST = 1_000_000;

const isSource = (file: string): boolean => /\.(ts|xml)$/.test(file) && !/\.test\.ts$|^src\/generated\//.test(file);

/** Returns the numbers in a source text that match a pattern, by default the text ids. */
export const idsIn = (source: string, pattern = TEXT_NUMBER): number[] => [
  ...new Set([...(source.match(pattern) ?? [])].map((number) => Number(number.replaceAll('_', '')))),
];

/** Finds text ids in a file that have no text. A number that the code adds to, as in `text(STAGES + stage)`, needs none. */
export function missingIn(source: string, texts: World['texts']): number[] {
  return idsIn(source).filter((number) => !(number in texts) && !isAddedTo(source, number));
}

function isAddedTo(source: string, number: number): boolean {
  const written = [...String(number)].join('_?');
  const constant = new RegExp(`(\\w+) = ${written};`).exec(source)?.[1];
  return new RegExp(`\\b(?:${constant ? `${constant}|` : ''}${written}) \\+ `).test(source);
}

/** Finds text ids in code and skins that have no text. */
export function missingInCode(texts: World['texts']): string[] {
  return ['src', 'sandbox'].flatMap((folder) =>
    filesBelow(folder, isSource).flatMap((file) =>
      missingIn(readFileSync(join(root, file), 'utf8'), texts).map(
        (number) => `${file}: there is no text ${number}. Our own texts are written say('…')`,
      ),
    ),
  );
}

/** The maximum length of a series of texts whose ids are calculated in code. */
const ROW = 120;

/** Texts with an id that is not used in code. They must use `words` instead, so that the ids stay free for the operator's texts. */
export function nameless(texts: World['texts']): string[] {
  const files = ['src', 'sandbox'].flatMap((folder) => filesBelow(folder, isSource));
  const starts = files
    .flatMap((file) => idsIn(readFileSync(join(root, file), 'utf8'), /(?<![\w.#])\d[\d_]{6,}(?!\w)/g))
    .sort((one, other) => one - other);
  const isNamed = (number: number): boolean => {
    const start = starts.findLast((other) => other <= number);
    return start !== undefined && number - start < ROW;
  };
  return Object.keys(texts)
    .map(Number)
    .filter((number) => number >= LOWEST && number < WORDS && !isNamed(number))
    .map((number) => `No code names the text ${number}, "${texts[number]}". Write words('…') where a table needs it`);
}

/** Returns the numbers in a table by column. Ids between rows and columns are ignored. */
function* numbersIn(value: unknown, column: string): Generator<[column: string, number: number]> {
  if (typeof value === 'number') yield [column, value];
  else if (value && typeof value === 'object')
    for (const [key, inner] of Object.entries(value)) yield* numbersIn(inner, /^\d+$/.test(key) ? column : key);
}

/** Finds text ids in tables that have no text. Checks the columns in which most other numbers are text ids. */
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
