import { existsSync, readdirSync } from 'node:fs';
import { load } from '../../tools/load';

/**
 * Imports the modules of a folder and returns their exports by name: subfolders with an `index.ts`, or single files. Logs and skips modules
 * that fail.
 */
export async function collect<Part>(folder: URL, what: 'folders' | 'files'): Promise<Record<string, Part>> {
  const names = readdirSync(folder);
  const files =
    what === 'files' ? names.filter((name) => /^\w+\.ts$/.test(name)) : names.map((name) => `${name}/index.ts`);
  const found = files.map(async (file): Promise<[string, Part][]> => {
    const url = new URL(file, folder);
    if (!existsSync(url)) return [];
    const [name] = file.split(/[./]/);
    try {
      const part = (await load(url))[name];
      if (!part) throw new Error(`exports no "${name}"`);
      return [[name, part]];
    } catch (error) {
      console.error(`${file} is left out:`, error);
      return [];
    }
  });
  return Object.fromEntries((await Promise.all(found)).flat());
}
