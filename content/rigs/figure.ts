/** The change of a bone from its rest position. Rotations are in degrees, clockwise while the figure looks to the right. */
export interface Move {
  x?: number;
  y?: number;
  turn?: number;
  wide?: number;
  high?: number;
  /** The opacity of the parts that are attached only to this bone. */
  alpha?: number;
}

export type Pose = Record<string, Move>;

/** The physics of hair, cloth and tails. They are moved by their parent and by the air, never by keyframes. */
export interface Sway {
  /** The force that pulls back to the rest position. */
  stiff: number;
  damp: number;
  /** 1: always hangs down; 0: rotates with its parent. */
  hang: number;
  /** The influence of the air. */
  air: number;
}

/** A joint of a figure. The feet are at 0, 0, up is negative, and the figure looks to the right. */
export interface Joint {
  name: string;
  parent?: string;
  x: number;
  y: number;
  /** The far end of the bone, if no other joint defines it. */
  tip?: readonly [x: number, y: number];
  sway?: Partial<Sway>;
}

/** A piece of the drawing. Later parts are drawn above earlier ones. */
export interface Part {
  name: string;
  /** The joint that moves it, or several joints that bend it. */
  on: string | readonly string[];
  /** Drawn at its position on the figure at rest. */
  svg: string;
  /** Invisible until a clip shows it. */
  hidden?: boolean;
  /** A colour that is multiplied with the drawing, so that one drawing can have several colours. */
  tint?: string;
  /** The part is only visible with this skin. */
  skin?: string;
}

export interface Clip {
  seconds: number;
  loop?: boolean;
  pose(time: number): Pose;
  /** The speed of the air from the front, in px/s. */
  wind?: number;
  /** Events for the game, with their time in seconds. */
  events?: readonly (readonly [time: number, name: string])[];
}

export interface Figure {
  joints: readonly Joint[];
  parts: readonly Part[];
  clips: Readonly<Record<string, Clip>>;
  /** Joints that the game uses although no part is attached to them. */
  hooks?: readonly string[];
  /** The scale of the figure relative to its drawing. */
  size?: number;
  /** The figure is drawn mirrored. For parts of an avatar, because the game mirrors them itself. */
  looksLeft?: boolean;
  /** The area for drawing the parts, if it is not the usual one. */
  paper?: readonly [x: number, y: number, width: number, height: number];
  /** The resolution: pixels of the picture for each pixel of the figure. */
  fine?: number;
}
