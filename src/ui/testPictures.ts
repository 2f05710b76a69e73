/*
 * Gives pictures their real sizes in tests by reading the resource lists, sheets and image headers
 * from disk. The replaced `Image.getAsset` asks for a texture by name, which is built from the
 * frame found in a sheet or file. Lists, sheets and textures are read or built on first use and
 * then kept.
 */
import { readFileSync } from 'node:fs';
import { root } from '../../tools/files';
import { Image, resources, Texture, type TextureFrame } from '../engine';

const LISTS = ['default.res.json', 'default.res_main.json', 'default.res_features.json'];
const read = (file: string): Buffer => readFileSync(`${root}resource/${file}`);
const parse = (file: string) => JSON.parse(read(file).toString());

interface Entry {
  name: string;
  type: string;
  url: string;
  subkeys?: string;
}

/** Name of a picture → resource entry of its sheet, or of its own file. */
let places: Map<string, Entry> | undefined;
const sheets = new Map<Entry, Record<string, TextureFrame>>();
const textures = new Map<string, Texture>();

function findPlaces(): Map<string, Entry> {
  const entries = LISTS.flatMap((list): Entry[] => parse(list).resources);
  // A sheet is entered once for each of its pictures. If a name occurs repeatedly, the last entry
  // wins.
  return new Map(
    entries.flatMap((entry) => (entry.subkeys?.split(',') ?? [entry.name]).map((name) => [name, entry] as const)),
  );
}

function frameOf(name: string): TextureFrame | undefined {
  places ??= findPlaces();
  // Names may omit the suffix: "icon" is also found as "icon_png".
  const found = places.has(name) ? name : `${name}_png`;
  const entry = places.get(found);
  if (entry?.type === 'image') {
    const head = read(entry.url);
    // A PNG header stores width and height as big-endian numbers at bytes 16 and 20.
    return { x: 0, y: 0, w: head.readUInt32BE(16), h: head.readUInt32BE(20) };
  }
  if (entry?.type !== 'sheet') return undefined;
  if (!sheets.has(entry)) sheets.set(entry, parse(entry.url).frames);
  return sheets.get(entry)![found];
}

function textureOf(name: string): Texture | undefined {
  const frame = textures.has(name) ? undefined : frameOf(name);
  if (frame) textures.set(name, Object.assign(new Texture(null, frame), { resourceInfo: { name } }));
  return textures.get(name);
}

/** For tests that load no resource lists: gives each picture its size immediately. Pictures have no pixels then. */
export function measurePictures(): void {
  // Kept for names that are already loaded or not found.
  const { getAsset } = Image;
  Image.getAsset = (source, done) => {
    const texture = resources.has(source) ? undefined : textureOf(source);
    if (texture) done(texture);
    else getAsset(source, done);
  };
}
