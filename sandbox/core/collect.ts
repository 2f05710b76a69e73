import { existsSync, readdirSync } from 'node:fs';
import { load } from '../../tools/load';

/**
 * What the modules in a folder export under their own names: folders with an `index.ts`, or single files where they are asked
 * for. What cannot be read is left out, and the rest goes on.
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
