/*
 * Draws and animates a bird that stays on the wing in all its clips. The looks decide only the
 * artwork; joints and clips are built once when the module loads and shared by all birds. Clips
 * describe a partial stance, which is completed from the rest stance and translated by poseOf into
 * joint poses. Repeating clips have a wing beat built in that a clip can override, and one-off
 * clips follow timed moments and may carry events for their hits. Joint names tie the three
 * together, so renaming one means changing the joint list, the poses and the parts.
 */
import { circle, oval } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from './figure';
import { hooksFor } from './hooks';
import { darker, INK, line, shade, solid } from './ink';
import { gaze, pulse, through, wave } from './moments';
import { named } from './names';

export interface BirdLooks {
  feathers: string;
  belly: string;
  /** The colour of wing tips and tail. */
  mark: string;
  beak: string;
  crest: 'red' | 'plume' | 'none';
  /** Whether it carries a parcel. */
  parcel?: boolean;
}

/**
 * Positions are those of the artwork, not offsets from the parent: 'all' and 'center' lie on the
 * same point. Since 'all' sits at y -96, inside the body, tilts and somersaults go round the
 * bird's middle and not round the ground. The shade has no parent, so it stays below while the
 * bird climbs.
 */
const joints: readonly Joint[] = [
  { name: 'shade', x: 0, y: 0 },
  { name: 'all', x: 0, y: -96 },
  { name: 'center', parent: 'all', x: 0, y: -96 },
  { name: 'tail1', parent: 'all', x: -38, y: -92, tip: [-80, -84], sway: { stiff: 110, damp: 7, hang: 0 } },
  { name: 'tail2', parent: 'tail1', x: -80, y: -84, tip: [-124, -70], sway: { stiff: 90, damp: 6, hang: 0 } },
  { name: 'feet', parent: 'all', x: -4, y: -68, tip: [-16, -44], sway: { stiff: 80, damp: 5, hang: 0.7 } },
  { name: 'head', parent: 'all', x: 26, y: -108, tip: [48, -138] },
  { name: 'eyes', parent: 'head', x: 52, y: -138 },
  { name: 'lids', parent: 'head', x: 52, y: -138 },
  { name: 'crest', parent: 'head', x: 34, y: -162, tip: [10, -186], sway: { stiff: 160, damp: 8, hang: 0 } },
  { name: 'farWing', parent: 'all', x: 10, y: -112, tip: [-20, -160] },
  { name: 'nearWing', parent: 'all', x: -4, y: -104, tip: [-40, -166] },
];

/**
 * Supplies the starting values for every control and, through its type, the list of controls that
 * clips may set.
 */
const rest = { x: 0, y: 0, turn: 0, side: 1, stretch: 1, nod: 0, wings: 0, eyes: 1 };
type Stance = typeof rest;
type Change = Partial<Stance>;

/**
 * The shade must copy x by hand, and only its width reacts to height: 0.81 at y -50, 1.25 at y 66.
 * A y below -260 would make that width negative; the highest point in the clips is -190. The wing
 * beat is a vertical scale. With wings at 0 or less the height stays 1, at 58 the wing is edge-on,
 * and at 98 the scale is about -0.69, which mirrors the wing to below its joint.
 */
const poseOf = (s: Stance): Pose => ({
  shade: { x: s.x, wide: 1 + s.y / 260 },
  all: { x: s.x, y: s.y, turn: s.turn, wide: s.side / Math.sqrt(s.stretch), high: s.stretch },
  head: { turn: s.nod - s.turn * 0.7 },
  ...gaze(s.eyes),
  nearWing: { turn: s.wings * 0.5, high: 1 - Math.max(0, s.wings) / 58 },
  farWing: { turn: -s.wings * 0.3, high: 1 - Math.max(0, s.wings) / 58 },
});

/**
 * The beats are counted per cycle and not per second, so changing the length of a clip also
 * changes how fast the wings go.
 */
