/** How far a bone is from its place at rest. Turns are degrees, clockwise while the figure looks to the right. */
export interface Move {
  x?: number;
  y?: number;
  turn?: number;
  wide?: number;
  high?: number;
  /** Of the parts that hang on this bone alone. */
  alpha?: number;
}

export type Pose = Record<string, Move>;

/** How hair, cloth and tails trail behind: they are moved by what carries them and by the air, never by hand. */
export interface Sway {
  /** Pulls back to the place at rest. */
  stiff: number;
  damp: number;
  /** 1 hangs down whatever carries it does, 0 turns with it. */
  hang: number;
  /** How much the air takes hold of it. */
  air: number;
}

/** Where a figure bends. The feet stand at 0, 0, up is negative, and the figure looks to the right. */
export interface Joint {
  name: string;
  parent?: string;
  x: number;
  y: number;
  /** The far end, where no other joint tells it. */
  tip?: readonly [x: number, y: number];
  sway?: Partial<Sway>;
}

/** A piece of the drawing, in the order in which the pieces lie over each other. */
export interface Part {
  name: string;
  /** The joint that carries it, or several that bend it. */
  on: string | readonly string[];
  /** Drawn where it lies on the figure at rest. */
  svg: string;
  /** Clear until a clip shows it. */
  hidden?: boolean;
  /** Multiplied with the drawing, so that one drawing serves in several colours. */
  tint?: string;
  /** Only figures that wear this skin have it. */
  skin?: string;
}

export interface Clip {
  seconds: number;
  loop?: boolean;
  pose(time: number): Pose;
  /** Air that comes from the front, in pixels a second. */
  wind?: number;
  /** Names told to the game, by the second at which they happen. */
  events?: readonly (readonly [time: number, name: string])[];
}

export interface Figure {
  joints: readonly Joint[];
  parts: readonly Part[];
  clips: Readonly<Record<string, Clip>>;
  /** Joints that the game asks for, although no part hangs on them. */
  hooks?: readonly string[];
  /** How large the figure is against its drawing. */
  size?: number;
  /** Drawn mirrored: parts of an avatar, which the game mirrors itself. */
  looksLeft?: boolean;
  /** The area that the parts are drawn on, when it is not the usual one. */
  paper?: readonly [x: number, y: number, width: number, height: number];
  /** Pixels of the picture for one of the figure. */
  fine?: number;
}
