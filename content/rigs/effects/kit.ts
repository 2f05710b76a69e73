import type { Clip, Figure, Joint, Move, Part, Pose } from '../figure';
import { hooksFor } from '../hooks';

/** A moving piece of light, smoke or paper, which is shown by clips. */
export interface Piece {
  name: string;
  x?: number;
  y?: number;
  svg: string;
  tint?: string;
  /** Visible unless a clip says otherwise. */
  steady?: boolean;
}

/** Easing: starts fast and slows down. */
export const out = (t: number): number => 1 - (1 - Math.max(0, Math.min(1, t))) ** 3;

/** The progress of a movement between two points in time, from 0 to 1. */
export const share = (time: number, from: number, to: number): number =>
  Math.max(0, Math.min(1, (time - from) / (to - from)));

/** Easing: grows beyond the final size, then settles. */
export const pop = (t: number): number => {
  const s = Math.max(0, Math.min(1, t)) - 1;
  return 1 + s * s * (2.7 * s + 1.7);
};

export const sized = (size: number, more: Move = {}): Move => ({ wide: size, high: size, ...more });

export const once = (seconds: number, pose: (time: number) => Pose, events?: Clip['events']): Clip => ({
  seconds,
  pose,
  events,
});

/** A repeating animation. `turn` goes from 0 to 1. */
export const round = (seconds: number, pose: (turn: number) => Pose): Clip => ({
  seconds,
  loop: true,
  pose: (time) => pose(time / seconds),
});

/** Many of a kind, numbered. */
export const many = (count: number, make: (i: number) => Piece): Piece[] =>
  Array.from({ length: count }, (_, i) => make(i));

export const eachOf = (name: string, count: number, move: (i: number) => Move): Pose =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}${i}`, move(i)]));

const LAST = 13;

/** An effect centred at 0, 0. Clip names without an own animation use the first clip. */
export function effect(
  pieces: readonly Piece[],
  clips: Record<string, Clip>,
  { size, fine = 1, paper = [-200, -200, 400, 400] }: Pick<Figure, 'size' | 'fine' | 'paper'> = {},
): Figure {
  const hooks = hooksFor(200, 200);
  const joints: Joint[] = [
    { name: 'center', x: 0, y: 0 },
    { name: 'all', x: 0, y: 0 },
    ...pieces.map(({ name, x = 0, y = 0 }) => ({ name, parent: 'all', x, y })),
  ];
  const parts: Part[] = pieces.map(({ name, svg, steady, tint }) => ({
    name,
    on: name,
    svg,
    tint,
    hidden: !steady,
  }));
  const first = clips.a_1 ?? Object.values(clips)[0];
  const names = Array.from({ length: LAST }, (_, i) => `a_${i + 1}`);
  return {
    joints: [...hooks, ...joints],
    parts,
    clips: {
      ...Object.fromEntries(names.map((name) => [name, first])),
      m_stand_1: clips.a_2 ?? first,
      stand: clips.a_2 ?? first,
      attack_1: first,
      ...clips,
    },
    hooks: [...hooks.map(({ name }) => name), 'center'],
    size,
    fine,
    paper,
  };
}
