import { existsSync, readdirSync } from 'node:fs';
import type { Feature } from './core/Feature';

const here = new URL('.', import.meta.url);

/** A feature is a folder whose `index.ts` exports it under the folder's name. One that cannot be read is left out. */
async function find(name: string): Promise<[string, Feature][]> {
  try {
    const feature = (await import(new URL(`${name}/index.ts`, here).href))[name];
    if (!feature) throw new Error(`exports no "${name}"`);
    return [[name, feature]];
  } catch (error) {
    console.error(`sandbox/${name} is left out:`, error);
    return [];
  }
}

const folders = readdirSync(here).filter((name) => existsSync(new URL(`${name}/index.ts`, here)));

/** All features of the local server. */
export const features: Record<string, Feature> = Object.fromEntries((await Promise.all(folders.map(find))).flat());
