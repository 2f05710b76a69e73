import type { AtlasPage } from '../../src/core/config/atlas';
import type { ResourceFile } from '../../src/launcher/resources';
import { deflate } from '../../src/launcher/zlib';
import { atlasPages } from './atlas';
import { beside, type Costumes, type Place, packCostumes } from './costumes';
import { packAtlases, packFonts, packSkeletons } from './packs';

type Read = (url: string) => Buffer;

const onSheet = (page: AtlasPage, place: Place | undefined): AtlasPage =>
  place
    ? {
        ...page,
        name: place.sheet,
        regions: page.regions.map((region) => ({ ...region, x: region.x + place.x, y: region.y + place.y })),
      }
    : page;

/**
 * Combines the many small files of figures and fonts into one of each kind, and replaces them in the resource list. Skeletons that no group
 * loads early remain separate. Returns the files to write by name. `places` contains the pictures on the sheets of costumes.
 */
export function packFiles(list: ResourceFile, read: Read, places: Costumes['places'] = new Map()) {
  const files: Record<string, Uint8Array> = packCostumes(list, read);
  const pictures = new Map<string, string>();
  /** Removes all files of a kind from the list and reads them, with the names used in the pack. */
  const take = <T>(
    ending: string,
    readOne: (file: Buffer, url: string) => T,
    fits = (_name: string, _type: string) => true,
  ) => {
    const isOwn = ({ name, type }: { name: string; type: string }): boolean =>
      name.endsWith(ending) && fits(name, type);
    const own = list.resources.filter(isOwn);
    list.resources = list.resources.filter((resource) => !isOwn(resource));
    return Object.fromEntries(own.map(({ name, url }) => [name.slice(0, -ending.length), readOne(read(url), url)]));
  };

  // The pack is loaded during the login. Files that are only needed later would delay it.
  const early = new Set(list.groups.flatMap(({ name, keys }) => (name === 'preload_next' ? [] : keys.split(','))));
  const skeletons = take(
    '_skel',
    (file) => file,
    (name, type) => early.has(name) && type !== 'skel',
  );
  const atlases = take('_atlas', (file, url) => {
    const pages = atlasPages(String(file)).map((page) => onSheet(page, places.get(beside(url, `${page.name}.png`))));
    for (const { name } of pages) pictures.set(`${name}_png`, beside(url, `${name}.png`));
    return pages;
  });
  const fonts = take('_fnt', (file, url) => {
    const { file: picture, frames } = JSON.parse(String(file));
    return { frames, picture: beside(url, picture) };
  });
  for (const [name, { picture }] of Object.entries(fonts)) pictures.set(`${name}_png`, picture);

  // The skeletons are in the pack, but their pictures are not.
  const loose = new Set(list.resources.filter(({ type }) => type !== 'skel').map(({ name }) => name));
  const unpacked = (name: string): string[] => {
    const pages = atlases[name.replace(/_skel$/, '')]?.map((page) => `${page.name}_png`) ?? [];
    return name.endsWith('_skel') && !loose.has(name) ? pages : [name, ...pages];
  };
  for (const group of list.groups) group.keys = [...new Set(group.keys.split(',').flatMap(unpacked))].join(',');

  // Some code checks whether a picture exists to find out whether the figure exists.
  for (const resource of list.resources) {
    const place = places.get(resource.url);
    if (place) resource.url = beside(resource.url, `${place.sheet}.png`);
  }
  // Packed files refer to pictures only by their resource names.
  const listed = new Set(list.resources.map(({ name }) => name));
  for (const [name, url] of pictures) if (!listed.has(name)) list.resources.push({ name, type: 'image', url });

  const glyphs = Object.fromEntries(Object.entries(fonts).map(([name, { frames }]) => [name, frames]));
  const packs = {
    skel_pack: packSkeletons(skeletons),
    atlas_pack: packAtlases(atlases),
    fnt_pack: packFonts(glyphs),
  };
  for (const { name, type, url } of list.resources)
    if (name.endsWith('_skel') && type !== 'skel') files[url] ??= deflate(read(url));
  for (const [name, content] of Object.entries(packs)) {
    if (!content.length) continue;
    files[`${name}.bin`] = content;
    list.resources.push({ name: `${name}_bin`, type: 'bin', url: `${name}.bin` });
  }
  return files;
}
