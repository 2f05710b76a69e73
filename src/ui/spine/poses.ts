import type { Animation, Mesh, SkeletonData, Texture } from '../../engine';

/** What decides whether slots can be drawn at once. */
export interface Look {
  readonly texture: Texture | null;
  readonly tint: number;
  readonly alpha: number;
  readonly blendMode: Mesh['blendMode'];
}

/** Slots that look alike, as they were drawn. */
interface PosePart {
  readonly look: Look;
  readonly positions: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
}

export const alike = (a: Look, b: Look): boolean =>
  a.texture === b.texture && a.alpha === b.alpha && a.tint === b.tint && a.blendMode === b.blendMode;

/** Where a bone is in the space of its figure, how far it is turned and how large it is. */
export interface BonePlace {
  readonly x: number;
  readonly y: number;
  readonly rotation: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

/** What a skeleton shows at one moment of an animation. */
export interface Pose {
  readonly parts: readonly PosePart[];
  /** The bones that somebody has asked for. */
  readonly bones: Map<string, BonePlace | null>;
}

/** The finest that poses are told apart, in moments of a second. */
export const FINEST = 60;
/** More numbers than this are not kept: then all begins anew. */
const MOST = 5_000_000;

let kept = 0;
let known = new WeakMap<Animation, Pose[]>();

/** The number of a moment. The end of an animation has its own, since it may stay for long. */
export function momentOf({ duration }: Animation, time: number, posesPerSecond: number): number {
  if (time >= duration) return Math.ceil(duration * FINEST);
  // A moment that is reached by adding up frames may lie a trifle before itself.
  return Math.floor(time * posesPerSecond + 1e-3) * (FINEST / posesPerSecond);
}

export const timeOf = ({ duration }: Animation, moment: number): number => Math.min(moment / FINEST, duration);

/** All figures of one file share what was drawn for one of them. */
export const findPose = (animation: Animation, moment: number): Pose | undefined => known.get(animation)?.[moment];

/** Keeps what meshes show. */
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

/** Lists that never change are recognised, and need not be read again. */
function shared<T extends Float32Array | Uint16Array>(list: T, before: T | undefined): T {
  if (before?.length === list.length && list.every((value, i) => value === before[i])) return before;
  kept += list.length;
  return list.slice() as T;
}

/** The pictures of a skeleton are other ones now. */
export function forgetPoses({ animations }: SkeletonData): void {
  for (const animation of animations) known.delete(animation);
}
