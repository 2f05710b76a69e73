/*
 * Builds a floating spirit from its colours, hat and optional wing. Animation runs through a small
 * set of numbers, the stance: loop and act turn a time into a stance, and poseOf translates that
 * into moves of the bones. The clips are thus written without naming joints, and a change to the
 * skeleton mostly concerns poseOf. Clips and joints are created once and shared by all floaters;
 * only the drawings depend on the looks.
 */
import { circle, oval } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from './figure';
import { hooksFor } from './hooks';
import { darker, INK, lighter, line, round, shade, solid } from './ink';
import { gaze, pulse, through, wave } from './moments';
import { named } from './names';

/**
 * One colour serves body, wisp and arms, with the far arm darkened. Trim also colours the wing, in
 * a lighter tone. A size below 1 makes floater ask for a finer picture, so 0.45 gets 1.25 pixels
 * for each pixel of the figure.
 */
export interface FloaterLooks {
  color: string;
  belly: string;
  hat: 'leaf' | 'lotus' | 'flame' | 'bell' | 'horns' | 'moon' | 'none';
  /** The colour of hat and mark. */
  trim: string;
  wings?: boolean;
  iris?: string;
  size?: number;
  /** Companions of an avatar look left, because the avatar mirrors them. */
  looksLeft?: boolean;
}

/**
 * Positions are measured from the feet, not from the parent. The shade has no parent, so it stays
 * on the ground while everything else rises and tips with "all", whose pivot is near the middle of
 * the body. The wisp is a chain of two bones, and the second swings on the end of the first.
 */
const joints: readonly Joint[] = [
  { name: 'shade', x: 0, y: 0 },
  { name: 'all', x: 0, y: -70 },
  { name: 'center', parent: 'all', x: 0, y: -74 },
  { name: 'wisp1', parent: 'all', x: -4, y: -48, tip: [-14, -28], sway: { stiff: 90, damp: 6, hang: 0.5 } },
  { name: 'wisp2', parent: 'wisp1', x: -14, y: -28, tip: [-30, -14], sway: { stiff: 80, damp: 5, hang: 0.5 } },
  { name: 'eyes', parent: 'all', x: 12, y: -82 },
  { name: 'lids', parent: 'all', x: 12, y: -82 },
  { name: 'nearArm', parent: 'all', x: -20, y: -62, tip: [-34, -50] },
  { name: 'farArm', parent: 'all', x: 34, y: -62, tip: [46, -52] },
  { name: 'nearWing', parent: 'all', x: -28, y: -82 },
  { name: 'hat', parent: 'all', x: 2, y: -112, tip: [-4, -146], sway: { stiff: 190, damp: 9, hang: 0 } },
];

/**
 * The neutral stance. Shifts and angles rest at 0, factors at 1. Its type is the list of what a
 * clip may change, so a new quantity needs its neutral value here.
 */
const rest = { x: 0, y: 0, turn: 0, side: 1, stretch: 1, arms: 0, eyes: 1, alpha: 1 };
type Stance = typeof rest;
type Change = Partial<Stance>;

/**
 * The shade narrows as the body rises: y = -40 gives 1 - 0.25 = 0.75. Stretching keeps the bulk,
 * because the width is divided by the root of the height: stretch 0.78 gives a width of about
 * 1.13. Stretch must stay above 0 for this. The sign of side passes into the width, so -1 mirrors
 * the body, and the arms turn by the same angle in opposite directions.
 */
const poseOf = (s: Stance, beat: number): Pose => ({
  shade: { wide: 1 + s.y / 160, x: s.x },
  all: { x: s.x, y: s.y, turn: s.turn, wide: s.side / Math.sqrt(s.stretch), high: s.stretch },
  ...gaze(s.eyes),
  nearArm: { turn: s.arms },
  farArm: { turn: -s.arms },
  nearWing: { turn: 24 * beat, wide: 1 - 0.3 * beat },
});

/**
 * Repeats without end. The stance function gets the share of the loop that has passed, from 0 to
 * 1, and not seconds, so one motion such as float fits loops of different lengths. What it leaves
 * out is taken from rest.
 */
const loop = (seconds: number, stance: (turn: number) => Change, wind = 0): Clip => ({
  seconds,
  loop: true,
  wind,
  // The beats of the wing are rounded to a whole number for each loop, so that the wing doesn't
  // jump at the seam: 2.2 s gives 6.6, so 7 beats, and 0.4 s gives 1.
  pose: (time) => poseOf({ ...rest, ...stance(time / seconds) }, wave((time / seconds) * Math.round(seconds * 3))),
});

