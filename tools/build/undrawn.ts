import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { allPictures } from '../../content/art';
import { filesBelow, root } from '../files';
import type { World } from './gather';

const drawn = new Set(allPictures.map(({ name }) => name));
/** Names without their last number. Code adds it to names in tables: talent_root → talent_root_2. */
const beginnings = new Set([...drawn].map((name) => name.replace(/\d+$/, '')));

const plain = (name: string): string => name.replace(/_png$/, '');

const OF_PICTURES = /icon|banner|picture|image|img|bg/i;
/** A complete name, but not that of a figure or sound. Words without `_` can mean anything. */
const NAME = /^(?!sp_)[a-z]\w*_\w*[a-z\d](?<!_mp3)$/i;

/** Sorts the names in a table by column. Ids between rows and columns are ignored. */
function sortNames(value: unknown, columns: Record<string, string[]>, column = ''): void {
  if (typeof value === 'string' && NAME.test(value) && !beginnings.has(`${value}_`)) {
    columns[column] ??= [];
    columns[column].push(value);
  } else if (value && typeof value === 'object')
    for (const [key, inner] of Object.entries(value)) sortNames(inner, columns, /^\d+$/.test(key) ? column : key);
}

/** Finds the pictures in tables: all names in columns that are called like pictures or contain at least one drawing. */
export const picturesIn = (tables: World['tables']): string[] =>
  Object.values(tables).flatMap((rows) => {
    const columns: Record<string, string[]> = {};
    sortNames(rows, columns);
    return Object.entries(columns).flatMap(([column, names]) =>
      OF_PICTURES.test(column) || names.some((name) => drawn.has(plain(name))) ? names : [],
    );
  });

/** Returns the names that have no drawing, without `_png`. */
export const undrawn = (names: readonly string[]): string[] =>
  [...new Set(names.map(plain))].filter((name) => name && !/[/:.]/.test(name) && !drawn.has(name));

/** Describes a picture without a drawing, and says which files name it. */
export function missingDrawing(name: string): string {
  const quoted = new RegExp(`["'\`]${name}(_png)?["'\`]`);
  const names = (file: string): boolean =>
    /\.(ts|xml)$/.test(file) && quoted.test(readFileSync(join(root, file), 'utf8'));
  const files = ['src', 'content'].flatMap((folder) => filesBelow(folder, names));
  return `${files.join(', ') || 'A table'}: there is no drawing "${name}"`;
}
