import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { filesBelow, root, writeChanged } from './files';

export const CACHE = join(root, '.cache');

export function digest(...parts: (string | Uint8Array)[]): string {
  const hash = createHash('sha1');
  for (const part of parts) hash.update(part).update('\0');
  return hash.digest('hex');
}

/** Changes whenever one of these files does, or the code in one of these folders. */
export const versionOf = (...paths: string[]): string =>
  digest(
    ...paths
      .flatMap((path) => (path.endsWith('.ts') ? path : filesBelow(path, (file) => /(?<!\.test)\.ts$/.test(file))))
      .map((file) => readFileSync(join(root, file))),
  );

/** Answers what was made under this name and key before, or makes it, and forgets what was made with another key. */
export async function kept(name: string, key: string, make: () => Buffer | Promise<Buffer>): Promise<Buffer> {
  const file = join(CACHE, `${name}.${key.slice(0, 16)}`);
  if (existsSync(file)) return readFileSync(file);
  const made = await make();
  const [folder, own] = [join(file, '..'), name.split('/').pop()!];
  if (existsSync(folder))
    for (const old of readdirSync(folder)) if (old.slice(0, -17) === own) rmSync(join(folder, old), { force: true });
  writeChanged(file, made);
  return made;
}
