import type { ResourceConfig, ResourceEntry } from '../../engine/resources/Resources';

/** What a configuration file lists. */
export interface ResourceList {
  files: ResourceEntry[];
  /** Alias → "name#frame". */
  alias: Map<string, string>;
  groups: Map<string, string[]>;
  /** What to say of a compressed picture whose plain twin is missing. */
  noPicture: string;
}

/** The frames of a sheet are found by their own names and by "sheet.frame". Their names come joined with commas. */
export function addFrames(alias: Map<string, string>, sheet: string, frames: string | undefined): void {
  if (!frames) return;
  for (const frame of frames.split(',')) {
    alias.set(frame, `${sheet}#${frame}`);
    alias.set(`${sheet}.${frame}`, `${sheet}#${frame}`);
  }
}

/**
 * Puts a list into the tables. A compressed picture takes the place of its plain twin when its name ends in the suffix
 * that the device understands, and is left out otherwise.
 */
export function addResources(list: ResourceList, config: ResourceConfig, suffix?: RegExp): void {
  const files = config.fileSystem.fsData;
  const compressed: ResourceEntry[] = [];
  for (const file of list.files) {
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
    Object.assign(plain, { root, type, url, size });
    delete files[twin.name];
  }
  for (const [name, target] of list.alias) config.alias[name] = target;
  for (const [name, keys] of list.groups) config.groups[name] = keys;
}
