import { readSkeletonPack } from '../../core/config/packs';
import type { ResourceEntry, Resources } from '../../engine';

/** Unpacked skeletons by address. Several clothes use the same one. */
const unpacked = new Map<string, ArrayBuffer>();

/**
 * Loads a skeleton from a pack. In release builds, skeletons of clothes are packed: "clothes/7" is number 7 of "clothes_bin". Undefined if
 * the skeleton has its own file.
 */
export async function packedSkeleton(host: Resources, { url }: ResourceEntry): Promise<ArrayBuffer | undefined> {
  const [, pack, member] = /^(\w+)\/(\d+)$/.exec(url) ?? [];
  if (!pack) return undefined;
  const file = unpacked.get(url) ?? readSkeletonPack(await host.load(`${pack}_bin`))[`${member}_skel`];
  unpacked.set(url, file);
  return file;
}