/**
 * Plays a list of moments, each with its time in seconds and the changes reached there. The list
 * is prepared once, when the clip is made, and only sampled in pose. Each hit time becomes an e_gj
 * event and has to be kept in step with the moments by hand.
 */
const act = (seconds: number, moments: readonly (readonly [number, Change])[], hits: number[] = []): Clip => {
  const stance = through(rest, seconds, moments);
  return {
    seconds,
    // Three beats a second without rounding, since this clip has no seam to hide.
    pose: (time) => poseOf(stance(time), wave(time * 3)),
    events: hits.map((time) => [time, 'e_gj'] as const),
  };
};

/**
 * The basic hovering that most loops spread first and then override. The blink is a share of the
 * loop: in the 2.2 s stand it lasts from 1.54 s to about 1.67 s. A loop that sets eyes itself has
 * no blink.
 */
const float = (turn: number): Change => ({
  y: -4 + 7 * wave(turn),
  stretch: 1 + 0.03 * wave(turn, 0.25),
  arms: 8 * wave(turn, 0.2),
  eyes: 1 - pulse(turn, 0.7, 0.76),
});
/**
 * The recoil with which both hurt and die begin.
 */
const hurt: Change = { x: -16, turn: -20, stretch: 0.86, eyes: 0, arms: 50 };

/**
 * Some clips are made to follow each other: turn ends with side -1, which back holds, and rise
 * ends near the height where land begins. Spins finish at 360, which looks like 0; where a spin is
 * over before the clip is, as in extra, the later moments repeat 360 so that the body doesn't
 * unwind. Wind grows with speed, from 60 for walk to 330 for dash, and moves only the swaying
 * bones.
 */
const clips = named({
  stand: loop(2.2, float),
  sit: loop(3, (turn) => ({ ...float(turn), y: 12 + 3 * wave(turn), eyes: 0, turn: 6 })),
  ready: loop(1.3, (turn) => ({
    ...float(turn),
    turn: 6 + 3 * wave(turn),
    arms: 24 + 8 * wave(turn),
    stretch: 1.04,
    eyes: 1,
  })),
  back: loop(2.2, (turn) => ({ ...float(turn), side: -1 })),
  turn: act(0.36, [
    [0.16, { side: 0.9 }],
    [0.22, { side: -0.9, y: -12 }],
    [0.36, { side: -1 }],
  ]),
  extra: act(1.4, [
    [0.2, { stretch: 0.86 }],
    [0.4, { y: -40, stretch: 1.1, turn: 0 }],
    [0.8, { y: -40, turn: 360, arms: 60 }],
    [1.1, { y: 0, stretch: 0.92, turn: 360 }],
    [1.4, { turn: 360 }],
  ]),
  walk: loop(1.2, (turn) => ({ ...float(turn), turn: 8 }), 60),
  move: loop(0.8, (turn) => ({ ...float(turn), turn: 17 + 2 * wave(turn), eyes: 1, arms: 30 }), 190),
  stop: act(0.36, [
    [0, { turn: 17, arms: 30 }],
    [0.12, { turn: -14, stretch: 0.94 }],
    [0.26, { turn: 4 }],
  ]),
  crouch: act(0.26, [[0.26, { y: 12, stretch: 0.78, turn: 12 }]]),
  dash: loop(0.4, (turn) => ({ turn: 38, stretch: 0.92, y: 2 * wave(turn), arms: 50 }), 330),
  rise: act(0.34, [[0.34, { y: -44, stretch: 1.12 }]]),
  touch: act(0.18, [
    [0.09, { y: 8, stretch: 0.8 }],
    [0.18, { stretch: 1.1 }],
  ]),
  flip: act(0.42, [
    [0, { turn: 0 }],
    [0.2, { y: -34 }],
    [0.42, { turn: 360 }],
  ]),
  land: act(0.4, [
    [0, { y: -40 }],
    [0.14, { y: 8, stretch: 0.78 }],
    [0.28, { stretch: 1.06 }],
  ]),
  blows: [
    act(
      0.6,
      [
        [0.18, { x: -16, turn: -18, stretch: 0.88, arms: 40 }],
        [0.28, { x: 34, turn: 24, stretch: 1.06 }],
        [0.38, { x: 28, turn: 10 }],
      ],
      [0.27],
    ),
    act(
      0.7,
      [
        [0.2, { y: -40, turn: -14, arms: 80, stretch: 1.08 }],
        [0.32, { y: 8, x: 26, turn: 18, stretch: 0.82 }],
      ],
      [0.32],
    ),
    act(
      0.8,
      [
        [0, { turn: 0 }],
        [0.2, { x: -10, stretch: 0.86 }],
        [0.3, { x: 6, turn: 30 }],
        [0.54, { x: 36, turn: 390, arms: 70 }],
        [0.8, { turn: 360 }],
      ],
      [0.36, 0.5],
    ),
    // Shoots its light forwards.
    act(
      0.8,
      [
        [0.3, { stretch: 0.84, eyes: 0, arms: 70, y: 4 }],
        [0.42, { stretch: 1.18, eyes: 1, arms: -30, x: 10 }],
        [0.56, { stretch: 1 }],
      ],
      [0.42],
    ),
  ],
  hurt: act(0.4, [
    [0.06, hurt],
    [0.2, { ...hurt, stretch: 1.04, turn: -10 }],
    [0.3, { turn: 5, eyes: 1 }],
  ]),
  die: act(0.9, [
    [0.1, hurt],
    [0.4, { y: -20, turn: -90, eyes: 0 }],
    [0.66, { y: 40, turn: -170, stretch: 0.9, eyes: 0 }],
    [0.9, { y: 36, x: -16, turn: -176, stretch: 0.8, eyes: 0, arms: 50 }],
  ]),
  stun: loop(1.2, (turn) => ({ x: 5 * wave(turn), turn: 12 * wave(turn, 0.2), eyes: 0.12, y: 4, arms: 30 })),
  gain: act(0.8, [
    [0.14, { stretch: 0.82 }],
    [0.34, { y: -44, stretch: 1.12, arms: 110 }],
    [0.56, { y: 2, stretch: 0.9, arms: 60 }],
  ]),
  dig: loop(0.6, (turn) => ({ turn: 20 + 8 * wave(turn), arms: 60 * wave(turn) })),
  appear: act(0.7, [
    [0, { y: -90, stretch: 0.1, turn: -200 }],
    [0.3, { y: -30, stretch: 1.15, turn: 0, arms: 80 }],
    [0.48, { y: 6, stretch: 0.9 }],
  ]),
});

