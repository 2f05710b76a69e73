import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { figureFor, figureNames } from '../../content/rigs';
import { CACHE, digest, versionOf } from '../cache';
import { filesBelow, root, writeChanged } from '../files';
import { assemble } from './assemble';
import { writeBinary } from './binary';
import { drawParts, packPage } from './drawing';

/** A figure as the game loads it. */
export interface Rig {
  skel: Uint8Array<ArrayBuffer>;
  json: string;
  atlas: string;
  pages: { name: string; png: Buffer }[];
}

/** Changes whenever any figure could look or move in another way. */
const version = versionOf('content/rigs', 'content/theme', 'tools/rigs', 'content/art/draw.ts');

/** The figures that somebody has made; `buildRig` knows one for every other name too. */
export const listRigs = (): string[] => [...figureNames];

const hashOf = (name: string): string => digest(version, name);
const placeOf = (name: string, ending: string): string =>
  join(CACHE, 'rigs', `${name}.${hashOf(name).slice(0, 12)}.${ending}`);

/** Whether a figure has not changed since it was last built. */
export const isKept = (name: string): boolean => existsSync(placeOf(name, 'png'));

export async function buildRig(name: string): Promise<Rig> {
  const kept = (ending: string): string => placeOf(name, ending);
  const page = `${name}.png`;
  if (!isKept(name)) {
    const figure = figureFor(name);
    const parts = await drawParts(figure);
    const file = assemble(figure, parts, hashOf(name));
    const { png, atlas } = packPage(page, parts);
    for (const old of filesBelow('.cache/rigs', (f) => f.startsWith(`.cache/rigs/${name}.`))) rmSync(join(root, old));
    writeChanged(kept('skel'), writeBinary(file));
    writeChanged(kept('json'), JSON.stringify(file));
    writeChanged(kept('atlas'), atlas);
    writeChanged(kept('png'), png);
  }
  return {
    skel: new Uint8Array(readFileSync(kept('skel'))),
    get json() {
      return readFileSync(kept('json'), 'utf8');
    },
    atlas: readFileSync(kept('atlas'), 'utf8'),
    pages: [{ name: page, png: readFileSync(kept('png')) }],
  };
}