const loop = (seconds: number, beats: number, stance: (turn: number) => Change, wind = 30): Clip => ({
  seconds,
  loop: true,
  wind,
  pose(time) {
    const turn = time / seconds;
    // With 3 beats in the 2 s stand, each beat takes about 0.67 s.
    const beat = wave(turn * beats);
    // The clip's own stance is spread last so that it can replace the beat. Sit and dash set both
    // wings and y and therefore hold the wings still; dig replaces only the wings and keeps the
    // bob. A beat of 1 gives wings 98 and a beat of -1 gives -26. The 0.2 sets the bob of the body
    // off from the wing stroke.
    return poseOf({ ...rest, wings: 36 + 62 * beat, y: -9 * wave(turn * beats, 0.2), ...stance(turn) });
  },
});

/**
 * Times in moments and hits are seconds. The course of stances is worked out once per clip, and
 * pose only samples it. A hit should sit close to the moment that shows it: the dive has its event
 * at 0.33 and its lowest point at 0.34.
 */
const act = (seconds: number, moments: readonly (readonly [number, Change])[], hits: number[] = []): Clip => {
  const stance = through(rest, seconds, moments);
  return { seconds, pose: (time) => poseOf(stance(time)), events: hits.map((time) => [time, 'e_gj'] as const) };
};

/**
 * Opens both hurt and die. In the second moment of hurt it is spread again with a new turn and
 * wings, so the push back by 18 and the shut eyes remain.
 */
const hurt: Change = { x: -18, turn: -20, nod: -14, wings: -30, eyes: 0, stretch: 0.92 };
/**
 * The tilt of 10 is also the first moment of stop, so braking picks up from the flying attitude;
 * change both together.
 */
const fly = loop(0.72, 1, (turn) => ({ turn: 10, nod: 3 * wave(turn) }), 210);

/**
 * The names are the same as in the beast's clips, and both sets have four blows, so either figure
 * can be asked for the same movement. Full turns are held, not reset: extra repeats -360 in its
 * last three moments, and the rolling blow overshoots to 380 before it settles at 360. Going back
 * to 0 would spin the bird the other way.
 */
