import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** Returns all files below a folder, sorted, as paths relative to the project root. */
export function filesBelow(folder: string, fits: (path: string) => boolean): string[] {
  const found: string[] = [];
  const walk = (path: string) => {
    for (const entry of readdirSync(join(root, path), { withFileTypes: true })) {
      const next = `${path}/${entry.name}`;
      if (entry.isDirectory()) walk(next);
      else if (fits(next)) found.push(next);
    }
  };
  try {
    walk(folder);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
  }
  return found.sort();
}

let written = 0;

/** Writes a file only if its content has changed, so that file watchers are not triggered. Never leaves incomplete files. */
export function writeChanged(path: string, content: string | Uint8Array): boolean {
  const bytes = Buffer.from(content as Uint8Array);
  try {
    if (readFileSync(path).equals(bytes)) return false;
  } catch {}
  mkdirSync(dirname(path), { recursive: true });
  const temporary = `${path}.${process.pid}-${++written}.tmp`;
  writeFileSync(temporary, bytes);
  renameSync(temporary, path);
  return true;
}

/** Replaces a folder with a finished one. If several processes do this at the same time, the last one wins. */
export function replaceFolder(finished: string, path: string): void {
  const old = `${finished}.old`;
  for (;;) {
    try {
      if (existsSync(path)) renameSync(path, old);
      renameSync(finished, path);
      break;
    } catch (error) {
      // Another process has just added or deleted a file.
      if (
        !['ENOTEMPTY', 'EEXIST', 'ENOENT'].includes((error as NodeJS.ErrnoException).code ?? '') ||
        !existsSync(finished)
      )
        throw error;
    } finally {
      rmSync(old, { recursive: true, force: true });
    }
  }
}
