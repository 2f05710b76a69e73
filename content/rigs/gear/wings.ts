/*
 * Builds the figure of a pair of wings that fits the skeleton of a person. It adds four wing
 * joints to the person's joints, draws both wings from a single outline, and wraps each clip of
 * the person so that the same clip names play with a wing beat added. The beat turns the wing
 * roots only; the tips have sway settings on their joints.
 */
import type { Clip, Figure, Joint, Part } from '../figure';
import { darker, lighter, line, solid } from '../ink';
import { wave } from '../moments';
import { personClips } from '../person/clips';
import { personJoints } from '../person/joints';

export interface WingLooks {
  kind: 'feather' | 'butterfly' | 'flame';
  color: string;
  tip: string;
}

const joints: readonly Joint[] = [
  ...personJoints,
  { name: 'farWing', parent: 'chest', x: 6, y: -134, tip: [60, -190] },
  {
    name: 'farTip',
    parent: 'farWing',
    x: 60,
    y: -190,
    tip: [112, -216],
    sway: { stiff: 130, damp: 8, hang: 0, air: 5 },
  },
  { name: 'nearWing', parent: 'chest', x: -12, y: -134, tip: [-74, -196] },
  {
    name: 'nearTip',
    parent: 'nearWing',
    x: -74,
    y: -196,
    tip: [-140, -224],
    sway: { stiff: 130, damp: 8, hang: 0, air: 5 },
  },
];

/** Adds the movement of the wings to an animation of the wearer. They are faster with wind. */
const beating = (clip: Clip): Clip => {
  // The count is whole, so the value given to `wave` also ends on a whole number. A clip of one
  // second gets 3 beats with wind (2.6) and 1 without (0.8). Half a second without wind rounds to
  // 0, and the minimum of 1 keeps the wings moving.
  const beats = Math.max(1, Math.round(clip.seconds * (clip.wind ? 2.6 : 0.8)));
  return {
    ...clip,
    pose(time) {
      const beat = wave((time / clip.seconds) * beats) * (clip.wind ? 20 : 9);
      // The wings come last, so they replace anything the wearer's pose sets for these two joints.
      return { ...clip.pose(time), nearWing: { turn: beat }, farWing: { turn: -beat } };
    },
  };
};

/**
 * The far wing reuses these outlines through a matrix that flips x and shrinks the shape: the
 * feather root at -8, -128 lands near 4.7, -130.3, close to the `farWing` joint.
 */
const NEAR: Record<WingLooks['kind'], string> = {
  feather:
    'M-8 -128 C-40 -190 -110 -244 -164 -240 C-156 -226 -150 -216 -140 -208 C-150 -206 -152 -200 -146 -194 C-136 -186 -126 -180 -120 -178 C-130 -172 -128 -164 -118 -160 C-108 -156 -98 -154 -92 -154 C-98 -146 -92 -138 -80 -138 C-58 -136 -30 -128 -8 -118 Z',
  butterfly:
    'M-8 -130 C-30 -200 -110 -262 -150 -238 C-174 -220 -150 -172 -112 -160 C-140 -150 -146 -112 -116 -96 C-84 -82 -34 -104 -8 -120 Z',
  flame:
    'M-8 -128 C-30 -178 -70 -200 -66 -246 C-96 -226 -96 -204 -100 -196 C-118 -208 -134 -230 -130 -250 C-164 -216 -156 -170 -128 -150 C-142 -152 -154 -160 -160 -170 C-164 -136 -110 -108 -8 -116 Z',
};

export function wings({ kind, color, tip }: WingLooks): Figure {
  const inside = (dim: number): string =>
    `<path d="M-90 -150 C-110 -170 -130 -200 -170 -260 H-190 V-80 H-110 Z" fill="${darker(tip, dim)}" opacity=".85"/>` +
    line('M-14 -128 C-50 -168 -96 -204 -142 -226 M-18 -124 C-54 -146 -86 -160 -116 -168', lighter(color, 0.45), 4, {
      opacity: 0.7,
    });
  const parts: Part[] = [
    {
      name: 'farWing',
      on: ['farWing', 'farTip'],
      svg: `<g transform="matrix(-0.84 0 0 0.94 -2 -10)">${solid(NEAR[kind], darker(color, 0.14), inside(0.14))}</g>`,
    },
    { name: 'nearWing', on: ['nearWing', 'nearTip'], svg: solid(NEAR[kind], color, inside(0)) },
  ];
  return {
    joints,
    parts,
    clips: Object.fromEntries(Object.entries(personClips).map(([name, clip]) => [name, beating(clip)])),
    looksLeft: true,
  };
}
