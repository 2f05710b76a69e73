import type { ResourceConfig, ResourceEntry } from '../../engine/resources/Resources';

/** The content of a resource configuration file. */
export interface ResourceList {
  files: ResourceEntry[];
  /** Alias → "name#frame". */
  alias: Map<string, string>;
  groups: Map<string, string[]>;
  /** Error message for a compressed picture without an uncompressed version. */
  noPicture: string;
}

/** Adds aliases for the frames of a sheet: the frame name and "sheet.frame". `frames` contains the names, separated by commas. */
export function addFrames(alias: Map<string, string>, sheet: string, frames: string | undefined): void {
  if (!frames) return;
  for (const frame of frames.split(',')) {
    alias.set(frame, `${sheet}#${frame}`);
    alias.set(`${sheet}.${frame}`, `${sheet}#${frame}`);
  }
}

/**
 * Adds a list of resources. If the device supports compressed pictures with this suffix, they replace the uncompressed ones; otherwise they
 * are left out. A list with a higher rank replaces those with a lower one, even if they are loaded later.
 */
export function addResources(list: ResourceList, config: ResourceConfig, suffix?: RegExp, rank = 0): void {
  const files = config.fileSystem.fsData;
  const compressed: ResourceEntry[] = [];
  /** The rank of the list that contains this file or this part of a sheet. */
  const rankOf = (name: string): number => {
    const known = files[name] ?? files[config.alias[name]?.split('#')[0]];
    return known ? (known.rank ?? 0) : Number.NEGATIVE_INFINITY;
  };
  for (const file of list.files) {
    if (rankOf(file.name) > rank) continue;
    if (rank) file.rank = rank;
    if (file.type === 'ktx') {
      if (!suffix?.test(file.name)) continue;
      compressed.push(file);
    }
    files[file.name] = file;
  }
  for (const twin of compressed) {
    const plain = files[twin.name.replace(suffix!, '')] ?? files[twin.name.replace(suffix!, '_png')];
    if (!plain) {
      console.warn(twin.name + list.noPicture);
      continue;
    }
    const { root, type, url, size } = twin;
    if (rank >= (plain.rank ?? 0)) Object.assign(plain, { root, type, url, size });
    delete files[twin.name];
  }
  for (const [name, target] of list.alias) {
    if (rankOf(name) > rank) continue;
    config.alias[name] = target;
    // A file is found before a part of a sheet with the same name.
    if ((files[name]?.rank ?? 0) < rank) delete files[name];
  }
  for (const [name, keys] of list.groups) config.groups[name] = keys;
}
