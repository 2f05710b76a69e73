import { createCanvas, type Image, loadImage } from '@napi-rs/canvas';
import type { ResourceFile } from '../../src/launcher/resources';
import { digest } from '../cache';
import { atlasPages } from './atlas';
import { packSkeletons } from './packs';

type Read = (url: string) => Buffer;

/** Files of clothes contain the number of their set: "sp_equip_30403_h" and "sp_lian_3040" belong to 304. */
const WORN = /^sp_(?:equip_(\d+)\d\d|lian_(\d+)\d)(?!_show)(?:_\w+)?_(?:skel|atlas)$/;

const setOf = (name: string): string | undefined => {
  const [, clothes, face] = WORN.exec(name) ?? [];
  return clothes ?? face;
};

export const beside = (url: string, file: string): string => url.slice(0, url.lastIndexOf('/') + 1) + file;

/** The position of a picture on the sheet of its set. */
export interface Place {
  sheet: string;
  x: number;
  y: number;
}

export interface Costumes {
  /** The sheets by address. */
  sheets: Record<string, Buffer>;
  /** Address of a picture → its position on a sheet. The separate picture is not needed any more. */
  places: Map<string, Place>;
}

/** Assigns the pictures to their sets. Pictures of several sets belong to the largest one. */
function picturesOf(list: ResourceFile, read: Read): Map<string, string[]> {
  const sets = new Map<string, Set<string>>();
  for (const { name, url } of list.resources) {
    const set = name.endsWith('_atlas') && setOf(name);
    if (!set) continue;
    const own = sets.get(set) ?? new Set();
    for (const page of atlasPages(String(read(url)))) own.add(beside(url, `${page.name}.png`));
    sets.set(set, own);
  }
  const taken = new Set<string>();
  const pictures = new Map<string, string[]>();
  for (const [set, own] of [...sets].sort(([, a], [, b]) => b.size - a.size)) {
    const free = [...own].filter((url) => !taken.has(url));
    if (free.length < 2) continue;
    for (const url of free) taken.add(url);
    pictures.set(set, free);
  }
  return pictures;
}

/** Transparent pixels between two pictures, so that they do not overlap when they are scaled down. */
const GAP = 4;

/** Arranges the pictures in rows, the tallest first. */
function draw(images: readonly Image[]): { png: Buffer; places: { x: number; y: number }[] } {
  const area = images.reduce((sum, { width, height }) => sum + (width + GAP) * (height + GAP), 0);
  const widest = Math.max(Math.ceil(Math.sqrt(area) * 1.08), ...images.map(({ width }) => width));
  const places: { x: number; y: number }[] = [];
  let [x, y, row] = [0, 0, 0];
  for (const [i, { width, height }] of [...images.entries()].sort(([, a], [, b]) => b.height - a.height)) {
    if (x + width > widest) [x, y, row] = [0, y + row + GAP, 0];
    places[i] = { x, y };
    x += width + GAP;
    row = Math.max(row, height);
  }
  const sheet = createCanvas(widest, y + row);
  for (const [i, image] of images.entries()) sheet.getContext('2d').drawImage(image, places[i].x, places[i].y);
  return { png: sheet.toBuffer('image/png'), places };
}

/** Puts the pictures of each set on one sheet, so that a dressed player is drawn without changing the texture. */
export async function drawCostumes(list: ResourceFile, read: Read): Promise<Costumes> {
  const costumes: Costumes = { sheets: {}, places: new Map() };
  for (const [set, urls] of picturesOf(list, read)) {
    const sheet = `costume_${set}`;
    const { png, places } = draw(await Promise.all(urls.map((url) => loadImage(read(url)))));
    costumes.sheets[beside(urls[0], `${sheet}.png`)] = png;
    for (const [i, url] of urls.entries()) costumes.places.set(url, { sheet, ...places[i] });
  }
  return costumes;
}

/** Removes the hash at the start of a skeleton file. Otherwise, many skeletons would differ only in it. */
const withoutHash = (skeleton: Buffer): Buffer => Buffer.concat([Buffer.alloc(8), skeleton.subarray(8)]);

/**
 * Combines the skeletons of each set into one file, and those used by several sets into "clothes". The resource list contains the position
 * of each one, such as "clothes/7". Returns the files by address.
 */
export function packCostumes(list: ResourceFile, read: Read): Record<string, Uint8Array> {
  const worn = list.resources.filter(({ name }) => name.endsWith('_skel') && setOf(name));
  const skeletons = new Map<string, { content: Buffer; sets: Set<string>; users: typeof worn }>();
  for (const resource of worn) {
    const content = withoutHash(read(resource.url));
    const key = digest(content);
    const known = skeletons.get(key) ?? { content, sets: new Set(), users: [] };
    known.sets.add(setOf(resource.name)!);
    known.users.push(resource);
    skeletons.set(key, known);
  }
  const packs: Record<string, Record<string, Buffer>> = {};
  const packOf = new Map<string, string>();
  for (const { content, sets, users } of skeletons.values()) {
    const pack = sets.size > 1 ? 'clothes' : `costume_${[...sets][0]}`;
    packs[pack] ??= {};
    const member = String(Object.keys(packs[pack]).length);
    packs[pack][member] = content;
    for (const resource of users) {
      Object.assign(resource, { type: 'skel', url: `${pack}/${member}` });
      packOf.set(resource.name, `${pack}_bin`);
    }
  }
  // Groups that load a part early must load its pack too.
  for (const group of list.groups)
    group.keys = [...new Set(group.keys.split(',').flatMap((key) => [key, packOf.get(key) ?? key]))].join(',');
  const files: Record<string, Uint8Array> = {};
  for (const [pack, members] of Object.entries(packs)) {
    const url = `figures/${pack}.bin`;
    files[url] = packSkeletons(members);
    list.resources.push({ name: `${pack}_bin`, type: 'bin', url });
  }
  return files;
}