const clips = named({
  stand: loop(2, 3, (turn) => ({ nod: 4 * wave(turn), eyes: 1 - pulse(turn, 0.7, 0.77) })),
  sit: loop(3, 1, (turn) => ({ y: 40 + 2 * wave(turn), wings: 90, eyes: 0, nod: 12 })),
  ready: loop(1.4, 3, () => ({ turn: 8 })),
  back: loop(2, 3, () => ({ side: -1 })),
  turn: act(0.36, [
    [0.16, { side: 0.9 }],
    [0.22, { side: -0.9, wings: 80 }],
    [0.36, { side: -1 }],
  ]),
  extra: act(1.4, [
    [0.2, { y: 14, wings: 90 }],
    [0.5, { y: -50, wings: -20, turn: 0 }],
    [0.9, { turn: -360, y: -40, wings: 60 }],
    [1.2, { turn: -360, y: 6, wings: -10 }],
    [1.4, { turn: -360 }],
  ]),
  walk: loop(1.2, 2, () => ({ turn: 4 }), 60),
  move: fly,
  stop: act(0.4, [
    [0, { turn: 10 }],
    [0.14, { turn: -24, wings: -30 }],
    [0.28, { turn: 4, wings: 70 }],
  ]),
  crouch: act(0.26, [[0.26, { y: 16, wings: 95, stretch: 0.9 }]]),
  dash: loop(0.4, 1, (turn) => ({ turn: 20, wings: 92, y: 2 * wave(turn) }), 360),
  rise: act(0.34, [
    [0.16, { wings: 95 }],
    [0.34, { y: -50, wings: -30, turn: -14 }],
  ]),
  touch: act(0.18, [
    [0.09, { y: 12, wings: 95 }],
    [0.18, { wings: -20 }],
  ]),
  flip: act(0.42, [
    [0, { turn: 0 }],
    [0.2, { y: -40, wings: 80 }],
    [0.42, { turn: -360 }],
  ]),
  land: act(0.4, [
    [0, { y: -50, wings: -30 }],
    [0.16, { y: 12, wings: 90 }],
  ]),
  blows: [
    act(
      0.6,
      [
        [0.18, { x: -18, turn: -24, wings: -34, nod: -16 }],
        [0.28, { x: 38, turn: 26, wings: 94, nod: 18 }],
        [0.4, { x: 26, turn: 8, wings: 10 }],
      ],
      [0.27],
    ),
    act(
      0.7,
      [
        [0.22, { y: -60, turn: -20, wings: -36 }],
        [0.34, { y: 16, x: 34, turn: 38, wings: 96 }],
        [0.5, { y: -6, x: 12, turn: 0, wings: 0 }],
      ],
      [0.33],
    ),
    act(
      0.8,
      [
        [0, { turn: 0 }],
        [0.2, { x: -14, wings: -30 }],
        [0.3, { x: 8, turn: 20, wings: 90 }],
        [0.54, { x: 40, turn: 380, wings: 90 }],
        [0.8, { turn: 360 }],
      ],
      [0.36, 0.5],
    ),
    // A gust of wind from both wings.
    act(
      0.76,
      [
        [0.24, { wings: -40, turn: -24, x: -8, stretch: 1.06 }],
        [0.36, { wings: 98, turn: 10, x: 10, stretch: 0.94 }],
        [0.5, { wings: -10 }],
        [0.6, { wings: 70 }],
      ],
      [0.36],
    ),
  ],
  hurt: act(0.4, [
    [0.07, hurt],
    [0.2, { ...hurt, turn: -10, wings: 60 }],
    [0.3, { turn: 4, eyes: 1 }],
  ]),
  die: act(0.9, [
    [0.1, hurt],
    [0.4, { y: 10, turn: -80, eyes: 0, wings: 70 }],
    [0.62, { y: 66, turn: -176, eyes: 0, wings: 40 }],
    [0.9, { y: 62, x: -14, turn: -178, eyes: 0, wings: 60, stretch: 0.92 }],
  ]),
  stun: loop(1.2, 2, (turn) => ({
    x: 5 * wave(turn),
    turn: 10 * wave(turn, 0.2),
    nod: 14 * wave(turn, 0.4),
    eyes: 0.12,
  })),
  gain: act(0.8, [
    [0.14, { y: 12, wings: 92 }],
    [0.36, { y: -46, wings: -34, turn: -12 }],
    [0.56, { y: 4, wings: 88 }],
  ]),
  dig: loop(0.5, 1, (turn) => ({ nod: 20 + 22 * wave(turn), turn: 12, wings: 90 })),
  appear: act(0.8, [
    [0, { y: -190, x: -60, wings: -30, turn: 20 }],
    [0.3, { y: -60, x: -10, wings: 90 }],
    [0.5, { y: 10, x: 0, turn: -14, wings: -34 }],
    [0.66, { wings: 80 }],
  ]),
});

/**
 * The crest takes three routes: 'red' is an oval handed to the head's own drawing and moves with
 * it, 'plume' is a separate part on the swaying crest joint, and 'none' draws neither.
 */
