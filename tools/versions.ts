import { copyFileSync, existsSync, readFileSync, rmSync } from 'node:fs';
import { join, posix, resolve } from 'node:path';
import { crc32 } from 'node:zlib';
import type { ResourceFile } from '../src/launcher/resources';
import { fail } from './fail';
import { writeChanged } from './files';
import { packResources, unpackResources } from './pack/resources';

// npm run versions [FOLDER]: gives new names to the changed files of a release, so that players load them although browsers and servers keep
// the old ones. A file with its plain name, such as `sounds/click.mp3`, replaces the one with a version, `sounds/click_1f2e.mp3`.

const NAMES = 'versions.json';
const OWN = 'own.json';
/** The scripts that name the resource lists. */
const STARTS = ['index.html', 'subpackages/launcher.js'];
const LISTS = /(hashed_default_json = )(\{.*?\})/;

type Edit = (content: Buffer) => string | Uint8Array;

/** Edits a file. If its text is damaged, the error names the file, because people write some of them by hand. */
function edited(file: string, content: Buffer, edit: Edit): Buffer {
  try {
    return Buffer.from(edit(content) as Uint8Array);
  } catch (error) {
    throw error instanceof SyntaxError ? new Error(`${file} is no valid JSON: ${error.message}`) : error;
  }
}

export const isRelease = (folder: string): boolean => existsSync(join(folder, NAMES));

/** Plain name → current name with the version. */
export function namesIn(folder: string): Record<string, string> {
  return isRelease(folder) ? JSON.parse(readFileSync(join(folder, NAMES), 'utf8')) : {};
}

/** Adds the checksum of each file to its name, in the folder, in the resource lists and on the page. Returns the files that are missing. */
export function addVersions(folder: string): string[] {
  const pathOf = (file: string): string => join(folder, 'resource', file);
  const exists = (file: string | undefined): file is string => !!file && existsSync(pathOf(file));
  const former = namesIn(folder);
  const plainNames = new Map(Object.entries(former).map(([plain, file]) => [file, plain]));
  const names: Record<string, string> = {};
  const missing: string[] = [];

  function rename(file: string, edit?: Edit): string {
    const plain = plainNames.get(file) ?? file;
    if (names[plain]) return names[plain];
    const source = [plain, former[plain]].find(exists);
    if (!source) {
      missing.push(plain);
      return file;
    }
    const old = readFileSync(pathOf(source));
    const content = edit ? edited(plain, old, edit) : old;
    const { dir, name, ext } = posix.parse(plain);
    names[plain] = posix.join(dir, `${name}_${crc32(content).toString(16)}${ext}`);
    if (edit) writeChanged(pathOf(names[plain]), content);
    else if (!exists(names[plain])) copyFileSync(pathOf(source), pathOf(names[plain]));
    return names[plain];
  }

  /** Sheets and fonts name their picture, which is in the same folder. */
  const withPicture =
    (url: string): Edit =>
    (content) => {
      const sheet = JSON.parse(String(content));
      return JSON.stringify({ ...sheet, file: posix.basename(rename(posix.join(posix.dirname(url), sheet.file))) });
    };

  const editList =
    (isPacked: boolean): Edit =>
    (content) => {
      const list: ResourceFile = isPacked ? unpackResources(content) : JSON.parse(String(content));
      for (const resource of list.resources) {
        const { type, url } = resource;
        // These are parts of a packed file.
        if (type === 'skel') continue;
        resource.url = rename(url, type === 'sheet' || type === 'font' ? withPicture(url) : undefined);
      }
      return isPacked ? packResources(list) : JSON.stringify(list);
    };

  const starts = STARTS.filter((file) => existsSync(join(folder, file)));
  const texts = new Map(starts.map((file) => [file, readFileSync(join(folder, file), 'utf8')]));
  const listed = LISTS.exec(texts.get(STARTS[0]) ?? '')?.[2];
  if (!listed) throw new Error(`${folder} contains no release`);
  const lists: Record<string, string> = JSON.parse(listed);
  delete lists.own;
  if (exists(OWN) || exists(former[OWN])) lists.own = OWN;
  for (const [name, file] of Object.entries(lists))
    lists[name] = rename(file, name.includes('.') ? undefined : editList(file.endsWith('.bin')));

  // Keep files that are no longer listed: an operator may have forgotten them in his new list.
  for (const [plain, file] of Object.entries(former)) if (exists(file)) names[plain] ??= file;

  writeChanged(join(folder, NAMES), JSON.stringify(names, null, 1));
  for (const [file, text] of texts)
    writeChanged(
      join(folder, file),
      text.replace(LISTS, (_, start) => start + JSON.stringify(lists)),
    );
  const used = new Set(Object.values(names));
  for (const old of [...Object.keys(names), ...Object.values(former)])
    if (!used.has(old)) rmSync(pathOf(old), { force: true });
  return missing;
}

if (process.argv[1]?.endsWith('versions.ts')) {
  const folder = resolve(process.argv[2] ?? 'dist');
  if (!isRelease(folder)) fail(`${folder} contains no release`);
  try {
    const missing = addVersions(folder);
    for (const file of missing) console.error(`A resource list names ${file}, which is missing`);
    if (missing.length) process.exitCode = 1;
  } catch (error) {
    fail((error as Error).message);
  }
}
