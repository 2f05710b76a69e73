import { readSkeletonPack } from '../../core/config/packs';
import type { ResourceEntry, Resources } from '../../engine';

/**
 * Loads a skeleton from a pack. In release builds, skeletons of clothes are packed: "clothes/7" is number 7 of "clothes_bin". Null if the
 * skeleton has its own file.
 */
export async function packedSkeleton(host: Resources, { url }: ResourceEntry): Promise<ArrayBuffer | undefined> {
  const [, pack, member] = /^(\w+)\/(\d+)$/.exec(url) ?? [];
  return pack ? readSkeletonPack(await host.load(`${pack}_bin`))[`${member}_skel`] : undefined;
}