function parts({ feathers, belly, mark, beak, crest, parcel }: BirdLooks): Part[] {
  // One drawing serves both wings. The far one is shifted by (18, -6) and darkened by 0.16, and
  // its feather lines by 0.16 more, 0.32 in all.
  const wing = (dim: number): string =>
    solid(
      'M4 -92 C-16 -88 -34 -98 -46 -118 C-58 -138 -72 -158 -92 -172 C-76 -176 -62 -174 -52 -168 C-58 -178 -62 -184 -70 -190 C-50 -192 -34 -184 -26 -174 C-28 -182 -30 -188 -34 -194 C-12 -190 4 -168 12 -142 C18 -122 16 -100 4 -92 Z',
      darker(feathers, dim),
      `<path d="M-110 -200 H-20 L-30 -176 L-44 -150 L-70 -130 Z" fill="${darker(mark, dim)}"/>${line('M-8 -104 C-24 -124 -38 -144 -56 -160 M2 -112 C-8 -136 -18 -156 -30 -172', darker(feathers, dim + 0.16), 3)}`,
    );
  // Painted back to front, with the far wing near the start and the near wing last, so the body
  // passes between them. The feet are stroked dark at width 7 and then in the beak's colour at
  // 3.4, which leaves an edge of 1.8 on each side. The parcel belongs to the same part, so it
  // swings with the feet.
  return [
    { name: 'shade', on: 'shade', svg: oval(0, 0, 48, 8, { fill: '#2a1c3a', opacity: 0.14 }) },
    { name: 'farWing', on: 'farWing', svg: `<g transform="translate(18 -6)">${wing(0.16)}</g>` },
    {
      name: 'tail',
      on: ['all', 'tail1', 'tail2'],
      svg: solid(
        'M-30 -104 C-64 -106 -96 -96 -130 -80 C-118 -76 -110 -74 -104 -74 C-114 -68 -122 -62 -128 -54 C-96 -56 -58 -66 -28 -80 Z',
        mark,
        line('M-40 -94 C-70 -92 -94 -84 -116 -74', darker(mark), 3),
      ),
    },
    {
      name: 'feet',
      on: 'feet',
      svg:
        line('M-8 -72 L-18 -46 l-8 4 M-18 -46 l2 8 M4 -70 L-4 -44 l-8 4 M-4 -44 l3 8', INK, 7) +
        line('M-8 -72 L-18 -46 l-8 4 M-18 -46 l2 8 M4 -70 L-4 -44 l-8 4 M-4 -44 l3 8', beak, 3.4) +
        (parcel
          ? solid(
              'M-40 -44 Q-34 -54 -14 -50 Q8 -54 14 -44 Q22 -10 -12 -6 Q-48 -8 -40 -44 Z',
              '#c5523f',
              line('M-42 -30 H20 M-12 -52 V-4', '#f6da92', 6),
            )
          : ''),
    },
    {
      name: 'body',
      on: 'all',
      svg: solid(
        'M-44 -94 C-40 -116 -10 -126 18 -120 C42 -114 48 -94 34 -80 C16 -62 -20 -64 -36 -78 C-42 -84 -46 -88 -44 -94 Z',
        feathers,
        oval(10, -72, 34, 16, { fill: belly }) + shade('M-60 -130 h30 C-36 -96 -20 -70 10 -58 h-70 Z'),
      ),
    },
    ...(crest === 'plume'
      ? [
          {
            name: 'crest',
            on: ['head', 'crest'],
            svg: solid(
              'M44 -164 C30 -184 12 -196 -8 -194 C0 -188 4 -182 6 -178 C-2 -180 -8 -178 -14 -172 C0 -168 18 -160 30 -152 Z',
              mark,
              '',
              3.2,
            ),
          },
        ]
      : []),
    {
      name: 'head',
      on: 'head',
      svg:
        solid(
          'M70 -136 C84 -138 98 -132 106 -122 C94 -118 80 -118 68 -122 Z',
          beak,
          line('M72 -128 H100', darker(beak), 2.4),
          3.2,
        ) +
        solid(
          'M12 -130 C10 -158 30 -172 50 -172 C74 -172 84 -154 82 -136 C80 -116 64 -106 46 -104 C26 -102 14 -112 12 -130 Z',
          feathers,
          shade('M6 -180 h16 C16 -146 20 -116 44 -98 h-40 Z', 0.11) +
            (crest === 'red' ? oval(48, -170, 26, 14, { fill: '#c5523f' }) : ''),
        ) +
        oval(36, -120, 7, 4.2, { fill: '#f0806c', opacity: 0.5 }),
    },
    {
      name: 'lids',
      on: 'lids',
      hidden: true,
      svg: line('M35 -136 Q42 -129 49 -136 M61 -136 Q67 -130 73 -136', INK, 3.6),
    },
    {
      name: 'eyes',
      on: 'eyes',
      svg: [
        [42, 1],
        [67, 0.86],
      ]
        .map(
          ([x, w]) =>
            oval(x, -138, 6.6 * w, 9, { fill: INK }) +
            circle(x + 2.2, -142, 2.7 * w, { fill: '#fff' }) +
            circle(x - 2, -133, 1.2, { fill: '#fff', opacity: 0.8 }),
        )
        .join(''),
    },
    { name: 'nearWing', on: 'nearWing', svg: wing(0) },
  ];
}

const hooks = hooksFor(160, 190);
/**
 * The hooks come first, then the bird's own joints. 'center' is one of the latter, which is why
 * the figure adds its name to the hook names separately.
 */
const allJoints = [...hooks, ...joints];

/** A bird that is always flying. */
export const bird = (looks: BirdLooks): Figure => ({
  joints: allJoints,
  parts: parts(looks),
  clips,
  hooks: [...hooks.map(({ name }) => name), 'center'],
});
