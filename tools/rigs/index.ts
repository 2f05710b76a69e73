import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { figureFor, figureNames, likeness } from '../../content/rigs';
import type { Clip } from '../../content/rigs/figure';
import { contentOf } from '../art/rasterise';
import { CACHE, digest, forget, kept, versionOf, withImports } from '../cache';
import { writeChanged } from '../files';
import { sameFiles } from '../rigVersions';
import { assemble } from './assemble';
import { writeBinary } from './binary';
import { drawParts, packPage } from './drawing';

/** The files of a figure. */
export interface Rig {
  skel: Uint8Array<ArrayBuffer>;
  json: string;
  atlas: string;
  pages: { name: string; png: Buffer }[];
}

/** The times at which poses are compared, relative to the duration of the clip. */
const MOMENTS = [0, 0.13, 0.29, 0.41, 0.58, 0.73, 0.87];

/** Returns a hash for each figure, so that only changed figures are built again. */
function looks(): Record<string, string> {
  const newest = versionOf('tools/rigs');
  const builder = sameFiles[newest] ?? newest;
  const moves = new Map<Clip, string>();
  const moveOf = (clip: Clip): string => {
    const known = moves.get(clip) ?? digest(JSON.stringify([clip, MOMENTS.map((at) => clip.pose(at * clip.seconds))]));
    moves.set(clip, known);
    return known;
  };
  const lookOf = (name: string): string => {
    const { clips, parts, ...rest } = figureFor(name);
    const hung = parts.map(({ svg: _svg, ...part }) => part);
    const moved = Object.entries(clips).map(([clip, move]) => [clip, moveOf(move)]);
    return digest(
      builder,
      name,
      JSON.stringify([rest, hung, moved]),
      contentOf(parts.map(({ svg }) => svg).join('\n')),
    );
  };
  return Object.fromEntries(figureNames.map((name) => [name, lookOf(name)]));
}

/** A hash of all code that can change the appearance or movement of any figure. */
const version = versionOf(...withImports('content/rigs/index.ts'), 'tools/rigs');
const hashes: Record<string, string> = JSON.parse(
  String(await kept('looks', version, () => Buffer.from(JSON.stringify(looks())))),
);

const placeOf = (name: string, ending: string): string =>
  join(CACHE, 'rigs', `${name}.${hashes[name].slice(0, 12)}.${ending}`);

const ENDINGS = ['skel', 'json', 'atlas', 'png'] as const;

/** Whether the cached files of a figure are up to date. */
export const isKept = (name: string): boolean => ENDINGS.every((ending) => existsSync(placeOf(name, ending)));

/** Returns the figure with this name or its replacement. */
export async function buildRig(wanted: string): Promise<Rig> {
  const name = likeness(wanted);
  try {
    return readRig(name);
  } catch {
    // The figure was not built yet, or another build has just deleted it.
    return makeRig(name);
  }
}

function readRig(name: string): Rig {
  const [skel, json, atlas, png] = ENDINGS.map((ending) => readFileSync(placeOf(name, ending)));
  return {
    skel: new Uint8Array(skel),
    json: String(json),
    atlas: String(atlas),
    pages: [{ name: `${name}.png`, png }],
  };
}

async function makeRig(name: string): Promise<Rig> {
  const figure = figureFor(name);
  const parts = await drawParts(figure);
  const file = assemble(figure, parts, hashes[name]);
  const { png, atlas } = packPage(`${name}.png`, parts);
  const rig = { skel: new Uint8Array(writeBinary(file)), json: JSON.stringify(file), atlas };
  for (const [ending, content] of Object.entries({ ...rig, png })) writeChanged(placeOf(name, ending), content);
  forget(`rigs/${name}`, (old) => old.includes(hashes[name].slice(0, 12)));
  return { ...rig, pages: [{ name: `${name}.png`, png }] };
}