/** Awakened elves have every animation under a second name too. */
const awake = Object.fromEntries(
  ['m_stand', 'm_stand_1', 'm_move_1', 'm_attack_1', 'admission', 'hurt', 'die', 'stun'].map((name) => [
    `${name}_jx`,
    name === 'm_stand' ? clips.m_stand_3 : clips[name],
  ]),
);

/**
 * Excluding "none" makes the compiler demand a drawing for each other hat, and parts must test for
 * "none" before it looks here. The drawings sit on the head near y = -110, close to the hat's
 * joint, so that they bend from their base.
 */
const HATS: Record<Exclude<FloaterLooks['hat'], 'none'>, (trim: string) => string> = {
  leaf: (trim) =>
    solid(
      'M2 -110 C-34 -112 -46 -140 -34 -158 C-10 -156 4 -138 4 -118 C8 -136 24 -150 46 -146 C48 -126 30 -110 4 -110 Z',
      trim,
      line('M2 -112 C-8 -130 -20 -144 -30 -152 M4 -112 C14 -126 28 -138 42 -142', darker(trim), 2.6),
    ),
  lotus: (trim) =>
    solid(
      'M-34 -112 C-42 -130 -34 -142 -24 -144 C-20 -136 -16 -130 -14 -126 C-14 -144 -4 -156 4 -162 C14 -154 22 -142 22 -126 C26 -132 30 -138 34 -144 C46 -140 48 -126 40 -112 Q4 -102 -34 -112 Z',
      trim,
      line('M4 -158 V-112 M-14 -126 Q-10 -116 -4 -110 M22 -126 Q18 -116 12 -110', darker(trim, 0.2), 2.6),
    ),
  flame: (trim) =>
    solid(
      'M-14 -108 C-30 -130 -8 -142 -6 -170 C10 -158 12 -148 12 -140 C18 -144 20 -150 20 -154 C36 -138 36 -118 20 -106 Z',
      trim,
      `<path d="M0 -106 C-10 -120 4 -128 4 -142 C16 -130 20 -116 12 -106 Z" fill="${lighter(trim, 0.5)}"/>`,
    ),
  bell: (trim) =>
    solid(
      'M-22 -106 C-22 -130 -14 -142 4 -142 C22 -142 30 -130 30 -106 Q4 -96 -22 -106 Z',
      trim,
      line('M-24 -112 Q4 -102 32 -112', darker(trim), 3),
    ) + solid(round(4, -148, 6), trim, '', 3),
  // Two shapes in one string: they belong to a single part and sway together.
  horns: (trim) =>
    solid('M-16 -106 C-34 -116 -38 -134 -28 -146 C-22 -132 -12 -124 0 -120 Z', trim, '', 3.2) +
    solid('M24 -108 C42 -114 50 -130 42 -144 C36 -130 26 -124 14 -120 Z', trim, '', 3.2),
  moon: (trim) =>
    solid('M-8 -112 C-24 -128 -16 -156 10 -160 C-2 -148 0 -130 18 -124 C12 -112 0 -106 -8 -112 Z', trim, '', 3.2),
};

