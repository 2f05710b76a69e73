import type { Animation, Mesh, SkeletonData, Texture } from '../../engine';

/** Properties that slots must share to be drawn together. */
export interface Look {
  readonly texture: Texture | null;
  readonly tint: number;
  readonly alpha: number;
  readonly blendMode: Mesh['blendMode'];
}

/** Merged triangles of slots with the same look. */
interface PosePart {
  readonly look: Look;
  readonly positions: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
}

export const alike = (a: Look, b: Look): boolean =>
  a.texture === b.texture && a.alpha === b.alpha && a.tint === b.tint && a.blendMode === b.blendMode;

/** Position, rotation and scale of a bone in the figure's coordinates. */
export interface BonePlace {
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

/** Everything that a skeleton shows at one moment of an animation. */
export interface Pose {
  readonly parts: readonly PosePart[];
  /** Bones requested so far. */
  readonly bones: Map<string, BonePlace | null>;
}

/** Maximum number of cached poses per second of animation. */
export const FINEST = 60;
/** Maximum number of cached values. If exceeded, the cache is cleared. */
const MOST = 5_000_000;

let kept = 0;
let known = new WeakMap<Animation, Pose[]>();

/** Index of the cached pose for a time. The end of an animation has its own index, since it can stay visible for long. */
export function momentOf({ duration }: Animation, time: number, posesPerSecond: number): number {
  if (time >= duration) return Math.ceil(duration * FINEST);
  // Summed frame times can be slightly too low, so add a tolerance.
  return Math.floor(time * posesPerSecond + 1e-3) * (FINEST / posesPerSecond);
}

export const timeOf = ({ duration }: Animation, moment: number): number => Math.min(moment / FINEST, duration);

/** Returns the cached pose. All figures of a file share the cache. */
export const findPose = (animation: Animation, moment: number): Pose | undefined => known.get(animation)?.[moment];

/** Caches the content of meshes as a pose. */
export function keepPose(animation: Animation, moment: number, meshes: readonly Mesh[]): Pose {
  if (kept > MOST) {
    kept = 0;
    known = new WeakMap();
  }
  const poses = known.get(animation) ?? [];
  known.set(animation, poses);
  const before = poses.find((pose) => pose)?.parts;
  const parts = meshes.map(({ texture, tint, alpha, blendMode, vertices, uvs, indices }, i) => {
    kept += vertices.length;
    const look = { texture, tint, alpha, blendMode };
    const lookBefore = before?.[i]?.look;
    return {
      look: lookBefore && alike(look, lookBefore) ? lookBefore : look,
      positions: vertices.slice(),
      uvs: shared(uvs, before?.[i]?.uvs),
      indices: shared(indices, before?.[i]?.indices),
    };
  });
  poses[moment] = { parts, bones: new Map() };
  return poses[moment];
}

/** Reuses the previous list if the content is equal, so that meshes need no update. */
function shared<T extends Float32Array | Uint16Array>(list: T, before: T | undefined): T {
  if (before?.length === list.length && list.every((value, i) => value === before[i])) return before;
  kept += list.length;
  return list.slice() as T;
}

/** Clears the cached poses of a skeleton after its textures changed. */
export function forgetPoses({ animations }: SkeletonData): void {
  for (const animation of animations) known.delete(animation);
}
