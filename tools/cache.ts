import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { filesBelow, root, writeChanged } from './files';
import { IMPORT } from './imports';

export const CACHE = join(root, '.cache');

export function digest(...parts: (string | Uint8Array)[]): string {
  const hash = createHash('sha1');
  for (const part of parts) hash.update(part).update('\0');
  return hash.digest('hex');
}

/** Returns a hash of files and folders, which changes with their content. */
export const versionOf = (...paths: string[]): string =>
  digest(
    ...paths
      .flatMap((path) => (path.endsWith('.ts') ? path : filesBelow(path, (file) => /(?<!\.test)\.ts$/.test(file))))
      .map((file) => readFileSync(join(root, file))),
  );

/** Returns a module and everything that it imports, as arguments for `versionOf`. */
export function withImports(file: string, known = new Set<string>()): string[] {
  known.add(file);
  for (const [, path] of readFileSync(join(root, file), 'utf8').matchAll(IMPORT)) {
    const module = join(dirname(file), path);
    const next = [`${module}.ts`, `${module}/index.ts`].find((one) => existsSync(join(root, one)));
    if (next && !known.has(next)) withImports(next, known);
  }
  return [...known].sort();
}

const ownName = (name: string, key: string): string => `${name}.${key.slice(0, 16)}`;

export const isKept = (name: string, key: string): boolean => existsSync(join(CACHE, ownName(name, key)));

/** Returns the cached result for a name and key, or creates it. Results with other keys are deleted. */
export async function kept(name: string, key: string, make: () => Buffer | Promise<Buffer>): Promise<Buffer> {
  const own = ownName(name, key);
  const file = join(CACHE, own);
  // Another build may delete the file at any time.
  try {
    return readFileSync(file);
  } catch {}
  const made = await make();
  writeChanged(file, made);
  forget(name, (old) => old === own || old.length !== own.length);
  return made;
}

/** Deletes the cached results of a name, except those that another build is writing. */
export function forget(name: string, isWanted: (file: string) => boolean): void {
  const folder = join(CACHE, name, '..');
  const start = `${name.split('/').pop()}.`;
  for (const old of readdirSync(folder)) {
    const path = join(name, '..', old);
    if (old.startsWith(start) && !old.endsWith('.tmp') && !isWanted(path)) rmSync(join(CACHE, path), { force: true });
  }
}