/**
 * The order of the list is the depth: wing, wisp and far arm lie behind the body, while face, hat
 * and near arm lie in front. Names in "on" must match the joints.
 */
function parts({ color, belly, hat, trim, wings, iris = '#4a3a5a' }: FloaterLooks): Part[] {
  // Only the widths shrink with the factor, so the far eye at 0.88 looks turned away but keeps its
  // height.
  const eye = (x: number, wide: number): string =>
    oval(x, -82, 6.6 * wide, 9.4, { fill: INK }) +
    oval(x, -80, 4.2 * wide, 5.6, { fill: iris }) +
    circle(x + 2.2, -86, 2.7 * wide, { fill: '#fff' }) +
    circle(x - 2, -77, 1.2, { fill: '#fff', opacity: 0.8 });
  // The name is used for the part and for its joint, so it must be that of an existing joint.
  const arm = (name: string, d: string, dim: number): Part => ({
    name,
    on: name,
    svg: solid(d, darker(color, dim), '', 3.2),
  });
  return [
    { name: 'shade', on: 'shade', svg: oval(0, 0, 34, 7, { fill: '#2a1c3a', opacity: 0.15 }) },
    ...(wings
      ? [
          {
            name: 'wing',
            on: 'nearWing',
            svg: solid(
              'M-26 -84 C-50 -124 -92 -128 -96 -104 C-98 -88 -80 -80 -68 -80 C-84 -74 -86 -58 -70 -54 C-50 -50 -32 -66 -26 -80 Z',
              lighter(trim, 0.5),
              line('M-32 -82 C-52 -98 -70 -106 -84 -104', trim, 2.6),
              3,
            ),
          },
        ]
      : []),
    {
      name: 'wisp',
      on: ['all', 'wisp1', 'wisp2'],
      svg: solid(
        'M-26 -62 C-28 -38 -36 -26 -46 -14 C-30 -8 -12 -12 0 -24 C10 -34 24 -42 30 -60 Z',
        color,
        shade('M-50 -70 h24 C-28 -40 -30 -24 -24 -6 h-30 Z'),
      ),
    },
    arm('farArm', 'M32 -68 C44 -66 52 -58 50 -50 C42 -48 34 -52 30 -58 Z', 0.12),
    {
      name: 'body',
      on: 'all',
      svg:
        solid(
          'M-34 -78 C-36 -104 -16 -118 6 -118 C32 -118 46 -100 44 -78 C42 -56 26 -46 6 -46 C-16 -46 -32 -56 -34 -78 Z',
          color,
          oval(14, -54, 24, 14, { fill: belly }) + shade('M-40 -122 h14 C-30 -90 -24 -60 2 -42 h-42 Z', 0.11),
        ) +
        oval(-6, -68, 6, 3.8, { fill: '#f0806c', opacity: 0.5 }) +
        oval(38, -68, 4.4, 3.4, { fill: '#f0806c', opacity: 0.5 }) +
        line('M14 -67 q4 4.500 8 0', INK, 2.8),
    },
    { name: 'eyes', on: 'eyes', svg: eye(2, 1) + eye(29, 0.88) },
    { name: 'lids', on: 'lids', hidden: true, svg: line('M-5 -80 Q2 -73 9 -80 M23 -80 Q29 -74 35 -80', INK, 3.6) },
    ...(hat === 'none' ? [] : [{ name: 'hat', on: ['all', 'hat'], svg: HATS[hat](trim) }]),
    arm('nearArm', 'M-18 -68 C-30 -66 -40 -58 -38 -48 C-28 -46 -18 -52 -14 -60 Z', 0),
  ];
}

/**
 * These joints carry no drawing of this figure. Their names are listed in the figure's hooks
 * together with "center", which has no part either.
 */
const hooks = hooksFor(90, 130);
const allJoints = [...hooks, ...joints];

/** A small spirit that floats above the ground. */
export const floater = (looks: FloaterLooks): Figure => ({
  joints: allJoints,
  parts: parts(looks),
  clips: { ...clips, ...awake },
  hooks: [...hooks.map(({ name }) => name), 'center'],
  size: looks.size,
  fine: looks.size && looks.size < 1 ? 1.25 : undefined,
  looksLeft: looks.looksLeft,
});
