/*
 * Converts the resource list to its binary form and back. `packResources` writes folders, runs of
 * types, resources and groups in this order, because later parts refer to earlier ones by number.
 * `unpackResources` relies on `readBinaryConfig` for decoding and only rebuilds the frame names of
 * sheets from the aliases.
 */
import { ByteArray } from '../../src/engine/bytes/ByteArray';
import { type ResourceFile, readBinaryConfig, resourceTypes } from '../../src/launcher/resources';

type Resource = ResourceFile['resources'][number];

function typeOf({ name, type, scale9grid }: Resource): number {
  // No flag announces a grid, so the type must tell: pictures with one use the last `image` in
  // `resourceTypes`, others the first.
  if (type === 'image' && scale9grid) return resourceTypes.lastIndexOf('image');
  const place = resourceTypes.indexOf(type as 'image');
  if (place < 0) throw new Error(`${name}: a packed list has no type "${type}"`);
  return place;
}

/** Groups consecutive resources of the same type, which is then written only once. */
function runsOf(resources: readonly Resource[]): { type: number; count: number }[] {
  const runs: { type: number; count: number }[] = [];
  for (const resource of resources) {
    const type = typeOf(resource);
    const last = runs.at(-1);
    // Only neighbours are joined, because the resources keep their order. The types image, image,
    // ktx, image give three runs, not two.
    if (last?.type === type) last.count++;
    else runs.push({ type, count: 1 });
  }
  return runs;
}

/**
 * Keeps the final slash: `art/ktx/x.ktx` gives `art/ktx/`. Without a slash, `lastIndexOf` returns
 * -1 and the folder is empty.
 */
const folderOf = (url: string): string => url.slice(0, url.lastIndexOf('/') + 1);

/** The list of resources in the form of a release. */
export function packResources({ resources, groups }: ResourceFile): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  const folders = [...new Set(resources.map(({ url }) => folderOf(url)))];
  out.writeUint16(folders.length);
  for (const folder of folders) out.writeSizedText(folder);

  const runs = runsOf(resources);
  out.writeAutoNumber(runs.length, false);
  for (const { type, count } of runs) {
    out.writeAutoNumber(type, false);
    out.writeAutoNumber(count, false);
  }

  const folderNumbers = new Map(folders.map((folder, i) => [folder, i]));
  for (const { name, type, url, size = 0, subkeys = '', scale9grid } of resources) {
    const folder = folderOf(url);
    out.writeSizedText(name);
    out.writeAutoNumber(folderNumbers.get(folder)!, false);
    out.writeSizedText(url.slice(folder.length));
    out.writeAutoNumber(size, false);
    // These optional texts have no marker. The reader must know from the type whether one follows,
    // so the conditions have to agree with `typeOf`.
    if (type === 'sheet') out.writeSizedText(subkeys);
    if (type === 'image' && scale9grid) out.writeSizedText(scale9grid);
  }

  // If a name occurs twice, groups refer to the last resource with it.
  const numbers = new Map(resources.map(({ name }, i) => [name, i]));
  out.writeAutoNumber(groups.length, false);
  for (const { name, keys } of groups) {
    // Splitting an empty text would give one empty key, which is no resource.
    const members = keys ? keys.split(',') : [];
    out.writeSizedText(name);
    out.writeAutoNumber(members.length, false);
    for (const member of members) {
      const number = numbers.get(member);
      if (number === undefined) throw new Error(`Group ${name} lists ${member}, which is no resource`);
      out.writeAutoNumber(number, false);
    }
  }
  return out.bytes;
}

/** The opposite of `packResources`. */
export function unpackResources(packed: Uint8Array): ResourceFile {
  const { files, alias, groups } = readBinaryConfig(Uint8Array.from(packed), '');
  const frames = new Map<string, string[]>(files.map(({ name }) => [name, []]));
  for (const [name, target] of alias) {
    const [sheet, frame] = target.split('#');
    // A frame has two aliases, such as `a` and `ui_json.a`, both for `ui_json#a`. Only the long
    // one counts, so each frame is added once.
    if (name === `${sheet}.${frame}`) frames.get(sheet)!.push(frame);
  }
  return {
    groups: Array.from(groups, ([name, keys]) => ({ name, keys: keys.join(',') })),
    resources: files.map(({ name, type, url, size, scale9grid }) => ({
      ...{ name, type, url, size, scale9grid },
      subkeys: frames.get(name)!.join(','),
    })),
  };
}
