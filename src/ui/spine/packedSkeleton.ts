import { readSkeletonPack } from '../../core/config/packs';
import type { ResourceEntry, Resources } from '../../engine';

/**
 * In a release the skeletons of clothes lie together: "clothes/7" is number 7 of "clothes_bin". Nothing for a skeleton that has
 * a file of its own.
 */
export async function packedSkeleton(host: Resources, { url }: ResourceEntry): Promise<ArrayBuffer | undefined> {
  const [, pack, member] = /^(\w+)\/(\d+)$/.exec(url) ?? [];
  return pack ? readSkeletonPack(await host.load(`${pack}_bin`))[`${member}_skel`] : undefined;
}
