/** A skeleton file in JSON format, with the features that our figures use. In its coordinates, up is positive. */
export interface SkeletonFile {
  skeleton: { hash: string; spine: string; x: number; y: number; width: number; height: number };
  bones: { name: string; parent?: string; x?: number; y?: number; scaleX?: number; scaleY?: number }[];
  slots: { name: string; bone: string; attachment: string; color?: string }[];
  /** The first skin is called "default" and is always visible. */
  skins: Skin[];
  events: Record<string, object>;
  animations: Record<string, AnimationFile>;
}

/** Attachments by slot. */
export interface Skin {
  name: string;
  attachments: Record<string, Record<string, Attachment>>;
}

export interface Region {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** For each vertex: the number of bones that move it, then for each bone its index, the position in its coordinates, and its weight. */
export interface Mesh {
  type: 'mesh';
  uvs: number[];
  triangles: number[];
  vertices: number[];
  /** The number of vertices on the outline. They come first. */
  hull: number;
}

export type Attachment = Region | Mesh;

export interface Key {
  time?: number;
  value: number;
  /** The two control points of the curve to the next keyframe: time and value of each. */
  curve?: [number, number, number, number];
}

export const boneChannels = ['rotate', 'translatex', 'translatey', 'scalex', 'scaley'] as const;
export type BoneChannel = (typeof boneChannels)[number];

export interface AnimationFile {
  bones?: Record<string, Partial<Record<BoneChannel, Key[]>>>;
  slots?: Record<string, { alpha: Key[] }>;
  events?: { time: number; name: string }[];
}
