/*
 * Converts a parsed JSON list into a `ResourceList`, splitting the joined names and adding aliases
 * for the frames of sheets.
 */
import type { ResourceEntry } from '../../engine/resources/Resources';
import { addFrames, type ResourceList } from './ResourceList';

/** The resource list in the JSON format of the build. Several names are separated by commas. */
export interface ResourceFile {
  groups: { name: string; keys: string }[];
  resources: { name: string; type: string; url: string; subkeys?: string; scale9grid?: string; size?: number }[];
}

export function readJsonConfig(file: ResourceFile, root: string): ResourceList {
  const list: ResourceList = { files: [], alias: new Map(), groups: new Map(), noPicture: '没有对应的png资源' };
  // Splitting an empty text would give one empty name instead of no names.
  for (const { name, keys } of file.groups) list.groups.set(name, keys ? keys.split(',') : []);
  for (const resource of file.resources) {
    // Changes the parsed object itself, which then serves as the entry.
    const entry: ResourceEntry = Object.assign(resource, { type: resource.type ?? '', root });
    list.files.push(entry);
    addFrames(list.alias, entry.name, resource.subkeys);
  }
  return list;
}
